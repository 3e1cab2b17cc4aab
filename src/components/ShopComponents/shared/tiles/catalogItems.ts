import { shallowReactive, shallowRef, watch } from 'vue';
import type { ShallowRef } from 'vue';
import { appconfig } from '@/config/appconfig';
import { brandRulesOf } from '@/config/tenants/brandRules';
import type { Category, ProductCatalog, ProductNode } from '@/domain/catalog/productCatalog';
import { getProductPrice } from '@/domain/catalog/productPrice';
import type { ProductPrice } from '@/domain/catalog/productPrice';
import {
  buildTileItems,
  findProducts,
  isOfferedFor,
  listedProductIds,
  updateTileItems,
} from '@/domain/tiles/tileItems';
import type { CatalogTileItem } from '@/domain/tiles/tileItems';
import { computeTilePrices } from '@/domain/tiles/tilePrices';
import { ProductSelection } from '@/domain/order/productSelection';
import { clientLoggingService } from '@/services/clientLoggingService';
import { canBePickedUp } from '@/services/utils/catalog';
import { useStore } from '@/store/core';

export interface CatalogItems {
  /** One list for each category. */
  products: Readonly<ShallowRef<CatalogTileItem[][]>>;
  /** Makes the tiles show the basket as it is now. */
  followBasket: () => void;
}

const rules = () => brandRulesOf(appconfig.tenantId).catalog;

/** The tiles of the given categories. They read the basket when they are made, and when they are asked to. */
export function useCatalogItems(categories: () => readonly Category[]): CatalogItems {
  const { getters } = useStore();
  const products = shallowRef<CatalogTileItem[][]>([]);

  function refreshProducts(): void {
    const catalog = getters.productCatalog;
    const missing = new Set<string>();
    const lists = catalog
      ? categories().map((category) => findProducts(catalog, listedProductIds(category), (id) => missing.add(id)))
      : [];
    if (missing.size) reportMissing([...missing]);
    const priceOf = catalog && priceReader(catalog, lists.flat());
    products.value = lists.map((list) =>
      buildTileItems(list, {
        catalog: catalog!,
        selections: getters.selections,
        shopId: getters.globalSelectedShop?.id,
        priceOf: priceOf!,
      }).map((item) => shallowReactive(item)),
    );
    if (!rules().onlyOrderable) return;
    const { deliveryChoice } = getters.tenantSpecificData;
    products.value = products.value.map((items) =>
      items.filter(({ product }) => product.isActive && isOfferedFor(product, deliveryChoice)),
    );
    void hideUnavailable();
  }

  /** Leaves out what nobody can pick up today. An answer about tiles that have been replaced meanwhile is dropped. */
  async function hideUnavailable(): Promise<void> {
    const asked = products.value;
    const { cachedPickupRules, getShopData, orderMgrObject, productCatalog } = getters;
    if (!orderMgrObject || !productCatalog) return;
    const available = await filterInSlices(asked.flat(), ({ product }) =>
      canBePickedUp(product, productCatalog, orderMgrObject, cachedPickupRules, getShopData.id),
    );
    if (products.value === asked) products.value = asked.map((items) => items.filter((item) => available.has(item)));
  }

  const followBasket = () => updateTileItems(products.value.flat(), getters.selections);

  watch(categories, refreshProducts, { immediate: true });
  // After a reload the rules come later than the menu.
  watch(
    () => getters.cachedPickupRules,
    () => rules().onlyOrderable && hideUnavailable(),
  );
  // A basket that nobody has touched for long is emptied while the customer looks on.
  watch(
    () => getters.selections.length === 0,
    (isEmpty) =>
      isEmpty && products.value.some((items) => items.some(({ quantity }) => quantity > 0)) && followBasket(),
  );
  return { products, followBasket };
}

const reportMissing = (productIds: string[]): void =>
  void clientLoggingService.postErrorToServer({ message: 'The menu lists products that do not exist.', productIds });

function priceReader(
  catalog: ProductCatalog,
  products: readonly ProductNode[],
): (product: ProductNode) => ProductPrice {
  if (rules().tilePrice === 'product') return (product) => getProductPrice(product, catalog);
  // Only products without a price of their own are priced by what they hold.
  const selections = products
    .filter(({ price }) => !price)
    .map((product) => ({ ...ProductSelection.createFromProduct(product), quantity: 1 }));
  const prices = computeTilePrices(products, selections, catalog);
  return ({ id }) => prices[id]!;
}

const sliceMs = 8;

/** Lets the page answer to the customer between the slices. */
async function filterInSlices<T>(list: readonly T[], test: (entry: T) => boolean): Promise<Set<T>> {
  const found = new Set<T>();
  let start = performance.now();
  for (const entry of list) {
    if (performance.now() - start > sliceMs) {
      await new Promise((resolve) => setTimeout(resolve));
      start = performance.now();
    }
    if (test(entry)) found.add(entry);
  }
  return found;
}
