import { computed, watch } from 'vue';
import type { ComputedRef } from 'vue';
import type { Order } from '@/domain/records/order';
import { useStore } from '@/store/core';
import { confirmationsOf, departmentIdsOf, getUnconfirmedDepartments, readConfirmations } from './orderDepartments';
import type { DepartmentState } from './orderDepartments';
import { needsDepartments } from './useOrderAnswers';

/** Who has to say yes before an order is confirmed, and who has. Nobody where one yes is enough, or none is missing. */
export function useDepartments(order: () => Order | undefined): ComputedRef<DepartmentState[]> {
  const store = useStore();
  const waiting = computed(() => {
    const one = order();
    return one?.status === 'pending' && needsDepartments(store, one) ? one : undefined;
  });
  watch(
    () => waiting.value?.id,
    () => waiting.value && readConfirmations(waiting.value).catch(() => undefined),
    { immediate: true },
  );
  return computed(() =>
    waiting.value
      ? getUnconfirmedDepartments(
          departmentIdsOf(waiting.value, store.getters.orderMgrObject),
          store.getters.productCatalog?.getDepartments() ?? [],
          confirmationsOf(waiting.value),
        )
      : [],
  );
}
