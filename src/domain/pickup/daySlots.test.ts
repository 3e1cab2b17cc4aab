/*
 * Checks which times one day offers, by default from 10:00 to 22:00 on Copenhagen's clock. The
 * cases override a few fields of that day. A callback stands in for the kitchen and accepts either
 * everything or the moments from a given instant on.
 */
import { expect, it } from 'vitest';
import type { TimeBox } from '@/domain/time/timeBox';
import { daySlots, timeOfDay } from './daySlots';

const zone = 'Europe/Copenhagen';
const day = (fields: object = {}) => ({
  ...{ date: '2027-03-01', zone, from: timeOfDay('10:00'), to: timeOfDay('22:00') },
  ...{ step: 5, minutesBeforeEnd: 15, leadMinutes: 14 },
  ...fields,
});
const after = (moment: string) => (slot: TimeBox) => slot.exec().toMillis() >= Date.parse(moment);
const ends = (slots: string[]) => [slots[0], slots.at(-1)];

it('leaves the kitchen its time, now and before closing', () => {
  // 12:03 plus 14 minutes of lead is 12:17, so 12:20 is the first step that fits; 22:00 less 15
  // minutes and one step of 5 gives 21:40.
  expect(ends(daySlots(day(), after('2027-03-01T12:03+01:00')))).toEqual(['12:20', '21:40']);
  expect(ends(daySlots(day(), after('2027-03-01T10:00+01:00')))).toEqual(['10:15', '21:40']);
});

it.each([
  ['ends before it starts', { to: timeOfDay('02:00') }],
  ['is closed', { from: timeOfDay(''), to: timeOfDay('') }],
  ['has hours that are none', { to: timeOfDay('late') }],
])('offers nothing on a day that %s', (_title, hours) => {
  expect(daySlots(day(hours), () => true)).toEqual([]);
});

it('follows the clock of the shop on the days when it changes', () => {
  // Steps run from 01:50 to 03:00; those from 02:00 to 02:50 don't exist on the spring night.
  const night = { from: timeOfDay('01:50'), to: timeOfDay('03:15'), step: 10, minutesBeforeEnd: 0, leadMinutes: 0 };
  expect(daySlots(day({ ...night, date: '2027-03-28' }), () => true)).toEqual(['01:50', '03:00']);
  const autumn = day({ date: '2027-10-31' });
  expect(daySlots(autumn, after('2027-10-31T12:03+01:00'))[0]).toBe('12:20');
});
