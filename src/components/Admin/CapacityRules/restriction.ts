/** What holds a shop's orders back: a limit on their number, or a stop. Both are rules of days, departments and dishes. */
import type { PickupDateTimeRule } from '@/domain/records/rules';
import { isCalendarDate, weekdayOf } from '@/domain/time/calendar';
import type { CalendarDate } from '@/domain/time/calendar';
import { parseWildcardDates } from '@/domain/time/datePatterns';
import type { CapacityRule } from '@/services/capacityRuleService';
import { orNull } from '../kit/form/fields';

export type Restriction = ({ type: 'Capacity' } & CapacityRule) | ({ type: 'StopProduction' } & PickupDateTimeRule);
export type RestrictionType = Restriction['type'];

export const everyDay = '*-*-*';

/** The days that a rule names, whichever way its kind writes them. */
export interface RestrictedDays {
  /** In the order of the rule; `everyDay` stands for all. */
  dates: string[] | null;
  /** 1 (Monday) to 7 (Sunday). */
  weekdays: number[] | null;
}

export function daysOf({ dateFilter, weekDayFilter }: Restriction, zone?: string): RestrictedDays {
  const weekdays = typeof weekDayFilter === 'string' ? weekDayFilter.split(',').map(Number) : weekDayFilter;
  // A pattern may name days that a month lacks.
  const expand = (pattern: string) =>
    pattern === everyDay ? pattern : parseWildcardDates(pattern, zone).filter(isCalendarDate);
  return {
    dates: dateFilter ? [dateFilter].flat().flatMap(expand) : null,
    weekdays: weekDayFilter ? orNull(weekdays!) : null,
  };
}

/** Looks at the days alone: a rule that is switched off counts, too. */
export const isInForce = ({ dates, weekdays }: RestrictedDays, today: CalendarDate): boolean =>
  !!dates?.some((date) => date === everyDay || date === today) || !!weekdays?.includes(weekdayOf(today));

/** Newest first; with a shop only what holds in that shop alone or by name. */
export const sortedFor = (shopId: string | null, rules: readonly Restriction[]): Restriction[] => {
  const isListed = (rule: Restriction) =>
    shopId === null || (rule.type === 'Capacity' ? rule.shopId === shopId : !!rule.shopFilter?.includes(shopId));
  const created = ({ createdAt = '' }: Restriction) => createdAt;
  return rules
    .filter(isListed)
    .sort((one, other) => (created(one) < created(other) ? -1 : Number(created(one) > created(other))))
    .reverse();
};
