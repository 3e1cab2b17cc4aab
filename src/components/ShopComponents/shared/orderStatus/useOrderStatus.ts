/** Follows a paid order until the customer has the food. Several templates show it, each in its own words. */
import { computed, ref } from 'vue';
import type { ComputedRef, Ref } from 'vue';
import { msToMinutes } from '@/domain/values/values';
import { sendFbPixel } from '@/services/utils/tracking';
import { useStore } from '@/store/core';
import type { Store } from '@/store/core';
import type { OrderStatusRules } from './orderStatusRules';
import { usePickupClock } from './usePickupClock';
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

export function useOrderStatus(rules: OrderStatusRules): OrderStatus {
  const store = useStore();
  const toPickup = usePickupClock();
  const isAsap = rules.showsAsap && takeAsap(store);
  forgetTable(store);

  const ageChecks = rules.endsByAge ? useEndByAge() : undefined;
  if (rules.hasTillNumber) useTillNumber(() => ageChecks?.start());
  const registrationHasFailed = rules.checksRegistration ? useRegistrationCheck(toPickup) : ref(false);
  void reportPurchase(store);

  const pickup = computed((): PickupState => {
    if (isAsap || !(toPickup.value > 0)) return { when: 'now' };
    const minutes = msToMinutes(toPickup.value);
    if (minutes < countdownMinutes) return { when: 'in', text: `${minutes} min` };
    return { when: 'at', text: store.getters.pendingOrder?.pickupTime ?? '' };
  });
  return { pickup, registrationHasFailed };
}

/** The basket's wish holds for the first showing; from then on the time counts that was worked out for it. */
function takeAsap({ commit, getters }: Store): boolean {
  const isAsap = Boolean(getters.isAsapPickup);
  commit('SET_ASAP_PICKUP', false);
  return isAsap;
}

/** The next order may be eaten at another table. */
function forgetTable({ commit, getters }: Store): void {
  const { tableNumber, ...others } = getters.tenantSpecificData;
  if (!tableNumber) return;
  commit('DELETE_TENANT_SPECIFIC_DATA');
  for (const [key, value] of Object.entries(others)) commit('SET_TENANT_SPECIFIC_DATA', { key, value });
}

/** Once for each order: the store remembers it. */
async function reportPurchase({ dispatch, getters }: Store): Promise<void> {
  const { pixelPurchaseFired, lastOrderPrice = 0, lastOrderProductIds = [] } = getters;
  if (pixelPurchaseFired || !(lastOrderPrice > 0)) return;
  await dispatch('FACEBOOK_PIXEL_PURCHASE');
  sendFbPixel('Purchase', lastOrderPrice, lastOrderProductIds);
}
