/** At which times of a day an order may be picked up. Times are minutes since midnight. */
import type { TenantConfig, TimeOfDay } from '@/config/tenants/tenantConfig';
import type { PickupDateTimeRule } from '@/domain/records/rules';
import { twoDigits, weekdayOf } from '@/domain/time/calendar';
import { toCalendarDay } from '@/domain/time/datePatterns';
import type { ShopHours } from './pickupArguments';
import { closedDates, isClosingRule, listsWeekday } from './pickupDays';

export const MINUTES_OF_DAY = 24 * 60;

export interface TimeRange {
  from: number;
  to: number;
}

const wholeDay: TimeRange = { from: 0, to: MINUTES_OF_DAY - 1 };

/** Of "HH:mm" or "HH:mm:ss"; seconds don't count. Not a number for any other text. */
export const toMinutes = (time: string): number => {
  const [hour, minute] = time.split(':');
  return Number(hour) * 60 + Number(minute);
};

/** "HH:mm" */
export const clockText = (minutes: number): string => [Math.floor(minutes / 60), minutes % 60].map(twoDigits).join(':');

export const minutesOf = ({ hour, minute }: TimeOfDay): number => hour * 60 + minute;

const tenantHours = ({ defaultPickupStartTime, defaultPickupEndTime }: TenantConfig): TimeRange => ({
  from: minutesOf(defaultPickupStartTime),
  to: minutesOf(defaultPickupEndTime),
});

type DayOfShop = [date: string, shopData: ShopHours | null | undefined, tenantData: TenantConfig];

/** The hours that the shop names for this one date, as written there; null when it is closed. */
const hoursOfDate = (...[date, shopData, tenantData]: DayOfShop): TimeRange | null => {
  const entry = shopData?.shopWorkingHours?.find((hours) => hours.date === date && hours.type === 'store');
  if (entry?.closed && !entry.open && !entry.close) return null;
  if (entry?.open && entry.close) {
    return { from: toMinutes(entry.open.split('T')[1]!), to: toMinutes(entry.close.split('T')[1]!) };
  }
  return tenantHours(tenantData);
};

const weekdays = ['Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday', 'Saturday', 'Sunday'];

/** As the shop gives them for the weekday; the times are empty when it is closed. */
export const hoursOfWeekday = (shop: ShopHours | null | undefined, date: string) => {
  const weekday = weekdays[weekdayOf(date) - 1]!;
  return shop?.openingHoursByWeekDay?.find((day) => weekday in day)?.[weekday];
};

/** Not numbers where the shop is closed; nothing where customers don't go by the shop's week. */
const hoursOfWeek = (...[date, shopData, tenantData]: DayOfShop): TimeRange | undefined => {
  const own = tenantData.pickupHoursFrom === 'week' ? hoursOfWeekday(shopData, date) : undefined;
  return own && { from: toMinutes(own.opens ?? ''), to: toMinutes(own.closes ?? '') };
};

/** Between which a day's times are offered, as far as they are possible: where food is ordered days ahead, all day. */
export const offeredHours = (...day: DayOfShop): TimeRange => {
  const [, , tenantData] = day;
  if (tenantData.pickupHoursFrom === 'datesOfShopApi') return wholeDay;
  return hoursOfWeek(...day) ?? tenantHours(tenantData);
};

/** "*" stands for every year here, not only for the coming ones. */
const actsOn = (rule: PickupDateTimeRule, date: string): boolean => {
  if (listsWeekday(rule, weekdayOf(date))) return true;
  if (!rule.dateFilter) return false;
  const { year, month, day } = toCalendarDay(date);
  const parts = rule.dateFilter.split('-');
  return [year, month, day].every((value, index) => {
    const part = parts[index] ?? '';
    return part.includes('*') || part.split(',').some((listed) => parseInt(listed, 10) === value);
  });
};

interface RootProduct {
  id: string;
  departmentId?: number | null;
}

const covers = ({ productFilter, departmentFilter }: PickupDateTimeRule, { id, departmentId }: RootProduct): boolean =>
  (!Array.isArray(productFilter) || productFilter.includes(id)) &&
  (!Array.isArray(departmentFilter) || departmentFilter.includes(departmentId!));

interface Conditions {
  /** "yyyy-MM-dd" in the shop's zone. */
  date: string;
  currentYear: number;
  /** The rules that concern the order. */
  rules: readonly PickupDateTimeRule[];
  products: readonly RootProduct[];
  shopData?: ShopHours | null;
  tenantData: TenantConfig;
  ignoreOffset?: boolean;
}

export interface PickupRange extends TimeRange {
  /** When the kitchen may begin: it is there before the doors open. */
  kitchenFrom: number;
}

/** The first and the last minute of a day at which an order may be picked up; null when there is none. */
export const pickupRange = (conditions: Conditions): PickupRange | null => {
  const { date, currentYear, rules, products, shopData, tenantData, ignoreOffset } = conditions;
  const hours = hoursOfDate(date, shopData, tenantData);
  if (!hours || closedDates(rules, currentYear)(date)) return null;

  const acting = rules.filter((rule) => !isClosingRule(rule) && actsOn(rule, date));
  // "Until 14:00" says nothing of the morning: the shop opens as usual.
  const ranges = acting.map(({ pickupRangeFrom, pickupRangeTo }) => ({
    from: pickupRangeFrom ? toMinutes(pickupRangeFrom) : hours.from,
    to: pickupRangeTo ? toMinutes(pickupRangeTo) : hours.to,
  }));
  // The hours of the day hold for what no rule speaks of, those of the shop's week for everything.
  const isCovered = (product: RootProduct): boolean => acting.some((rule) => covers(rule, product));
  if (acting.length === 0 || !products.every(isCovered)) ranges.push(hours);

  const offset = ignoreOffset === true ? 0 : (tenantData.offsetTimeMinutesRangeTo ?? 0);
  const lastMinute = (to: number): number => (to >= offset ? to - offset : to - offset + MINUTES_OF_DAY);
  const week = hoursOfWeek(date, shopData, tenantData) ?? wholeDay;
  const kitchenFrom = Math.max(...ranges.map((range) => range.from));
  const from = Math.max(week.from, kitchenFrom);
  const to = Math.min(week.to, ...ranges.map((range) => lastMinute(range.to)));
  return from <= to ? { from, to, kitchenFrom } : null;
};
