import { computed, ref, watch } from 'vue';
import type { ComputedRef, Ref } from 'vue';
import { appconfig } from '@/config/appconfig';
import { goTo } from '@/platform/navigation';
import { useStore } from '@/store/core';
import { usePickupClock } from '../orderStatus/usePickupClock';

export interface PendingOrderClose {
  /** The pickup time has passed, or there is none. */
  isExpired: ComputedRef<boolean>;
  /** The question whether to close the order is open. */
  isAsking: Ref<boolean>;
  /** Ends the pending order and leaves its page: for the partner's portal that the customer came from, else for home. */
  close: () => Promise<void>;
}

let closesHere = false;

/** For the page of the pending order, which would stay blank when another tab has closed the order: it goes home. */
export function useOrderClosedElsewhere(): void {
  const { getters } = useStore();
  watch(
    () => getters.hasPendingOrder,
    (isPending) => void (isPending || closesHere || goTo('/')),
    { flush: 'sync' },
  );
}

/** Lets a customer leave the page that follows a paid order. */
export function usePendingOrderClose(): PendingOrderClose {
  const store = useStore();
  const isAsking = ref(false);
  const toPickup = usePickupClock();
  const isExpired = computed(() => !(toPickup.value > 0));

  async function close(): Promise<void> {
    const partner = appconfig.devazuzezuRedirectUrl();
    closesHere = true;
    store.commit('SET_PENDING_ORDER', null);
    store.commit('SET_FOREIGN_ORDER_NUMBER', null);
    closesHere = false;
    isAsking.value = false;
    await store.dispatch('CART_SET_SHOP_DATA', { submitted: false });
    if (!partner) return goTo('/');
    await store.dispatch('PURGE_CART');
    location.replace(partner);
  }
  return { isExpired, isAsking, close };
}
