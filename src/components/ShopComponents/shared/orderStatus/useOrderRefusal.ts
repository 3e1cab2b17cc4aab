import { readonly, ref } from 'vue';
import type { Ref } from 'vue';
import { orderService } from '@/services/orderService';
import { useStore } from '@/store/core';
import { useTicker } from './useTicker';

const askEveryMs = 30_000;

/**
 * Whether the shop has refused the pending order. Staff may do so at any time until the food is fetched. The same answer
 * tells since when the kitchen has it: the customer may have come back long after the payment.
 */
export function useOrderRefusal(): Readonly<Ref<boolean>> {
  const { commit, getters } = useStore();
  const isRefused = ref(false);

  async function ask(): Promise<void> {
    // Orders that an earlier version has kept may lack the id.
    const extId = getters.pendingOrder?.['extId'];
    if (typeof extId !== 'string') return;
    // The client reports a failure, and the next round asks again.
    const answer = await orderService.findOneUnauthorized(extId).catch(() => undefined);
    const order = getters.pendingOrder;
    if (!answer || order?.['extId'] !== extId) return;
    const { paidAt = order.paidAt, status } = answer.data;
    if (paidAt !== order.paidAt) commit('SET_PENDING_ORDER', { ...order, paidAt });
    if (status !== 'rejected') return;
    isRefused.value = true;
    rounds.stop();
  }
  const rounds = useTicker(ask, askEveryMs);
  rounds.start();
  void ask();
  return readonly(isRefused);
}
