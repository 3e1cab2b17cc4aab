/*
 * Ties the shared rule functions to the pickup rules' address and field names.
 */
import type { PickupDateTimeRule } from '@/domain/records/rules';
import { findAllRules, ruleRecords } from './ruleRecords';
import type { Page } from './ruleRecords';

const root = '/pickup-date-time-rules';

export const pickupDateTimeRuleService = Object.freeze({
  // The spread follows, so a findAll among the members from ruleRecords would replace this one.
  findAll: (query?: Record<string, unknown>): Promise<Page<PickupDateTimeRule>> => findAllRules(root, query),
  ...ruleRecords<PickupDateTimeRule>(root, [
    'dateFilter',
    'weekDayFilter',
    'shopFilter',
    'departmentFilter',
    'productFilter',
    'pickupRangeFrom',
    'pickupRangeTo',
    'name',
    'createdById',
    'createdByName',
  ]),
});
