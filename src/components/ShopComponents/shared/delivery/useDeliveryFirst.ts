import { watch } from 'vue';
import { currentRoute, replaceWith } from '@/platform/navigation';
import { useStore } from '@/store/core';

/** Leads whoever has not said how the food is to be had to where that is asked. A dish that can't be opened leads elsewhere first. */
export function useDeliveryFirst(): void {
  const { getters } = useStore();
  const ask = () => void (getters.tenantSpecificData['deliveryChoice'] == null && replaceWith('/'));
  watch(() => currentRoute().path, ask, { immediate: true });
}
