/*
 * Checks on which days the permission question comes up, by moving the clock and keeping the
 * earlier answers in `localStorage`, which is cleared before each test.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { disablePermissionDialog, shouldShowPermissionDialog } from './permissionDialogScheduler';

const at = (date: string) => vi.setSystemTime(new Date(`${date}T10:00:00`));
const ask = (strategy: string) => shouldShowPermissionDialog(strategy, 'news');

beforeEach(() => {
  localStorage.clear();
  at('2027-01-31');
});

// Each yes sets the next wait: `fibonacci_day` adds 1, 2, 3, 5, … days. From 31 January a month
// leads to 28 February, day 28, then to 28 March, day 56. An unknown strategy never asks.
it.each([
  ['only_once', [0]],
  ['once_per_month', [0, 28, 56]],
  ['fibonacci_day', [0, 1, 3, 6, 11, 19, 32, 53]],
  ['fibonacci_weekly', [0, 7, 21, 42]],
  ['daily', []],
])('%s, asked every day for two months, says yes on the days %j', (strategy, days) => {
  const yes = Array.from({ length: 60 }, (_, day) => {
    vi.setSystemTime(new Date(2027, 0, 31 + day, 10));
    return ask(strategy) ? [day] : [];
  });
  expect(yes.flat()).toEqual(days);
});

it('stays silent once it is switched off, or when it cannot tell the last time', () => {
  expect(ask('fibonacci_day')).toBe(true);
  // An unreadable date makes the comparison false, even a year later.
  localStorage.setItem('news-permissionDialogDates', 'broken');
  at('2028-01-31');
  expect(ask('fibonacci_day')).toBe(false);
  localStorage.removeItem('news-permissionDialogDates');
  disablePermissionDialog('news');
  expect(ask('fibonacci_day')).toBe(false);
});
