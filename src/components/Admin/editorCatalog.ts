import { computed } from 'vue';
import type { ComputedRef } from 'vue';
import { ProductCatalog } from '@/domain/catalog/productCatalog';
import type { CatalogRecord, ProductCatalogData } from '@/domain/records/catalog';
import { useStore } from '@/store/core';

/** All menu pages as they are stored, also those that customers don't see. */
export function useMenuPages(): ComputedRef<readonly CatalogRecord[]> {
  const { state } = useStore();
  return computed(() => state.main.productCatalogData.categories);
}

const built = new WeakMap<ProductCatalogData, ProductCatalog>();

/**
 * The catalog as it is stored, for those who edit it: no shop's own prices lie over it, no discount of the day, and pages
 * that collect products by tag keep their elements.
 */
export function useEditorCatalog(): ComputedRef<ProductCatalog> {
  const { state } = useStore();
  return computed(() => {
    const data = state.main.productCatalogData;
    const catalog = built.get(data) ?? new ProductCatalog(data);
    built.set(data, catalog);
    return catalog;
  });
}
