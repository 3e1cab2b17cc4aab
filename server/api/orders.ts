/** Orders as customers and staff send them, and the payments that customers return from. */
import type { FastifyInstance, FastifyRequest } from 'fastify';
import type { OrderPayload } from '@/domain/records/order';
import { staffOf, tenantOf } from '../caller';
import type { Context } from '../context';
import type { StoredOrder } from '../data';
import { originOf } from '../http';
import type { Orders, Sender } from '../orders/orders';
import type { Payments } from '../orders/payments';
import { Refusal, found } from '../refusal';
import { forStaff } from './orderViews';

type Send = { Body: OrderPayload; Params: { extId: string }; Headers: { 'idempotency-key'?: string } };

export function serveOrders(api: FastifyInstance, { storage }: Context, orders: Orders, payments: Payments): void {
  const senderOf = (request: FastifyRequest<Send>): Sender => {
    const tenantId = tenantOf(request);
    if (request.body.isAdmin || request.body.isEditMode) return { tenantId, staff: staffOf(request) };
    return { tenantId, customer: request.caller.customer };
  };

  function answer(request: FastifyRequest<Send>, order: StoredOrder) {
    const { isPrepaid, inPreparation, isEditMode, prepaidUrlCancel } = request.body;
    const payment = inPreparation
      ? { redirectUrl: prepaidUrlCancel || originOf(request) } // nothing to pay yet
      : isPrepaid && !isEditMode
        ? payments.request(order, request.body, originOf(request))
        : {};
    if (!isPrepaid && !inPreparation) orders.accept(order, false);
    const { id, extId, orderNumber, shopId, orderTags, customerDetails, productSelections } = order;
    const { totalAmountCents, orderLines, receiptLines } = order;
    return {
      ...{ id, extId, orderNumber, shopId, orderTags, customerDetails, productSelections },
      ...{ totalAmountCents, orderLines, receiptLines, payment },
    };
  }

  api.post<Send>('/orders', (request, reply) => {
    const sender = senderOf(request);
    const key = request.headers['idempotency-key'];
    const known = key
      ? storage
          .records('orders', sender.tenantId)
          .all()
          .find(({ sendKey }) => sendKey === key)
      : undefined;
    // Who paid, lost the page and sends the same basket again gets the order that is paid for.
    if (known?.pendingAt && isSameOrder(known, request.body)) return answer(request, known);
    const order = orders.write(request.body, sender, known?.pendingAt ? undefined : known);
    const kept = key ? storage.records('orders', sender.tenantId).put({ ...order, sendKey: key }) : order;
    return reply.code(201).send(answer(request, kept));
  });

  api.patch<Send>('/orders/:extId', (request) => {
    const sender = senderOf(request);
    const old = found(orders.find(sender.tenantId, request.params.extId));
    if (!request.body.isEditMode) {
      if (old.pendingAt) throw new Refusal(409, 'OrderIsSent', 'The order was sent already');
      return answer(request, orders.write(request.body, sender, old));
    }
    if (old.shopId !== sender.staff?.id) throw new Refusal(403, 'OtherShop', 'The order is for another shop');
    const { orderChangedBy, orderChangedDescription } = request.body;
    const change = { orderChangedAt: new Date().toISOString(), orderChangedBy, orderChangedDescription };
    const history = [...(old.orderHistoryData ?? []), change];
    return answer(request, orders.write(request.body, sender, { ...old, orderHistoryData: history }));
  });

  api.get<Send & { Querystring: { deleted?: string } }>('/orders/:extId', (request) => {
    const order = found(orders.find(tenantOf(request), request.params.extId));
    const { extId, orderNumber, pickupDate, pickupTime, productSelections, shopId, deletedAt } = order;
    // Staff whose sign-in has run out must learn it: what everybody may see of an order is of no use to them.
    if (request.headers.authorization) staffOf(request);
    if (!request.caller.shop) {
      const productIds = productSelections.map(({ productId }) => ({ productId }));
      return { extId, orderNumber, pickupDate, pickupTime, productSelections: productIds };
    }
    if (shopId !== request.caller.shop.id || (deletedAt && request.query.deleted !== 'true')) return found(undefined);
    return forStaff(storage, order, request.headers);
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

/** Staff name no shop: theirs it is. The same dishes on another day are another order. */
const isSameOrder = (
  order: StoredOrder,
  { shopId = order.shopId, pickupDate, productSelections }: OrderPayload,
): boolean =>
  order.shopId === shopId &&
  order.pickupDate === pickupDate &&
  JSON.stringify(order.productSelections) === JSON.stringify(productSelections);
