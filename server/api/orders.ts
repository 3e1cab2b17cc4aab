/** Orders as customers and staff send them, and the payments that customers return from. */
import type { FastifyInstance, FastifyRequest } from 'fastify';
import { createHash } from 'node:crypto';
import type { OrderPayload } from '@/domain/records/order';
import { staffOf, tenantOf } from '../caller';
import type { Context } from '../context';
import type { StoredOrder } from '../data';
import { originOf } from '../http';
import { isSameBasket, ordersBeingPaid } from '../orders/holds';
import { renewInvoices } from '../orders/invoice';
import type { Orders, Sender } from '../orders/orders';
import { findAnywhere } from '../orders/till';
import type { Payments } from '../orders/payments';
import { kroner } from '../pages/page';
import { Refusal, found, friendlyRefusal } from '../refusal';
import { refuseUnreadable } from './orderPayload';
import { forStaff } from './orderViews';

type Send = { Body: OrderPayload; Params: { extId: string }; Headers: { 'idempotency-key'?: string } };

export function serveOrders(api: FastifyInstance, { storage }: Context, orders: Orders, payments: Payments): void {
  const senderOf = (request: FastifyRequest<Send>): Sender => {
    const tenantId = tenantOf(request);
    refuseUnreadable(request.body);
    if (request.body.isAdmin || request.body.isEditMode) return { tenantId, staff: staffOf(request) };
    const { browser, customer } = request.caller;
    return { tenantId, browser, customer };
  };

  function answer(request: FastifyRequest<Send>, order: StoredOrder) {
    const { isPrepaid, inPreparation, isEditMode, prepaidUrlCancel } = request.body;
    // Nor may a payment page that was left open charge an order that is paid at pickup.
    if (inPreparation || !isPrepaid) payments.withdraw(order);
    const payment = inPreparation
      ? { redirectUrl: prepaidUrlCancel || originOf(request) } // nothing to pay yet
      : isPrepaid && !isEditMode
        ? payments.request(order, request.body, originOf(request))
        : {};
    if (!isPrepaid && !inPreparation) orders.accept(order, { isPaid: false });
    const { id, shopId, customerDetails, receiptLines } = order;
    return { id, shopId, customerDetails, receiptLines, ...asSold(order), payment };
  }

  api.post<Send>('/orders', (request, reply) => {
    const sender = senderOf(request);
    const key = request.headers['idempotency-key'];
    // The phone app can't send a key. No two baskets have the same lines.
    const isFromApp = !key && request.body.channel === 'mobileApp';
    const beingPaid = isFromApp ? ordersBeingPaid(storage, sender.tenantId) : [];
    const isRepeated = (order: StoredOrder) => {
      if (!isFromApp) return key && order.sendKey === key;
      if (order.pendingAt) return linesOf(order) === linesOf(request.body);
      return beingPaid.includes(order) && isSameBasket(order, request.body.productSelections);
    };
    const known = storage
      .records('orders', sender.tenantId)
      .all()
      .find((order) => !isClosed(order) && isRepeated(order));
    // Who paid, lost the page and sends the basket again gets the order that is paid for, and no second one. Staff who
    // had no answer may have corrected theirs since.
    const isMade = known?.pendingAt && !sender.staff;
    if (isMade && isSameOrder(known, request.body)) return answer(request, known);
    if (isMade) throw sentAlready(known);
    const order = orders.write(request.body, sender, known);
    const kept = key ? storage.records('orders', sender.tenantId).put({ ...order, sendKey: key }) : order;
    return reply.code(201).send(answer(request, kept));
  });

  api.patch<Send>('/orders/:extId', (request) => {
    const sender = senderOf(request);
    const old = found(orders.find(sender.tenantId, request.params.extId));
    if (!request.body.isEditMode) {
      // The client then sends the basket as a new order.
      if (isClosed(old)) throw new Refusal(409, 'OrderIsClosed', 'The shop makes this order no more');
      if (old.pendingAt) throw sentAlready(old);
      return answer(request, orders.write(request.body, sender, old));
    }
    if (old.shopId !== sender.staff?.id) throw new Refusal(403, 'OtherShop', 'The order is for another shop');
    if (isClosed(old))
      throw friendlyRefusal(
        409,
        'Ordren er slettet eller afvist og kan ikke ændres.',
        'The order was deleted or rejected and can’t be changed.',
      );
    const { orderChangedBy, orderChangedDescription } = request.body;
    const change = { orderChangedAt: new Date().toISOString(), orderChangedBy, orderChangedDescription };
    const history = [...(old.orderHistoryData ?? []), change];
    const order = orders.write(request.body, sender, { ...old, orderHistoryData: history });
    if (order.totalAmountCents !== old.totalAmountCents) renewInvoices(storage, order);
    if (order.aggregatePaymentStatus === 'paidOtherPrice') {
      // The counter settles the difference.
      const { amountCents = 0 } = storage.records('captures', sender.tenantId).get(old.id) ?? {};
      change.orderChangedDescription = `${orderChangedDescription} (Kortbetaling: ${kroner(amountCents)})`;
      storage.records('orders', sender.tenantId).patch(order.id, { orderHistoryData: history });
    }
    return answer(request, order);
  });

  api.get<Send & { Querystring: { deleted?: string } }>('/orders/:extId', (request) => {
    const asksForDeleted = request.query.deleted === 'true';
    const isForSupport = !!request.caller.isSupport && asksForDeleted;
    const id = request.params.extId;
    const order = found(isForSupport ? findAnywhere(storage, id) : orders.find(tenantOf(request), id));
    const { extId, orderNumber, pickupDate, pickupTime, productSelections, shopId, deletedAt, paidAt } = order;
    // Staff whose sign-in has run out must learn it: what everybody may see of an order is of no use to them.
    if (request.headers.authorization) staffOf(request);
    if (!request.caller.shop) {
      const productIds = productSelections.map(({ productId }) => ({ productId }));
      // Whoever has paid, and lost the page that would have said so, asks for it.
      const seen = { extId, orderNumber, pickupDate, pickupTime, paidAt, productSelections: productIds };
      const { aggregatePaymentStatus } = order;
      return {
        ...seen,
        // Whoever waits for the food must learn that there will be none.
        ...(isClosed(order) && { status: 'rejected' }),
        // The receipt would go on saying that the order is paid.
        ...(/refunded/i.test(aggregatePaymentStatus ?? '') && { aggregatePaymentStatus }),
      };
    }
    const isOwn = shopId === request.caller.shop.id && (!deletedAt || asksForDeleted);
    if (!isOwn && !isForSupport) return found(undefined);
    return forStaff(storage, order, request.headers);
  });

  // A checksum of what a terminal is to charge.
  api.get<{ Querystring: { extId?: string } }>('/payments/terminal/price-checksum', (request) => {
    const { extId, totalAmountCents } = found(orders.find(tenantOf(request), request.query.extId ?? ''));
    return { hash: createHash('sha256').update(`${extId} ${totalAmountCents}`).digest('hex') };
  });

  type Save = { Querystring: { txnid?: string }; Body: { data?: { paymentId?: string } } };
  api.get<Save>('/payments/save', (request) => {
    const { orderNumber } = payments.paidOrder(tenantOf(request), { transaction: String(request.query.txnid) });
    return { orderNumber };
  });
  api.post<Save>('/payments/save', (request) => {
    const { orderNumber } = payments.paidOrder(tenantOf(request), { id: request.body?.data?.paymentId });
    return { orderNumber };
  });
}

/** What the sender must know to show the order as the shop makes it. */
function asSold(order: StoredOrder) {
  const { extId, orderNumber, orderTags, productSelections, pickupDate, pickupTime, totalAmountCents } = order;
  const { orderLines, paymentStatus } = order;
  return {
    paymentStatus,
    extId,
    orderNumber,
    orderTags,
    productSelections,
    pickupDate,
    pickupTime,
    totalAmountCents,
    orderLines,
  };
}

/** The shop makes it no more. */
const isClosed = ({ status, deletedAt }: StoredOrder): boolean => status === 'rejected' || Boolean(deletedAt);

const sentAlready = (order: StoredOrder): Refusal =>
  new Refusal(409, 'OrderIsSent', 'The order was sent already', { data: asSold(order) });

const linesOf = ({ productSelections }: Pick<OrderPayload, 'productSelections'>) => JSON.stringify(productSelections);

/** Everything that the shop acts on. Staff name no shop: theirs it is. */
function isSameOrder(order: StoredOrder, { shopId = order.shopId, ...sent }: OrderPayload): boolean {
  const seen = ({
    pickupDate,
    productSelections,
    orderOptions,
    specialNotes,
    customerDetails,
  }: Partial<OrderPayload>) =>
    JSON.stringify([
      ...[pickupDate, productSelections, orderOptions ?? {}, specialNotes ?? ''],
      ...[customerDetails?.name, customerDetails?.telephone],
    ]);
  const minute = (time: unknown) => String(time).padStart(5, '0').slice(0, 5);
  return order.shopId === shopId && minute(order.pickupTime) === minute(sent.pickupTime) && seen(order) === seen(sent);
}
