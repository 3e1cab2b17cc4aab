import { v4 } from 'uuid';
import { createNewError } from '@/domain/errors/appError';
import { typeCheck } from '@/domain/errors/typeCheck';
import type { OrderSendResult } from '@/domain/records/order';
import { Formats } from '@/domain/time/timeBox';
import type { TimeBox } from '@/domain/time/timeBox';
import { orderService } from '@/services/orderService';
import type { OrderRequest } from '@/services/orderService';
import type { CartData, CartState, DiscountRecord, PaymentInitRequest } from '../../contracts/cart';
import type { ActionContext } from '../../core';
import { inTurn } from '../../sendQueue';
import * as types from '../../types';

type Context = ActionContext<CartState>;
type PickupMoment = Pick<OrderRequest, 'pickupDate' | 'pickupTime'>;

/** A prepaid order; the answer tells where to pay. The basket stays full until the payment is saved. */
export const initializePayment = inTurn(unsentBasket, async (context: Context, request: PaymentInitRequest) => {
  const { commit, getters } = context;
  const user = getters.getUserData;
  const shopId = shopOf(context);
  const pickup = chosenPickup(context);
  const content = basketContent(context, getters.discount);
  const answer = await send({
    ...content,
    ...pickup,
    shopId,
    customerDetails: {
      ...content.customerDetails,
      emailNewsletter: user.emailNewsletter,
      ...(user.userTimeZone && { userTimeZone: user.userTimeZone }),
    },
    isPrepaid: true,
    integrationType: request.integrationType,
    prepaidUrlAccept: request.urlAccept,
    prepaidUrlCancel: request.urlCancel,
    prepaidUrlCheckout: request.urlCheckout,
    subscriptionEnabled: getters.applicationUserLoggedIn && Boolean(getters.featureToggles['enableSubscription']),
    devazuzezuOtp: request.meta?.devazuzezuOtp,
    inPreparation: request.meta?.inPreparation,
    redeemedVouchers: newCart(context).vouchersRedeemed,
  });
  if (answer.payment?.paymentType !== 'zeroPayment') {
    typeCheck.string.orFail(answer.payment?.redirectUrl, 'payment.redirectUrl');
  }
  typeCheck.string.orFail(answer.extId, 'extId');
  commit(types.SET_CART_ORDER_ID, answer.extId);
  commit(types.SET_CART_ORDER_TAGS, answer.orderTags ?? []);
  if (answer.customerDetails) {
    const { email, name, telephone, emailNewsletter } = answer.customerDetails;
    commit(types.USER_DATA_SET, { email, name, tel: telephone, emailNewsletter });
  }
  keepPickup(context, pickup);
  return answer;
});

/** A prepaid order for the kiosk's payment terminal: made at once, ready in six minutes. */
export const initializeTerminalPayment = inTurn(unsentBasket, async (context: Context) => {
  const { commit, getters } = context;
  const pickup = momentOf(getters.ShopTimeBoxHelper.nowInTimeZone().add({ minutes: 6 }), Formats.HH_mm);
  const answer = await send({
    ...basketContent(context, getters.discount),
    ...pickup,
    shopId: shopOf(context),
    isPrepaid: true,
    paymentType: 'terminalPayment',
  });
  typeCheck.string.orFail(answer.extId, 'extId');
  commit(types.SET_CART_ORDER_ID, answer.extId);
  if (answer.customerDetails) {
    const { email, name, telephone } = answer.customerDetails;
    commit(types.USER_DATA_SET, { email, name, tel: telephone });
  }
  keepPickup(context, pickup);
  return answer;
});

/** An order that is paid when it is picked up: sent, it is done with. */
export const submitOrder = inTurn(
  unsentBasket,
  async (context: Context, { discount }: { discount?: DiscountRecord }) => {
    const { commit, getters } = context;
    const { orderNumber, orderTags } = await send({
      ...basketContent(context, discount),
      ...chosenPickup(context),
      shopId: newCart(context).shopData.id || getters.globalSelectedShop?.id,
      redeemedVouchers: newCart(context).vouchersRedeemed,
    });
    typeCheck.string.orFail(orderNumber, 'orderNumber');
    commit(types.CHECKOUT_ORDER_SENT, { orderNumber, orderMgrObject: getters.orderMgrObject });
    commit(types.SET_CART_ORDER_ID, null);
    if (orderTags) commit(types.SET_CART_ORDER_TAGS, orderTags);
    return orderNumber;
  },
);

/** Staff change an existing order. Completes with the route to return to. */
export const saveOrderChange = inTurn(
  ({ state }: Context) => state.persistedData.editModeData,
  async ({ commit, getters, state }, { comment, changedBy }: { comment: string; changedBy: string }) => {
    const { editModeData: basket, orderEditType } = state.persistedData;
    const { name, email, tel } = getters.getUserData;
    const { orderNumber } = await send({
      ...orderContent(basket),
      pickupDate: basket.pickupData.pickupDate ?? '',
      pickupTime: basket.pickupData.pickupTime ?? '',
      shopId: basket.shopData.id,
      customerDetails: { name, email, telephone: tel },
      orderChangedBy: changedBy,
      orderChangedDescription: comment,
      isEditMode: true,
      userConsent: false,
      isAdmin: true,
    });
    typeCheck.string.orFail(orderNumber, 'orderNumber');
    const route = orderEditType === 'stepShop' ? '/admin/orders' : `/admin/orders/${basket.cartOrderId}`;
    commit(types.DISABLE_ORDER_EDIT_MODE);
    commit(types.DISABLE_USER_EDIT_MODE);
    return route;
  },
);

const newCart = ({ state }: Context): CartData => state.persistedData.newCartData;
const send = async (request: OrderRequest): Promise<OrderSendResult> => (await orderService.sendOrder(request)).data;

/** Without what a send itself writes into the basket. */
function unsentBasket(context: Context): CartData {
  return { ...newCart(context), cartOrderId: null, idempotencyKey: null };
}

const orderContent = (basket: CartData) => ({
  cartOrderId: basket.cartOrderId,
  productSelections: basket.productSelections,
  orderOptions: { mustBeHeated: basket.mustBeHeated, ...basket.tenantSpecificData },
  specialNotes: basket.specialNotes,
});

function basketContent(context: Context, discount?: DiscountRecord) {
  const { name, email, tel } = context.getters.getUserData;
  if (!newCart(context).idempotencyKey) context.commit('SET_CART_IDEMPOTENCY_KEY', v4());
  const basket = newCart(context);
  return {
    ...orderContent(basket),
    idempotencyKey: basket.idempotencyKey,
    userConsent: basket.userConsent,
    customerDetails: { name, email, telephone: tel, employeeDiscountNumber: discount?.promoCode },
  };
}

function shopOf(context: Context): string {
  const id = newCart(context).shopData.id || context.getters.globalSelectedShop?.id;
  if (!id) throw createNewError('ShopDataNotFound');
  return id;
}

/** "As soon as possible" is now and the tenant's waiting time, which may reach into the next day. */
function chosenPickup(context: Context): PickupMoment {
  const { pickupDate, pickupTime } = newCart(context).pickupData;
  if (pickupTime !== 'ASAP') return { pickupDate: pickupDate ?? '', pickupTime: pickupTime ?? '' };
  const wait = context.getters.tenantSettings?.asapWaitingTime;
  typeCheck.object.orFail(wait, 'asapWaitingTime');
  const { minutes, seconds } = wait as { minutes: number; seconds: number };
  const moment = context.getters.ShopTimeBoxHelper.nowInTimeZone().add({ minutes }).set({ second: seconds });
  return momentOf(moment, Formats.HH_mm_ss);
}

/** Read once: date and time of one moment, also around midnight. */
function momentOf(moment: TimeBox, timeFormat: string): PickupMoment {
  const at = moment.exec();
  return { pickupDate: at.toFormat(Formats.YYYY_MM_DD), pickupTime: at.toFormat(timeFormat) };
}

function keepPickup(context: Context, pickup: PickupMoment): void {
  const { pickupTime, submitted } = newCart(context).pickupData;
  if (pickupTime === 'ASAP') context.commit(types.CART_SET_PICKUP_DATA, { ...pickup, submitted });
}
