import { computed, nextTick, ref, useTemplateRef, watch } from 'vue';
import type { ComputedRef } from 'vue';
import type { Category } from '@/domain/catalog/productCatalog';
import { blockProductIds } from '@/domain/tiles/tileItems';
import type { CatalogTileItem } from '@/domain/tiles/tileItems';
import type { SectionHeader } from '../pages/SectionHeaderElement.vue';
import { useCatalogItems } from './catalogItems';
import type { CatalogItemsOptions } from './catalogItems';
import { scrollToProduct } from './scrollToProduct';

/** A heading, or dishes that stand together. */
export interface CategoryRow {
  header?: SectionHeader;
  productIds: string[];
  /** How many stand side by side; as many as there is room for unless given. */
  columns?: number;
}
const columnsOf: Record<string, number> = { T2c: 2, T3c: 3 };

/** The rows as the menu's editors laid them. */
export const rowsOf = ({ elements }: Pick<Category, 'elements'>): CategoryRow[] =>
  elements.flatMap((element): CategoryRow | [] => {
    const columns = columnsOf[String(element['template'])];
    if (element.objType === 'SectionHeaderElement') return { header: element as SectionHeader, productIds: [] };
    return element.objType === 'GridBlockElement' && columns ? { productIds: blockProductIds(element), columns } : [];
  });

export interface CategoryRows {
  itemsOf: (row: number) => CatalogTileItem[];
  /** The list goes on below, and nobody has scrolled yet. */
  hasMoreBelow: ComputedRef<boolean>;
  /** For the scrolling of the element with the template's reference "list". */
  followScroll: () => void;
}

/** The dishes of one category, in a list that scrolls. */
export function useCategoryRows(
  category: () => Category | undefined,
  rows: () => readonly CategoryRow[],
  unavailable: CatalogItemsOptions['unavailable'],
): CategoryRows {
  const { products } = useCatalogItems({
    productIds: () => rows().map(({ productIds }) => productIds),
    tilePrice: 'withDefaultChoices',
    unavailable,
  });
  const list = useTemplateRef<HTMLElement>('list');
  const isAtTop = ref(true);
  watch(
    () => category()?.extId,
    () => list.value?.scrollTo?.({ top: 0, behavior: 'instant' }),
    { flush: 'post' },
  );
  watch(
    () => products.value.length > 0,
    async (hasProducts) => {
      await nextTick();
      if (hasProducts && list.value) await scrollToProduct(list.value, { block: 'center', behavior: 'smooth' });
    },
    { immediate: true },
  );
  return {
    itemsOf: (row) =>
      (products.value[row] ?? []).filter(({ isProductEnabled }) => isProductEnabled).slice(0, rows()[row]?.columns),
    hasMoreBelow: computed(() => isAtTop.value && rows().filter(({ columns }) => columns).length > 2),
    // The last scrolling may be told when the list has gone.
    followScroll: () => void (isAtTop.value = (list.value?.scrollTop ?? 0) < 10),
  };
}

/** Menus that are always configured have a tile of their own. */
export const isMenuTile = ({ product: { options } }: CatalogTileItem): boolean =>
  Boolean(options?.noMainProduct || options?.['isFixedMenu']);
