/**
 * Calendar dates as "yyyy-MM-dd" texts, for walks over many days: no zones, no date library.
 * Such texts compare in the order of their days.
 */
export type CalendarDate = string;

const dayMs = 86_400_000;

/** Days since 1970-01-01; NaN for a text that is no date. */
export const toDayNumber = (date: CalendarDate): number => Date.parse(date) / dayMs;

export const twoDigits = (value: string | number): string => `0${value}`.slice(-2);

export function fromDayNumber(day: number): CalendarDate {
  const date = new Date(day * dayMs);
  const year = String(date.getUTCFullYear()).padStart(4, '0');
  return `${year}-${twoDigits(date.getUTCMonth() + 1)}-${twoDigits(date.getUTCDate())}`;
}

export const addDays = (date: CalendarDate, days: number): CalendarDate => fromDayNumber(toDayNumber(date) + days);

/** Positive when `to` is the later one. */
export const daysBetween = (from: CalendarDate, to: CalendarDate): number => toDayNumber(to) - toDayNumber(from);

/** 1 (Monday) to 7 (Sunday). The first day of the epoch was a Thursday. */
export const weekdayOf = (date: CalendarDate): number => weekdayOfDay(toDayNumber(date));
export const weekdayOfDay = (day: number): number => ((((day + 3) % 7) + 7) % 7) + 1;

/** Whether the text is a day that the calendar has. */
export const isCalendarDate = (text: string): boolean =>
  /^\d{4}-\d\d-\d\d$/.test(text) && !Number.isNaN(toDayNumber(text)) && addDays(text, 0) === text;
