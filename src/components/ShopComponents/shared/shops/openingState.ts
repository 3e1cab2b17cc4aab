import type { BrandRules } from '@/config/tenants/brandRules';
import { canOrder, orderTaking as ask } from '@/domain/pickup/orderTaking';
import type { OrderAttempt, OrderTaking } from '@/domain/pickup/orderTaking';
import type { PickupDay } from '@/domain/pickup/pickupDay';
import { clockText, minutesOf, toMinutes } from '@/domain/pickup/pickupTimes';

/** A shop's day, as its entry in a list shows it. */
export interface OpeningState {
  orderTaking: OrderTaking;
  /** What staff say of a shop that they have closed for a while. */
  closure?: string | undefined;
  /** "HH:mm"; null when nothing can be had today. */
  openingTime: string | null;
  closingTime: string | null;
  /** Where the present moment lies in the day's hours; absent without hours. */
  phase?: 'before' | 'open' | 'after';
}

/** Without a day nothing is known of the shop's hours. */
export function openingState(
  day: PickupDay | undefined,
  attempt: OrderAttempt,
  hoursFrom: BrandRules['shopList']['hoursFrom'],
): OpeningState {
  const { now } = attempt;
  const orderTaking = day ? ask(day, attempt) : 'closed';
  const hours = day?.hours();
  if (!hours) return { orderTaking, closure: day?.closure, openingTime: null, closingTime: null };
  const minutesNow = minutesOf(now);
  const [opens, closes] = [toMinutes(hours.opens), toMinutes(hours.closes)];
  const phase = minutesNow < opens ? 'before' : minutesNow > closes ? 'after' : 'open';
  if (hoursFrom === 'shop') return { orderTaking, openingTime: hours.opens, closingTime: hours.closes, phase };
  // What is left of the day counts, in steps that one can choose.
  if (!canOrder(orderTaking)) return { orderTaking, openingTime: null, closingTime: null };
  const first = Math.max(opens, Math.ceil((minutesNow + now.second / 60) / 5) * 5);
  return { orderTaking, openingTime: clockText(first), closingTime: hours.closes, phase };
}
