import { watch } from 'vue';
import { replaceWith } from '@/platform/navigation';
import { useStore } from '@/store/core';
import { firstCategoryAddress } from '../../shared/menus/useCategoryMenu';

/**
 * For the steps of the checkout: without a dish there is nothing to pay for. Another tab may have sent the order. Where
 * something turns out to be sold out, the basket beside the menu says what, and lets the customer choose again.
 */
export function useFilledBasket(): void {
  const { getters } = useStore();
  function leave(): void {
    const { globalSelectedShop: shop, productCatalog: catalog } = getters;
    void replaceWith(shop ? firstCategoryAddress(catalog, shop.id) : '/');
  }
  watch(
    () => getters.selections.length,
    (count) => count || leave(),
    { immediate: true },
  );
  watch(
    () => getters.soldOut.length,
    (count, before) => count > before && leave(),
  );
}
