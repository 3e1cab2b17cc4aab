/** What shop staff do with the orders of their shop. */
import { randomUUID } from 'node:crypto';
import type { FastifyInstance, FastifyRequest } from 'fastify';
import type { Order, OrderMessage } from '@/domain/records/order';
import { validateInputs } from '@/domain/validation/validateInputs';
import { staffOf, tenantOf } from '../caller';
import type { Context } from '../context';
import type { StoredOrder } from '../data';
import { dayOf } from '../days';
import { isCapacityReached } from '../orders/capacity';
import { describeInvoice, withRefund } from '../orders/invoice';
import type { Orders } from '../orders/orders';
import { allTenants, findAnywhere } from '../orders/till';
import { run, toQuery } from '../query';
import type { Doc } from '../query';
import { Refusal, found, friendlyRefusal } from '../refusal';
import { isEqual } from '../tokens';
import { without } from '../without';
import { refuseInvalid } from './collections';
import { refuseUnreadable } from './orderPayload';
import { forStaff } from './orderViews';

/**
 * The extId in the path is the order's outward name. Routes for staff also ask that the order
 * belongs to their shop.
 */
type OfOrder<Body = Doc> = { Params: { extId: string }; Body: Body };
type Talk = { Querystring: { token?: string }; Body: OrderMessage };

/**
 * The handlers reach an order in four ways, and the choice decides who gets in. find takes the
 * extId and asks for no sign-in, findOwn also wants staff of the order's shop, ofOrder does the
 * same by the numeric id, and ofAnyOrder opens further brands to support. Where several records
 * must change together, the changes are wrapped in storage.together.
 */
export function serveOrderDesk(api: FastifyInstance, { storage }: Context, orders: Orders): void {
  // Writes only the given fields, and into the tenant of the order itself.
  const save = (order: StoredOrder, changes: Partial<StoredOrder>) =>
    storage.records('orders', order.tenantId).patch(order.id, changes);
  // Looks in the tenant of the request only. A missing extId is looked up as '' and refused if
  // nothing is found.
  const find = (request: FastifyRequest, extId = ''): StoredOrder => found(orders.find(tenantOf(request), extId));
  // The id of signed-in staff is the id of their shop. The sign-in is asked for before the order
  // is looked up, and an order of another shop is answered like one that does not exist.
  const findOwn = (request: FastifyRequest, extId?: string): StoredOrder => {
    const { id } = staffOf(request);
    const order = find(request, extId);
    return found(order.shopId === id ? order : undefined);
  };
  /** The shop's orders, as far as it knows of them. */
  const listed = (request: FastifyRequest): Order[] => {
    // An order without pendingAt has not reached the shop and is left out, as are deleted ones.
    // forStaff then shapes each order by the headers of the request.
    const { id, tenantId } = staffOf(request);
    return storage
      .records('orders', tenantId)
      .all()
      .filter((order) => order.shopId === id && order.pendingAt && !order.deletedAt)
      .map((order) => forStaff(storage, order, request.headers));
  };

  api.get<{ Querystring: Doc & { pickupDate?: unknown } }>('/orders', (request) => {
    // Deleted orders are never listed, whatever the client asks of `deletedAt`.
    const query = toQuery(without(request.query, 'deletedAt'));
    // A client that selects fields gets pendingOverdue along with them. Without a selection there
    // is no list to add to.
    query.select?.push('pendingOverdue');
    const day = request.query.pickupDate;
    // The limit is worked out only when pickupDate is one plain day. If it is missing or an object
    // with operators, orderLimitReached is false.
    return {
      ...run(listed(request) as unknown as Doc[], query),
      orderLimitReached: typeof day === 'string' && isCapacityReached(storage, orders.domain, staffOf(request), day),
    };
  });

  api.get('/pending-orders', (request) => {
    const all = listed(request);
    // Gathers the days with at least one order still pending and then returns all orders of those
    // days, answered ones too. With one pending and one confirmed on the 2nd and one confirmed on
    // the 3rd, both of the 2nd are returned.
    const days = new Set(all.filter(({ status }) => status === 'pending').map(({ pickupDate }) => pickupDate));
    return all.filter(({ pickupDate }) => days.has(pickupDate));
  });

  // Asks for no sign-in: the token of the order gives the right to answer it.
  api.put<OfOrder<{ token?: string; status?: string; rejectData?: unknown }>>(
    '/change-order-status/:extId',
    (request) => {
      const order = find(request, request.params.extId);
      const { token = '', status, rejectData } = request.body;
      // Comes before the checks of status and state, so a wrong token gets 403 whatever has become
      // of the order.
      if (!isEqual(String(token), order.changeStatusToken ?? '')) throw new Refusal(403, 'WrongToken', 'Wrong token');
      if (status !== 'confirmed' && status !== 'rejected') throw new Refusal(400, 'InvalidStatus', 'No such status');
      // Also stops a repeated answer once the order has been deleted, because it stands before the
      // check for the same status.
      if (!order.pendingAt || order.deletedAt) throw new Refusal(409, 'OrderIsClosed', 'The order cannot be changed');
      // Each screen may send its answer twice, but no screen takes back the answer of another.
      if (order.status === status) return {};
      // Only a pending order goes on from here. One that was confirmed and is now to be rejected
      // gets 409 with the status it has.
      if (order.status !== 'pending')
        throw new Refusal(409, 'OrderIsAnswered', `The order is ${order.status} already`, { status: order.status });
      const now = new Date().toISOString();
      // The status and what the order held change together or not at all. A confirmation notes its
      // time, and a rejection keeps its rejectData and gives back what the order had taken.
      storage.together(() => {
        save(order, { status, ...(status === 'confirmed' ? { confirmedAt: now } : { rejectData }) });
        if (status === 'rejected') orders.giveBack(order);
      });
      return {};
    },
  );

  api.delete<OfOrder>('/orders/:extId', (request) => {
    const order = findOwn(request, request.params.extId);
    // A second deletion does nothing, so nothing is given back twice.
    if (order.deletedAt) return {};
    // Days are compared as text, which works because the year comes first, as in 2020-02-02. An
    // order for today still gives back.
    storage.together(() => {
      save(order, { deletedAt: new Date().toISOString() });
      // A rejected one has given it back already, and what was fetched days ago is eaten.
      if (order.status !== 'rejected' && order.pickupDate >= dayOf(new Date())) orders.giveBack(order);
    });
    return {};
  });

  api.patch<OfOrder<unknown>>('/change-order-data/:extId', (request) => {
    // A deleted order is not refused, since the reason for a deletion is sent after it.
    const order = findOwn(request, request.params.extId);
    // A body that arrives as text is read as JSON, and text that is no JSON throws before anything
    // is saved.
    const deleteData = typeof request.body === 'string' ? (JSON.parse(request.body) as unknown) : request.body;
    save(order, { deleteData });
    return {};
  });

  // Taken from the parameter of orders.write, so the type of a sent order follows that method.
  type Bulk = Parameters<Orders['write']>[0];
  api.post<{ Body: { data?: Bulk[] } }>('/orders-generate', (request) => {
    staffOf(request);
    const tenantId = tenantOf(request);
    const sent = request.body.data ?? [];
    if (!sent.length) throw new Refusal(400, 'InvalidDataError', 'There are no orders to make');
    // All or none: the first that cannot be made undoes the others.
    storage.together(() => {
      // Each order is written and accepted before the next one is looked at, so an error in the
      // third has two finished orders to undo.
      for (const order of sent) {
        refuseUnreadable(order);
        // This is the shop named in the order, not the one signed in, so one list can hold orders
        // for several shops of the tenant. A missing or unknown shop ends the whole list.
        const staff = found(storage.records('shops', tenantId).get(order.shopId ?? ''));
        // isAdmin is set after the spread, so what the client sends under that name does not
        // count.
        const written = orders.write({ ...order, isAdmin: true }, { tenantId, staff, isTrial: true });
        orders.accept(written, { isPaid: !!order.isPrepaid });
      }
    });
    return {};
  });

  api.get<Talk>('/order-correspondence', (request) => {
    const { token = '' } = request.query;
    // The token here is the extId of the order. Support finds it in any brand, everybody else only
    // in the tenant of the request.
    const order = request.caller.isSupport ? found(findAnywhere(storage, token)) : find(request, token);
    return order.orderCorrespondence;
  });

  api.post<Talk>('/order-correspondence', (request) => {
    const { message, sentBy, userConsent } = request.body as OrderMessage & { userConsent?: boolean };
    const isShop = sentBy === 'manager';
    // sentBy chooses the check: 'manager' has to be signed in for the shop of the order, and any
    // other value is treated as the customer, who needs only the extId.
    const order = isShop ? findOwn(request, request.query.token) : find(request, request.query.token);
    // A message of nothing but spaces counts as none.
    if (!String(message ?? '').trim()) throw new Refusal(400, 'InvalidDataError', 'There is no message');
    // Staff see no messages about such orders.
    if (!isShop && (order.status === 'rejected' || order.deletedAt))
      throw friendlyRefusal(
        409,
        'Ordren er afvist eller slettet, og beskeden bliver ikke læst. Ring til butikken.',
        'The order was rejected or deleted, and the message won’t be read. Call the shop.',
      );
    // The sender is one of two fixed words, the text is cut at 5000 characters, and the time is
    // that of the server.
    const sent: OrderMessage = {
      sentBy: isShop ? 'manager' : 'customer',
      message: String(message).slice(0, 5000),
      createdAt: new Date().toISOString(),
    };
    // The new message goes to the end of a new list. One from the customer raises the flag for
    // unread messages, and one from the shop lowers it. userConsent is written only when given, so
    // a later message without it does not take it back.
    save(order, {
      orderCorrespondence: [...order.orderCorrespondence, sent],
      newOrderMessageFlag: !isShop,
      ...(userConsent && { userConsent }),
    });
    return sent;
  });

  api.patch<OfOrder>('/order-correspondence/:extId', (request) => {
    if (request.body['action'] !== 'setMessageAsRead') throw new Refusal(400, 'InvalidAction', 'No such action');
    // Lowers the flag without an answer, and only for staff of the order's shop.
    save(findOwn(request, request.params.extId), { newOrderMessageFlag: false });
    return {};
  });

  // Finds by the numeric id, which a query carries as text: '12' becomes 12. A missing id becomes
  // NaN, which equals no id, so the request is refused.
  const ofOrder = (request: FastifyRequest, orderId: unknown): StoredOrder => {
    const { id, tenantId } = staffOf(request);
    const all = storage.records('orders', tenantId).all();
    return found(all.find((order) => order.id === Number(orderId) && order.shopId === id));
  };
  /** The same, and for support any order of the brand that the request names. */
  const ofAnyOrder = (request: FastifyRequest, { orderId, tenantId }: { orderId: unknown; tenantId?: unknown }) => {
    const named = Number(tenantId);
    // The brand must be named and known. Without a tenantId the number is NaN, and support goes
    // the way of staff, with the same demands.
    return request.caller.isSupport && allTenants.includes(named)
      ? found(storage.records('orders', named).get(Number(orderId)))
      : ofOrder(request, orderId);
  };
  type Confirmation = { orderId: number; departmentId: number; confirmedBy: string };
  const confirmations = (request: FastifyRequest) => storage.records('confirmations', tenantOf(request));
  api.get<{ Querystring: { orderId?: string } }>('/order-department-confirmations', (request) => {
    // The order is looked up first, so a shop cannot list the confirmations of another shop's
    // order.
    const { id } = ofOrder(request, request.query.orderId);
    return confirmations(request)
      .all()
      .filter(({ orderId }) => orderId === id);
  });
  api.post<{ Body: Confirmation }>('/order-department-confirmations', (request) => {
    // The id is taken from the order that was found, not from the body. It is thus stored as a
    // number even if it was sent as text, and the strict comparison in the list above finds it.
    const { id: orderId } = ofOrder(request, request.body.orderId);
    refuseInvalid(validateInputs(request.body, { departmentId: ['required', 'integer'], confirmedBy: ['string'] }));
    const { departmentId, confirmedBy } = request.body;
    return confirmations(request).create({ orderId, departmentId, confirmedBy }, 'number');
  });
  api.delete<{ Querystring: { id?: string } }>('/order-department-confirmations', (request) => {
    const confirmation = found(confirmations(request).get(request.query.id ?? ''));
    // The request names only the confirmation, so its order is looked up to make sure that it
    // belongs to this shop before anything is removed.
    ofOrder(request, confirmation.orderId);
    confirmations(request).remove(confirmation.id);
    return {};
  });

  const invoicesOf = ({ tenantId, id }: StoredOrder) =>
    storage
      .records('invoices', tenantId)
      .all()
      .filter(({ orderId }) => orderId === id);
  type OfInvoices = { Querystring: { orderId?: string | { $eq?: string }; tenantId?: string } };
  api.get<OfInvoices>('/invoices', { config: { servesSupport: true } }, (request) => {
    const { orderId, tenantId } = request.query;
    // The orderId may come plain or as an object with $eq, and both lead to the same order.
    const order = ofAnyOrder(request, { orderId: typeof orderId === 'object' ? orderId.$eq : orderId, tenantId });
    // Gives only the ids; the content is read through the extId.
    return invoicesOf(order).map(({ id, extId }) => ({ id, extId }));
  });
  type NewInvoice = { Body: { orderId?: number; tenantId?: number } };
  api.post<NewInvoice>('/invoices', { config: { servesSupport: true } }, (request) => {
    const { orderId: asked, tenantId: named } = request.body;
    const { id: orderId, tenantId } = ofAnyOrder(request, { orderId: asked, tenantId: named });
    // Stored in the brand of the order, which for support may differ from that of the request.
    // Knowing the extId is enough to read an invoice, so it has to be random.
    return storage.records('invoices', tenantId).create({ extId: randomUUID(), orderId }, 'number');
  });
  // Whoever knows its id may read an invoice; only staff have it mailed.
  api.get<{ Params: { extId: string }; Querystring: { sendEmail?: string } }>('/invoices/:extId', (request) => {
    const isAsked = ({ extId }: { extId: string }) => extId === request.params.extId;
    // The extId does not tell the brand, so each one is searched until it turns up. The rest of
    // the handler works in that brand, not in the one of the request.
    const tenantId = found(allTenants.find((one) => storage.records('invoices', one).all().some(isAsked)));
    const invoices = storage.records('invoices', tenantId);
    const invoice = found(invoices.all().find(isAsked));
    if (request.query.sendEmail) {
      // Mailing needs the rights that reading does not. The order comes from the invoice itself,
      // so the request cannot point to another one.
      const { customerDetails, orderNumber } = ofAnyOrder(request, { orderId: invoice.orderId, tenantId });
      const { email: to } = customerDetails;
      if (to) storage.records('mails', tenantId).create({ to, kind: 'invoice', orderNumber });
      // A customer without an address is no error: no mail is written and emailSent is false.
      return { emailSent: Boolean(to) };
    }
    const capture = storage.records('captures', tenantId).get(invoice.orderId);
    // Gathers order, shop and tenant, and is called only while the invoice has no snapshot yet. If
    // one of them is missing, that first reading is refused.
    const describe = () => {
      const order = found(storage.records('orders', tenantId).get(invoice.orderId));
      const shop = found(storage.records('shops', tenantId).get(order.shopId));
      const { tenantSettings } = found(storage.records('tenants', tenantId).get(tenantId));
      return describeInvoice(invoice, order, shop, tenantSettings['feedbackEmail'], capture);
    };
    // The first reading fixes the description and stores it. Later readings take the stored one,
    // so a shop that changes its details afterwards does not change an old invoice.
    const { extId, snapshot } = invoice.snapshot ? invoice : invoices.put({ ...invoice, snapshot: describe() });
    // The refund is added at each reading and not stored, so one made after the first reading
    // still shows.
    return { extId, snapshot: withRefund(snapshot!, capture) };
  });

  api.post<{ Body: { extId?: string; emailType?: string } }>('/send-emails', (request) => {
    const order = findOwn(request, request.body.extId);
    const { email: to } = order.customerDetails;
    const kind = String(request.body.emailType);
    // A mail about the status needs an answered order, and one about the invoice needs at least
    // one invoice. Any other kind is refused.
    const isPossible = kind === 'status' ? order.status !== 'pending' : kind === 'invoice' && invoicesOf(order).length;
    if (!to || !isPossible)
      throw new Refusal(400, 'ResendEmailFailedError', 'There is nothing to send, or nobody to send it to');
    // Sending means writing a record of the mail in the brand of the order.
    storage.records('mails', order.tenantId).create({ to, kind, orderNumber: order.orderNumber });
    return {};
  });
}
