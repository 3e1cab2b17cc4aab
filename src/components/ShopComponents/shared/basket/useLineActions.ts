import { computed, ref } from 'vue';
import type { ComputedRef, Ref } from 'vue';
import { delay } from '@/domain/values/values';
import { useStore } from '@/store/core';
import { useNewSelections } from '../tiles/useNewSelections';
import { useQuantityPopup } from '../tiles/useQuantityPopup';
import type { QuantityPopup } from '../tiles/useQuantityPopup';
import { addCopy, addToLine, removeOrderLine } from './lineQuantity';
import type { BasketEntry } from './useBasketLines';

export interface LineActions {
  popup: QuantityPopup;
  /** The units that the line shows. */
  quantity: ComputedRef<number>;
  /** There is something to choose, so the line can be opened again. */
  hasConfigurationOrGroup: ComputedRef<boolean>;
  /** From the press on until the line has gone. */
  removingItem: Ref<boolean>;
  changeQuantity: (target: number) => Promise<void>;
  removeFromCart: () => Promise<void>;
}

/** What a customer can do with a line of the basket. `fadeMs` gives a line time to fade before it goes. */
export function useLineActions(entry: () => Omit<BasketEntry, 'key'>, { fadeMs = 0 } = {}): LineActions {
  const store = useStore();
  const { createUnit } = useNewSelections();
  const popup = useQuantityPopup();
  const removingItem = ref(false);

  const quantity = computed(() => entry().orderLine.quantity ?? 1);
  const hasConfigurationOrGroup = computed(() => {
    const { groups, configurations } = entry().productSelection ?? {};
    return Boolean(groups?.length || configurations?.length);
  });

  async function changeQuantity(target: number): Promise<void> {
    if (!(target > 0)) return removeFromCart();
    popup.open();
    const added = target - quantity.value;
    const { product, productSelection } = entry();
    // One more of a product with choices is a line of its own, so that it can be made different.
    if (added > 0 && hasConfigurationOrGroup.value) await addCopy(store, createUnit(product), productSelection!);
    else await addToLine(store, entry().orderLine.productSelectionId ?? '', added);
  }

  async function removeFromCart(): Promise<void> {
    if (removingItem.value) return;
    const { orderLine } = entry();
    removingItem.value = true;
    try {
      if (fadeMs) await delay(fadeMs);
      await removeOrderLine(store, orderLine);
    } finally {
      removingItem.value = false;
      popup.close();
    }
  }

  return { popup, quantity, hasConfigurationOrGroup, removingItem, changeQuantity, removeFromCart };
}
