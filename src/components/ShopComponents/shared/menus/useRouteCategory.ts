import { shallowRef, watch } from 'vue';
import type { ShallowRef } from 'vue';
import { appconfig } from '@/config/appconfig';
import type { Category, ProductCatalog } from '@/domain/catalog/productCatalog';
import { currentRoute, replaceWith } from '@/platform/navigation';
import { getCategoryById } from '@/services/utils/catalog';
import { useStore } from '@/store/core';

interface MenuOrder {
  /** The categories that the shop's menu shows, in order. */
  shown: (catalog: ProductCatalog) => readonly Category[];
  /** Kept in the store; none is -1. */
  positionOf: (category: Category, catalog: ProductCatalog) => number;
  isConfiguring: () => boolean;
}

/**
 * The category that the address names. An address of no category leaves the last one in place; whoever begins with one,
 * such as an old link, sees the first.
 */
export function useRouteCategory({ shown, positionOf, isConfiguring }: MenuOrder): ShallowRef<Category | undefined> {
  const { commit, getters } = useStore();
  const category = shallowRef<Category>();

  function showFirst(catalog: ProductCatalog): void {
    const [first] = shown(catalog);
    if (first) void replaceWith('defaultProductCatalog', { categoryId: String(first.extId) });
  }
  watch(
    [() => currentRoute().params['categoryId'], () => getters.productCatalog, isConfiguring],
    ([id, catalog]) => {
      if (!id || !catalog) return;
      const found = getCategoryById(String(id), catalog);
      if (!found?.channels?.includes(appconfig.channelAlias())) return category.value ? undefined : showFirst(catalog);
      category.value = found;
      const position = positionOf(found, catalog);
      if (position !== -1) commit('SET_SELECTED_MENU_POSITION', position);
    },
    { immediate: true },
  );
  return category;
}
