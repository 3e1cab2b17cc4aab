import { appconfig } from '@/config/appconfig';
import type { ProductSelectionData } from '@/domain/records/selection';
import { isOn, type Flag } from '@/domain/values/flag';
import { httpClient } from './httpClient';
import { asAdmin, body } from './request';
import { findAllRules, ruleRecords } from './ruleRecords';
import type { Page } from './ruleRecords';

export interface CapacityRule {
  id: number;
  tenantId: number;
  name: string | null;
  /** Days "yyyy-MM-dd", or one date pattern. */
  dateFilter: string[] | string | null;
  /** 1 (Monday) to 7 (Sunday). */
  weekDayFilter: number[] | null;
  capacityLimit: number | null;
  capacityType: 'perDay' | 'totalRange';
  departmentFilter: number[] | null;
  productFilter: string[] | null;
  createdByName: string | null;
  createdById: string | null;
  /** The shop whose orders are counted; the server puts the staff's own into a new rule. */
  shopId?: string;
  createdAt?: string;
}

export interface CapacityLimitStatus {
  shopId: string;
  isLimitReached: boolean;
  /** By day "yyyy-MM-dd"; a day without a value is not limited. */
  dates?: Record<string, boolean | null> | null;
}

const root = '/capacity-rules';

export const capacityRuleService = Object.freeze({
  findAll: (query?: Record<string, unknown>): Promise<Page<CapacityRule>> => findAllRules(root, query, asAdmin()),
  ...ruleRecords<CapacityRule>(root, [
    'name',
    'dateFilter',
    'capacityLimit',
    'capacityType',
    'weekDayFilter',
    'departmentFilter',
    'productFilter',
    'createdByName',
    'createdById',
  ]),

  /** Which shops can't take these products: at the given times, or on the days of a date pattern. */
  isCapacityLimitReached: (
    dates: readonly Date[] | string,
    productSelections: readonly ProductSelectionData[],
    perDate: Flag<'perDate'> = false,
  ): Promise<CapacityLimitStatus[]> =>
    body(
      httpClient.get('/capacity-limit', {
        params: {
          dates: typeof dates === 'string' ? dates : dates.map((date) => date.toISOString()),
          productSelections: productSelections.map((selection) => JSON.stringify(selection)),
          tenantId: appconfig.tenantId,
          perDate: isOn(perDate, 'perDate'),
        },
        headers: asAdmin(),
      }),
    ),
});
