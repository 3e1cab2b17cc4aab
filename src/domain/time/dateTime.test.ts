/*
 * Puts the same questions to the project's own DateTime and to Luxon's, and compares the answers
 * as text, so Luxon supplies the expected values. The device's zone and the current time are
 * fixed, because parsing fills missing fields from today and settles doubtful readings by the
 * present offset. One test walks many moments through arithmetic, zone changes and formats; the
 * next two read texts, good and bad.
 */
import { DateTime as Reference } from 'luxon';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { DateTime } from './dateTime';
import type { DateObjectUnits, DurationLikeObject } from './dateTime';
import { resolveZone } from './zones';

beforeEach(() => {
  vi.stubEnv('TZ', 'America/New_York');
  // Only Date is replaced; timers keep running as usual.
  vi.useFakeTimers({ toFake: ['Date'], now: Date.parse('2027-01-04T09:15:30.250Z') });
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllEnvs();
});

const day = 86_400_000;
const zones = [
  ...['Europe/Copenhagen', 'America/New_York', 'Australia/Sydney', 'Australia/Lord_Howe', 'Asia/Kathmandu'],
  ...['America/Nuuk', 'Africa/Casablanca', 'UTC'],
];

/** All quarters of an hour around each change of the clock within a year, and some moments of 45 years. */
function momentsOf(zone: string): number[] {
  const isOn = (time: number, offset: number) => Reference.fromMillis(time, { zone }).offset === offset;
  const start = Date.parse('2027-01-01');
  const days = Array.from({ length: 365 }, (_, index) => start + index * day);
  // Keeps the days whose offset at UTC midnight differs from that 24 hours later; a zone that
  // never changes its clock within the year yields none.
  const changes = days.filter((time) => !isOn(time + day, Reference.fromMillis(time, { zone }).offset));
  // 100 quarters make 25 hours, so the whole day of the change and the first hour after it are
  // covered.
  const quarters = changes.flatMap((time) => Array.from({ length: 100 }, (_, index) => time + index * 900_000));
  // Each step is 137 days plus about three hours and seven minutes, so the time of day shifts
  // along with the date.
  const others = Array.from({ length: 120 }, (_, index) => Date.parse('1995-01-01') + index * (137 * day + 11_234_567));
  return [...quarters, ...others, Date.parse('2028-02-29T12:00Z')];
}

/**
 * Singular and plural names both count. For {months: -13, days: 2}, 31 March 2027 first becomes 28
 * February 2026, the last day of that month, and then 2 March.
 */
const durations: DurationLikeObject[] = [
  ...[{ days: 1 }, { hours: 24 }, { months: 1 }, { months: -13, days: 2 }, { weeks: 1, minutes: -90 }],
  ...[
    { quarter: 1, years: 1 },
    { seconds: 59, milliseconds: 999 },
  ],
];
/**
 * Without a day, 31 January set to month 2 gives 28 February; with day 31 given, a shorter month
 * runs over into the next. 2:30 may be a time that the clock skips or shows twice.
 */
const changes: DateObjectUnits[] = [
  { month: 2 },
  { hour: 2, minute: 30 },
  { day: 31 },
  { hour: 0, minute: 0, second: 0 },
];
const pattern = "cccc d. MMMM yyyy, dd/M HH:mm:ss.SSS 'kl.' H.m";

it.each(zones)('answers as the library does in %s', (name) => {
  const keepLocalTime = true;
  // The zones are typed never because one class takes a zone object and the other a name.
  const answers = (date: DateTime | Reference, zone: never, copenhagen: never) => {
    const there = date.setZone(zone).setLocale('da');
    const dates = [
      ...durations.flatMap((duration) => [there.plus(duration), there.minus(duration)]),
      ...changes.map((fields) => there.set(fields)),
      there.setZone(copenhagen, { keepLocalTime }),
    ];
    const { weekday, ordinal, weekdayLong } = there;
    // 23:00 in New York is 05:00 the next day in Copenhagen, so this fails there: the two readings
    // are compared, not the moments.
    const isSameDay = there.hasSame(there.set({ hour: 23 }).setZone(copenhagen) as never, 'day');
    const texts = [there.toFormat(pattern), there.toFormat('DDDD'), weekdayLong];
    return [+there, ...dates.map((one) => one.toISO()), weekday, ordinal, isSameDay, ...texts].join('\n');
  };
  for (const time of momentsOf(name)) {
    const own = answers(
      DateTime.fromMillis(time),
      resolveZone(name) as never,
      resolveZone('Europe/Copenhagen') as never,
    );
    const theirs = answers(Reference.fromMillis(time), name as never, 'Europe/Copenhagen' as never);
    // Calls expect only on a difference, which keeps thousands of moments cheap and labels a
    // failure with its moment.
    if (own !== theirs) expect(own, new Date(time).toISOString()).toBe(theirs);
  }
});

// On 28 March 02:30 is skipped and becomes 03:30+02:00; on 31 October it comes twice, and the
// pinned January offset picks +01:00. "-00:30" must keep its sign although its hours are zero:
// 00:30 there is 01:00 UTC.
it.each([
  ...['2027-07-01', '2027-07', '2027', '20270701', '2027-07-01T10', '2027-07-01T10:30', '2027-07-01T10:30:15.1239'],
  ...['2027-07-01T10:30Z', '2027-07-01t10:30+05:30', '2027-07-01T10:30-0330', '2027-07-01T00:30-00:30'],
  ...['2027-03-28T02:30', '2027-10-31T02:30', '2027-12-31T24:00'],
  ...['2027-02-29', '2027-13-01', '2027-01-01T24:01', '2027-01-01T9:30', '2027-01-01 10:30', 'TASAP', '', 'x'],
])('reads "%s" as the library does', (text) => {
  const zone = 'Europe/Copenhagen';
  expect(DateTime.fromISO(text, { zone: resolveZone(zone) }).toISO()).toBe(Reference.fromISO(text, { zone }).toISO());
});

// "09:30" takes its date from the pinned day, while a date alone starts at 00:00. The dots of a
// pattern are literal, so "3x7x2027" is refused.
it.each([
  ['2027-07-01', 'yyyy-MM-dd'],
  ['09:30', 'HH:mm'],
  ['1', 'HH:mm'],
  ['3.7.2027 9:05', 'd.M.yyyy H:mm'],
  ['31/04 2027', 'dd/MM yyyy'],
  ['3x7x2027', 'd.M.yyyy'],
])('reads "%s" by "%s" as the library does', (text, format) =>
  expect(DateTime.fromFormat(text, format).toISO()).toBe(Reference.fromFormat(text, format).toISO()),
);

// Getters of an invalid Date give NaN by themselves, but Intl throws on one, so the weekday's name
// needs its own check.
it('has no fields without a date', () => {
  const { year, weekday, weekdayLong } = DateTime.fromISO('x');
  expect([year, weekday, weekdayLong]).toEqual([NaN, NaN, null]);
});
