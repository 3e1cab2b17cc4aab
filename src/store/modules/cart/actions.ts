/*
 * Turns what screens ask of the basket into commits, and adds what has to follow them. Most
 * changes go through markChange, which notes the time and prepares the code that will send the
 * basket; changes to its contents mostly go through restartCheckout as well. Paying, sending and
 * looking for lost or full dishes are handed to parts that are imported on demand. The last
 * actions gather the data for marketing groups and fill the caches of shops and pickup rules.
 */
import { appconfig } from '@/config/appconfig';
import { typeCheck } from '@/domain/errors/typeCheck';
import type { ProductSelectionData } from '@/domain/records/selection';
import { pickupDateTimeRuleService } from '@/services/pickupDateTimeRuleService';
import { shopService } from '@/services/shopService';
import { buildCustomerEvaluationData } from '../../audienceFlags';
import type { CartState } from '../../contracts/cart';
import type { ActionContext, StoreModule } from '../../core';
import { onDemand } from '../../onDemand';

type Context = ActionContext<CartState>;

/**
 * The imports stand inside functions, so defining the actions does not by itself load the code for
 * sending, paying or capacity.
 */
const sending = onDemand(() => import('./sending'));
const orderChange = onDemand(() => import('./saveOrderChange'));
const payment = onDemand(() => import('./payment'));
const lostProducts = onDemand(() => import('./lostProducts'));
const fullDishes = onDemand(() => import('./fullDishes'));
const capacity = onDemand(() => import('./capacity'));

function markChange({ commit, getters }: Context): void {
  commit('SET_LAST_UPDATE_TIME');
  // Whoever fills a basket will send it, perhaps over a poor connection.
  (getters.orderEditMode ? orderChange : sending).prepare();
}
/** Another basket has to pass the checkout from its first step. */
function restartCheckout(context: Context): void {
  context.commit('CHECKOUT_RESET');
  markChange(context);
}

/** Nobody waits for it: the server refuses what is too much. */
const lookForFullDishes = ({ dispatch }: Context, selections: readonly ProductSelectionData[]): void =>
  void dispatch('REMOVE_FULL_DISHES', { selections }).catch(() => undefined);

export const actions: StoreModule<CartState>['actions'] = {
  ADD_PRODUCT_SELECTION_TO_CART(context, added) {
    const selections = [added].flat();
    // The whole list is checked before the commit: if one selection fails, none of them gets into
    // the basket.
    selections.forEach((selection) => typeCheck.object.orFail(selection, 'productSelection'));
    context.commit('ADD_TO_CART', { productSelection: selections });
    restartCheckout(context);
    // Not awaited, so the action ends before it is known whether a dish is full. Such a dish may
    // leave the basket a moment later.
    lookForFullDishes(context, selections);
  },
  // Takes a single selection and leaves the checkout where it is. Unlike the action above, it
  // neither checks the selection nor looks for full dishes.
  ADD_TO_CART_SINGLE_ITEM(context, selection) {
    context.commit('ADD_TO_CART', { productSelection: [selection] });
    markChange(context);
  },
  CHECKOUT_RESET_WITH_LAST_UPDATE_TIME: restartCheckout,
  REMOVE_FROM_CART(context, productIds) {
    // Takes one id or a list of them. The checkout restarts once, after the last removal.
    [productIds].flat().forEach((id) => context.commit('REMOVE_FROM_CART', { id }));
    restartCheckout(context);
  },
  REMOVE_FROM_CART_BY_PRODUCT_SELECTION_ID(context, productSelectionId) {
    context.commit('REMOVE_FROM_CART_BY_PRODUCT_SELECTION_ID', { productSelectionId });
    restartCheckout(context);
  },
  // Just the commit: neither restartCheckout nor markChange runs here.
  REMOVE_FROM_CART_WITHOUT_CHECKOUT_RESET: ({ commit }, productSelectionId) =>
    commit('REMOVE_FROM_CART_WITHOUT_CHECKOUT_RESET', { productSelectionId }),
  CART_EMPTY(context) {
    markChange(context);
    context.commit('CART_EMPTY');
  },
  PURGE_CART(context) {
    markChange(context);
    context.commit('PURGE_CART');
  },
  UPDATE_CART_QUANTITY(context, change) {
    context.commit('UPDATE_CART_QUANTITY', change);
    restartCheckout(context);
  },
  UPDATE_CART_QUANTITY_BY_ID(context, change) {
    context.commit('UPDATE_CART_QUANTITY_BY_ID', change);
    restartCheckout(context);
  },

  CART_SUBMIT_USER_DATA(context) {
    // Must come before the step is left: the guard of `stepUserDataWrapper` asks for
    // `cartUserDataSubmitted`. The other way round, the customer would stay at this step.
    context.commit('CART_SUBMIT_USER_DATA');
    context.commit('CART_INCREASE_STEP', { currentStep: 'stepUserDataWrapper' });
    markChange(context);
  },
  CART_SET_SHOP_DATA({ commit }, shop) {
    commit('CART_SET_SHOP_DATA', shop);
    // A shop can be stored without being submitted, for instance while the customer is still
    // choosing. Only a literal `true` leads on, and the shop has to be stored first, because the
    // guard of the step reads it.
    if (shop.submitted === true) commit('CART_INCREASE_STEP', { currentStep: 'stepShop' });
  },
  CART_SET_PICKUP_DATA(context, pickup) {
    context.commit('CART_SET_PICKUP_DATA', pickup);
    if (pickup.submitted === true) context.commit('CART_INCREASE_STEP', { currentStep: 'stepPickupData' });
    markChange(context);
  },
  MUST_BE_HEATED(context, heated) {
    context.commit('MUST_BE_HEATED', heated);
    markChange(context);
  },
  SET_DISCOUNT_CODE(context, discount) {
    markChange(context);
    context.commit('SET_DISCOUNT_CODE', discount);
  },
  FACEBOOK_PIXEL_PURCHASE(context) {
    context.commit('FACEBOOK_PIXEL_PURCHASE');
    markChange(context);
  },
  SET_CART_ORDER_TAGS: ({ commit }, { orderTags }) => commit('SET_CART_ORDER_TAGS', orderTags),
  ADD_VOUCHER_TO_ORDER(context, { voucherId, tags }) {
    // All voucher tags are replaced, not just those of this voucher, so `tags` has to name every
    // voucher that the order keeps. With `['x', '(Voucher, A, used, A)']` in the basket and a tag
    // for B given, `x` and the tag for B remain.
    const otherTags = (context.getters.cartOrderTags ?? []).filter((tag) => !tag.startsWith('(Voucher,'));
    context.commit('SET_CART_ORDER_TAGS', [...otherTags, ...tags]);
    context.commit('ADD_VOUCHER_TO_ORDER', voucherId);
    markChange(context);
  },
  CLEAR_VOUCHERS_FROM_ORDER(context) {
    context.commit('CLEAR_VOUCHERS_FROM_ORDER');
    markChange(context);
  },

  CART_INITIALIZE_PAYMENT: sending('initializePayment'),
  CART_INITIALIZE_TERMINAL_PAYMENT: sending('initializeTerminalPayment'),
  CART_SUBMIT_ORDER: sending('submitOrder'),
  CART_SAVE_PAYMENT: payment('savePayment'),
  CLOSE_SETTLED_ORDER: payment('closeSettledOrder'),
  CART_GET_ORDER_NUMBER_BY_PAYMENT: payment('closeOrderOfPayment'),
  SAVE_ORDER_CHANGE: orderChange('saveOrderChange'),
  CANCEL_ORDER_CHANGE({ commit, state }) {
    // Read before the edit mode ends: a closed edit basket has null as its `cartOrderId`, and the
    // route would lead to no order.
    const route = `/admin/orders/${state.persistedData.editModeData.cartOrderId}`;
    commit('DISABLE_ORDER_EDIT_MODE');
    commit('DISABLE_USER_EDIT_MODE');
    return route;
  },

  async REMOVE_LOST_PRODUCTS(context) {
    // Lost products go first, so that the kitchen is asked only about what is left. The caller
    // learns whether anything was lost without waiting for that second question.
    const isAnyLost = await lostProducts('removeLostProducts')(context);
    lookForFullDishes(context, context.getters.selections);
    return isAnyLost;
  },
  REMOVE_FULL_DISHES: fullDishes('removeFullDishes'),
  async ASK_FULL_AGAIN(context) {
    // Nobody reads it meanwhile.
    if (document.hidden || !context.state.capacityAnswers.some(({ fullDays }) => fullDays.length)) return;
    // A failed question is dropped silently; the answers that the store has go on to count.
    await fullDishes('askFullAgain')(context).catch(() => undefined);
  },
  FIND_FULL_DAYS: capacity('findFullDays'),

  // Commits what is known of the customer before the groups are read. If that reading fails, the
  // action rejects, but the customer's data is already stored.
  async GATHER_EVALUATION_TAG_DATA({ commit, getters }) {
    const { subscriptionDetails, customerDetails } = getters;
    commit(
      'GATHER_EVALUATION_TAG_DATA',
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
    // Imported here, so that the service is loaded when groups are first needed.
    const { targetGroupService } = await import('@/services/targetGroupService');
    commit('STORE_TARGET_GROUP_DATA', await targetGroupService.getAll({ isActive: true }));
  },

  async FETCH_AND_CACHE_SHOPS({ commit, state }, { authToken, onlyActive = true, forceRefresh = false } = {}) {
    // An empty list counts as not yet read, so a reading that brought no shops is repeated at the
    // next call. `authToken` and `onlyActive` matter only when the server is asked: a filled cache
    // is returned whatever they say, unless `forceRefresh` is set.
    if (!state.cachedShops.length || forceRefresh) {
      commit('SET_CACHED_SHOPS', (await shopService.find(authToken, onlyActive)).data);
    }
    return state.cachedShops;
  },
  async FETCH_AND_CACHE_PICKUP_RULES({ commit, state }, { forceRefresh = false } = {}) {
    if (!state.cachedPickupRules.length || forceRefresh) {
      const { data } = await pickupDateTimeRuleService.findAll();
      // Inactive rules are left out before caching. If none is active the cache stays empty, and
      // the next call asks the server again.
      commit('SET_CACHED_PICKUP_RULES', Array.isArray(data) ? data.filter(({ isActive }) => isActive) : data);
    }
    return state.cachedPickupRules;
  },
};
