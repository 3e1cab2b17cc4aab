/** Times to choose from, as the checkout's last but one step shows them. */
import { clockText, MINUTES_OF_DAY } from '@/domain/pickup/pickupTimes';
import type { CalendarDate } from '@/domain/time/calendar';

/** "HH:mm", from midnight on. */
export const timesOfDay = (stepMinutes: number): string[] =>
  Array.from({ length: Math.ceil(MINUTES_OF_DAY / stepMinutes) }, (_, index) => clockText(index * stepMinutes));

export interface TimeGroup {
  name: 'morning' | 'afternoon' | 'evening';
  times: string[];
}

/** Parts of the day without a time are left out. */
export function groupTimes(times: readonly string[]): TimeGroup[] {
  const between = (from: string, to: string) => times.filter((time) => time >= from && time < to);
  const groups: TimeGroup[] = [
    // Midnight itself belongs to no part of the day.
    { name: 'morning', times: between('00:01', '13:00') },
    { name: 'afternoon', times: between('13:00', '17:00') },
    { name: 'evening', times: between('17:00', '24:00') },
  ];
  return groups.filter((group) => group.times.length);
}

/** All days of this month and the next, as the server reads them: "2024,2025-12,1-*". */
export function twoMonthsFrom(today: CalendarDate): string {
  const [year, month] = today.split('-').map(Number) as [number, number];
  return month === 12 ? `${year},${year + 1}-12,1-*` : `${year}-${month},${month + 1}-*`;
}
