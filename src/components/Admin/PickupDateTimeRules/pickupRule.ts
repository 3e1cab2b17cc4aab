/** A pickup rule as its form edits it, and back: what is left empty is stored as null. */
import type { PickupDateTimeRule } from '@/domain/records/rules';
import { toDates } from '../kit/form/dates';
import { orNull } from '../kit/form/fields';

export interface PickupRuleDraft {
  dateFilter: string;
  weekDayFilter: string;
  pickupRangeFrom: string;
  pickupRangeTo: string;
  shopFilter: string[];
  departmentFilter: number[];
  productFilter: string[];
  isActive: boolean;
}

export const toDraft = (rule?: PickupDateTimeRule): PickupRuleDraft => ({
  dateFilter: rule?.dateFilter ?? '',
  weekDayFilter: rule?.weekDayFilter ?? '',
  pickupRangeFrom: rule?.pickupRangeFrom ?? '',
  pickupRangeTo: rule?.pickupRangeTo ?? '',
  shopFilter: rule?.shopFilter ?? [],
  departmentFilter: rule?.departmentFilter ?? [],
  productFilter: rule?.productFilter ?? [],
  isActive: rule?.isActive ?? true,
});

/** No list stands for everything, an empty one for nothing: a stored one stays, or the rule would hold everywhere. */
const listOf = <Entry>(list: Entry[], stored?: Entry[] | null): Entry[] | null =>
  stored?.length === 0 ? list : orNull(list);

export const toRule = (draft: PickupRuleDraft, stored?: PickupDateTimeRule) => ({
  dateFilter: toDates([draft.dateFilter])?.[0] ?? null,
  weekDayFilter: draft.weekDayFilter || null,
  pickupRangeFrom: draft.pickupRangeFrom || null,
  pickupRangeTo: draft.pickupRangeTo || null,
  shopFilter: listOf(draft.shopFilter, stored?.shopFilter),
  departmentFilter: listOf(draft.departmentFilter, stored?.departmentFilter),
  productFilter: listOf(draft.productFilter, stored?.productFilter),
  isActive: draft.isActive,
});
