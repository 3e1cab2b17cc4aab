/*
 * Counts days and turns dates into the texts that people read. The friendly formats take their
 * parts from `friendlyParts`, the short ones by way of `shortParts`, and leave the word order to
 * the translation; the other formats go straight through TimeBox.
 */
import { appconfig } from '@/config/appconfig';
import { Formats, TimeBox } from '@/domain/time/timeBox';
import type { Translate } from '../i18n';

/** A date, or its ISO text. */
export type DateValue = Date | string;

const read = (value: DateValue): TimeBox =>
  typeof value === 'string' ? TimeBox.fromISO(value) : TimeBox.fromJsObject(value);

/** Midnight of the day that many days from today. */
export function getDaysFromNow(days: number): Date {
  // TimeBox counts months from 1, Date from 0. A day beyond the end of the month rolls over: 31
  // January plus 1 is day 32, which Date reads as 1 February.
  const { year, month, day } = TimeBox.now().exec();
  return new Date(year, month - 1, day + days);
}

/** What a text about a day is made of: "Lørdag", 16, "maj". */
export function friendlyParts(t: Translate, value: DateValue): { dayName: string; day: number; monthName: string } {
  const { weekday, day, month } = read(value).exec();
  const dayName = t(`common.days.day${weekday}`);
  return {
    dayName: dayName.charAt(0).toUpperCase() + dayName.slice(1),
    day,
    monthName: t(`common.months.month${month}`),
  };
}
/**
 * Cuts the translated names to three characters: "Søndag" becomes "Søn", "januar" becomes "jan".
 */
function shortParts(t: Translate, value: DateValue): ReturnType<typeof friendlyParts> {
  const { dayName, day, monthName } = friendlyParts(t, value);
  return { dayName: dayName.slice(0, 3), day, monthName: monthName.slice(0, 3) };
}

export const formatDateFriendly = (t: Translate, value: DateValue): string =>
  t('libraries.utils.pickupDateFormatted', friendlyParts(t, value));
export const formatDateFriendlyShort = (t: Translate, value: DateValue): string =>
  t('libraries.utils.pickupDateFormattedShort', shortParts(t, value));
/**
 * `hour` carries the minutes too, as in "12:30".
 */
export const formatDateTimeFriendlyShort = (t: Translate, value: DateValue): string =>
  t('libraries.utils.pickupDateTimeFormattedShort', {
    ...shortParts(t, value),
    hour: read(value).format(Formats.HH_mm).exec(),
  });

/** "9:05" */
export const formatTime = (value: string): string => TimeBox.fromISO(value).format('H:mm').exec();

/** "7. maj 2027" */
export const toLocaleDate = (value: string): string =>
  TimeBox.fromISO(value).setLocale(appconfig.tenantConfig.locale).format('d. LLLL yyyy').exec();

/** A pickup counts as passed from its day on. */
export function isPassedPickupTime(pickupDate: string, pickupTime: string, timeZone?: string): boolean {
  // The current hour and minute replace the pickup's own, so that the day decides: on 31 January
  // at 12:30:20 a pickup that day at 23:59:00 is compared as 12:30:00 and has passed, while one on
  // 1 February has not.
  const { hour, minute } = TimeBox.now().convertTimezones(timeZone).exec();
  return TimeBox.now()
    .gt(TimeBox.fromDateTimeString(pickupDate, pickupTime, timeZone).set({ hour, minute }))
    .exec();
}
