/** On which days an order may be picked up. */
import type { PickupDateTimeRule } from '@/domain/records/rules';
import { fromDayNumber, weekdayOfDay } from '@/domain/time/calendar';
import { matchesDatePattern, toCalendarDay, type DateTest } from '@/domain/time/datePatterns';

const WEEKDAYS = [1, 2, 3, 4, 5, 6, 7];

/** A rule without hours closes its days; with an end of a range it limits the time of day. */
export const isClosingRule = ({ pickupRangeFrom, pickupRangeTo }: PickupDateTimeRule): boolean =>
  pickupRangeFrom == null && pickupRangeTo == null;

export const listsWeekday = ({ weekDayFilter }: PickupDateTimeRule, weekday: number): boolean =>
  Boolean(weekDayFilter && weekDayFilter.split(',').map(Number).includes(weekday));

/** Weekdays (1 Monday to 7 Sunday) that none of the rules closes. */
export const allowedWeekDays = (rules: readonly PickupDateTimeRule[]): number[] =>
  WEEKDAYS.filter((weekday) => !rules.some((rule) => listsWeekday(rule, weekday)));

/** Tells for a date whether one of the closing rules closes it. */
export const closedDates = (rules: readonly PickupDateTimeRule[], currentYear: number): DateTest => {
  const tests = rules
    .filter((rule) => isClosingRule(rule) && rule.dateFilter)
    .map(({ dateFilter }) => matchesDatePattern(dateFilter!, currentYear));
  return (date) => tests.some((isClosed) => isClosed(date));
};

interface Conditions {
  /** The rules that concern the order. */
  rules: readonly PickupDateTimeRule[];
  /** Days since the epoch, in the shop's zone. */
  today: number;
  currentYear: number;
  allowsToday: boolean;
  /** Asked only for a day that nothing else refuses. */
  leadDays: () => number;
}

/**
 * The test for days since the epoch. Make one for a whole search: it walks the lead days once, as far as it is asked.
 * Days on which the shop is closed don't count as lead days; a day closed only for some products does.
 */
export const pickupDayTest = ({ rules, today, currentYear, allowsToday, leadDays }: Conditions) => {
  const weekdays = new Set(allowedWeekDays(rules.filter(isClosingRule)));
  const isClosed = closedDates(rules, currentYear);
  const isShopClosed = closedDates(
    rules.filter(({ productFilter }) => !Array.isArray(productFilter)),
    currentYear,
  );

  let leadDaysLeft: number | undefined;
  let lastLeadDay = today;
  const isLeadDay = (day: number): boolean => {
    leadDaysLeft ??= leadDays();
    while (leadDaysLeft > 0 && lastLeadDay < day) {
      lastLeadDay += 1;
      if (!isShopClosed(toCalendarDay(fromDayNumber(lastLeadDay)))) leadDaysLeft -= 1;
    }
    return day > today && day <= lastLeadDay;
  };

  return (day: number): boolean => {
    if (!(day > today || (day === today && allowsToday))) return false;
    return weekdays.has(weekdayOfDay(day)) && !isClosed(toCalendarDay(fromDayNumber(day))) && !isLeadDay(day);
  };
};
