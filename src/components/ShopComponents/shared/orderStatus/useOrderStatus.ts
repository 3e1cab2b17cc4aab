/** Follows a paid order until the customer has the food. Several templates show it, each in its own words. */
import { computed, ref } from 'vue';
import type { ComputedRef, Ref } from 'vue';
import type { BrandRules } from '@/config/tenants/brandRules';
import { msToMinutes } from '@/domain/values/values';
import { useStore } from '@/store/core';
import type { Store } from '@/store/core';
import { usePickupClock } from './usePickupClock';
import { sendPurchasePixel } from './purchasePixel';
import { useEndByAge } from './useEndByAge';
import { useRegistrationCheck } from './useRegistrationCheck';
import { useTillNumber } from './useTillNumber';

/** "now": the food is ready, or comes as soon as possible. "at": a time of day. "in": the minutes of the last hour. */
export type PickupState = { when: 'now'; text?: undefined } | { when: 'at' | 'in'; text: string };

export interface OrderStatus {
  pickup: ComputedRef<PickupState>;
  /** The customer should know that the restaurant may not have the order. */
  registrationHasFailed: Ref<boolean>;
}

const countdownMinutes = 59;

export function useOrderStatus(rules: BrandRules['orderStatus']): OrderStatus {
  const store = useStore();
  const toPickup = usePickupClock();
  const isAsap = rules.showsAsap && takeAsap(store);

  const ageChecks = rules.endsByAge ? useEndByAge() : undefined;
  if (rules.hasTillNumber) useTillNumber(() => ageChecks?.start());
  const registrationHasFailed = rules.checksRegistration ? useRegistrationCheck(toPickup) : ref(false);
  void sendPurchasePixel(store, store.getters.lastOrderPrice);

  const pickup = computed((): PickupState => {
    if (isAsap || !(toPickup.value > 0)) return { when: 'now' };
    const minutes = msToMinutes(toPickup.value);
    if (minutes < countdownMinutes) return { when: 'in', text: `${minutes} min` };
    return { when: 'at', text: store.getters.pendingOrder?.pickupTime ?? '' };
  });
  return { pickup, registrationHasFailed };
}

/** The wish holds for the first showing; from then on the time counts that was worked out for it. */
export function takeAsap({ commit, getters }: Store): boolean {
  const order = getters.pendingOrder;
  if (!order?.isAsap) return false;
  commit('SET_PENDING_ORDER', { ...order, isAsap: false });
  return true;
}
