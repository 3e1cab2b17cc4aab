import { appconfig } from '@/config/appconfig';
import type { ProductNode } from '@/domain/catalog/productCatalog';
import { createOrderMgrObject } from '@/domain/order/orderMgrObject';
import { ProductSelection } from '@/domain/order/productSelection';
import type { PickupQuestion } from '@/domain/pickup/pickupArguments';
import type { PickupDay } from '@/domain/pickup/pickupDay';
import { isProductDisabled } from '@/services/utils/catalog';
import type { StoreGetters } from '@/store/core';
import { chosenShop } from '@/store/shopView';

type About = Partial<
  Pick<PickupQuestion, 'date' | 'isAnyDayOpen' | 'pickupDateTimeRules' | 'productSelections' | 'shop'>
>;

/** Before a shop is chosen there may be no catalog: then shops are asked about, not dishes. */
const withoutCatalog = createOrderMgrObject();

/**
 * When can the basket be had at the chosen shop? Today, unless another date, shop or product is asked about. All that
 * customers are told of it comes from here; the server asks the same.
 */
export const askPickup = (getters: StoreGetters, about: About = {}): PickupDay =>
  (getters.orderMgrObject ?? withoutCatalog).getPickupDay({
    shop: chosenShop(getters),
    pickupDateTimeRules: getters.cachedPickupRules,
    tenantData: appconfig.tenantConfig,
    featureToggles: getters.featureToggles,
    ...about,
    productSelections: getters.orderMgrObject ? (about.productSelections ?? getters.cartProducts) : [],
  });

/**
 * Tells of products whether they can be had today, each by itself. Once the shop has closed, the menu is there to be
 * read: then a dish counts that could be had earlier in the day.
 */
export function availableToday(getters: StoreGetters): (product: Pick<ProductNode, 'id' | 'isActive'>) => boolean {
  const catalog = getters.productCatalog;
  const shop = chosenShop(getters);
  const isShopOver = askPickup(getters, { shop, productSelections: [] }).isOver();
  return (product) => {
    if (!catalog || isProductDisabled(product)) return false;
    const selection = ProductSelection.createFromProduct(catalog.getProduct(product.id, true));
    const day = askPickup(getters, { shop, productSelections: [selection] });
    return !!day.hours() && (isShopOver || !day.isOver());
  };
}
