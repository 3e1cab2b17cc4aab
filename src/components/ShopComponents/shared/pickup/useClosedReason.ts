import { computed } from 'vue';
import type { ComputedRef } from 'vue';
import { orderTaking } from '@/domain/pickup/orderTaking';
import type { OrderTaking } from '@/domain/pickup/orderTaking';
import type { PickupDay } from '@/domain/pickup/pickupDay';
import { i18n } from '@/services/i18n';
import { closureText } from '@/store/closureText';
import { useStore } from '@/store/core';
import { chosenShop } from '@/store/shopView';
import { useHalfMinutes } from '../orderStatus/useTicker';
import { askPickup } from './askPickup';
import { orderAttempt } from './orderAttempt';

export interface ShopToday {
  day: PickupDay;
  orderTaking: OrderTaking;
}

/** What the chosen shop has to offer today, whatever is in the basket. It follows the clock. */
export function useShopToday(): ComputedRef<ShopToday | undefined> {
  const { dispatch, getters } = useStore();
  const readClock = useHalfMinutes();
  // After a reload nobody has asked for the rules yet. The client reports a failure.
  if (chosenShop(getters).id) void dispatch('FETCH_AND_CACHE_PICKUP_RULES', {}).catch(() => undefined);
  return computed(() => {
    readClock();
    const shop = chosenShop(getters);
    if (!shop.id) return undefined;
    const day = askPickup(getters, { shop, productSelections: [] });
    return { day, orderTaking: orderTaking(day, orderAttempt(getters, shop)) };
  });
}

/**
 * Why the chosen shop takes no orders now; empty while it does, and before one is chosen. Newcomers are turned away a
 * little before closing time, so that they can finish what they begin.
 */
export function useClosedReason({ isNewcomer = false } = {}): ComputedRef<string> {
  const { getters } = useStore();
  const today = useShopToday();
  return computed(() => {
    if (!today.value) return '';
    const { day, orderTaking: answer } = today.value;
    const over = i18n.t('common.ordering.over');
    const closure = closureText(chosenShop(getters));
    const reasons: Partial<Record<OrderTaking, string>> = {
      gone: closure,
      paused: closure,
      closed: i18n.t('common.ordering.closed'),
      early: i18n.t('common.ordering.opens', { time: day.hours()?.opens }),
      ending: isNewcomer ? over : '',
      over,
    };
    return reasons[answer] ?? '';
  });
}
