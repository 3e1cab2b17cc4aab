import { appconfig } from '@/config/appconfig';
import { typeCheck } from '@/domain/errors/typeCheck';
import { pickupDateTimeRuleService } from '@/services/pickupDateTimeRuleService';
import { shopService } from '@/services/shopService';
import { buildCustomerEvaluationData } from '../../audienceFlags';
import type { CartState } from '../../contracts/cart';
import type { ActionContext, StoreModule } from '../../core';
import { onDemand } from '../../onDemand';
import * as types from '../../types';

type Context = ActionContext<CartState>;

const sending = onDemand(() => import('./sending'));
const payment = onDemand(() => import('./payment'));
const lostProducts = onDemand(() => import('./lostProducts'));

function markChange({ commit }: Context): void {
  commit(types.SET_LAST_UPDATE_TIME);
  // Whoever fills a basket will send it, perhaps over a poor connection.
  sending.prepare();
}
/** Another basket has to pass the checkout from its first step. */
function restartCheckout(context: Context): void {
  context.commit(types.CHECKOUT_RESET);
  markChange(context);
}

export const actions: StoreModule<CartState>['actions'] = {
  [types.ADD_PRODUCT_SELECTION_TO_CART](context, added) {
    const selections = [added].flat();
    selections.forEach((selection) => typeCheck.object.orFail(selection, 'productSelection'));
    context.commit(types.ADD_TO_CART, { productSelection: selections });
    restartCheckout(context);
  },
  [types.ADD_TO_CART_SINGLE_ITEM](context, selection) {
    context.commit(types.ADD_TO_CART, { productSelection: [selection] });
    markChange(context);
  },
  [types.CHECKOUT_RESET_WITH_LAST_UPDATE_TIME]: restartCheckout,
  [types.REMOVE_FROM_CART](context, productIds) {
    [productIds].flat().forEach((id) => context.commit(types.REMOVE_FROM_CART, { id }));
    restartCheckout(context);
  },
  [types.REMOVE_FROM_CART_BY_PRODUCT_SELECTION_ID](context, productSelectionId) {
    context.commit(types.REMOVE_FROM_CART_BY_PRODUCT_SELECTION_ID, { productSelectionId });
    restartCheckout(context);
  },
  [types.REMOVE_FROM_CART_WITHOUT_CHECKOUT_RESET]: ({ commit }, productSelectionId) =>
    commit(types.REMOVE_FROM_CART_WITHOUT_CHECKOUT_RESET, { productSelectionId }),
  [types.CART_EMPTY](context) {
    markChange(context);
    context.commit(types.CART_EMPTY);
  },
  [types.PURGE_CART](context) {
    markChange(context);
    context.commit(types.PURGE_CART);
  },
  [types.UPDATE_CART_QUANTITY](context, change) {
    context.commit(types.UPDATE_CART_QUANTITY, change);
    restartCheckout(context);
  },
  [types.UPDATE_CART_QUANTITY_BY_ID](context, change) {
    context.commit(types.UPDATE_CART_QUANTITY_BY_ID, change);
    restartCheckout(context);
  },

  [types.CART_SUBMIT_USER_DATA](context) {
    context.commit(types.CART_SUBMIT_USER_DATA);
    context.commit(types.CART_INCREASE_STEP, { currentStep: 'stepUserDataWrapper' });
    markChange(context);
  },
  [types.CART_SET_SHOP_DATA]({ commit }, shop) {
    commit(types.CART_SET_SHOP_DATA, shop);
    if (shop.submitted === true) commit(types.CART_INCREASE_STEP, { currentStep: 'stepShop' });
  },
  [types.CART_SET_PICKUP_DATA](context, pickup) {
    context.commit(types.CART_SET_PICKUP_DATA, pickup);
    if (pickup.submitted === true) context.commit(types.CART_INCREASE_STEP, { currentStep: 'stepPickupData' });
    markChange(context);
  },
  [types.MUST_BE_HEATED](context, heated) {
    context.commit(types.MUST_BE_HEATED, heated);
    markChange(context);
  },
  [types.SET_DISCOUNT_CODE](context, discount) {
    markChange(context);
    context.commit(types.SET_DISCOUNT_CODE, discount);
  },
  [types.FACEBOOK_PIXEL_PURCHASE](context) {
    context.commit(types.FACEBOOK_PIXEL_PURCHASE);
    markChange(context);
  },
  [types.SET_CART_ORDER_TAGS]: ({ commit }, { orderTags }) => commit(types.SET_CART_ORDER_TAGS, orderTags),
  [types.ADD_VOUCHER_TO_ORDER](context, { voucherId, tags }) {
    const otherTags = (context.getters.cartOrderTags ?? []).filter((tag) => !tag.startsWith('(Voucher,'));
    context.commit(types.SET_CART_ORDER_TAGS, [...otherTags, ...tags]);
    context.commit(types.ADD_VOUCHER_TO_ORDER, voucherId);
    markChange(context);
  },
  [types.CLEAR_VOUCHERS_FROM_ORDER](context) {
    context.commit(types.CLEAR_VOUCHERS_FROM_ORDER);
    markChange(context);
  },

  [types.CART_INITIALIZE_PAYMENT]: sending('initializePayment'),
  [types.CART_INITIALIZE_TERMINAL_PAYMENT]: sending('initializeTerminalPayment'),
  [types.CART_SUBMIT_ORDER]: sending('submitOrder'),
  [types.CART_SAVE_PAYMENT]: payment('savePayment'),
  CLOSE_SETTLED_ORDER: payment('closeSettledOrder'),
  [types.CART_GET_ORDER_NUMBER_BY_PAYMENT]: payment('findPaidOrder'),
  [types.SAVE_ORDER_CHANGE]: sending('saveOrderChange'),
  [types.CANCEL_ORDER_CHANGE]({ commit, state }) {
    const route = `/admin/orders/${state.persistedData.editModeData.cartOrderId}`;
    commit(types.DISABLE_ORDER_EDIT_MODE);
    commit(types.DISABLE_USER_EDIT_MODE);
    return route;
  },

  REMOVE_LOST_PRODUCTS: lostProducts('removeLostProducts'),

  async [types.GATHER_EVALUATION_TAG_DATA]({ commit, getters }) {
    const { subscriptionDetails, customerDetails } = getters;
    commit(
      types.GATHER_EVALUATION_TAG_DATA,
      buildCustomerEvaluationData({
        channel: appconfig.channelAlias(),
        OTP: appconfig.devazuzezuOtp(),
        orderTags: getters.cartOrderTags,
        userData: { ...getters.getUserData, token: getters.userIdpToken || getters.applicationUserIdpToken },
        subscriptionType: subscriptionDetails?.subscriptionPlanName,
        reference: subscriptionDetails?.reference,
        errors: customerDetails?.meta?.subscription?.errors ?? {},
      }),
    );
    const { targetGroupService } = await import('@/services/targetGroupService');
    commit(types.STORE_TARGET_GROUP_DATA, await targetGroupService.getAll({ isActive: true }));
  },

  async [types.FETCH_AND_CACHE_SHOPS]({ commit, state }, { authToken, onlyActive = true, forceRefresh = false } = {}) {
    if (!state.cachedShops.length || forceRefresh) {
      commit(types.SET_CACHED_SHOPS, (await shopService.find(authToken, onlyActive)).data);
    }
    return state.cachedShops;
  },
  async [types.FETCH_AND_CACHE_PICKUP_RULES]({ commit, state }, { forceRefresh = false } = {}) {
    if (!state.cachedPickupRules.length || forceRefresh) {
      const { data } = await pickupDateTimeRuleService.findAll();
      commit(types.SET_CACHED_PICKUP_RULES, Array.isArray(data) ? data.filter(({ isActive }) => isActive) : data);
    }
    return state.cachedPickupRules;
  },
};
