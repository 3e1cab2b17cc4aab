/*
 * Answers what the basket holds, what it costs and how far its checkout has come, all derived from
 * the cart state. Basket fields are mostly read through activeBasket, while a few getters go
 * straight to newCartData and so speak of the new order even during an edit. Order lines and
 * prices share the options that mapping builds, so both follow the same terms and vouchers.
 */
import { appconfig } from '@/config/appconfig';
import { mapToOrderLinesGx } from '@/domain/order/orderLineMapping';
import type { CartState } from '../../contracts/cart';
import type { StoreGetters, StoreModule } from '../../core';
import { shopView } from '../../shopView';
import { activeBasket } from './basket';
import { checkoutSteps, currentStep } from './checkoutSteps';
import { isOrderChanged } from './orderChange';

const newCart = ({ persistedData }: CartState) => persistedData.newCartData;
/** Staff may change an order whose dishes are no longer sold. */
const mapping = ({ persistedData }: CartState, { agreedTerms, orderEditMode, vouchersRedeemed }: StoreGetters) => ({
  ...agreedTerms,
  vouchers: orderEditMode ? persistedData.orderEditOriginalOrder?.redeemedVouchers : vouchersRedeemed,
  includeDisabledProducts: orderEditMode,
});

/** Without a catalog, on the few pages that need none, the basket costs nothing and holds nothing to heat. */
export const getters: StoreModule<CartState>['getters'] = {
  orderEditMode: ({ persistedData }) => persistedData.orderEditMode,
  orderEditType: ({ persistedData }) => persistedData.orderEditType,
  customerEvaluationData: ({ persistedData }) => persistedData.customerEvaluationData,
  discount: ({ persistedData }) => persistedData.discount,
  cartLastUpdateTime: ({ persistedData }) => persistedData.lastUpdateTime,
  cachedShops: (state) => state.cachedShops,
  cachedPickupRules: (state) => state.cachedPickupRules,
  capacityAnswers: (state) => state.capacityAnswers,
  checkoutSteps,

  // Stays with the new order's basket in edit mode too. What an edited order has redeemed is taken
  // from the original order in mapping.
  vouchersRedeemed: (state) => newCart(state).vouchersRedeemed,
  cartOrderId: (state) => activeBasket(state).cartOrderId,
  cartOrderTags: (state) => activeBasket(state).cartOrderTags,
  // The same array as cartProducts gives, not a copy.
  selections: (state) => activeBasket(state).productSelections,
  // One that has left the catalog since has no name to show.
  soldOut: (state, { productCatalog: catalog }) =>
    (activeBasket(state).soldOut ?? []).filter(({ productId }) => catalog?.mapperWithDisabled.productMap[productId]),
  cartProducts: (state) => activeBasket(state).productSelections,
  getCurrentStep: (state) => currentStep(activeBasket(state)),
  getCurrentStepGt3: (state) => activeBasket(state).checkoutStepGt3,
  cartUserDataSubmitted: (state) => activeBasket(state).cartUserDataSubmitted,
  isAsapPickup: (state) => activeBasket(state).asapPickup,
  getPickupData: (state) => activeBasket(state).pickupData,
  getOrderSent: (state) => activeBasket(state).orderSent,
  getOrderIsPrepaid: (state) => activeBasket(state).orderIsPrepaid,
  getSpecialNotes: (state) => activeBasket(state).specialNotes,
  // False throughout an edit, even when the new order's basket holds a consent.
  getUserConsent: (state) => !state.persistedData.orderEditMode && Boolean(newCart(state).userConsent),
  tenantSpecificData: (state) => activeBasket(state).tenantSpecificData ?? {},
  // An edit keeps its own shop even if that has no id. Otherwise the globally selected shop stands
  // in until the basket has a shop id, and nothing is written to the basket by that.
  getShopData(state, { orderEditMode, globalSelectedShop }) {
    const { shopData } = activeBasket(state);
    return orderEditMode || shopData.id || !globalSelectedShop ? shopData : shopView(globalSelectedShop);
  },

  // Empty until the catalog is there. Heat boxes are left out here even when the food is to be
  // heated.
  orderLines: (state, getters) =>
    getters.productCatalog
      ? mapToOrderLinesGx(appconfig.tenantConfig.tenantId)(
          getters.productCatalog,
          getters.selections,
          { heatBoxes: false },
          mapping(state, getters),
          getters.cartOrderTags,
        )
      : [],
  cartProductsCount: (_state, { orderMgrObject, selections }) =>
    orderMgrObject?.getTotalProductSelectionsQuantity(selections) ?? 0,
  totalPrice: (_state, { selections, totalPriceOf }) => totalPriceOf(selections),
  // Returns a function, so dishes can be priced that are not in the basket. Vouchers and tags
  // still come from the state, and heat boxes are not counted; only the getter below can add them.
  totalPriceOf: (state, getters) => (selections) => total(state, getters, { selections, heatboxes: false }),
  totalPriceWithReturnableItems: (state, getters) =>
    total(state, getters, { selections: getters.selections, heatboxes: getters.mustBeHeated }),

  // During an edit the tenant's setting is passed over, so an order can still count as heatable
  // where heating is not offered.
  hasHeatableProduct: (state, getters) =>
    (getters.orderEditMode || offersHeating()) && hasHeatable(getters, activeBasket(state).productSelections),
  // Looks at the new order's dishes in every mode, and does not ask whether the tenant offers
  // heating.
  hasHeatableProductInBasket: (state, getters) => hasHeatable(getters, newCart(state).productSelections),
  // The stored wish counts only while something can be heated. With the wish set and only cold
  // dishes in the basket this is false, yet the wish itself stays stored.
  mustBeHeated: (state, getters) => activeBasket(state).mustBeHeated && getters.hasHeatableProduct,
  editOrderGetIsOrderChanged: ({ persistedData }, { getUserData }) =>
    isOrderChanged(persistedData.orderEditOriginalOrder, persistedData.editModeData, getUserData),
};

/**
 * Declared below the getters that use it, which works because they call it only when they are
 * read, after the module has loaded.
 */
const offersHeating = (): boolean => Boolean(appconfig.tenantConfig.offerHeatedOffers);
const hasHeatable = ({ agreedTerms, orderMgrObject }: StoreGetters, selections: StoreGetters['selections']): boolean =>
  orderMgrObject?.hasHeatableProduct(selections, agreedTerms?.isWarm) ?? false;

/**
 * Zero as long as there is no order manager, so a price of 0 may also mean that nothing can be
 * priced yet.
 */
const total = (
  state: CartState,
  getters: StoreGetters,
  { selections, heatboxes }: { selections: StoreGetters['selections']; heatboxes: boolean },
) =>
  getters.orderMgrObject?.getTotalPrice(selections, {
    ...mapping(state, getters),
    heatboxes,
    orderTags: getters.cartOrderTags,
  }) ?? 0;
