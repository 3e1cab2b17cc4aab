/** Customers' orders. What staff change of one is sent by `saveOrderChange.ts`. */
import { v4 } from 'uuid';
import { createNewError } from '@/domain/errors/appError';
import { typeCheck } from '@/domain/errors/typeCheck';
import { toOere } from '@/domain/money/amounts';
import type { OrderSendResult, OrderTag } from '@/domain/records/order';
import { getOrderTagValue } from '@/domain/telemetry/orderTag';
import { appClock } from '@/domain/time/appClock';
import { Formats } from '@/domain/time/timeBox';
import type { TimeBox } from '@/domain/time/timeBox';
import { danishOr } from '@/services/i18n';
import { orderService } from '@/services/orderService';
import type { OrderRequest } from '@/services/orderService';
import type { CartData, CartState, DiscountRecord, OrderAnswer, PaymentInitRequest } from '../../contracts/cart';
import type { SentOrder } from '../../contracts/sentOrders';
import type { ActionContext, StoreGetters } from '../../core';
import { inTurn } from '../../sendQueue';
import { dropLostDishes } from './lostProducts';
import { agreeOnNews, agreeOnPrice, tryToRenewPrices } from './newPrices';
import { explainRefusal, refusalOf } from './refusals';
import { asAnswered, describeOrder } from './sentOrder';

type Context = ActionContext<CartState>;
type PickupMoment = Pick<OrderRequest, 'pickupDate' | 'pickupTime'>;

/** A prepaid order; the answer tells where to pay. The basket stays full until the payment is saved. */
export const initializePayment = inTurn(unsentBasket, async (context: Context, request: PaymentInitRequest) => {
  const { getters } = context;
  forgetOldOrders(context);
  // Nobody pays for food that the shop has stopped heating.
  if (getters.mustBeHeated) await agreeOnNews(context);
  const user = getters.getUserData;
  const shopId = shopOf(context);
  const pickup = chosenPickup(context);
  const content = basketContent(context, getters.discount);
  const answer = await send(context, {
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
  keepPickup(context, pickup);
  return answer;
});

/** A prepaid order for the kiosk's payment terminal: made at once, ready in six minutes. */
export const initializeTerminalPayment = inTurn(unsentBasket, async (context: Context) => {
  const { getters } = context;
  forgetOldOrders(context);
  const pickup = momentOf(getters.ShopTimeBoxHelper.nowInTimeZone().add({ minutes: 6 }), Formats.HH_mm);
  const answer = await send(context, {
    ...basketContent(context, getters.discount),
    ...pickup,
    shopId: shopOf(context),
    isPrepaid: true,
    paymentType: 'terminalPayment',
  });
  keepPickup(context, pickup);
  return answer;
});

/** An order that is paid when it is picked up: sent, it is done with. */
export const submitOrder = inTurn(
  unsentBasket,
  async (context: Context, { discount }: { discount?: DiscountRecord }) => {
    const { commit, getters } = context;
    forgetOldOrders(context);
    // This order binds as soon as it is sent.
    const agreed = await agreeOnNews(context);
    const { extId, orderNumber } = await send(context, {
      ...basketContent(context, discount),
      ...chosenPickup(context),
      shopId: newCart(context).shopData.id || getters.globalSelectedShop?.id,
      redeemedVouchers: newCart(context).vouchersRedeemed,
    });
    typeCheck.string.orFail(orderNumber, 'orderNumber');
    const sent = getters.openOrders.find((one) => one.extId === extId)!;
    const order = { ...sent, hasNewPrice: !sent.settled && toOere(sent.priceWithReturnableItems) !== toOere(agreed) };
    commit('CHECKOUT_ORDER_SENT', { order, orderIsPrepaid: order.settled === 'paidBefore' });
    return orderNumber;
  },
);

const newCart = ({ state }: Context): CartData => state.persistedData.newCartData;

/**
 * Sends the basket and keeps what the server made of it. Its order is the one that the next send changes. Nothing leads
 * to the payment of an order that costs more than the customer has read.
 */
async function send(context: Context, request: OrderRequest): Promise<OrderAnswer> {
  const { commit, getters } = context;
  // Not every server looks inside the dishes.
  dropLostDishes(context);
  const user = getters.getUserData;
  const described = describeOrder(getters, request);
  const readTags = getters.cartOrderTags;
  let answer: OrderSendResult;
  try {
    ({ data: answer } = await orderService.sendOrder(request));
  } catch (failure) {
    const { errorCode, data } = refusalOf(failure);
    return errorCode === 'OrderIsSent' ? findSentOrder(context, described, data) : explainRefusal(context, failure);
  }
  typeCheck.string.orFail(answer.extId, 'extId');
  const order = asAnswered(getters, described, answer);
  if (request.prepaidUrlAccept && !order.settled) {
    typeCheck.string.orFail(answer.payment?.redirectUrl, 'payment.redirectUrl');
  }
  if (request.inPreparation) commit('SET_CART_ORDER_ID', answer.extId);
  else keep(context, order);
  // A membership may have ended meanwhile, and its discount with it.
  commit('SET_CART_ORDER_TAGS', answer.orderTags ?? []);
  // The customer may have written something else meanwhile.
  if (answer.customerDetails && getters.getUserData === user) {
    const { email, name, telephone, emailNewsletter = user.emailNewsletter } = answer.customerDetails;
    commit('USER_DATA_SET', { email, name, tel: telephone, emailNewsletter });
  }
  const prices = { read: described.priceWithReturnableItems, asked: order.priceWithReturnableItems };
  if (request.isPrepaid && !request.inPreparation && !order.settled) {
    if (prices.asked > prices.read) await tryToRenewPrices(context);
    // The membership goes on without it: the meal has gone into another order, maybe on another phone.
    const isMealElsewhere = freeMealIn(readTags) === 'true' && freeMealIn(answer.orderTags) === 'false';
    const reason = danishOr('Dit gratis måltid er med i en anden ordre.', 'Your free meal is in another order.');
    agreeOnPrice(context, prices, isMealElsewhere ? reason : undefined);
  }
  return { ...answer, settled: order.settled };
}

const freeMealIn = (tags?: OrderTag[] | null): string => getOrderTagValue('FirstMeal', tags);

function keep({ commit }: Context, order: SentOrder): void {
  commit('KEEP_SENT_ORDER', order);
  commit('SET_CART_ORDER_ID', order.extId);
}

/** The shop is making it already. What was sent now is not in it, so nothing of that request counts. */
async function findSentOrder(
  context: Context,
  described: SentOrder,
  data?: Partial<OrderSendResult>,
): Promise<OrderAnswer> {
  const extId = data?.extId ?? described.extId;
  const known = context.rootState.sentOrders.persistedData.open[extId];
  const told = data?.orderNumber || known ? data : (await orderService.findOneUnauthorized(extId)).data;
  const order: SentOrder = {
    ...asAnswered(context.getters, known ?? described, { ...told }),
    extId,
    // A time that was asked for since is not the one that the shop has.
    isAsap: Boolean(known?.isAsap),
    // Who never had an answer can't have paid.
    settled: described.extId && data?.paymentStatus !== 'postpaid' ? 'paidBefore' : 'sentBefore',
  };
  keep(context, order);
  const { orderNumber, orderTags, settled } = order;
  return { extId, orderNumber, orderTags, customerDetails: {}, payment: {}, settled };
}

const day = 24 * 3_600_000;

/** A basket that is left over from yesterday is another order, even if that one was paid for. */
function forgetOldOrders(context: Context): void {
  const { commit, getters } = context;
  const today = getters.ShopTimeBoxHelper.nowInTimeZone().format(Formats.YYYY_MM_DD).exec();
  for (const { extId, pickupDate, sentAt } of getters.openOrders) {
    if ((pickupDate ?? today) >= today && appClock.realNowTimestamp() - Date.parse(sentAt) < day) continue;
    commit('FORGET_SENT_ORDER', { extId });
    if (newCart(context).cartOrderId === extId) commit('SET_CART_ORDER_ID', null);
  }
}

/** Without what a send itself writes into the basket. */
function unsentBasket(context: Context): CartData {
  return { ...newCart(context), cartOrderId: null, idempotencyKey: null };
}

/** The wish for warm food counts while there is something to heat. */
export const orderContent = (basket: CartData, { mustBeHeated }: StoreGetters) => ({
  cartOrderId: basket.cartOrderId,
  productSelections: basket.productSelections,
  orderOptions: { mustBeHeated, ...basket.tenantSpecificData },
  specialNotes: basket.specialNotes,
});

function basketContent(context: Context, discount?: DiscountRecord) {
  const { name, email, tel } = context.getters.getUserData;
  if (!newCart(context).idempotencyKey) context.commit('SET_CART_IDEMPOTENCY_KEY', v4());
  const basket = newCart(context);
  const content = orderContent(basket, context.getters);
  // It holds for one order: the next may be eaten at another table, or at home.
  if (basket.tenantSpecificData?.['tableNumber'] !== undefined) {
    context.commit('SET_TENANT_SPECIFIC_DATA', { key: 'tableNumber', value: undefined });
  }
  return {
    ...content,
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

/** Once sent, such a basket has a real time; whoever sends it again still wants the food as soon as possible. */
function isWantedAtOnce(context: Context): boolean {
  const { asapPickup, pickupData } = newCart(context);
  return Boolean(asapPickup) || pickupData.pickupTime === 'ASAP';
}

/** "As soon as possible" is now and the tenant's waiting time, which may reach into the next day. */
function chosenPickup(context: Context): PickupMoment {
  const { pickupDate, pickupTime } = newCart(context).pickupData;
  if (!isWantedAtOnce(context)) return { pickupDate: pickupDate ?? '', pickupTime: pickupTime ?? '' };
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
  const { submitted } = newCart(context).pickupData;
  if (isWantedAtOnce(context)) context.commit('CART_SET_PICKUP_DATA', { ...pickup, submitted });
}
