/*
 * Ties the shared rule functions to the price rules' address and field names.
 */
import type { PriceRule } from '@/domain/records/rules';
import { findAllRules, ruleRecords } from './ruleRecords';
import type { Page } from './ruleRecords';

const root = '/price-rules';

export const priceRuleService = Object.freeze({
  // Must not clash with a member of ruleRecords, whose spread comes later and would win.
  findAll: (query?: Record<string, unknown>): Promise<Page<PriceRule>> => findAllRules(root, query),
  ...ruleRecords<PriceRule>(root, [
    'orderingDatePattern',
    'weekDay',
    'shopPattern',
    'productPattern',
    'discountType',
    'discountValue',
    'voucherPattern',
    'productSpecific',
    'customerPattern',
    'options',
  ]),
});
