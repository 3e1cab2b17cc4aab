/** What has been sold, as the back office's reports read it. Orders that wait for their payment, and deleted ones, are none. */
import type { FastifyInstance } from 'fastify';
import { spread, sumOf, toOere } from '@/domain/money/amounts';
import { getTotalPrice } from '@/domain/pricing/totals';
import type { AnyOrderLine } from '@/domain/pricing/totals';
import type { OrderedLine } from '@/domain/records/order';
import { extractQuantityFromProductSelection } from '@/domain/selections/choices';
import { staffOf } from '../caller';
import type { Context } from '../context';
import type { StoredOrder } from '../data';
import { momentOf } from '../days';
import { sendLongList } from '../longList';
import type { Orders } from '../orders/orders';
import { Refusal } from '../refusal';
import type { StoredShop } from '../seed/collections';
import { forStaff } from './orderViews';
import { findForSupport } from './support';

/** All bounds lie outside: a day or a moment for when the order was sent, days for when it is fetched. */
type Interval = Record<'lower' | 'upper' | 'pickupLower' | 'pickupUpper', string>;

/**
 * One order line that holds at least one dish, with the dishes in it and its share of the order's
 * turnover in cents.
 */
interface Sale {
  line: OrderedLine;
  dishes: OrderedLine[];
  cents: number;
}

/**
 * All reports start from ordersOf. The list of orders keeps rejected ones and shows them with a
 * turnover of 0; the reports on products go through soldBy and leave them out.
 */
export function serveStatistics(api: FastifyInstance, context: Context, { domain }: Orders): void {
  const { storage } = context;
  const shopsOf = (tenantId: number) =>
    new Map(
      storage
        .records('shops', tenantId)
        .all()
        .map((shop) => [shop.id, shop]),
    );
  const ordersOf = (tenantId: number): StoredOrder[] =>
    storage
      .records('orders', tenantId)
      .all()
      .filter(({ pendingAt, deletedAt }) => pendingAt && !deletedAt);
  const soldBy = (tenantId: number) => ordersOf(tenantId).filter(isSold);
  // An order whose shop is not found still gets its row, with both fields blank.
  const nameOf = (shop?: StoredShop) => ({ shopName: shop?.shopName ?? '', shopNumber: shop?.shopNumber ?? '' });

  /** The dishes of an order at what they were sold for: together they are its turnover. */
  function salesOf(order: StoredOrder): Sale[] {
    const { tenantId, orderLines = [], redeemedVouchers } = order;
    // Lines without a dish are dropped before pricing, so that prices, parts and sales have the
    // same length and belong together by index.
    const sales = orderLines.map((line) => ({ line, dishes: dishesOf(line) })).filter(({ dishes }) => dishes.length);
    const prices = getTotalPrice(
      sales.map(({ line }) => line as unknown as AnyOrderLine),
      { perLine: true, vouchers: redeemedVouchers, productCatalog: domain.of(tenantId).catalog },
    ).map(toOere);
    // What was taken off the whole order, as a member's: each dish bears its part.
    const parts = spread(turnoverOf(order) - sumOf(prices, Number), prices);
    // Two sales priced at 6000 and 4000 cents in an order with a turnover of 9000 share -1000
    // between them, so their cents add up to 9000 again.
    return sales.map((sale, index) => ({ ...sale, cents: prices[index]! + parts[index]! }));
  }

  type Statistics = { Querystring: { orderControlPanelData?: string } };
  api.get<Statistics>('/order-statistics', { config: { servesSupport: true } }, (request, reply) => {
    // One address serves two reports. Support's has to branch off before staffOf, because it
    // covers all brands and findForSupport makes its own check of the caller.
    if (request.query.orderControlPanelData) return findForSupport(context, request, reply);
    const { tenantId } = staffOf(request);
    const shops = shopsOf(tenantId);
    // The shops were put in a map beforehand, so each row costs a lookup instead of a search
    // through the list.
    return sendLongList(reply, ordersOf(tenantId), (order) => ({
      ...nameOf(shops.get(order.shopId)),
      orderNumber: order.orderNumber,
      totalPrice: order.totalAmountCents / 100,
      turnover: turnoverOf(order) / 100,
      status: order.status,
      paymentStatus: order.paymentStatus,
      paymentDetailedStatus: order.aggregatePaymentStatus,
      pickupDate: order.pickupDate,
      createdAt: order.createdAt,
      overdue: forStaff(storage, order, {}).pendingOverdue,
      responseTime: minutesToAnswer(order),
      orderOptions: order.orderOptions,
      customerUniqueID: order.customer?.id ?? '',
    }));
  });

  api.get('/product-statistics', (request) => {
    const { tenantId } = staffOf(request);
    const shops = shopsOf(tenantId);
    return soldBy(tenantId).flatMap((order) => {
      const { orderNumber, pickupDate, pickupTime, createdAt, orderOptions } = order;
      // A deal over several dishes stays one row: it has the name of the line, the product of its
      // first dish and the units of all its dishes. The first dish exists because salesOf leaves
      // out lines without any.
      return salesOf(order).map(({ line, dishes, cents }) => ({
        ...nameOf(shops.get(order.shopId)),
        ...{ orderNumber, pickupDate, pickupTime, createdAt, orderOptions },
        productId: dishes[0]!.productId ?? dishes[0]!['rootProductId'],
        name: line.name ?? '',
        quantity: unitsOf(dishes),
        totalPrice: cents / 100,
        customerEmail: order.customerDetails.email ?? '',
      }));
    });
  });

  /** How many of each product the orders ask for. */
  const countOf = (orders: StoredOrder[], productId: string): number =>
    sumOf(
      orders.flatMap(({ productSelections }) => productSelections).filter((chosen) => chosen.productId === productId),
      // Some dishes count their pieces in their groups.
      (chosen) => extractQuantityFromProductSelection(chosen) || 1,
    );

  // Staff choose for each product whether it is counted, and from which day of pickup on.
  api.get<{ Querystring: { shopId?: string } }>('/product-order-count', (request) => {
    const { tenantId } = staffOf(request);
    const { shopId } = request.query;
    // Without a shopId the orders of all the tenant's shops count.
    const orders = soldBy(tenantId).filter((order) => !shopId || order.shopId === shopId);
    return storage
      .records('products', tenantId)
      .all()
      .filter(({ options }) => options?.['productCounterEnabled'])
      .map(({ id, name, options }) => {
        // Days are compared as text further down. That works because year, month and day stand in
        // this order with leading zeros: '2027-01-13' comes after '2027-01-02'.
        const since = String(options?.['productCounterDateFrom'] ?? '');
        const counted = orders.filter(({ pickupDate }) => pickupDate >= since);
        // A count of 0 is filtered out next, so a product that nobody ordered is missing from the
        // answer.
        return { productId: id, productName: name, count: countOf(counted, id) };
      })
      .filter(({ count }) => count);
  });

  api.get<{ Querystring: { productIds?: string[]; intervals?: string } }>('/product-monitoring', (request) => {
    const { tenantId } = staffOf(request);
    const intervals = readIntervals(request.query.intervals);
    // A parameter given once arrives as text, given repeatedly as a list. Wrapping and flattening
    // makes a list of either, and an empty one if it is missing.
    const productIds = [request.query.productIds ?? []].flat();
    const orders = soldBy(tenantId);
    const countsOf = (shop: StoredShop) => {
      const own = orders.filter(({ shopId }) => shopId === shop.id);
      // Sorted into intervals once for each shop and then reused for each product. Intervals may
      // overlap, and an order then counts in each that it falls into.
      const within = intervals.map((interval) => own.filter((order) => isWithin(order, interval)));
      return productIds.flatMap((productId) => {
        // The index is attached before empty intervals are dropped, so it still points into the
        // list that was sent. Totals of 0 and 3 leave a single entry with intervalIndex 1 and
        // totalQuantity 3.
        const counts = within
          .map((counted, intervalIndex) => ({ intervalIndex, totalQuantity: countOf(counted, productId) }))
          .filter(({ totalQuantity }) => totalQuantity);
        // flatMap removes one level of nesting, hence the pair inside a list. A product without
        // sales adds nothing.
        return counts.length ? [[productId, counts]] : [];
      });
    };
    // An active shop that sold none of the products still appears, with its name alone.
    const shops = [...shopsOf(tenantId).values()].filter(({ shopIsActive }) => shopIsActive);
    return Object.fromEntries(
      shops.map((shop) => [shop.shopNumber, { shopName: shop.shopName, ...Object.fromEntries(countsOf(shop)) }]),
    );
  });
}

/**
 * Being rejected is the only status that counts as not sold; an order still waiting for its answer
 * is included.
 */
const isSold = ({ status }: StoredOrder): boolean => status !== 'rejected';

/** What an order has brought in. The deposit for heat boxes goes back to the customer. */
function turnoverOf(order: StoredOrder): number {
  const { orderLines = [], totalAmountCents } = order;
  const deposits = orderLines.filter(({ type }) => type === 'ReturnableItem') as unknown as AnyOrderLine[];
  // An order of 30000 cents with a deposit of 200 kroner brought in 30000 - 20000 = 10000. toOere
  // is needed because getTotalPrice answers in kroner while the order's total is in cents.
  return isSold(order) ? totalAmountCents - toOere(getTotalPrice(deposits, { withReturnables: true })) : 0;
}

/** A line is a dish, a deal over several, or no dish at all, such as a deposit. */
const dishesOf = (line: OrderedLine): OrderedLine[] =>
  (line.type === 'CombinatorLine' ? (line.subLines ?? []) : [line]).filter(
    ({ productId, rootProductId }) => productId ?? rootProductId,
  );

/**
 * A missing quantity means one, but an explicit 0 stays 0. Two dishes, one without a quantity and
 * one with 2, make 3.
 */
const unitsOf = (list: { quantity?: number }[]): number => list.reduce((sum, { quantity = 1 }) => sum + quantity, 0);

function minutesToAnswer({ pendingAt, confirmedAt }: StoredOrder): number | undefined {
  // Sent at 12:00:00 and confirmed at 12:02:40 is 160 seconds, which rounds to 3 minutes. Until an
  // order is confirmed the field is undefined and absent from the JSON.
  return pendingAt && confirmedAt ? Math.round((Date.parse(confirmedAt) - Date.parse(pendingAt)) / 60_000) : undefined;
}

/**
 * Text that cannot be parsed and JSON that is no list end in the same refusal: the first through
 * the catch, the second by falling past the return.
 */
function readIntervals(text = ''): Interval[] {
  try {
    const intervals = JSON.parse(text) as Interval[];
    if (Array.isArray(intervals)) return intervals;
  } catch {
    // Refused below.
  }
  throw new Refusal(400, 'InvalidDataError', 'intervals must be a JSON list');
}

/** A day begins at its Danish midnight. */
const moment = (text: string): number =>
  /T/.test(text) ? Date.parse(text) : momentOf(String(text), '00:00').getTime();

function isWithin({ createdAt, pickupDate }: StoredOrder, { lower, upper, pickupLower, pickupUpper }: Interval) {
  const sent = Date.parse(createdAt);
  // All four comparisons are strict. Pickup bounds of '2027-01-12' and '2027-01-14' leave only the
  // 13th. The time of sending is compared as a moment, the pickup as text.
  return sent > moment(lower) && sent < moment(upper) && pickupDate > pickupLower && pickupDate < pickupUpper;
}
