import { nextTick, watch } from 'vue';
import { useBackSteps } from '@/platform/navigation/backSteps';
import { useStore } from '@/store/core';
import { useOrderClosedElsewhere } from '../menus/usePendingOrderClose';
import { useScreenVisit } from '../pages/useScreenVisit';
import { useOrderNews } from './useOrderNews';

/**
 * What every page does that follows a paid order. Its receipt, the element `receipt-order-element`, takes the place of
 * the rest while the store says so.
 */
export function usePendingOrderPage(logMessage: string): void {
  const { commit, getters } = useStore();
  useScreenVisit({
    title: 'Tak for din ordre',
    tag: { event: 'Checkout', url: 'Ordre gennemført' },
    log: { message: logMessage },
  });
  useOrderClosedElsewhere();

  const { isRefused } = useOrderNews();
  // It may have been open when the previous order was closed, or this one refused.
  watch(isRefused, () => getters.showPendingReceipt && commit('TOGGLE_SHOW_PENDING_RECEIPT'), { immediate: true });

  useBackSteps(
    () => Number(getters.showPendingReceipt),
    () => commit('TOGGLE_SHOW_PENDING_RECEIPT'),
  );

  let opener: Element | null = null;
  watch(
    () => getters.showPendingReceipt,
    async (isShown) => {
      if (isShown) opener = document.activeElement;
      await nextTick();
      const next = isShown ? document.getElementById('receipt-order-element') : opener;
      (next as HTMLElement | null)?.focus({ preventScroll: true });
    },
  );
}
