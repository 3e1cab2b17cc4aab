/** What support does with the orders of all brands: find them, put right what the till has missed, pay customers back. */
import type { FastifyInstance, FastifyReply, FastifyRequest } from 'fastify';
import { setImmediate } from 'node:timers/promises';
import type { ControlPanelOrder, NorvaneOrderRecord, NorvaneOrderType } from '@/domain/records/controlPanel';
import { supportOf } from '../caller';
import type { Context } from '../context';
import type { Payment, StoredOrder } from '../data';
import { momentOf } from '../days';
import { createLimit } from '../limits';
import { sendLongList } from '../longList';
import { allTenants, createTill, referenceOf } from '../orders/till';
import type { Registration, Till } from '../orders/till';
import { run, toQuery } from '../query';
import type { Doc } from '../query';
import { Refusal, friendlyRefusal } from '../refusal';
import type { Storage } from '../storage';
import { isEqual } from '../tokens';

/**
 * Typed as a list of unknown so that includes accepts whatever a body contains, while satisfies
 * still checks the spelling of each entry.
 */
const keyedByPayment: readonly unknown[] = ['deposit', 'refund', 'final', 'finalRefund'] satisfies NorvaneOrderType[];

export function serveSupport(api: FastifyInstance, { storage, settings }: Context, till: Till): void {
  type Registering = {
    norvaneOrderType?: NorvaneOrderType;
    tenantId?: number | string;
    paymentCaptureId?: number;
    paymentId?: number;
    norvaneOrderId?: number;
    action?: string;
  };
  api.post<{ Body: Registering }>('/norvane-api/order', { config: { servesSupport: true } }, (request) => {
    supportOf(request);
    const { norvaneOrderType: type, tenantId, paymentCaptureId, paymentId, norvaneOrderId, action } = request.body;
    // An action takes precedence over a type and goes by the till's own order number; the four
    // types go by the number of the payment.
    if (action) till.repeat(action, Number(tenantId), Number(norvaneOrderId));
    else if (type && keyedByPayment.includes(type))
      till.register(type, Number(tenantId), Number(paymentCaptureId ?? paymentId));
    else throw new Refusal(400, 'InvalidDataError', 'No such registration');
    return {};
  });

  api.get<{ Querystring: Doc }>('/norvane-orders', async (request) => {
    supportOf(request);
    const { createdAt, ...query } = request.query;
    // Only the $lte of createdAt is used. Text without a zone is read in the server's own:
    // '2027-01-13T12:00' one hour ahead of UTC becomes '2027-01-13T11:00:00.000Z', which compares
    // with stored times.
    const until = (createdAt as Doc | undefined)?.['$lte'];
    // The bound is written in the time of the clock on the wall.
    const bound = until ? { createdAt: { $lte: new Date(String(until)).toISOString() } } : {};
    // flatMap builds a new list, so registrations added during the pauses below do not disturb the
    // loop.
    const all = allTenants.flatMap((tenantId) => storage.records('norvaneOrders', tenantId).all());
    const read: ReturnType<typeof till.read>[] = [];
    // push returns the new length, so the loop pauses after 1000 rows, after 2000 and so on.
    for (const registration of all) {
      // There are two for each order that was ever paid: others are answered in between.
      if (read.push(till.read(registration)) % 1000 === 0) await setImmediate();
    }
    return run(read as unknown as Doc[], toQuery({ ...query, ...bound }));
  });

  // Created once, outside the handler, so that wrong codes add up over requests: five within 15 *
  // 60,000 = 900,000 ms.
  const limit = createLimit(5, 15 * 60_000);
  type Refund = { Body: { txnId?: string; amountCents?: number }; Headers: { refundsecretcode?: string } };
  api.post<Refund>('/payment-api/refund', (request) => {
    const { id } = supportOf(request);
    // Asked before the code is compared. Otherwise someone over the limit could go on guessing and
    // learn from the answer when a guess was right.
    if (limit.isReached(id))
      throw friendlyRefusal(
        429,
        'Koden er tastet forkert for mange gange. Vent et kvarter.',
        'The code was wrong too many times. Wait a quarter of an hour.',
      );
    // Node writes the names of headers in lower case, hence refundsecretcode. Only wrong codes are
    // counted, and a right one does not clear the count here.
    if (!isEqual(request.headers.refundsecretcode ?? '', settings.refundCode)) {
      limit.count(id);
      throw friendlyRefusal(
        403,
        'Refusionskoden er forkert. Der er ikke sendt penge.',
        'The refund code is wrong. No money was sent.',
      );
    }
    // Amounts are judged by the till: what it throws is the answer, such as a 409 for more than
    // was paid.
    till.refund(String(request.body.txnId ?? ''), Number(request.body.amountCents));
    return {};
  });
}

type Search = Partial<Record<'startDate' | 'endDate' | 'tenantId' | 'orderNumbersFilter', string>>;

/** Answers the orders of a period, or those that were asked for by number or by the reference of their payment. */
export function findForSupport(context: Context, request: FastifyRequest, reply: FastifyReply): FastifyReply {
  // The route that leads here has not checked the caller yet, so this must stay ahead of any
  // reading of orders.
  supportOf(request);
  const { startDate, endDate, tenantId, orderNumbersFilter = '' } = request.query as Search;
  // A missing tenantId, '0' and text that is no number all become 0, which stands for all brands.
  const wanted = Number(tenantId) || 0;
  const { storage } = context;
  const all = allTenants
    .filter((one) => !wanted || one === wanted)
    .flatMap((one) => storage.records('orders', one).all())
    .filter(({ inPreparation }) => !inPreparation);

  // A complete period takes precedence: order numbers sent along with it are not looked at.
  if (startDate && endDate) {
    // Both days count from midnight, and the end is excluded: from 2027-01-01 to 2027-01-02 covers
    // one day.
    const [from, to] = [startDate, endDate].map((day) => momentOf(day, '00:00').getTime());
    const isWithin = (time: number) => time >= from! && time < to!;
    return answer(all.filter(({ createdAt }) => isWithin(Date.parse(createdAt))));
  }
  // 'do109001,,xx1' becomes DO109001 and XX1: blanks between commas are dropped and repeats merge
  // in the set.
  const sought = new Set(orderNumbersFilter.toUpperCase().split(',').filter(Boolean));
  const foundBy = new Set<string>();
  const orders = all.filter((order) => {
    // Customers know their order by the end of its number.
    const names = [order.orderNumber, order.orderNumber.slice(-4), referenceOf(order)];
    // One order can match in several ways, and each match marks its search text as found. An
    // ending shared by several orders returns them all.
    const hits = names.filter((name) => sought.has(name));
    for (const hit of hits) foundBy.add(hit);
    return hits.length;
  });
  return answer(
    orders,
    [...sought].filter((name) => !foundBy.has(name)),
  );

  function answer(orders: StoredOrder[], notFoundOrders: string[] = []): FastifyReply {
    // Each time is parsed once here instead of at every comparison of the sort.
    const sent = new Map(orders.map((order) => [order, Date.parse(order.createdAt)]));
    // Sorts the given list in place. Both callers pass the fresh result of a filter, so no list of
    // the storage is reordered.
    orders.sort((one, other) => sent.get(other)! - sent.get(one)!);
    const views = createViews(storage, createTill(context));
    // The closing half of the answer, written after the orders:
    // {"orders":[...],"notFoundOrders":["XX1"]}.
    const after = `,"notFoundOrders":${JSON.stringify(notFoundOrders)}}`;
    return sendLongList(reply, orders, views, { before: '{"orders":', after });
  }
}

/** Looks up what belongs to an order once for all of them: there may be thousands. */
function createViews(storage: Storage, till: Till): (order: StoredOrder) => ControlPanelOrder {
  // The tenant is part of the key, so that equal shop ids of two brands stay apart.
  const shops = new Map(
    allTenants
      .flatMap((tenantId) => storage.records('shops', tenantId).all())
      .map(({ id, tenantId, shopName }) => [`${tenantId}/${id}`, shopName]),
  );
  const registrations = new Map<string, Registration[]>();
  for (const tenantId of allTenants) {
    for (const registration of storage.records('norvaneOrders', tenantId).all()) {
      const key = `${tenantId}/${registration.orderId}`;
      const known = registrations.get(key);
      // Appending keeps the registrations of an order in the sequence in which the storage lists
      // them.
      if (known) known.push(registration);
      else registrations.set(key, [registration]);
    }
  }
  // The newest request for a payment counts.
  const payments = new Map<string, Payment>(
    storage
      .records('payments', 0)
      .all()
      .map((payment) => [payment.orderExtId, payment]),
  );

  return (order) => {
    const { id, tenantId, extId } = order;
    // A capture is stored under the id of its order. That is why the view gives this id as
    // paymentId, and why support can send it back to register the sale.
    const capture = storage.records('captures', tenantId).get(id);
    const payment = payments.get(extId);
    const isPrepaid = order.paymentStatus === 'prepaid';
    // With 6500 captured and 2500 paid back the order still reads as captured; after another 4000
    // it is refunded.
    const isRefunded = !!capture && capture.refundedCents >= capture.amountCents;
    // paymentDetailedStatus asks about the capture before the failure: a card that was declined
    // and then accepted shows as captured, although failedAt may still be set.
    return {
      orderNumber: order.orderNumber,
      orderId: id,
      orderExtId: extId,
      tenantId,
      shopName: shops.get(`${tenantId}/${order.shopId}`) ?? '',
      status: order.status,
      totalPrice: order.totalAmountCents / 100,
      paymentStatus: order.paymentStatus ?? '',
      pickupDate: order.pickupDate,
      pickupTime: order.pickupTime,
      createdAt: order.createdAt,
      updatedAt: order.updatedAt ?? order.createdAt,
      pendingAt: order.pendingAt,
      confirmedAt: order.confirmedAt ?? null,
      deletedAt: order.deletedAt ?? null,
      paymentId: capture ? id : null,
      paymentTxnId: capture?.transaction ?? '',
      paymentExternalId: isPrepaid ? referenceOf(order) : null,
      paymentDetailedStatus: isRefunded
        ? 'refunded'
        : capture
          ? 'captured'
          : isPrepaid && payment?.failedAt
            ? 'failed'
            : isPrepaid
              ? 'initiated'
              : '',
      initiatedAt: isPrepaid ? order.createdAt : null,
      capturedAt: capture?.createdAt ?? null,
      // Who pays at pickup in the end owes nothing for a card that was declined before.
      failedAt: (isPrepaid && payment?.failedAt) || null,
      refundedAt: capture?.refundedAt ?? null,
      cancelledAt: null,
      paymentCaptures: capture
        ? [
            {
              id,
              paymentId: id,
              captureAmountCents: capture.amountCents,
              apiRequest: { transaction: capture.transaction, amount: capture.amountCents },
              apiResponse: { status: 'captured' },
              tenantId,
              createdAt: capture.createdAt,
            },
          ]
        : [],
      norvaneOrders: (registrations.get(`${tenantId}/${id}`) ?? []).map(
        (registration) => ({ ...till.read(registration), orderId: undefined }) as unknown as NorvaneOrderRecord,
      ),
    };
  };
}
