import { appconfig } from '@/config/appconfig';
import type { ProductNode } from '@/domain/catalog/productCatalog';
import { isProductDisabled } from '@/domain/catalog/soldOut';
import { createOrderMgrObject } from '@/domain/order/orderMgrObject';
import type { PickupQuestion } from '@/domain/pickup/pickupArguments';
import type { PickupDay } from '@/domain/pickup/pickupDay';
import type { StoreGetters } from '@/store/core';
import { chosenShop } from '@/store/shopView';
import { asOpen } from '@/store/stoppedToday';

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
 * Tells of products whether they can be had today. On a day without opening hours none can; while staff have closed the
 * shop for a while, none is missing.
 */
export function availableToday(getters: StoreGetters): (product: ProductNode) => boolean {
  const isOpenToday = !!askPickup(getters, { shop: asOpen(chosenShop(getters)), productSelections: [] }).hours();
  return (product) => isOpenToday && !isProductDisabled(product);
}
