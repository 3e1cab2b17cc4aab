import { computed, ref } from 'vue';
import type { ComputedRef, Ref } from 'vue';
import type { Order } from '@/domain/records/order';
import { useStore } from '@/store/core';
import { useAttempt } from './useAttempt';

export interface ConfirmAll {
  /** All orders that wait for an answer, of the chosen department. */
  waiting: ComputedRef<Order[]>;
  isConfirmingAll: Ref<boolean>;
  /** One after another; the first that fails ends it, and the others go on waiting. */
  confirmAll: () => Promise<void>;
}

export function useConfirmAll(): ConfirmAll {
  const store = useStore();
  const { getters } = store;
  const attempt = useAttempt();
  const isConfirmingAll = ref(false);
  const waiting = computed(() =>
    getters.pendingOrders.filter(
      (order) => getters.orderMgrObject?.isInTheDepartment(order, getters.selectDepartmentId) ?? true,
    ),
  );
  return {
    waiting,
    isConfirmingAll,
    async confirmAll() {
      isConfirmingAll.value = true;
      await attempt(async () => {
        for (const { extId: id, changeStatusToken = '' } of waiting.value) {
          await store.dispatch('confirmOrder', { id, changeStatusToken });
        }
      });
      isConfirmingAll.value = false;
    },
  };
}
