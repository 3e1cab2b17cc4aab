import type { TenantConfig } from '@/config/tenants/tenantConfig';
import type { DateTime, TimeBox } from '@/domain/time/timeBox';
import type { ShopHours } from './pickupArguments';
import { clockText, MINUTES_OF_DAY, minutesOf, offeredHours, type PickupRange } from './pickupTimes';

/** When a basket can be had at a shop on one day. */
export interface PickupDay {
  /** False on a day that is closed, for the shop or for what is in the basket, and on one that comes too soon. */
  isOpen: boolean;
  /** What the shop says while it is closed for a time, whatever its hours. */
  closure: string | undefined;
  /** The first and the last time of the day, "HH:mm", also once they have gone by. None when nothing can be had. */
  hours: () => { opens: string; closes: string } | undefined;
  /** Whether the last time of the day has gone by. */
  isOver: () => boolean;
  /** Whether the food can be had at that moment. */
  isPossibleAt: (moment: TimeBox) => boolean;
  /** The times that customers are offered now, "HH:mm": before each of them the kitchen needs its time. */
  times: () => string[];
}

/** Only a shop that says why counts as closed for a time. */
export const closureOf = (shop: ShopHours | null | undefined): string | undefined => {
  const { closed, message } = shop?.shopOptions?.temporarilyClosedOptions ?? {};
  return (closed && message) || undefined;
};

interface Situation {
  isOpen: boolean;
  midnight: DateTime;
  /** In the shop's zone. */
  now: DateTime;
  shop: ShopHours | null | undefined;
  tenantData: TenantConfig;
  rangeOf: (ignoreOffset: boolean) => PickupRange | null;
}

export function describePickupDay({ isOpen, midnight, now, shop, tenantData, rangeOf }: Situation): PickupDay {
  const closure = closureOf(shop);
  const date = midnight.toFormat('yyyy-MM-dd');
  const isServing = isOpen && !closure && shop?.shopIsActive !== false;
  const rangeIf = ({ ignoreOffset }: { ignoreOffset: boolean }) => (isServing ? rangeOf(ignoreOffset) : null);
  let known: PickupRange | null | undefined;
  const range = () => (known === undefined ? (known = rangeIf({ ignoreOffset: false })) : known);

  const instantOf = clockOf(midnight);
  const isOver = (last = range()?.to) => last !== undefined && instantOf(last) < now.toMillis();

  function times(): string[] {
    const possible = range();
    if (!possible || isOver()) return [];
    const { pickupDateTimeMinutesRange: step, offsetTimeMinutes: lead = 0, minutesBeforePickupEnd = 0 } = tenantData;
    const { from, to } = offeredHours(date, shop, tenantData);
    const last = Math.min(to - minutesBeforePickupEnd, possible.to);
    const offered: string[] = [];
    for (let minutes = from; minutes <= last; minutes += step) {
      if (minutes < possible.from || minutes - lead < possible.kitchenFrom) continue;
      if (instantOf(minutes) - lead * minuteMs >= now.toMillis()) offered.push(clockText(minutes));
    }
    return offered;
  }

  return {
    isOpen,
    closure,
    hours() {
      const all = rangeIf({ ignoreOffset: true });
      return all ? { opens: clockText(all.from), closes: clockText(all.to) } : undefined;
    },
    isOver: () => isOver(),
    isPossibleAt(moment) {
      const at = moment.exec().setZone(midnight.zone);
      const possible = range();
      const minutes = minutesOf(at);
      return (
        !!possible && at >= now && at.hasSame(midnight, 'day') && minutes >= possible.from && minutes <= possible.to
      );
    },
    times,
  };
}

const minuteMs = 60_000;

/** The instants of a day's minutes; not a number for the hour that the clock skips in spring, which nobody can keep. */
function clockOf(midnight: DateTime): (minutes: number) => number {
  const start = midnight.toMillis();
  const isUsualDay = midnight.plus({ days: 1 }).toMillis() - start === MINUTES_OF_DAY * minuteMs;
  // Lists of shops ask for thousands of them.
  if (isUsualDay) return (minutes) => start + minutes * minuteMs;
  return (minutes) => {
    const moment = midnight.set({ hour: Math.floor(minutes / 60), minute: minutes % 60 });
    return minutesOf(moment) === minutes ? moment.toMillis() : NaN;
  };
}
