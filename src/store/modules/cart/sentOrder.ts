/*
 * Makes the record that the store keeps of an order, in two steps around a send. `describeOrder`
 * pictures the basket before the request goes out, and `asAnswered` lays the server's answer over
 * that picture. Both return new objects and commit nothing, so keeping the record is up to the
 * caller.
 */
import { appClock } from '@/domain/time/appClock';
import type { AnyOrderLine } from '@/domain/receipt/receiptMgr';
import type { OrderSendResult } from '@/domain/records/order';
import { deepClone } from '@/domain/values/values';
import type { OrderRequest } from '@/services/orderService';
import type { SentOrder } from '../../contracts/sentOrders';
import type { StoreGetters } from '../../core';
import { shopView } from '../../shopView';
import { receiptOfOrder } from './receiptOfOrder';

/** An order as the basket has it at the moment when it is sent. */
export function describeOrder(getters: StoreGetters, request: OrderRequest): SentOrder {
  // The record gets its own copy, so that a basket edited while the request is under way doesn't
  // alter what was sent.
  const productSelections = deepClone(request.productSelections);
  const { globalSelectedShop, orderMgrObject, cartOrderTags } = getters;
  const vouchers = request.redeemedVouchers ?? [];
  const conditions = { orderTags: cartOrderTags, vouchers };
  // Used twice below: without heatboxes, and with them if the food must be heated. `asAnswered`
  // takes the difference of the two as deposits.
  const priceOf = ({ heatboxes }: { heatboxes: boolean }) =>
    orElse(() => orderMgrObject!.getTotalPrice(productSelections, { heatboxes, ...conditions }), 0);
  const shop = globalSelectedShop?.id === request.shopId ? shopView(globalSelectedShop!) : getters.getShopData;
  return {
    extId: request.cartOrderId ?? '',
    orderNumber: '',
    sentAt: appClock.realNow().toISOString(),
    productSelections,
    productIds: orElse(() => orderMgrObject!.getProductIds({ productSelections }), []),
    price: priceOf({ heatboxes: false }),
    priceWithReturnableItems: priceOf({ heatboxes: getters.mustBeHeated }),
    receiptLines: orElse(() => receiptOfOrder(getters, getters.orderLines), []),
    redeemedVouchers: [...vouchers],
    orderTags: [],
    pickupDate: request.pickupDate,
    pickupTime: request.pickupTime,
    isAsap: Boolean(getters.isAsapPickup),
    deliveryChoice: request.orderOptions?.deliveryChoice,
    discount: request.customerDetails?.employeeDiscountNumber || null,
    shopName: shop.shopName,
    shopAddress: shop.shopAddress,
    shopCoordinates: shop.shopCoordinates,
    shopPhone: shop.shopPhone,
    shopCountryCode: shop.shopCountryCode,
    shopTimeZone: shop.shopTimeZone,
  };
}

/** The same order as the server has it: catalog and prices may have changed since the page was loaded. */
export function asAnswered(getters: StoreGetters, order: SentOrder, answer: Partial<OrderSendResult>): SentOrder {
  // An absent field keeps the described value, while an empty list of tags replaces it. `settled`
  // is not carried over from `order`.
  const { extId, orderNumber, orderTags, productSelections, pickupDate, pickupTime, totalAmountCents } = answer;
  const lines = (answer.orderLines ?? []) as AnyOrderLine[];
  // The answer has one total, so the deposits come from the description. Described as 100 and 110,
  // with 12000 cents answered, the order gets a total of 120 and a price of 110.
  const deposits = order.priceWithReturnableItems - order.price;
  // A total of 0 is an answer too, hence the test for undefined.
  const total = totalAmountCents === undefined ? order.priceWithReturnableItems : totalAmountCents / 100;
  return {
    ...order,
    extId: extId ?? order.extId,
    orderNumber: orderNumber ?? order.orderNumber,
    orderTags: orderTags ?? order.orderTags,
    productSelections: productSelections ?? order.productSelections,
    pickupDate: pickupDate ?? order.pickupDate,
    pickupTime: pickupTime ?? order.pickupTime,
    price: Math.round(100 * (total - deposits)) / 100,
    priceWithReturnableItems: total,
    receiptLines: lines.length ? orElse(() => receiptOfOrder(getters, lines), order.receiptLines) : order.receiptLines,
    settled: settledBy(answer),
  };
}

/** The server says the same of an order that costs nothing and of one that was paid for: the price tells. */
const settledBy = ({ payment, totalAmountCents }: Partial<OrderSendResult>): SentOrder['settled'] =>
  payment?.paymentType === 'zeroPayment' ? (totalAmountCents ? 'paidBefore' : 'free') : undefined;

/** An order must be remembered whatever has become of its products. */
function orElse<T>(compute: () => T, unknown: T): T {
  // This also covers a missing `orderMgrObject`: the call on it throws, and the price becomes 0 or
  // the list empty. `compute` must be synchronous, as a rejected promise would get past the catch.
  try {
    return compute();
  } catch {
    return unknown;
  }
}
