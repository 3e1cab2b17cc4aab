import { computed, shallowReactive, shallowRef, watch } from 'vue';
import type { ShallowRef } from 'vue';
import type { ProductCatalog, ProductNode } from '@/domain/catalog/productCatalog';
import { getProductPrice } from '@/domain/catalog/productPrice';
import type { ProductPrice } from '@/domain/catalog/productPrice';
import { buildTileItems, findProducts, isOfferedFor, updateTileItems } from '@/domain/tiles/tileItems';
import type { CatalogTileItem } from '@/domain/tiles/tileItems';
import { computeTilePrices, needsSelection } from '@/domain/tiles/tilePrices';
import type { ProductSelectionData } from '@/domain/records/selection';
import { initialGroups } from '@/domain/selections/createSelection';
import { createUsual } from '@/domain/selections/menuSelection';
import { reportOnce } from '@/domain/telemetry/reportOnce';
import { clientLoggingService } from '@/services/clientLoggingService';
import { useStore } from '@/store/core';
import type { StoreGetters } from '@/store/core';
import { availableToday } from '../pickup/askPickup';

export interface CatalogItemsOptions {
  /** Which products to show: their ids, a list for each section or row. */
  productIds: () => readonly (readonly string[])[];
  /** What a product costs with its default choices, or the product's own price. */
  tilePrice: 'withDefaultChoices' | 'product';
  /**
   * What becomes of a dish that nobody can have today: it is left out, or marked (`canBePickedUp` is false). Both also
   * leave out what is switched off or not sold for the chosen delivery method. With "ignore" every product is an item.
   */
  unavailable: 'leaveOut' | 'mark' | 'ignore';
}

export interface CatalogItems {
  /** One list for each list of ids. A product that the chosen shop does not sell has an item, too: `isProductEnabled`. */
  products: Readonly<ShallowRef<CatalogTileItem[][]>>;
  /** Drops what a tile has begun and the basket doesn't have, and closes the quantity controls. */
  followBasket: () => void;
}

/** The items of a menu's tiles. They change with the basket, wherever it was changed. */
export function useCatalogItems({ productIds, tilePrice, unavailable }: CatalogItemsOptions): CatalogItems {
  const { getters } = useStore();
  const products = shallowRef<CatalogTileItem[][]>([]);
  /** Those left out as well: other pickup rules may bring them back. */
  let built: CatalogTileItem[][] = [];

  const idLists = computed(productIds);
  const isOffered = (product: ProductNode) =>
    unavailable === 'ignore' || (product.isActive && isOfferedFor(product, getters.tenantSpecificData.deliveryChoice));

  function build(): void {
    const catalog = getters.productCatalog;
    const missing = new Set<string>();
    const lists = catalog
      ? idLists.value.map((ids) =>
          findProducts(catalog, ids, (id) => missing.add(id))
            .filter(isOffered)
            .filter(isWhole),
        )
      : [];
    if (missing.size) reportMissing([...missing]);
    built = createTileItems(getters, lists, tilePrice);
    checkPickup();
  }

  function checkPickup(): void {
    const isAvailable = unavailable === 'ignore' ? () => true : availableToday(getters);
    for (const item of built.flat()) item.canBePickedUp = isAvailable(item.product);
    const hasAll = unavailable !== 'leaveOut' || built.flat().every(({ canBePickedUp }) => canBePickedUp);
    // The same lists are not drawn again.
    products.value = hasAll ? built : built.map((items) => items.filter(({ canBePickedUp }) => canBePickedUp));
  }

  function followBasket(): void {
    const items = built.flat();
    for (const item of items) item.cartQuantityDialogShown = false;
    updateTileItems(items, getters.selections);
  }

  /** A tile that has just changed the basket shows it already, and is not drawn again. */
  function followOthers(): void {
    const inBasket = linesByProduct(getters.selections);
    const changed = built
      .flat()
      .filter(
        ({ product: { id }, productSelections }) => inBasket.get(id) !== linesByProduct(productSelections).get(id),
      );
    updateTileItems(changed, getters.selections);
    for (const item of changed) item.cartQuantityDialogShown &&= item.quantity > 0;
  }

  watch(
    [
      // Computed, so that another change doesn't count as one of the lists.
      idLists,
      () => getters.productCatalog,
      () => getters.globalSelectedShop?.id,
      () => getters.tenantSpecificData.deliveryChoice,
    ],
    build,
    { immediate: true },
  );
  // After a reload the rules come later than the menu, and so does what the shop offers now.
  watch([() => getters.cachedPickupRules, () => getters.globalSelectedShop], checkPickup);
  watch(() => [...linesByProduct(getters.selections)].join(), followOthers);
  return { products, followBasket };
}

/** The items as the basket has them. Tiles change them in place. */
export function createTileItems(
  { globalSelectedShop, productCatalog: catalog, selections }: StoreGetters,
  lists: readonly (readonly ProductNode[])[],
  tilePrice: CatalogItemsOptions['tilePrice'],
): CatalogTileItem[][] {
  if (!catalog) return [];
  const priceOf = priceReaders[tilePrice](catalog);
  const sources = { catalog, selections, shopId: globalSelectedShop?.id, priceOf };
  return lists.map((list) => buildTileItems(list, sources).map((item) => shallowReactive(item)));
}

/** What a tile can see of the basket's lines, as a text for each product. */
function linesByProduct(selections: readonly ProductSelectionData[]): Map<string, string> {
  const lines = new Map<string, string>();
  for (const { productId, productSelectionId, quantity } of selections) {
    lines.set(productId, `${lines.get(productId) ?? ''} ${productSelectionId}*${quantity}`);
  }
  return lines;
}

/** A dish that staff have left half made can't be begun: it must not take the rest of the menu with it. */
function isWhole(product: ProductNode): boolean {
  try {
    initialGroups(product);
    return true;
  } catch (failure) {
    reportOnce(`The product ${product.id} can not be sold`, failure);
    return false;
  }
}

const reportMissing = (productIds: string[]): void =>
  void clientLoggingService.postErrorToServer({ message: 'The menu lists products that do not exist.', productIds });

type PriceReader = (catalog: ProductCatalog) => (product: ProductNode) => ProductPrice;

const priceReaders: Record<CatalogItemsOptions['tilePrice'], PriceReader> = {
  product: (catalog) => (product) => getProductPrice(product, catalog),
  withDefaultChoices: (catalog) => (product) => {
    const selections = needsSelection(product) ? [createUsual(product)] : [];
    return computeTilePrices([product], selections, catalog)[product.id]!;
  },
};
