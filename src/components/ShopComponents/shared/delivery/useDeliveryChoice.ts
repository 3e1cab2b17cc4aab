import { computed, ref, watch } from 'vue';
import type { ComputedRef, Ref } from 'vue';
import { DeliveryMethod, getDeliveryMethodKey } from '@/domain/delivery/deliveryMethod';
import type { DeliveryMethodKey } from '@/domain/records/shop';
import { useStore } from '@/store/core';
import { shouldEmptyCartOnDeliveryChoiceChange } from './emptiesBasket';

export interface DeliveryChoice {
  /** Of the chosen shop, in its order. */
  methods: ComputedRef<readonly DeliveryMethodKey[]>;
  /** The basket follows it; it keeps its choice when this one is taken back. */
  choice: Ref<DeliveryMethodKey | undefined>;
  /** Empties the basket where its products are not sold that way. */
  applyChoice: () => Promise<void>;
}

/** How the food is had, chosen before the menu. Most brands keep the method's number, some its place in the shop's list. */
export function useDeliveryChoice({ keeps }: { keeps: 'method' | 'place' }): DeliveryChoice {
  const { commit, dispatch, getters } = useStore();
  const methods = computed(() => getters.deliveryMethods);
  const isOffered = (key: DeliveryMethodKey | undefined): key is DeliveryMethodKey =>
    !!key && methods.value.includes(key);

  const stored = getters.tenantSpecificData['deliveryChoice'];
  const storedKey = keeps === 'method' ? getDeliveryMethodKey(stored) : methods.value[Number(stored ?? -1)];
  const earlier = isOffered(storedKey) ? storedKey : undefined;
  const choice = ref(earlier ?? (keeps === 'method' ? methods.value[0] : undefined));

  const keepChoice = (key: DeliveryMethodKey | undefined): void => {
    if (!isOffered(key)) return;
    const value = keeps === 'method' ? DeliveryMethod[key] : methods.value.indexOf(key);
    commit('SET_TENANT_SPECIFIC_DATA', { key: 'deliveryChoice', value });
  };
  watch(choice, keepChoice, { immediate: true });

  async function applyChoice(): Promise<void> {
    const [now, before] = [choice.value, earlier].map((key) => key && DeliveryMethod[key]);
    if (shouldEmptyCartOnDeliveryChoiceChange(now, before)) await dispatch('CART_EMPTY');
  }
  return { methods, choice, applyChoice };
}
