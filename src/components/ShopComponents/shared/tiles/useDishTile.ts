import { computed } from 'vue';
import type { ComputedRef } from 'vue';
import type { Category } from '@/domain/catalog/productCatalog';
import { isMenu, unitStep } from '@/domain/tiles/tileItems';
import type { CatalogTileItem } from '@/domain/tiles/tileItems';
import { configureProduct } from '../wizard/configureProduct';
import { addedPriceText } from './priceTexts';
import { useNewSelections } from './useNewSelections';
import { useTileBasket } from './useTileBasket';
import type { TileBasket } from './useTileBasket';

export interface DishTile extends Omit<TileBasket, 'addForConfiguration'> {
  /** Sold by the unit. */
  isCounted: ComputedRef<boolean>;
  /** There is something to choose. */
  isConfigured: ComputedRef<boolean>;
  /** What the till adds, told where each tap buys one. */
  addedPrice: ComputedRef<string | undefined>;
  /** Puts one more into the basket. */
  add: () => unknown;
  /** Begins one more unit and opens it in the wizard. */
  configure: () => void;
}

/** A dish on the pages that have the basket beside them. */
export function useDishTile(props: { item: CatalogTileItem; category: Category }): DishTile {
  const { createMenu, createUnit } = useNewSelections();
  const { addForConfiguration, ...basket } = useTileBasket(() => props.item, {
    createUnit: ({ product }) => (isMenu(product) ? createMenu : createUnit)(product),
    step: unitStep,
    lines: 'one',
    askForMissing: (item) => configureProduct(item, props.category, () => undefined, 'GROUPS_CONFIGS'),
  });
  const isCounted = computed(() => props.item.product['unit'] === 'single');
  const isConfigured = computed(() => props.item.hasGroupsOrConfigurations);
  return {
    ...basket,
    isCounted,
    isConfigured,
    addedPrice: computed(() =>
      isCounted.value || isConfigured.value ? undefined : addedPriceText(props.item.product),
    ),
    add: () => (props.item.quantity > 0 ? basket.addQuantity() : basket.addToCart()),
    configure: () => configureProduct(props.item, props.category, addForConfiguration),
  };
}
