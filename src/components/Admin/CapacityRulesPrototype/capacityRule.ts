/** A capacity rule as its form edits it, and back: what is left empty is stored as null. */
import type { CapacityRule } from '@/services/capacityRuleService';
import { toDates } from '../kit/form/dates';
import { orNull } from '../kit/form/fields';

export interface CapacityRuleDraft {
  name: string;
  /** One text for each field that is shown. */
  dateFilter: string[];
  weekDayFilter: number[];
  capacityLimit: number | null;
  capacityType: CapacityRule['capacityType'] | null;
  departmentFilter: number[];
  productFilter: string[];
  createdByName: string;
  createdById: string;
}

export const capacityTypes = [
  { id: 'perDay', name: 'Per day' },
  { id: 'totalRange', name: 'Total range' },
];

/** Some rules hold one date pattern in place of a list. */
export const datesOf = ({ dateFilter }: Pick<CapacityRule, 'dateFilter'>): string[] => [dateFilter ?? []].flat();

export const toDraft = (rule?: CapacityRule): CapacityRuleDraft => ({
  name: rule?.name ?? '',
  dateFilter: (rule && orNull(datesOf(rule))) ?? [''],
  weekDayFilter: rule?.weekDayFilter ?? [],
  capacityLimit: rule?.capacityLimit ?? null,
  capacityType: rule ? rule.capacityType : 'perDay',
  departmentFilter: rule?.departmentFilter ?? [],
  productFilter: rule?.productFilter ?? [],
  createdByName: rule?.createdByName ?? '',
  createdById: rule?.createdById ?? '',
});

export const toRule = (draft: CapacityRuleDraft) => ({
  name: draft.name || null,
  dateFilter: toDates(draft.dateFilter),
  weekDayFilter: orNull(draft.weekDayFilter),
  capacityLimit: draft.capacityLimit,
  capacityType: draft.capacityType as CapacityRule['capacityType'],
  departmentFilter: orNull(draft.departmentFilter),
  productFilter: orNull(draft.productFilter),
  createdByName: draft.createdByName || null,
  createdById: draft.createdById || null,
});
