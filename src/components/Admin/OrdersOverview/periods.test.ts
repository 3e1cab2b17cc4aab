/*
 * Checks the week arithmetic around New Year, where the week's year and the calendar year differ.
 */
import { expect, it } from 'vitest';
import { daysOf, isWeek, weekAfter, weekLabel, weekOf } from './periods';

const t = (key: string) => key.split('.').at(-1)!;

it.each([
  // day, its week, the week's Monday, the week after, what it is called in January 2026
  ['2025-02-14', '7-2025', '2025-02-10', '8-2025', 'week 7 year 2025'],
  ['2025-12-31', '1-2026', '2025-12-29', '2-2026', 'week 1 year 2025'],
  ['2027-01-03', '53-2026', '2026-12-28', '1-2027', 'week 53'],
])('puts %s into week %s', (day, week, monday, next, label) => {
  expect([weekOf(day), daysOf(week)[0], weekAfter(week, 1), weekAfter(next, -1)]).toEqual([week, monday, next, week]);
  expect(daysOf(week)).toContain(day);
  // With today in 2026, week 1-2026 still gets "year 2025", because its Monday is 2025-12-29.
  expect(weekLabel(t, week, '2026-01-05')).toBe(label);
});

// 53-2025 has the right shape, but its Monday, 2025-12-29, leads back to 1-2026.
it.each(['53-2025', '0-2026', '7-25', '2026-02-14', undefined])('takes %s for no week', (text) =>
  expect(isWeek(text)).toBe(false),
);
