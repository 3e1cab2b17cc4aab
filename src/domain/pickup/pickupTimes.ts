/** At which times of a day an order may be picked up. Times are minutes since midnight. */
import type { TenantConfig, TimeOfDay } from '@/config/tenants/tenantConfig';
import type { PickupDateTimeRule } from '@/domain/records/rules';
import { weekdayOf } from '@/domain/time/calendar';
import { toCalendarDay } from '@/domain/time/datePatterns';
import type { ShopHours } from './pickupArguments';
import { closedDates, isClosingRule, listsWeekday } from './pickupDays';

export const MINUTES_OF_DAY = 24 * 60;

interface TimeRange {
  from: number | null;
  to: number | null;
}

/** Of "HH:mm" or "HH:mm:ss"; seconds don't count. */
const toMinutes = (time: string): number => {
  const [hour, minute] = time.split(':');
  return Number(hour) * 60 + Number(minute);
};

export const minutesOf = ({ hour, minute }: TimeOfDay): number => hour * 60 + minute;

/** The shop's hours of a date, as written there; null when it is closed. */
const openingHours = (
  date: string,
  shopData: ShopHours | null | undefined,
  tenantData: TenantConfig,
): TimeRange | null => {
  const entry = shopData?.shopWorkingHours?.find((hours) => hours.date === date && hours.type === 'store');
  if (entry?.closed && !entry.open && !entry.close) return null;
  if (entry?.open && entry.close) {
    return { from: toMinutes(entry.open.split('T')[1]!), to: toMinutes(entry.close.split('T')[1]!) };
  }
  return { from: minutesOf(tenantData.defaultPickupStartTime), to: minutesOf(tenantData.defaultPickupEndTime) };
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

/** The test for times of one day. All ranges must hold, both ends included. */
export const pickupTimeTest = (conditions: Conditions): ((minutes: number) => boolean) => {
  const { date, currentYear, rules, products, shopData, tenantData, ignoreOffset } = conditions;
  const hours = openingHours(date, shopData, tenantData);
  if (!hours || closedDates(rules, currentYear)(date)) return () => false;

  const acting = rules.filter((rule) => !isClosingRule(rule) && actsOn(rule, date));
  const ranges = acting.map(({ pickupRangeFrom, pickupRangeTo }) => ({
    from: pickupRangeFrom ? toMinutes(pickupRangeFrom) : null,
    to: pickupRangeTo ? toMinutes(pickupRangeTo) : null,
  }));
  // The opening hours hold for what no rule speaks of.
  const isCovered = (product: RootProduct): boolean => acting.some((rule) => covers(rule, product));
  if (acting.length === 0 || !products.every(isCovered)) ranges.push(hours);

  const offset = ignoreOffset === true ? 0 : (tenantData.offsetTimeMinutesRangeTo ?? 0);
  const lastMinute = (to: number): number => (to >= offset ? to - offset : to - offset + MINUTES_OF_DAY);
  return (minutes) =>
    ranges.every(({ from, to }) => (from === null || minutes >= from) && (to === null || minutes <= lastMinute(to)));
};
