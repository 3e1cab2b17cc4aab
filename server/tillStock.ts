/** What cards and till have seen of the orders that the data file begins with, and the till's own custom orders. */
import { tenantIds } from '@/config/tenants/tenantIds';
import type { Context } from './context';
import type { StoredOrder } from './data';
import { dayOf } from './days';
import { logFailedPayment } from './eventLog';
import { customTenant, paymentStatusOf, referenceOf } from './orders/till';
import type { Registration, Till } from './orders/till';
import type { Doc } from './query';

/**
 * Runs in one storage.together call and handles two kinds of data: orders already stored for each
 * tenant get the payment records that match them, and customTenant gets a shop, orders and
 * registrations built by customOrders. For a stored order, the capture found under the order's own
 * id decides what happens: a refunded one corrects the payment status, a missing one is made if
 * the order is paid.
 */
export function fillTill({ storage }: Context, till: Till): void {
  storage.together(() => {
    for (const tenantId of tenantIds) {
      const captures = storage.records('captures', tenantId);
      const orders = storage.records('orders', tenantId);
      for (const order of orders.all()) {
        const { id, aggregatePaymentStatus, paidAt, createdAt, orderNumber } = order;
        const capture = captures.get(id);
        // Files of earlier versions call an order paid although its customer has the money back.
        if (capture?.refundedCents) orders.patch(id, { aggregatePaymentStatus: paymentStatusOf(storage, order) });
        // The status tested here was read before the patch above. That does no harm, since an
        // order with a capture is skipped anyway, which also keeps its sale and its failed payment
        // from being entered again. Orders with no total or a total of zero have nothing to
        // capture.
        if (aggregatePaymentStatus !== 'paid' || !order.totalAmountCents || capture) continue;
        // Now and then a sale gets lost on its way, or a customer needs a second card: support has something to find.
        till.capture(order, crypto.randomUUID(), { at: paidAt ?? createdAt, isLost: id % 12 === 0 });
        // Reached only by orders captured just now. Id 18 gets a failed payment, id 24 a lost
        // sale, and id 36 both, being divisible by 9 and by 12.
        if (id % 9 === 0) logFailedPayment(storage, tenantId, orderNumber, 'kortet blev afvist');
      }
    }
    // The three collections must come from the same call, because registrations refer to the
    // orders by id and the orders to the shop.
    const { shop, orders, registrations } = customOrders(new Date());
    storage.records('shops', customTenant).reseed([shop]);
    storage.records('orders', customTenant).reseed(orders as unknown as Doc[]);
    storage.records('norvaneOrders', customTenant).reseed(registrations as unknown as Doc[]);
  });
}

function customOrders(now: Date) {
  const shop = { id: 'dovra-1', tenantId: customTenant, shopName: 'Dovra Torvet' };
  const sold = [
    { name: 'Bryllupskage, 40 personer', kroner: 2400, customer: 'Karen Winther' },
    { name: 'Jubilæumsbuffet, 25 personer', kroner: 4975, customer: 'Bent Juhl' },
  ];
  const orders = sold.map(({ name, kroner, customer }, index): StoredOrder => {
    // The first order was made 26 hours before now and the second 52 hours, while both are picked
    // up on the day of now.
    const createdAt = new Date(now.getTime() - (index + 1) * 26 * 3_600_000).toISOString();
    return {
      id: 9001 + index,
      extId: `d0f7a000-0000-4000-8000-00000000000${index}`,
      tenantId: customTenant,
      shopId: shop.id,
      orderNumber: `DO10${9001 + index}`,
      status: 'confirmed',
      paymentStatus: 'postpaid',
      aggregatePaymentStatus: 'notPaid',
      createdBy: 'shop',
      createdAt,
      pendingAt: createdAt,
      confirmedAt: createdAt,
      deletedAt: null,
      pickupDate: dayOf(now),
      pickupTime: '14:00',
      customerDetails: { name: customer, telephone: `4012030${index}` },
      productSelections: [],
      orderOptions: {},
      orderLines: [],
      receiptLines: [{ type: 'Product', name, quantity: 1, price: kroner, totalPrice: kroner }],
      totalAmountCents: 100 * kroner,
      orderTags: [],
      orderCorrespondence: [],
    };
  });
  // One registration for each order, under the same id. The comparison with orders[0] works by
  // identity, as map hands over the very objects of that array.
  const registrations = orders.map((order): Registration => ({
    id: order.id,
    tenantId: customTenant,
    orderId: order.id,
    type: 'customOrder',
    paymentCaptureId: null,
    norvanePaymentExternalId: referenceOf(order),
    apiRequest: { type: 'customOrder', amountCents: order.totalAmountCents },
    // The second one got no answer.
    insertSuccessful: order === orders[0] ? true : null,
    apiResponse: order === orders[0] ? { status: 'registered' } : null,
    snapshot: { name: order.receiptLines?.[0]?.name },
    createdAt: order.createdAt,
  }));
  return { shop, orders, registrations };
}
