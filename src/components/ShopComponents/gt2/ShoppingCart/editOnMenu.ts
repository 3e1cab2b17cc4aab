import type { ProductNode } from '@/domain/catalog/productCatalog';
import { goTo } from '@/platform/navigation';
import type { Store } from '@/store/core';
import type { SelectedShop } from '@/store/shopView';

/** The menu opens the product's configuration. */
export async function editOnMenu({ dispatch, getters }: Store, { id }: Pick<ProductNode, 'id'>): Promise<void> {
  const { getShopData: shop, globalSelectedShop, productCatalog } = getters;
  const [category] = productCatalog?.getCategories() ?? [];
  if (!category) return;
  // Chosen only in the checkout, the shop may lack some of what the menu has shown until now: from here on it is its menu.
  if (shop.id && !globalSelectedShop) await dispatch('setGlobalSelectedShop', shop as SelectedShop);
  await goTo(`/category/${category.extId}?editProductId=${encodeURIComponent(id)}`);
}
