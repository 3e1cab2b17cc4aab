/**
 * For callers outside: questions about a part of a pickup, answered for one catalog. What our shops and their orders go by
 * is `getPickupDay` alone: mend that one. Ours ask only for the earliest date, on the page of a product.
 */
import type { ProductCatalog } from '@/domain/catalog/productCatalog';
import { typeCheck } from '@/domain/errors/typeCheck';
import type { PickupDatePattern, PickupDateTimeRule } from '@/domain/records/rules';
import { apmDecorator, ApmType } from '@/domain/telemetry/apm';
import { toDayNumber } from '@/domain/time/calendar';
import { getFilteredRules, parseWildcardDates } from '@/domain/time/datePatterns';
import type { DateTime, TimeBox, TimeBoxAlternative } from '@/domain/time/timeBox';
import type {
  EarliestDateQuestion,
  PickupDateQuestion,
  PickupTimeQuestion,
  TimeOfDayQuestion,
} from './pickupArguments';
import { checkQuestion, pickupConditions, type LeadDayQuestion } from './pickupConditions';
import { allowedWeekDays, pickupDayTest } from './pickupDays';
import { MINUTES_OF_DAY, minutesOf, pickupRange } from './pickupTimes';

/**
 * Days and times are those of the catalog's pickup zone; a moment given in another zone is
 * converted before its date or hour is read.
 */
export interface OutsideQuestions {
  /** Null when no day of the coming year is free. */
  getEarliestPickupDate(question: EarliestDateQuestion): TimeBox | null;
  maxLeadDay(question: LeadDayQuestion): number;
  canBePickedUp(question: PickupDateQuestion): boolean;
  canBePickedUpAtTime(question: PickupTimeQuestion): boolean;
  /** "HH:mm"; null when no time of the day is left. */
  getEarliestPickupTime(question: TimeOfDayQuestion): string | null;
  getLatestPickupTime(question: TimeOfDayQuestion): string | null;

  /** Weekdays (1 Monday to 7 Sunday) that none of the rules closes. */
  allowedWeekDays(input: { pickupDateTimeRules: PickupDateTimeRule[] }): number[];
  parseWildcardDates(dateFilter: PickupDatePattern, tenantId?: number | string): string[];
  getUnavailableDates(input: { pickupDateTimeRules: PickupDateTimeRule[]; tenantId?: number | string }): string[];
  getFilteredRules: typeof getFilteredRules;
}

/**
 * Days are whole numbers, so that adding one gives the next date even after a day of 23 or 25
 * hours. The date must be in the shop's zone already, as its own zone decides which day it is.
 */
const dayOf = (date: DateTime): number => toDayNumber(date.toFormat('yyyy-MM-dd'));
/**
 * Of fixed width, so that texts compare like times: 09:05:00.000 sorts before 10:00:00.000.
 */
const timeOfDay = (date: DateTime): string => date.toFormat('HH:mm:ss.SSS');

const timed = <Args extends unknown[], Result>(apmLabel: string, operation: (...args: Args) => Result) =>
  apmDecorator(operation, { apmLabel, apmType: ApmType.PURE_FUNCTION });

export const outsideQuestions = (
  catalog: ProductCatalog,
  timeboxAltImpl?: Partial<TimeBoxAlternative>,
): OutsideQuestions => {
  const { zone, nowFor, orderRules, maxLeadDay } = pickupConditions(catalog, timeboxAltImpl);

  // Filters the rules once and returns a test for day numbers, so that a search over a year
  // doesn't repeat that work for each day.
  const dayTest = (question: Omit<PickupDateQuestion, 'boxDate'>, now: DateTime): ((day: number) => boolean) => {
    const { productSelections, tenantData, pickupDateTimeRules, includeDisabled = false, shopId = null } = question;
    checkQuestion(question);
    if (shopId !== null) typeCheck.string.orFail(shopId, 'shopId');
    // Only an explicit true lets today count. The lead days are passed as a function, to be worked
    // out when the test asks for them.
    return pickupDayTest({
      rules: orderRules({ rules: pickupDateTimeRules, selections: productSelections, includeDisabled, shopId }).rules,
      today: dayOf(now),
      currentYear: now.year,
      allowsToday: tenantData.allowOrderPickupSameDay === true,
      leadDays: () => maxLeadDay({ productSelections, tenantData, includeDisabled, shopId }),
    });
  };

  const getEarliestPickupDate = ({ boxFromDate, products, ...question }: EarliestDateQuestion): TimeBox | null => {
    const from = boxFromDate.convertTimezones(zone);
    const start = from.exec();
    const now = nowFor(question.tenantData);
    const inAYear = now.plus({ years: 1 });
    // The result keeps the start's time of day, so a start later in the day than now would exceed
    // the full year on the last date. At noon on 2024-03-04, a start at noon may reach 2025-03-04,
    // one at 15:00 only 2025-03-03.
    const lastDay = dayOf(inAYear) - (timeOfDay(start) > timeOfDay(inAYear) ? 1 : 0);
    const isAllowed = dayTest({ ...question, productSelections: products }, now);
    const startDay = dayOf(start);
    // A start in the past begins with today; one after the last day skips the loop and gives null.
    for (let day = Math.max(startDay, dayOf(now)); day <= lastDay; day += 1) {
      // A free first day gives back the caller's own object, in its own zone. Later days are in
      // the shop's zone, at the start's time of day.
      if (isAllowed(day)) return day === startDay ? boxFromDate : from.add({ days: day - startDay });
    }
    return null;
  };

  const canBePickedUp = ({ boxDate, ...question }: PickupDateQuestion): boolean =>
    dayTest(question, nowFor(question.tenantData))(dayOf(boxDate.convertTimezones(zone).exec()));

  /** The test for times (minutes since midnight) of the day of a date-time. */
  const timeTest = (question: Omit<PickupTimeQuestion, 'boxDate'>, date: DateTime, now: DateTime) => {
    const { productSelections, tenantData, shopData, pickupDateTimeRules, includeDisabled = false } = question;
    checkQuestion(question);
    if (shopData) {
      typeCheck.object.orFail(shopData, 'shopData');
      if (shopData.shopWorkingHours) typeCheck.array.orFail(shopData.shopWorkingHours, 'shopWorkingHours');
    }
    const range = pickupRange({
      ...orderRules({
        rules: pickupDateTimeRules,
        selections: productSelections,
        includeDisabled,
        shopId: shopData?.id,
      }),
      date: date.toFormat('yyyy-MM-dd'),
      currentYear: now.year,
      shopData,
      tenantData,
      ignoreOffset: question.ignoreOffset,
    });
    // Both ends belong to the range: one from 10:00 to 21:44 takes 600 and 1304, and refuses 599
    // and 1305. No range means no time at all.
    return (minutes: number): boolean => range !== null && minutes >= range.from && minutes <= range.to;
  };

  const canBePickedUpAtTime = ({ boxDate, ...question }: PickupTimeQuestion): boolean => {
    const date = boxDate.convertTimezones(zone).exec();
    const now = nowFor(question.tenantData);
    const isAllowed = timeTest(question, date, now);
    // Leaving the option out works like true; only false lets past times through. Instants are
    // compared, so at 12:32:10 the time 12:32 has passed.
    return (question.includePastTimes === false || date >= now) && isAllowed(minutesOf(date));
  };

  /** Steps in minutes of the day: steps of the instant would never leave the hour that the clock shows twice. */
  const findTime = (
    question: TimeOfDayQuestion,
    start: TimeOfDayQuestion['time'],
    direction: 1 | -1,
  ): string | null => {
    const { boxDate, products, includePastTimes } = question;
    const { hour, minute } = start!;
    const date = boxDate.convertTimezones(zone).exec();
    const now = nowFor(question.tenantData);
    const isAllowed = timeTest({ ...question, productSelections: products }, date, now);
    // Negative when searching backwards. The tenant's step must be above zero, or the search would
    // stay at one time.
    const step = direction * question.tenantData.pickupDateTimeMinutesRange;
    // The hour after midnight is not searched: a start at 00:30 is 30, below 60, and gives null at
    // once. Steps count from the start, not from the full hour: with a step of 5, 11:03 is
    // followed by 11:08.
    for (let time = Number(hour) * 60 + Number(minute); time >= 60 && time < MINUTES_OF_DAY; time += step) {
      if (!isAllowed(time)) continue;
      // On the night when the clock jumps from 02:00 to 03:00, 02:30 becomes 03:30 here; the next
      // check notices 210 minutes instead of 150.
      const candidate = date.set({ hour: Math.floor(time / 60), minute: time % 60, second: 0, millisecond: 0 });
      // In spring the clock skips an hour, which nobody can keep.
      if (minutesOf(candidate) !== time) continue;
      if (includePastTimes === false || candidate >= now) return candidate.toFormat('HH:mm');
    }
    return null;
  };

  return {
    getEarliestPickupDate: timed('OrderMgrGetEarliestPickupDate', getEarliestPickupDate),
    maxLeadDay,
    canBePickedUp: timed('OrderMgrCanBePickedUp', canBePickedUp),
    canBePickedUpAtTime: timed('OrderMgrCanBePickedUpAtTime', canBePickedUpAtTime),
    getEarliestPickupTime: timed('OrderMgrGetEarliestPickupTime', (question: TimeOfDayQuestion) =>
      findTime(question, question.time ?? question.tenantData.defaultPickupStartTime, 1),
    ),
    // Goes back from the closing time to the first time that fits: from 22:00 in steps of 5, with
    // 21:44 as the limit, that is 21:40.
    getLatestPickupTime: (question) =>
      findTime(question, question.time ?? question.tenantData.defaultPickupEndTime, -1),

    allowedWeekDays: ({ pickupDateTimeRules }) => allowedWeekDays(pickupDateTimeRules),
    parseWildcardDates: (dateFilter) => parseWildcardDates(dateFilter, zone),
    // Reads only the date patterns, not a rule's weekdays, shops or products; a date named by two
    // rules is listed once.
    getUnavailableDates: ({ pickupDateTimeRules }) => [
      ...new Set(pickupDateTimeRules.flatMap(({ dateFilter }) => parseWildcardDates(dateFilter!, zone))),
    ],
    getFilteredRules,
  };
};
