import type { Shop } from '@/domain/records/shop';
import type { DateTime } from '@/domain/time/timeBox';

/** A shop's day, as its entry in a list shows it. */
export interface OpeningState {
  /** "HH:mm"; null when there is none today, absent while it is being worked out. */
  openingTime?: string | null;
  closingTime?: string | null;
  /** The shop takes orders now. */
  enabled: boolean;
  opensLater: boolean;
  /** Where the present moment lies in the day's hours; absent unless both are known. */
  phase?: 'before' | 'open' | 'after';
}

/** `now` is read in the zone in which the shop's hours are meant. A shop takes no orders shortly before it closes. */
export function openingByHours(shop: Shop, now: DateTime, minutesBeforeClosing: number): OpeningState {
  const today = shop.openingHoursByWeekDay?.find((day) => weekdayOf(now) in day)?.[weekdayOf(now)];
  const openingTime = today?.opens || null;
  const closingTime = today?.closes || null;
  const opens = openingTime && timeOn(now, openingTime);
  const closes = closingTime && timeOn(now, closingTime);
  const opensLater = !!opens && now < opens;
  if (!opens || !closes) return { openingTime, closingTime, enabled: false, opensLater };
  return {
    openingTime,
    closingTime,
    enabled: now > opens && now < closes.minus({ minutes: minutesBeforeClosing }),
    opensLater,
    phase: opensLater ? 'before' : now > closes ? 'after' : 'open',
  };
}

/** For hours that follow from the pickup rules: such a shop takes orders for later today as well. */
export function openingByPickupTimes(hours: PickupHours | undefined, now: DateTime): OpeningState {
  if (!hours) return { enabled: true, opensLater: false };
  const { openingTime, closingTime } = hours;
  const isOver = !!closingTime && timeOn(now, closingTime) < now;
  return { ...hours, enabled: openingTime !== null && closingTime !== null && !isOver, opensLater: false };
}

/** The first and the last time of today at which an order may be picked up. */
export interface PickupHours {
  openingTime: string | null;
  closingTime: string | null;
}

const weekdayOf = (date: DateTime): string => date.setLocale('en').weekdayLong ?? '';

function timeOn(date: DateTime, time: string): DateTime {
  const [hour = 0, minute = 0] = time.split(':').map(Number);
  return date.set({ hour, minute, second: 0, millisecond: 0 });
}
