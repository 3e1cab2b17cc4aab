import { onScopeDispose } from 'vue';
import { useStore } from '@/store/core';

const burstMs = 200;

/** Unfolds or folds the pending order's receipt. Taps in quick succession count once. */
export function useReceiptToggle(): () => void {
  const { commit } = useStore();
  let timer: ReturnType<typeof setTimeout> | undefined;
  onScopeDispose(() => clearTimeout(timer));
  return () => {
    timer ??= setTimeout(() => {
      timer = undefined;
      commit('TOGGLE_SHOW_PENDING_RECEIPT');
    }, burstMs);
  };
}
