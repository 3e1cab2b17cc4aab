import { computed, ref } from 'vue';
import type { ComputedRef, Ref } from 'vue';
import type { Order } from '@/domain/records/order';
import { useStore } from '@/store/core';
import { useAnswering } from './useAnswering';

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
  const { answerAll } = useAnswering();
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
      await answerAll(waiting.value, ({ extId: id, changeStatusToken = '' }) =>
        store.dispatch('confirmOrder', { id, changeStatusToken }),
      );
      isConfirmingAll.value = false;
    },
  };
}
