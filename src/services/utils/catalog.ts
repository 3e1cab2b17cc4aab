/** From catalog data to what the menu shows. */
import { appconfig } from '@/config/appconfig';
import type { TenantConfig } from '@/config/tenants/tenantConfig';
import type { Category, ProductCatalog, ProductNode } from '@/domain/catalog/productCatalog';
import { getProductPrice } from '@/domain/catalog/productPrice';
import { buildTileItems, isOfferedFor, listedProductIds } from '@/domain/tiles/tileItems';
import type { CatalogTileItem as TileItem } from '@/domain/tiles/tileItems';
import type { OrderMgrObject } from '@/domain/order/orderMgr';
import type { PickupDateTimeRule } from '@/domain/records/rules';
import type { ProductSelectionData } from '@/domain/records/selection';
import { ProductSelection } from '@/domain/order/productSelection';
import { TimeBox } from '@/domain/time/timeBox';
import { copyObject } from '@/domain/values/values';
import { session } from '../session';

export { CONFIGURATION_STATE_TYPE, LOGIN_STEPS, ORDER_STEPS } from './steps';

/** The template whose categories are shown. */
export const globalTemplateName = appconfig.globalTemplateName;
/** Read at each call: an unknown channel fails its reader, not the start of the application. */
export const channel = (): string => appconfig.channelAlias();

export interface CatalogTileItem extends TileItem {
  /** Always a timer, so that a tile can cancel it before it starts the one that hides its quantity. */
  timeoutHandle: ReturnType<typeof setTimeout>;
}

/** What the tiles need to know of the basket and the customer's shop; the store's getters have it. */
export interface BasketView {
  readonly selections: readonly ProductSelectionData[];
  readonly globalSelectedShop?: { id?: string } | null;
}

/** Copies of the basket's selections of a product; none is made for a product that is not in the basket. */
export const findOrCreateProductSelection = (
  productId: string,
  _catalog: unknown,
  { selections }: Pick<BasketView, 'selections'>,
): ProductSelectionData[] => copyObject(selections.filter((selection) => selection.productId === productId));

const tilesOf = (products: readonly ProductNode[], catalog: ProductCatalog, basket: BasketView): CatalogTileItem[] =>
  buildTileItems(products, {
    catalog,
    selections: basket.selections,
    shopId: basket.globalSelectedShop?.id,
    priceOf: (product) => getProductPrice(product, catalog),
  }).map((item) => ({ ...item, timeoutHandle: setTimeout(() => {}, 3000) }));

export const transformProductsToItems = (
  products: readonly ProductNode[],
  catalog: ProductCatalog,
  basket: BasketView,
  deliveryMethodIndex?: number | null,
): CatalogTileItem[] =>
  tilesOf(products, catalog, basket).filter(
    ({ product, isProductEnabled }) => isProductEnabled && isOfferedFor(product, deliveryMethodIndex),
  );

/** The tiles of everything that a category lists; nothing for a category without elements. */
export function refreshProducts(
  category: Pick<Category, 'elements'>,
  catalog: ProductCatalog,
  { selections }: BasketView,
): CatalogTileItem[] | undefined {
  if (!category.elements) return undefined;
  const listed = listedProductIds(category).map((productId) => catalog.getProduct(productId, true));
  return tilesOf(listed, catalog, { selections }).filter(({ product }) => product.isActive);
}

const byMenuPosition = (one: Category, two: Category): number =>
  parseInt(String(one.menuPosition), 10) - parseInt(String(two.menuPosition), 10);

export function getCategoriesByTemplate({
  productCatalog,
  onlyActive = true,
  sort = true,
  template = globalTemplateName,
}: {
  productCatalog: Pick<ProductCatalog, 'getCategories'>;
  /** False lists the inactive ones alone. */
  onlyActive?: boolean;
  sort?: boolean;
  template?: string;
}): Category[] {
  const found = productCatalog
    .getCategories()
    .filter(({ isActive, globalTemplate }) => isActive === onlyActive && globalTemplate === template);
  return sort ? found.sort(byMenuPosition) : found;
}

const withId = (categories: readonly Category[], id: number | string): Category | undefined =>
  categories.find(({ extId }) => Number(extId) === parseInt(String(id), 10));

export const getCategory = (
  id: number | string,
  productCatalog: Pick<ProductCatalog, 'getCategories'>,
): Category | undefined => withId(getCategoriesByTemplate({ productCatalog }), id);

export const getCategoryById = (
  id: number | string,
  productCatalog: Pick<ProductCatalog, 'getCategories'>,
): Category | undefined => withId(productCatalog.getCategories(), id);

/** A category is shown only where its shops and channels are settled. */
export const getCategoriesByShopId = (
  shopId: string | undefined,
  productCatalog: Pick<ProductCatalog, 'getCategories'>,
  onChannel = channel(),
): Category[] =>
  productCatalog
    .getCategories()
    .filter(
      ({ isActive, isSpecificForShops: shops, channels }) =>
        isActive &&
        shops &&
        channels?.includes(onChannel) &&
        (!Array.isArray(shops) || shops.includes(shopId as string)),
    )
    .sort(byMenuPosition);

const compare = (one: string, two: string): number => (one < two ? -1 : one > two ? 1 : 0);

/** Orders a picker's list in place: the chosen entries first, then what the search finds. */
export function filterAndSelect<Entry extends { id: string | number }>(
  chosenIds: readonly (string | number)[],
  list: Entry[],
  property: keyof Entry,
  searchText?: string | null,
): void {
  const chosen = new Set(chosenIds);
  const search = (searchText ?? '').toLowerCase();
  const text = (entry: Entry): string => String(entry[property] ?? '');
  list.sort((one, two) => {
    const first = chosen.has(one.id);
    if (first !== chosen.has(two.id)) return first ? -1 : 1;
    if (first) return compare(text(one), text(two));
    if (!search) return text(one).localeCompare(text(two));
    const [lower, other] = [text(one).toLowerCase(), text(two).toLowerCase()];
    const found = lower.includes(search);
    if (found !== other.includes(search)) return found ? -1 : 1;
    return found ? compare(lower, other) : 0;
  });
}

export const isProductDisabled = (product: { id?: string; isActive?: boolean }): boolean =>
  !product.id || product.isActive === false;

/** Whether the product alone could be picked up, seen from the present moment. */
export const canBePickedUp = (
  product: ProductNode,
  catalog: ProductCatalog,
  orderMgr: Pick<OrderMgrObject, 'canBePickedUp'>,
  pickupDateTimeRules: PickupDateTimeRule[],
  shopId?: string | null,
  tenantConfig: TenantConfig = appconfig.tenantConfig,
): boolean =>
  !isProductDisabled(product) &&
  orderMgr.canBePickedUp({
    boxDate: TimeBox.realNow(),
    productSelections: [ProductSelection.createFromProduct(catalog.getProduct(product.id, true))],
    tenantData: tenantConfig,
    pickupDateTimeRules,
    shopId: shopId ?? null,
  });

export const removeUnavailableProducts = <Group extends { products: ProductNode[] }>(
  group: Group,
  catalog: ProductCatalog,
  orderMgr: Pick<OrderMgrObject, 'canBePickedUp'>,
  pickupDateTimeRules: PickupDateTimeRule[],
  shopId?: string | null,
): Group => ({
  ...group,
  products: group.products.filter((product) => canBePickedUp(product, catalog, orderMgr, pickupDateTimeRules, shopId)),
});

export const translateUnit = (unit: string, count: number): string =>
  count !== 1 && unit === 'kuvert' ? 'kuverter' : unit;

export const resetConfigurationStep = (): void => session.store?.commit('RESET_CONFIGURATION_STEP', { resetValue: 1 });
