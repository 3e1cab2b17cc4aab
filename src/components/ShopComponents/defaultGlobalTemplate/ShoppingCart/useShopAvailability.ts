import { onScopeDispose, ref, shallowRef } from 'vue';
import type { Ref, ShallowRef } from 'vue';
import { shopNow } from '@/domain/time/now';
import { Formats } from '@/domain/time/timeBox';
import type { TimeBox } from '@/domain/time/timeBox';
import type { Shop } from '@/domain/records/shop';
import { capacityRuleService } from '@/services/capacityRuleService';
import { useStore } from '@/store/core';
import { mayBePaid } from '@/store/mayBePaid';
import { askPickup } from '../../shared/pickup/askPickup';

export interface ShopAvailability {
  /** The shops that can't make the basket's food within the next days. */
  unavailable: Readonly<ShallowRef<ReadonlySet<string>>>;
  /** No answer yet. */
  isUnknown: Readonly<Ref<boolean>>;
  hasFailed: Readonly<Ref<boolean>>;
  evaluate: (shops: readonly Shop[]) => Promise<void>;
}

/** So many days count, from the first on which the food can be ready. */
const daysCounted = 5;
const daysAhead = Array.from({ length: 60 }, (_, days) => days);

/** Which shops have room for the basket, where the tenant wants to know it before a shop is chosen. */
export function useShopAvailability(): ShopAvailability {
  const { dispatch, getters } = useStore();
  const isAsked = Boolean(getters.featureToggles['shopCheckoutDeactivateByRules']);
  const unavailable = shallowRef<ReadonlySet<string>>(new Set());
  const isUnknown = ref(isAsked);
  const hasFailed = ref(false);
  let newest = 0;
  onScopeDispose(() => newest++);

  async function evaluate(shops: readonly Shop[]): Promise<void> {
    if (!isAsked) return;
    const run = ++newest;
    const isLoaded = await dispatch('FETCH_AND_CACHE_PICKUP_RULES', { forceRefresh: true }).then(
      () => true,
      () => false,
    );
    const canBeHad = (day: TimeBox, shop: Shop | null): boolean =>
      !!askPickup(getters, { shop, date: day.format(Formats.YYYY_MM_DD).exec() }).hours();
    const upcoming = daysAhead.map((days) => shopNow(getters.shopTimeZone).add({ days }));
    // A dish that takes long, or a holiday, puts it off for all shops.
    const first = Math.max(
      0,
      upcoming.findIndex((day) => canBeHad(day, null)),
    );
    const days = upcoming.slice(first, first + daysCounted);
    const dates = days.map((day) => day.exec().toJSDate());
    if (run !== newest) return;
    hasFailed.value = !isLoaded;
    isUnknown.value = false;
    if (!isLoaded) return;
    function exclude(isUnavailable: (shop: Shop) => boolean): void {
      // A search lists some shops only; of the others the last answer holds.
      const others = new Set(unavailable.value);
      shops.forEach(({ id }) => others.delete(id));
      unavailable.value = new Set([...others, ...shops.filter(isUnavailable).map(({ id }) => id)]);
    }
    const without = new Set(shops.filter((shop) => !days.some((day) => canBeHad(day, shop))));
    exclude((shop) => without.has(shop));
    // Nobody waits for the limits. Without an answer there are none.
    const limits = await capacityRuleService.isCapacityLimitReached(dates, getters.cartProducts).catch(() => []);
    if ((await mayBePaid(getters)) || run !== newest) return;
    const full = new Set(limits.filter(({ isLimitReached }) => isLimitReached).map(({ shopId }) => shopId));
    exclude((shop) => without.has(shop) || full.has(shop.id));
  }
  return { unavailable, isUnknown, hasFailed, evaluate };
}
