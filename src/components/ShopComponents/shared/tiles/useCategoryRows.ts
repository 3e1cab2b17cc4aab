import { nextTick, onMounted, onUpdated, ref, useTemplateRef, watch } from 'vue';
import type { Ref } from 'vue';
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
  hasMoreBelow: Readonly<Ref<boolean>>;
  /** For the scrolling of the element with the template's reference "list". */
  followScroll: () => void;
}

/** Below the last dish, in pixels. */
const emptyEnd = 80;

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
  const hasMoreBelow = ref(false);
  // The last scrolling may be told when the list has gone.
  function look(): void {
    const { scrollTop = 0, scrollHeight = 0, clientHeight = 0 } = list.value ?? {};
    hasMoreBelow.value = scrollTop < 10 && scrollHeight > clientHeight + emptyEnd;
  }
  onMounted(look);
  onUpdated(look);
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
    hasMoreBelow,
    followScroll: look,
  };
}

/** Menus that are always configured have a tile of their own. */
export const isMenuTile = ({ product: { options } }: CatalogTileItem): boolean =>
  Boolean(options?.noMainProduct || options?.['isFixedMenu']);
