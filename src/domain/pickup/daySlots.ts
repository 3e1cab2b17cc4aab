/** The times of one day that are offered to a customer who fetches the food, "HH:mm". */
import type { TimeOfDay } from '@/config/tenants/tenantConfig';
import { twoDigits } from '@/domain/time/calendar';
import { TimeBox } from '@/domain/time/timeBox';
import { minutesOf } from './pickupTimes';

export interface SlotDay {
  /** "yyyy-MM-dd" */
  date: string;
  /** In which the shop's clock is read. */
  zone?: string;
  /** Times are offered between these; an end before the start, or one that is no time, offers none. */
  from: TimeOfDay;
  to: TimeOfDay;
  /** Minutes from one time to the next, and from the last one to the end. */
  step: number;
  /** More minutes to keep free before the end. */
  minutesBeforeEnd: number;
  /** So many minutes ahead the kitchen begins: then, too, an order must be possible. */
  leadMinutes: number;
}

export function daySlots(day: SlotDay, isPossible: (moment: TimeBox) => boolean): string[] {
  const { date, zone, step, leadMinutes } = day;
  const last = minutesOf(day.to) - day.minutesBeforeEnd - step;
  const slots: string[] = [];
  for (let minutes = minutesOf(day.from); minutes <= last; minutes += step) {
    const time = clockText(minutes);
    const moment = TimeBox.fromDateTimeString(date, time, zone);
    // An hour that the clock skips in spring can't be kept.
    const isOnTheClock = moment.format('HH:mm').exec() === time;
    if (isOnTheClock && isPossible(moment) && isPossible(moment.subtract({ minutes: leadMinutes }))) slots.push(time);
  }
  return slots;
}

/** Of "HH:mm"; not a number for any other text. */
export const timeOfDay = (text: string): TimeOfDay => {
  const [hour = NaN, minute = NaN] = /^\d\d?:\d\d/.test(text) ? text.split(':').map(Number) : [];
  return { hour, minute };
};

const clockText = (minutes: number): string => [Math.floor(minutes / 60), minutes % 60].map(twoDigits).join(':');
