/** Days and times of day as orders write them, in Danish time. */
import './danishTime';
import { DateTime } from 'luxon';

export const homeZone = 'Europe/Copenhagen';

/** "yyyy-MM-dd" */
export const dayOf = (time: Date): string => DateTime.fromJSDate(time, { zone: homeZone }).toISODate()!;

/** The moment of a day and a time of day. */
export const momentOf = (day: string, time: string, zone = homeZone): Date =>
  DateTime.fromISO(`${day}T${time}`, { zone }).toJSDate();

/** 1 (Monday) to 7 (Sunday) */
export const weekdayOf = (day: string): number => DateTime.fromISO(day, { zone: homeZone }).weekday;
