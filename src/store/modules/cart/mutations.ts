/*
 * Makes the changes to the cart state, which keeps two baskets side by side: newCartData for a new
 * order and editModeData for one that staff change. Most mutations go through inBasket, which
 * finds the active basket and passes it on with the payload, so they need not know the mode. Those
 * concerned with sending a new order write to newCartData directly. Opening an edit fills the
 * other basket from a copy of the order, and closing it puts a fresh one there, so the new order's
 * basket outlives both.
 */
import { markRaw } from 'vue';
import { typeCheck } from '@/domain/errors/typeCheck';
import { TimeBox } from '@/domain/time/timeBox';
import { deepClone } from '@/domain/values/values';
import type { CapacityAnswer, CartData, CartState, OrderEditModeRequest } from '../../contracts/cart';
import type { StoreModule } from '../../core';
import { activeBasket, closedEditBasket, newBasket, storedShop } from './basket';
import { completeCheckout, leaveStep, restartCheckout, returnToStep } from './checkoutSteps';
import { addToBasket, changeLine, removeLines } from './lines';
import { closeOrder } from './closeOrder';

/**
 * Turns a change of one basket into a mutation of the whole state. The basket is looked up at each
 * commit, so a change of mode holds from the next commit on.
 */
const inBasket =
  <Payload>(change: (basket: CartData, payload: Payload) => void) =>
  (state: CartState, payload: Payload): void =>
    change(activeBasket(state), payload);

/**
 * Serves two mutation names that do the same. Neither resets the checkout in here: takeOutLost,
 * for one, commits CHECKOUT_RESET itself after its removals.
 */
const removeSelection = inBasket((basket, { productSelectionId }: { productSelectionId: string }) =>
  removeLines(basket, (line) => line.productSelectionId === productSelectionId),
);

export const mutations: StoreModule<CartState>['mutations'] = {
  ADD_TO_CART: inBasket((basket, { productSelection }) => addToBasket(basket, productSelection)),
  REMOVE_FROM_CART: inBasket((basket, { id }) => removeLines(basket, (line) => line.productId === id)),
  REMOVE_FROM_CART_BY_PRODUCT_SELECTION_ID: removeSelection,
  REMOVE_FROM_CART_WITHOUT_CHECKOUT_RESET: removeSelection,
  CART_EMPTY: inBasket((basket) => void Object.assign(basket, { productSelections: [], soldOut: [] })),
  SET_SOLD_OUT: inBasket((basket, dishes) => void (basket.soldOut = dishes)),
  // Puts a new basket in place of the old one, so shop, pickup and notes go too, where CART_EMPTY
  // clears only the dishes and the sold out ones. The basket of the other mode is left alone.
  PURGE_CART({ persistedData }) {
    persistedData[persistedData.orderEditMode ? 'editModeData' : 'newCartData'] = newBasket();
  },
  UPDATE_CART_QUANTITY: inBasket((basket, { id, quantity }) =>
    changeLine(basket, (line) => line.productId === id, { quantity }),
  ),
  UPDATE_CART_QUANTITY_BY_ID: inBasket((basket, { productSelectionId, quantity }) =>
    changeLine(basket, (line) => line.productSelectionId === productSelectionId, { quantity }),
  ),
  UPDATE_CART_NAME: inBasket((basket, { id, name }) => changeLine(basket, (line) => line.productId === id, { name })),
  UPDATE_CART_SUBORDERLINES: inBasket((basket, { id, subOrderLines }) =>
    changeLine(basket, (line) => line.productId === id, { subOrderLines }),
  ),

  UPDATE_SPECIAL_NOTES: inBasket((basket, notes) => void (basket.specialNotes = notes)),
  UPDATE_USER_CONSENT: inBasket((basket, consent) => void (basket.userConsent = consent)),
  MUST_BE_HEATED: inBasket((basket, heated) => void (basket.mustBeHeated = heated)),
  SET_ASAP_PICKUP: inBasket((basket, asap) => void (basket.asapPickup = asap)),
  SET_TENANT_SPECIFIC_DATA: inBasket((basket, { key, value }) => {
    // Other keys stay as they are; only the given one is set or replaced.
    basket.tenantSpecificData = { ...basket.tenantSpecificData, [key]: value };
  }),
  DELETE_TENANT_SPECIFIC_DATA: inBasket((basket) => void (basket.tenantSpecificData = {})),
  ADD_VOUCHER_TO_ORDER: inBasket((basket, voucherId) => {
    // A voucher counts once however often it is added: 'a' added to ['a'] leaves ['a'].
    basket.vouchersRedeemed = [...new Set([...(basket.vouchersRedeemed ?? []), voucherId])];
  }),
  CLEAR_VOUCHERS_FROM_ORDER: inBasket((basket) => {
    if (basket.vouchersRedeemed) basket.vouchersRedeemed = [];
  }),

  CART_INCREASE_STEP: inBasket((basket, { currentStep }) => {
    // Checked first, so a wrong payload fails before the basket has changed.
    typeCheck.string.orFail(currentStep, 'currentStep');
    leaveStep(basket, currentStep);
  }),
  CART_DECREASE_STEP: inBasket((basket, { destinationStep }) =>
    [destinationStep].flat().forEach((step) => returnToStep(basket, step)),
  ),
  CART_INCREASE_STEP_GT3: inBasket((basket) => void basket.checkoutStepGt3++),
  CART_DECREASE_STEP_GT3: inBasket((basket) => void basket.checkoutStepGt3--),
  CHECKOUT_RESET: inBasket(restartCheckout),
  COMPLETE_CHECKOUT: inBasket(completeCheckout),
  CART_SUBMIT_USER_DATA: inBasket((basket) => void (basket.cartUserDataSubmitted = true)),
  CART_SET_SHOP_DATA: inBasket((basket, shop) => void (basket.shopData = storedShop(shop))),
  CART_SET_PICKUP_DATA: inBasket((basket, pickup) => {
    // Replaced, not merged: a date without a time drops the earlier time, and the choice counts as
    // not submitted unless the payload says so.
    basket.pickupData = { ...pickup, submitted: Boolean(pickup.submitted) };
  }),

  SET_CART_ORDER_ID: inBasket((basket, id) => {
    basket.cartOrderId = id;
    // The order is done with: what is sent from now on is another one.
    if (id === null) basket.idempotencyKey = null;
  }),
  // Written to the new order's basket in every mode. closeOrder clears it again when the order
  // that was sent has this basket's cartOrderId.
  SET_CART_IDEMPOTENCY_KEY: ({ persistedData }, key) => void (persistedData.newCartData.idempotencyKey = key),
  SET_CART_ORDER_TAGS: inBasket((basket, tags) => void (basket.cartOrderTags = [...tags])),
  CHECKOUT_ORDER_SENT: ({ persistedData }, sent) => closeOrder(persistedData.newCartData, sent),

  ENABLE_ORDER_EDIT_MODE: openForEditing,
  // The original order goes together with the mode, so nothing is left to compare the next edit
  // with until one is opened.
  DISABLE_ORDER_EDIT_MODE({ persistedData }) {
    persistedData.orderEditMode = false;
    persistedData.orderEditType = persistedData.orderEditOriginalOrder = null;
    persistedData.editModeData = closedEditBasket();
  },

  SET_DISCOUNT_CODE: ({ persistedData }, discount) => void (persistedData.discount = { ...discount }),
  // The device's own clock: a clock set for a test must not make a basket look old.
  SET_LAST_UPDATE_TIME: ({ persistedData }) => void (persistedData.lastUpdateTime = TimeBox.realNow().toISO().exec()!),
  GATHER_EVALUATION_TAG_DATA: ({ persistedData }, flags) => void (persistedData.customerEvaluationData = flags),
  STORE_TARGET_GROUP_DATA: ({ persistedData }, groups) => void (persistedData.targetGroupData = markRaw(groups)),
  SET_CACHED_SHOPS: (state, shops) => void (state.cachedShops = markRaw(shops)),
  SET_CACHED_PICKUP_RULES: (state, rules) => void (state.cachedPickupRules = markRaw(rules)),
  KEEP_CAPACITY_ANSWERS(state, answers) {
    // An old answer gives way only to one for the same dishes and the same shop, so what shop '1'
    // answered survives a new answer from shop '2'. Both are compared with ===, so equal contents
    // in separate objects would not match.
    const isRenewed = (old: CapacityAnswer) =>
      answers.some(({ dishes, shopId }) => dishes === old.dishes && shopId === old.shopId);
    state.capacityAnswers = markRaw([...state.capacityAnswers.filter((old) => !isRenewed(old)), ...answers]);
  },
  FORGET_CAPACITY_ANSWERS: (state) => void (state.capacityAnswers = markRaw([])),
};

/**
 * Only the fields listed below are set. Others, such as vouchersRedeemed, keep what the edit
 * basket held before.
 */
function openForEditing({ persistedData }: CartState, request: OrderEditModeRequest): void {
  const { shop, editType, checkoutStep } = request;
  // A copy: else "cancel" would leave the changed order in the back office's list.
  const order = deepClone(request.order);
  // Options of { mustBeHeated: true, x: 1 } give a warm order and { x: 1 } as tenant data; an
  // order without options gives false and {}.
  const { mustBeHeated = false, ...otherOptions } = order.orderOptions ?? {};
  persistedData.orderEditMode = true;
  persistedData.orderEditType = editType;
  // Copied once more because the basket takes over the order's own lines and changes them in
  // place. A shared original would change along with them, and editOrderGetIsOrderChanged could
  // not see the difference.
  persistedData.orderEditOriginalOrder = markRaw(deepClone(order));
  // The step at which the edit opens decides what counts as done. At step 3 the customer's data
  // and the shop are submitted (3 > 1, 3 > 2), but the pickup time is not (3 > 3 is false).
  Object.assign(persistedData.editModeData, {
    checkoutStep,
    cartOrderId: order.extId,
    specialNotes: order.specialNotes ?? '',
    productSelections: order.productSelections,
    cartUserDataSubmitted: checkoutStep > 1,
    shopData: storedShop({
      id: shop.id,
      shopAddress: shop.address,
      shopName: shop.name,
      offersHeatableFood: shop.offersHeatableFood,
      shopWorkingHours: shop.shopWorkingHours,
      submitted: checkoutStep > 2,
    }),
    pickupData: { pickupDate: order.pickupDate, pickupTime: order.pickupTime, submitted: checkoutStep > 3 },
    orderIsPrepaid: order.paymentStatus === 'prepaid',
    mustBeHeated,
    // The server replaces the options whole: those that no screen of the edit shows go back as they came.
    tenantSpecificData: otherOptions,
  } satisfies Partial<CartData>);
}
