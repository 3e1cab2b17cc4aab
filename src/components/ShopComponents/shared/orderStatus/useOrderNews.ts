import { computed, onScopeDispose, shallowRef, watch } from 'vue';
import type { ComputedRef } from 'vue';
import { shareWhileUsed } from '@/components/UtilityComponents/shareWhileUsed';
import type { Order } from '@/domain/records/order';
import { orderService } from '@/services/orderService';
import { useStore } from '@/store/core';
import { useTicker } from './useTicker';

const refunds = ['refunded', 'partlyRefunded'] as const;

/** What becomes of the pending order once it is paid. */
export interface OrderNews {
  /** Staff may refuse it at any time until the food is fetched. */
  isRefused: ComputedRef<boolean>;
  /** What the customer has got back of its price. */
  refund: ComputedRef<(typeof refunds)[number] | undefined>;
}

const askEveryMs = 30_000;

/**
 * Everyone who shows something of it reads the same answer. The server is asked regularly while somebody looks, and at once
 * when they come back to the page, or turn to the receipt and back.
 */
export const useOrderNews = shareWhileUsed((): OrderNews => {
  const { commit, getters } = useStore();
  const answer = shallowRef<{ extId: string; order: Order }>();
  // What was told of one order is not true of the next. Of one that was closed it stays until the page is left.
  const order = computed(() => {
    const { extId, order } = answer.value ?? {};
    return !getters.pendingOrder || getters.pendingOrder['extId'] === extId ? order : undefined;
  });
  const isRefused = computed(() => order.value?.status === 'rejected');

  let isAsking = false;
  async function ask(): Promise<void> {
    // Orders that an earlier version has kept may lack the id.
    const extId = getters.pendingOrder?.['extId'];
    if (document.hidden || isAsking || isRefused.value || typeof extId !== 'string') return;
    isAsking = true;
    // The client reports a failure, and the next round asks again.
    const data = await orderService.findOneUnauthorized(extId).then(
      ({ data }) => data,
      () => undefined,
    );
    isAsking = false;
    const pending = getters.pendingOrder;
    if (!data || pending?.['extId'] !== extId) return;
    answer.value = { extId, order: data };
    // Since then the kitchen has it: the customer may have come back long after the payment.
    const { paidAt = pending.paidAt } = data;
    if (paidAt !== pending.paidAt) commit('SET_PENDING_ORDER', { ...pending, paidAt });
  }
  useTicker(ask, askEveryMs).start();
  watch(() => getters.showPendingReceipt, ask, { immediate: true });
  document.addEventListener('visibilitychange', ask);
  onScopeDispose(() => document.removeEventListener('visibilitychange', ask));

  return {
    isRefused,
    refund: computed(() => refunds.find((status) => status === order.value?.aggregatePaymentStatus)),
  };
});
