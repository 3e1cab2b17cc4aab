import { watch } from 'vue';
import { replaceWith } from '@/platform/navigation';
import { useStore } from '@/store/core';
import type { StoreGetters } from '@/store/core';
import { firstCategoryAddress } from '../../shared/menus/useCategoryMenu';

/** The basket stands beside the menu. */
export const basketAddress = ({ globalSelectedShop: shop, productCatalog: catalog }: StoreGetters): string =>
  shop ? firstCategoryAddress(catalog, shop.id) : '/';

/**
 * For the steps of the checkout: without a dish there is nothing to pay for, and without a restaurant nobody cooks it.
 * Another tab may have sent the order.
 */
export function useFilledBasket(): void {
  const { getters } = useStore();
  watch(
    () => getters.selections.length > 0 && Boolean(getters.getShopData.id),
    (canOrder) => canOrder || void replaceWith(basketAddress(getters)),
    { immediate: true },
  );
}
