import { computed } from 'vue';
import type { ComputedRef } from 'vue';
import type { Category, ProductCatalog } from '@/domain/catalog/productCatalog';
import { getCategoriesByShopId } from '@/services/utils/catalog';
import { useStore } from '@/store/core';

/**
 * "/category/100", or the home page while there is no menu: no shop is chosen, or it has no categories. With a shop it is
 * the first that the shop offers on this channel, where the categories tell that.
 */
export function firstCategoryAddress(
  catalog: Pick<ProductCatalog, 'getCategories'> | undefined,
  shopId?: string,
): string {
  const ofShop = catalog && shopId ? getCategoriesByShopId(shopId, catalog) : [];
  const first = ofShop[0] ?? catalog?.getCategories()[0];
  return first ? `/category/${first.extId}` : '/';
}

const position = ({ menuPosition }: Category): number => parseInt(String(menuPosition), 10) || 0;

/** Categories that the shop offers, in menu order. One that names no shops is for all of them. */
export const categoriesOfShop = (categories: readonly Category[], shopId: string): Category[] =>
  categories
    .filter(({ isSpecificForShops: shops }) => !Array.isArray(shops) || shops.includes(shopId))
    .sort((one, other) => position(one) - position(other));

/**
 * The categories for a menu of the chosen shop; none without a shop. While the menu is hidden the catalog is not read:
 * building it costs time that the first page does not have.
 */
export function useCategoryMenu(
  isShown: () => boolean,
  accepts: (category: Category) => boolean = () => true,
): ComputedRef<Category[]> {
  const { getters } = useStore();
  return computed(() => {
    if (!isShown() || !getters.globalSelectedShop) return [];
    const categories = getters.productCatalog?.getCategories() ?? [];
    return categoriesOfShop(categories.filter(accepts), getters.globalSelectedShop.id);
  });
}
