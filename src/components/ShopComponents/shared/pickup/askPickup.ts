import { appconfig } from '@/config/appconfig';
import type { ProductNode } from '@/domain/catalog/productCatalog';
import { isProductDisabled } from '@/domain/catalog/soldOut';
import { createOrderMgrObject } from '@/domain/order/orderMgrObject';
import type { PickupQuestion } from '@/domain/pickup/pickupArguments';
import type { PickupDay } from '@/domain/pickup/pickupDay';
import type { PickupDateTimeRule } from '@/domain/records/rules';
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
 * read: then a dish counts that could be had earlier in the day. While staff have closed it for a while, no dish is
 * missing either, nor any choice of the one that a customer is about to put together.
 */
export function availableToday(getters: StoreGetters): (product: Pick<ProductNode, 'id' | 'isActive'>) => boolean {
  const catalog = getters.productCatalog;
  const chosen = chosenShop(getters);
  const shop = {
    ...chosen,
    shopIsActive: true,
    shopOptions: { ...chosen.shopOptions, temporarilyClosedOptions: undefined },
  };
  const isShopOver = askPickup(getters, { shop, productSelections: [] }).isOver();
  const hasDay = answerOncePerKind(getters.cachedPickupRules, (product) => {
    const day = askPickup(getters, { shop, productSelections: [{ productSelectionId: '', productId: product.id }] });
    return !!day.hours() && (isShopOver || !day.isOver());
  });
  return (product) => !!catalog && !isProductDisabled(product) && hasDay(catalog.getProduct(product.id, true));
}

/** Of a thousand dishes all but a few are alike: no rule names them, and what else counts is the same. */
function answerOncePerKind(rules: readonly PickupDateTimeRule[], ask: (product: ProductNode) => boolean) {
  const named = new Set(rules.flatMap(({ productFilter }) => productFilter ?? []));
  const answers = new Map<string, boolean>();
  return (product: ProductNode): boolean => {
    const { departmentId, disabled, id, options = {} } = product;
    const leadTimes = Object.entries(options).filter(([name]) => name.startsWith('leadTime'));
    const kind = named.has(id) ? id : JSON.stringify([departmentId, disabled, leadTimes]);
    const answer = answers.get(kind) ?? ask(product);
    answers.set(kind, answer);
    return answer;
  };
}
