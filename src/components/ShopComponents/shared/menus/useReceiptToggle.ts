import { onScopeDispose } from 'vue';
import { useStore } from '@/store/core';

const burstMs = 200;

const slide = (from: 'up' | 'down', to: 'up' | 'down') =>
  document.getElementById('receipt-order-element')?.classList.replace(`popup-move-${from}`, `popup-move-${to}`);

/** Shows the pending order's receipt over the order, and takes it away again. Taps in quick succession count once. */
export function useReceiptToggle(): { openReceipt: () => void; closeReceipt: () => void } {
  const { commit } = useStore();
  let timer: ReturnType<typeof setTimeout> | undefined;
  onScopeDispose(() => clearTimeout(timer));
  return {
    openReceipt() {
      slide('up', 'down');
      commit('TOGGLE_SHOW_PENDING_RECEIPT');
    },
    closeReceipt() {
      slide('down', 'up');
      timer ??= setTimeout(() => {
        timer = undefined;
        commit('TOGGLE_SHOW_PENDING_RECEIPT');
      }, burstMs);
    },
  };
}
