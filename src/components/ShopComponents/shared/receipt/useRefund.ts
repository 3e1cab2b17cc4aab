import { ref, watch } from 'vue';
import type { Ref } from 'vue';
import { orderService } from '@/services/orderService';
import { useStore } from '@/store/core';
import { useTicker } from '../orderStatus/useTicker';

const refunds = ['refunded', 'partlyRefunded'] as const;
const askEveryMs = 30_000;

/** What the customer has got back of the pending order's price. It is looked up as long as the receipt is open. */
export function useRefund(): Readonly<Ref<(typeof refunds)[number] | undefined>> {
  const { getters } = useStore();
  const refund = ref<(typeof refunds)[number]>();

  async function ask(): Promise<void> {
    // Orders that an earlier version has kept may lack the id.
    const extId = getters.pendingOrder?.['extId'];
    if (typeof extId !== 'string') return;
    // The client reports a failure, and the next round asks again.
    const answer = await orderService.findOneUnauthorized(extId).catch(() => undefined);
    if (!answer || getters.pendingOrder?.['extId'] !== extId) return;
    refund.value = refunds.find((status) => status === answer.data.aggregatePaymentStatus);
  }
  const rounds = useTicker(ask, askEveryMs);
  watch(
    () => getters.showPendingReceipt,
    (isShown) => {
      rounds.stop();
      if (!isShown) return;
      rounds.start();
      void ask();
    },
    { immediate: true },
  );
  return refund;
}
