/*
 * Checks date arithmetic on plain yyyy-MM-dd strings, including leap years.
 */
import { expect, it } from 'vitest';
import { addDays, daysBetween, isCalendarDate, weekdayOf } from './calendar';

it('walks over the ends of months and years', () => {
  expect([addDays('2027-02-28', 1), addDays('2028-02-28', 1), addDays('2027-01-01', -1)]).toEqual([
    '2027-03-01',
    '2028-02-29',
    '2026-12-31',
  ]);
  // European clocks skip an hour on 28 March 2027, yet 47 hours must count as two days.
  expect(daysBetween('2027-03-27', '2027-03-29')).toBe(2);
});

// Monday is 1; one date precedes 1970.
it('knows the weekday', () =>
  expect(['2027-01-04', '2027-01-10', '1969-12-29', '1970-01-01'].map(weekdayOf)).toEqual([1, 7, 1, 4]));

it('refuses days that no calendar has', () =>
  expect(['2027-02-29', '2027-13-01', '2027-1-1', 'x', '2028-02-29'].map(isCalendarDate)).toEqual([
    false,
    false,
    false,
    false,
    true,
  ]));
