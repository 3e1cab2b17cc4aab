/** A shop's own hours of today. */
import { timeOfDay } from '@/domain/pickup/daySlots';
import type { TimeBox } from '@/domain/time/timeBox';
import type { BasketShop } from '@/store/shopView';

/** As the shop gives them for the weekday of `now`; the texts are empty when it is closed. */
export function hoursOfToday(
  { openingHoursByWeekDay }: BasketShop,
  now: TimeBox,
): { opens: string; closes: string } | undefined {
  const weekday = now.weekdayName().exec();
  return openingHoursByWeekDay?.find((day) => weekday in day)?.[weekday];
}

/** Today's "HH:mm", in the zone of `now`. */
export const todayAt = (time: string, now: TimeBox): TimeBox =>
  now.set({ ...timeOfDay(time), second: 0, millisecond: 0 });

/** Then no more times are left, but "as soon as possible" still is. */
export function isLastTenMinutes(shop: BasketShop, now: TimeBox): boolean {
  const closes = hoursOfToday(shop, now)?.closes;
  if (!closes) return false;
  const end = todayAt(closes, now);
  return now.gte(end.subtract({ minutes: 15 })).exec() && now.lte(end.subtract({ minutes: 5 })).exec();
}
