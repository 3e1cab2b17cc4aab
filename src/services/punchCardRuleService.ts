import { appconfig } from '@/config/appconfig';
import type { PunchCardRule } from '@/domain/records/rules';
import type { HttpResponse } from './http';
import { httpClient } from './httpClient';
import { asCustomer, body, path } from './request';
import { ruleRecords } from './ruleRecords';
import { session } from './session';

/** Gifts are written as ids and read as records. */
export type PunchCardRuleWrite = Omit<PunchCardRule, 'gifts'> & { giftIds: string[] };

/** One punch of the signed-in customer. */
export interface UserPunch {
  punchCardRuleId: number;
}

const records = ruleRecords<PunchCardRuleWrite>(
  '/punch-card-rules',
  ['maxNumberOfPunches', 'numberOfPunchesRequiredForGift', 'giftIds', 'productPattern', 'options', 'isActive'],
  { perTenant: true },
);
const ofCustomer = () => ({
  params: { tenantId: appconfig.tenantId },
  headers: asCustomer(session.store?.getters.userIdpToken),
});

export const punchCardRuleService = Object.freeze({
  findAll: (headers: Record<string, string | null> = {}): Promise<PunchCardRule[]> =>
    body(httpClient.get('/punch-card-rules', { params: { tenantId: appconfig.tenantId }, headers })),
  ...records,
  get: records.get as unknown as (id: number) => Promise<HttpResponse<PunchCardRule>>,

  findPunchesForUser: (): Promise<UserPunch[]> => body(httpClient.get('/user-punch-cards', ofCustomer())),

  /** Tells the server that the customer has taken the gift of this rule. */
  redeemGift: ({ punchCardId }: { punchCardId: number }): Promise<HttpResponse<unknown>> =>
    httpClient.patch(path`/user-punch-cards/${punchCardId}`, {}, ofCustomer()),
});
