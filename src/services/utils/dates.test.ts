/*
 * Checks date texts and day arithmetic with the clock held at 31 January 2027, 12:30 local time,
 * unless a test sets it anew, and with a small translator in place of the real one.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import {
  formatDateFriendly,
  formatDateTimeFriendlyShort,
  formatTime,
  getDaysFromNow,
  isPassedPickupTime,
} from './dates';

beforeEach(() => void vi.useFakeTimers({ toFake: ['Date'], now: new Date(2027, 0, 31, 12, 30) }));
afterEach(() => void vi.useRealTimers());

/**
 * With parameters it joins their values in key order; without, it looks up the last part of a key
 * such as "common.days.day7".
 */
const t = (key: string, params: object = {}): string =>
  Object.keys(params).length
    ? Object.values(params).join(' ')
    : { day7: 'søndag', month1: 'januar' }[key.split('.')[2]!]!;

it('writes dates as people say them', () => {
  expect(formatDateFriendly(t, '2027-01-31')).toBe('Søndag 31 januar');
  expect(formatDateTimeFriendlyShort(t, new Date())).toBe('Søn 31 jan 12:30');
  expect(formatTime('2027-01-31T09:05:00')).toBe('9:05');
});

it('counts days over the end of a month', () => {
  expect([getDaysFromNow(0), getDaysFromNow(1)]).toEqual([new Date(2027, 0, 31), new Date(2027, 1, 1)]);
});

it.each([
  ['2027-01-30', '23:59:00', true],
  ['2027-01-31', '23:59:00', true],
  ['2027-02-01', '00:00:00', false],
])('takes a pickup for passed from its day on (%s %s)', (date, time, passed) => {
  // This is 12:30:20 in Copenhagen. A pickup today at 23:59 is compared as 12:30:00, and so has
  // passed by 20 seconds.
  vi.setSystemTime(new Date('2027-01-31T11:30:20Z'));
  expect(isPassedPickupTime(date, time, 'Europe/Copenhagen')).toBe(passed);
});
