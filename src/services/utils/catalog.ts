/** From catalog data to what the menu shows. */
import { appconfig } from '@/config/appconfig';
import type { Category, ProductCatalog } from '@/domain/catalog/productCatalog';
import { session } from '../session';

export { CONFIGURATION_STATE_TYPE, LOGIN_STEPS, ORDER_STEPS } from './steps';

/** The template whose categories are shown. */
export const globalTemplateName = appconfig.globalTemplateName;
/** Read at each call: an unknown channel fails its reader, not the start of the application. */
export const channel = (): string => appconfig.channelAlias();

const byMenuPosition = (one: Category, two: Category): number =>
  parseInt(String(one.menuPosition), 10) - parseInt(String(two.menuPosition), 10);

/** For callers outside: a shop's menu has the categories of `getCategoriesByShopId`. */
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

/** For callers outside. */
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

export const translateUnit = (unit: string, count: number): string =>
  count !== 1 && unit === 'kuvert' ? 'kuverter' : unit;

/** For callers outside. */
export const resetConfigurationStep = (): void => session.store?.commit('RESET_CONFIGURATION_STEP', { resetValue: 1 });
