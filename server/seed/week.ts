/** Hours and days as shops and rules write them. */
import { DateTime } from 'luxon';
import type { OpeningHoursByWeekDay, ShopWorkingHours } from '@/domain/records/shop';
import { homeZone, weekdayOf } from '../days';

const weekdays = ['Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday', 'Saturday', 'Sunday'];

export const everyDay = '*-*-*';

/** "10:00-21:00" for all days; `others` has the weekdays that differ, 1 (Monday) to 7 (Sunday), "" when closed. */
export const openingHours = (usual: string, others: Record<number, string> = {}): OpeningHoursByWeekDay =>
  weekdays.map((name, index) => {
    const [opens = '', closes = ''] = (others[index + 1] ?? usual).split('-');
    return { [name]: { opens, closes } };
  });

/** "yyyy-MM-dd", so many days from a day. */
export const dayAfter = (day: string, days: number): string =>
  DateTime.fromISO(day, { zone: homeZone }).plus({ days }).toISODate()!;

/** The days of a weekday in the coming months, as closed. */
export const closedOn = (weekday: number, today: string): ShopWorkingHours[] =>
  Array.from({ length: 100 }, (_, days) => dayAfter(today, days))
    .filter((day) => weekdayOf(day) === weekday)
    .map((date) => ({ date, type: 'store', open: null, close: null, closed: true }));
