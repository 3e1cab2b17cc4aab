import { computed } from 'vue';
import type { ProductSelectionData } from '@/domain/records/selection';
import { asksPerUnit } from '@/domain/selections/choices';
import { lacksOf } from '@/domain/selections/lacks';
import { addUnits, removeUnits, sumQuantities } from '@/domain/tiles/tileItems';
import type { CatalogTileItem } from '@/domain/tiles/tileItems';
import { useStore } from '@/store/core';
import { replaceProductLines } from './replaceProductLines';
import { useQuantityPopup } from './useQuantityPopup';
import type { QuantityPopup } from './useQuantityPopup';

export interface TileBasket {
  /** Minus and plus, which open with the first unit. */
  popup: QuantityPopup;
  /**
   * Puts the first units into the basket; later it only opens minus and plus. Units that lack an answer are opened in
   * place of that. Give what it returns back to the view, which tells the customer when that fails.
   */
  addToCart: () => unknown;
  /** In the same way, more units. */
  addQuantity: () => unknown;
  removeQuantity: () => void;
  /**
   * For a product that is configured first: adds to the tile alone. The tile's last selection is the one to configure,
   * and the configuration brings it into the basket. Whoever turns back has bought nothing.
   */
  addForConfiguration: () => void;
}

export interface TileUnits {
  createUnit: (item: CatalogTileItem) => ProductSelectionData;
  /** How many units one press changes. */
  step: (item: CatalogTileItem) => number;
  /**
   * The first units make a line each, so that every one can be made different, or one line together. Products that say
   * that they may differ always make a line each.
   */
  lines?: 'perUnit' | 'one';
  /** Opens the tile's last unit. The configuration brings it into the basket. */
  askForMissing: (item: CatalogTileItem) => unknown;
}

/** The units of one tile, which the basket follows at once. */
export function useTileBasket(
  item: () => CatalogTileItem,
  { createUnit, step, lines = 'perUnit', askForMissing }: TileUnits,
): TileBasket {
  const store = useStore();
  const popup = useQuantityPopup(
    computed({
      get: () => item().cartQuantityDialogShown,
      set: (isOpen) => void (item().cartQuantityDialogShown = isOpen),
    }),
  );

  type Change = (item: CatalogTileItem, count: number) => ProductSelectionData[];
  function changeTile(read: Change): void {
    const tile = item();
    const selections = read(tile, step(tile));
    Object.assign(tile, { productSelections: selections, quantity: sumQuantities(selections) });
  }
  function change(read: Change): void {
    changeTile(read);
    void replaceProductLines(store, item().product, item().productSelections);
  }
  async function add(read: Change): Promise<void> {
    const { product } = item();
    const added = read(item(), step(item()));
    if (added.some((selection) => lacksOf(product, selection).length > 0)) {
      item().productSelections = added;
      await askForMissing(item());
    } else {
      change(() => added);
      popup.open();
    }
  }

  const hasSeparateUnits = () =>
    Boolean(item().product.options?.canHaveMultipleProductSelections) || asksPerUnit(item().product);
  const appendUnits: Change = (tile, count) => {
    const isOneLine = lines === 'one' && !hasSeparateUnits();
    const units = isOneLine
      ? addUnits([createUnit(tile)], tile.product, count - 1)
      : Array.from({ length: count }, () => createUnit(tile));
    return [...tile.productSelections, ...units];
  };
  const raise: Change = (tile, count) =>
    hasSeparateUnits() || tile.quantity === 0
      ? appendUnits(tile, count)
      : addUnits(tile.productSelections, tile.product, count);

  return {
    popup,
    addToCart: () => (item().quantity === 0 ? add(appendUnits) : popup.open()),
    addQuantity: () => add(raise),
    removeQuantity() {
      change(({ product, productSelections }, count) => removeUnits(productSelections, product, count));
      // Whoever takes the last separate unit away may have meant to change it: plus stays at hand.
      if (item().quantity > 0 || hasSeparateUnits()) popup.open();
      else popup.close();
    },
    addForConfiguration: () =>
      changeTile((tile, count) => {
        if (hasSeparateUnits() || tile.quantity === 0) return [...tile.productSelections, createUnit(tile)];
        const last = tile.productSelections.at(-1)!;
        return [...tile.productSelections.slice(0, -1), ...addUnits([last], tile.product, count)];
      }),
  };
}
