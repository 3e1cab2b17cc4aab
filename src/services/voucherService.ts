import { appconfig } from '@/config/appconfig';
import type { OrderTag } from '@/domain/records/order';
import type { Voucher } from '@/domain/records/rules';
import type { HttpResponse } from './http';
import { httpClient } from './httpClient';
import { asAdmin, body } from './request';
import { ruleRecords } from './ruleRecords';

/** A voucher is written under `voucherName` and read under `name`. */
export type VoucherWrite = Omit<Voucher, 'voucherId' | 'name'> & { voucherName: string };

export interface VoucherRedemption {
  /** Present exactly when the code was accepted. */
  voucherId?: string;
  tags?: OrderTag[];
}

const records = ruleRecords<VoucherWrite>(
  '/vouchers',
  ['voucherName', 'voucherCode', 'expiryDate', 'isActive', 'maxNumberOfUsages'],
  { perTenant: true },
);

export const voucherService = Object.freeze({
  findAll: (): Promise<Voucher[]> =>
    body(httpClient.get('/vouchers', { params: { tenantId: appconfig.tenantId }, headers: asAdmin() })),
  ...records,
  get: records.get as unknown as (id: string) => Promise<HttpResponse<Voucher>>,
  insert: (voucher: Partial<VoucherWrite>) => records.insert({ maxNumberOfUsages: null, ...voucher }),

  /** A refused code fails with the reason in `message` of the answer. */
  redeemVoucher: (voucherCode: string, shopId: string | null = null): Promise<VoucherRedemption> =>
    body(
      httpClient.get('/vouchers-verify', {
        params: { tenantId: appconfig.tenantId, voucherCode, shopId },
        // The order waits for it.
        timeout: 20_000,
      }),
    ),
});
