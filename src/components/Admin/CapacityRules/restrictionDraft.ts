/** A restriction as the dialog edits it, and the rules that are stored for it. */
import type { Department } from '@/domain/records/catalog';
import type { PickupDatePattern, PickupDateTimeRule } from '@/domain/records/rules';
import { fromDayNumber, toDayNumber } from '@/domain/time/calendar';
import type { CalendarDate } from '@/domain/time/calendar';
import type { CapacityRule } from '@/services/capacityRuleService';
import { isSame, orNull } from '../kit/form/fields';
import { mergeRecords } from '../kit/form/sharedRecord';
import type { Merge } from '../kit/form/sharedRecord';
import { daysOf, everyDay } from './restriction';
import type { Restriction, RestrictionType } from './restriction';
import { departmentsToStore, tickDepartments } from './ticks';
import type { Ticks } from './ticks';

export interface DayChoice {
  mode: 'day' | 'range' | 'weekdays' | 'always';
  day: CalendarDate | null;
  firstDay: CalendarDate | null;
  lastDay: CalendarDate | null;
  /** In the order in which they were ticked. */
  weekdays: number[];
}

export interface RestrictionDraft extends DayChoice, Ticks {
  timeFrom: string;
  timeTo: string;
  shops: string[];
  type: RestrictionType | null;
  /** A text that is no number stays as it was typed. */
  capacityLimit: number | string | null;
  capacityType: CapacityRule['capacityType'];
  name: string;
  createdByName: string;
  createdById: string;
}

const noDays = (): DayChoice => ({ mode: 'day', day: null, firstDay: null, lastDay: null, weekdays: [] });

/** Another way to choose the days begins with none, and with the whole day. */
export const chooseMode = (draft: RestrictionDraft, mode: DayChoice['mode']): void =>
  void Object.assign(draft, noDays(), { mode, timeFrom: '', timeTo: '' });

export function toDraft(rule: Restriction | null, departments: readonly Department[], zone?: string): RestrictionDraft {
  const ticks: Ticks = { isAll: false, departments: [], products: rule?.productFilter ?? [] };
  const isStop = rule?.type === 'StopProduction';
  return {
    ...(rule ? dayChoiceOf(rule, zone) : noDays()),
    // Dishes that have come to a ticked department belong to the rule as well.
    ...tickDepartments(ticks, rule?.departmentFilter ?? [], departments),
    timeFrom: (isStop && rule.pickupRangeFrom) || '',
    timeTo: (isStop && rule.pickupRangeTo) || '',
    shops: (isStop && rule.shopFilter) || [],
    type: rule?.type ?? null,
    capacityLimit: rule?.type === 'Capacity' ? rule.capacityLimit : null,
    capacityType: (rule?.type === 'Capacity' && rule.capacityType) || 'perDay',
    name: rule?.name ?? '',
    createdByName: rule?.createdByName ?? '',
    createdById: rule?.createdById ?? '',
  };
}

/** The dialog knows one day, one range or weekdays; what is more is shown as the range around it. */
function dayChoiceOf(rule: Restriction, zone?: string): DayChoice {
  const { dates, weekdays } = daysOf(rule, zone);
  const choice = noDays();
  if (!dates) return weekdays ? { ...choice, mode: 'weekdays', weekdays } : choice;
  if (dates.includes(everyDay)) return { ...choice, mode: 'always' };
  return dates.length === 1
    ? { ...choice, day: dates[0]! }
    : { ...choice, mode: 'range', firstDay: dates[0] ?? null, lastDay: dates.at(-1) ?? null };
}

/** The dates that were chosen, in their order; weekdays are none. */
export function datesIn({ mode, day, firstDay, lastDay }: DayChoice): string[] {
  if (mode === 'always') return [everyDay];
  if (mode === 'day') return day ? [day] : [];
  if (mode === 'weekdays' || !firstDay || !lastDay) return [];
  const [first, last] = [toDayNumber(firstDay), toDayNumber(lastDay)];
  return Array.from({ length: Math.max(0, last - first + 1) }, (_, index) => fromDayNumber(first + index));
}

export const areDaysChosen = ({ mode, day, firstDay, lastDay, weekdays }: DayChoice): boolean =>
  ({ day: !!day, range: !!firstDay && !!lastDay, weekdays: weekdays.length > 0, always: true })[mode];

/** Two years: each month of a stop is a rule of its own, and a mistyped year would make hundreds. */
export const longestRange = 731;

/** Years, months and days of some dates. It names every combination of them: only within one month is that the same. */
export function createPickupDateFilter(dates: readonly string[]): PickupDatePattern | null {
  if (dates.length < 2) return dates[0] ?? null;
  const parts = dates.map((date) => date.split('-'));
  return [0, 1, 2].map((place) => [...new Set(parts.map((part) => part[place]))].join(',')).join('-');
}

/** When it holds is one choice: one's first day and a colleague's last one may be no range at all, and so every day. */
export const mergeRestrictions: Merge<RestrictionDraft> = (before, ours, theirs) => {
  const [had, mine, other] = [before, ours, theirs].map(
    ({ mode, day, firstDay, lastDay, weekdays, timeFrom, timeTo, ...rest }) => ({
      ...rest,
      when: { mode, day, firstDay, lastDay, weekdays, timeFrom, timeTo },
    }),
  ) as [Grouped, Grouped, Grouped];
  const { value, conflicts } = mergeRecords(had, mine, other, { isWhole: (path) => path === 'when' });
  const { when, ...rest } = value;
  return { value: { ...rest, ...when }, conflicts };
};
type When = DayChoice & Pick<RestrictionDraft, 'timeFrom' | 'timeTo'>;
type Grouped = Omit<RestrictionDraft, keyof When> & { when: When };

/** Whom and what a rule is about, beside its days. */
const commonFields = (draft: RestrictionDraft, departments: readonly Department[]) => ({
  name: draft.name || null,
  productFilter: orNull(draft.products),
  departmentFilter: orNull(departmentsToStore(draft, departments)),
  createdByName: draft.createdByName || null,
  createdById: draft.createdById || null,
});

export interface Source {
  departments: readonly Department[];
  /** Of the staff who write the rule. */
  ownShop: string;
  /** The rule that is edited or copied, and the draft that was made of it. */
  rule: Restriction | null;
  opened: DayChoice;
  zone?: string;
}

/** Untouched days stay as they are, also where the dialog can't show them: Christmas of every year, three single days. */
export function keptDays(draft: DayChoice, { rule, opened, zone }: Source): ReturnType<typeof daysOf> | undefined {
  const fields = ['mode', 'day', 'firstDay', 'lastDay', 'weekdays'] as const;
  return rule && fields.every((field) => isSame(draft[field], opened[field])) ? daysOf(rule, zone) : undefined;
}

export function toCapacityRule(draft: RestrictionDraft, source: Source): Omit<CapacityRule, 'id' | 'tenantId'> {
  const { rule, ownShop, departments } = source;
  const kept = keptDays(draft, source);
  const { dates, weekdays } = kept ?? { dates: datesIn(draft), weekdays: draft.weekdays };
  const stored = kept && rule?.type === 'Capacity' ? [rule.dateFilter ?? []].flat() : dates;
  return {
    ...commonFields(draft, departments),
    dateFilter: orNull(stored ?? []),
    weekDayFilter: orNull(weekdays ?? []),
    capacityLimit: draft.capacityLimit as number,
    capacityType: draft.capacityType,
    shopId: (rule?.type === 'Capacity' && rule.shopId) || ownShop,
  };
}

export type StopRule = Omit<PickupDateTimeRule, 'id' | 'tenantId'>;

const byMonth = (dates: readonly string[]): (PickupDatePattern | null)[] =>
  [...new Set(dates.map((date) => date.slice(0, 7)))].map((month) =>
    createPickupDateFilter(dates.filter((date) => date.startsWith(month))),
  );

/** One rule for each month, since no pattern can name a range over the end of one. */
export function toStopRules(draft: RestrictionDraft, source: Source): StopRule[] {
  const { rule, ownShop, departments } = source;
  const kept = keptDays(draft, source);
  const { dates, weekdays } = kept ?? { dates: datesIn(draft), weekdays: draft.weekdays };
  const patterns = kept && rule?.type === 'StopProduction' ? [rule.dateFilter] : byMonth(dates ?? []);
  // Only another page makes such a stop; a change of its days must not open the other shops.
  const isForAllShops = rule?.type === 'StopProduction' && !rule.shopFilter;
  return (orNull(patterns) ?? [null]).map((dateFilter) => ({
    ...commonFields(draft, departments),
    shopFilter: orNull(draft.shops) ?? (isForAllShops ? null : [ownShop]),
    dateFilter,
    weekDayFilter: weekdays?.join(',') || null,
    pickupRangeFrom: draft.timeFrom || null,
    pickupRangeTo: draft.timeTo || null,
    options: {},
  }));
}
