import type { BrandRules } from '@/config/tenants/brandRules';
import type { PickupDay } from '@/domain/pickup/pickupDay';
import { clockText, minutesOf, toMinutes } from '@/domain/pickup/pickupTimes';
import type { DateTime } from '@/domain/time/timeBox';

/** A shop's day, as its entry in a list shows it. */
export interface OpeningState {
  /** "HH:mm"; null when nothing can be had today. */
  openingTime: string | null;
  closingTime: string | null;
  /** The shop is open and takes orders now. */
  enabled: boolean;
  /** It takes orders for later today. */
  opensLater: boolean;
  /** Where the present moment lies in the day's hours; absent without hours. */
  phase?: 'before' | 'open' | 'after';
}

export type OpeningRules = Pick<BrandRules['shopList'], 'hoursFrom' | 'minutesBeforeClosing'>;

const closed: OpeningState = { openingTime: null, closingTime: null, enabled: false, opensLater: false };

/**
 * What a list says of a shop: nothing that could not be kept at the end of the checkout. `takesAsap` is for shops that
 * also make food as soon as possible, when no time that says when is left.
 */
export function openingState(
  day: PickupDay | undefined,
  now: DateTime,
  { hoursFrom, minutesBeforeClosing }: OpeningRules,
  takesAsap = false,
): OpeningState {
  const hours = day?.hours();
  if (!day || !hours) return closed;
  const minutesNow = minutesOf(now);
  const [opens, closes] = [toMinutes(hours.opens), toMinutes(hours.closes)];
  const phase = minutesNow < opens ? 'before' : minutesNow > closes ? 'after' : 'open';
  const hasTimes = day.times().length > 0;
  const isSoonClosed = closes - minutesNow <= minutesBeforeClosing;
  const state = {
    enabled: phase === 'open' && (hasTimes || takesAsap) && !isSoonClosed,
    opensLater: phase === 'before' && hasTimes,
  };
  if (hoursFrom === 'shop') return { openingTime: hours.opens, closingTime: hours.closes, ...state, phase };
  // What is left of the day counts, in steps that one can choose.
  if (!hasTimes) return closed;
  const first = Math.max(opens, Math.ceil((minutesNow + now.second / 60) / 5) * 5);
  return { openingTime: clockText(first), closingTime: hours.closes, ...state, phase };
}
