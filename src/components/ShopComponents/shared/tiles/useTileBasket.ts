import { computed } from 'vue';
import { addUnits, removeUnits, sumQuantities } from '@/domain/tiles/tileItems';
import type { CatalogTileItem } from '@/domain/tiles/tileItems';
import type { ProductSelectionData } from '@/domain/records/selection';
import { useStore } from '@/store/core';
import { replaceProductLines } from './replaceProductLines';
import { useQuantityPopup } from './useQuantityPopup';
import type { QuantityPopup } from './useQuantityPopup';

export interface TileBasket {
  /** Minus and plus, which open with the first unit. */
  popup: QuantityPopup;
  /** Puts the first units into the basket; later it only opens minus and plus. */
  addToCart: () => void;
  addQuantity: () => void;
  removeQuantity: () => void;
}

interface TileUnits {
  createUnit: (item: CatalogTileItem) => ProductSelectionData;
  /** How many units one press changes. */
  step: (item: CatalogTileItem) => number;
}

/** The units of one tile, which the basket follows at once. */
export function useTileBasket(item: () => CatalogTileItem, { createUnit, step }: TileUnits): TileBasket {
  const store = useStore();
  const popup = useQuantityPopup(
    computed({
      get: () => item().cartQuantityDialogShown,
      set: (isOpen) => void (item().cartQuantityDialogShown = isOpen),
    }),
  );

  function change(read: (item: CatalogTileItem, count: number) => ProductSelectionData[]): void {
    const tile = item();
    const selections = read(tile, step(tile));
    Object.assign(tile, { productSelections: selections, quantity: sumQuantities(selections) });
    void replaceProductLines(store, tile.product, selections);
  }
  /** Each unit stands by itself, so that the customer can make it different from the others. */
  const appendUnits = (tile: CatalogTileItem, count: number) => [
    ...tile.productSelections,
    ...Array.from({ length: count }, () => createUnit(tile)),
  ];
  const hasSeparateUnits = () => Boolean(item().product.options?.canHaveMultipleProductSelections);

  return {
    popup,
    addToCart() {
      if (item().quantity === 0) change(appendUnits);
      popup.open();
    },
    addQuantity() {
      if (hasSeparateUnits() || item().quantity === 0) change(appendUnits);
      else change(({ product, productSelections }, count) => addUnits(productSelections, product, count));
      popup.open();
    },
    removeQuantity() {
      change(({ product, productSelections }, count) => removeUnits(productSelections, product, count));
      // Whoever takes the last separate unit away may have meant to change it: plus stays at hand.
      if (item().quantity > 0 || hasSeparateUnits()) popup.open();
      else popup.close();
    },
  };
}
