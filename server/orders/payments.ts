/** The payment provider's side: each order is paid once, and only this record says so. */
import { randomUUID } from 'node:crypto';
import type { OrderPayload, OrderSendResult } from '@/domain/records/order';
import type { Context } from '../context';
import type { Payment, StoredOrder } from '../data';
import { momentOf } from '../days';
import { ownAddress } from '../http';
import { Refusal, friendlyRefusal } from '../refusal';
import { logFailedPayment } from '../eventLog';
import { holdFromNow, isHeld } from './holds';
import type { Orders } from './orders';
import type { Till } from './till';

type Returns = Pick<OrderPayload, 'prepaidUrlAccept' | 'prepaidUrlCancel' | 'integrationType' | 'paymentType'>;

const hour = 3_600_000;

export function createPayments({ storage }: Context, orders: Orders, till: Till) {
  const payments = storage.records('payments', 0);

  /** Earlier requests can no longer be paid: the order may have changed since. */
  function withdraw({ extId }: StoredOrder): void {
    for (const payment of payments.all()) {
      if (payment.orderExtId === extId && payment.state === 'open') payments.patch(payment.id, { state: 'replaced' });
    }
  }

  return {
    /**
     * A page may have been left open overnight: nobody pays for food that was to be fetched yesterday, nor for what others
     * have got since the customer gave up.
     */
    find(id: string): Payment | undefined {
      const payment = payments.get(id);
      const order = payment?.state === 'open' && orders.find(payment.tenantId, payment.orderExtId);
      if (!order) return payment;
      const isLate = momentOf(order.pickupDate, order.pickupTime, order.pickupTimeZone).getTime() + hour < Date.now();
      const isGone = isLate || (!order.pendingAt && !orders.isStillFree(order, { hasKeptPlace: isHeld(payment) }));
      return isGone ? payments.patch(id, { state: 'replaced' }) : payment;
    },

    withdraw,

    /** The customer sees the page. */
    hold({ id }: Payment): void {
      payments.patch(id, { heldUntil: holdFromNow() });
    },
    /** The customer has left it without paying. */
    release({ id }: Payment): void {
      payments.patch(id, { heldUntil: '' });
    },

    /** Asks for the order's price. */
    request(
      order: StoredOrder,
      { prepaidUrlAccept, prepaidUrlCancel, integrationType, paymentType }: Returns,
      origin: string,
    ): OrderSendResult['payment'] {
      if (order.pendingAt) return { paymentType: 'zeroPayment' };
      if (order.totalAmountCents <= 0) {
        orders.accept(order, { isPaid: true });
        return { paymentType: 'zeroPayment' };
      }
      withdraw(order);
      const payment = payments.put<Payment>({
        id: randomUUID(),
        tenantId: order.tenantId,
        orderExtId: order.extId,
        amountCents: order.totalAmountCents,
        state: 'open',
        heldUntil: holdFromNow(),
        urlAccept: ownAddress(prepaidUrlAccept, origin),
        urlCancel: ownAddress(prepaidUrlCancel, origin),
      });
      return {
        redirectUrl: `${origin}/stand-in/payment/${payment.id}`,
        token: payment.id,
        paymentProviderName: integrationType === 'embedded' ? 'nets' : 'hosted',
        // A terminal is told which request it charges: an earlier one of the same order may have another price.
        paymentExternalId: paymentType === 'terminalPayment' ? payment.id : order.extId,
      };
    },

    /** The card was charged. Paying again changes nothing and gives the same transaction. */
    pay(payment: Payment): Payment {
      const order = orders.find(payment.tenantId, payment.orderExtId);
      if (payment.state === 'paid') return payment;
      if (payment.isTest) return payments.put({ ...payment, state: 'paid', transaction: randomUUID() });
      if (payment.state === 'replaced' || !order) {
        throw friendlyRefusal(
          409,
          'Ordren er ændret. Gå tilbage til kurven for at betale.',
          'The order has changed. Go back to the basket to pay.',
        );
      }
      return storage.together(() => {
        const transaction = randomUUID();
        till.capture(orders.accept(order, { isPaid: true }), transaction);
        return payments.put({ ...payment, state: 'paid', transaction });
      });
    },

    /** A payment for no order, to try the provider with. Its money is taken later. */
    requestTest(
      asked: Pick<Payment, 'amountCents' | 'tenantId'> & Partial<Pick<Payment, 'urlAccept' | 'urlCancel'>>,
      origin: string,
    ): { redirectUrl: string } {
      const { id } = payments.put<Payment>({
        ...asked,
        id: randomUUID(),
        orderExtId: '',
        isTest: true,
        capturedCents: 0,
        state: 'open',
        urlAccept: ownAddress(asked.urlAccept, origin),
        urlCancel: ownAddress(asked.urlCancel, origin),
      });
      return { redirectUrl: `${origin}/stand-in/payment/${id}` };
    },

    /** Takes the money, or all that is left of it. That of an order is taken when it is paid. */
    captureTest(tenantId: number, transaction: string, amountCents?: number): void {
      const payment = payments.all().find((one) => one.tenantId === tenantId && one.transaction === transaction);
      if (!transaction || !payment)
        throw friendlyRefusal(404, 'Der er ingen betaling med det nummer.', 'There is no payment with that number.');
      const captured = payment.capturedCents ?? payment.amountCents;
      const taken = amountCents ?? payment.amountCents - captured;
      if (!taken || captured + taken > payment.amountCents)
        throw friendlyRefusal(409, 'Så meget er der ikke at hæve.', 'There is not that much left to take.');
      payments.patch(payment.id, { capturedCents: captured + taken });
    },

    /** The card was refused; the customer may try another one. */
    decline({ id, tenantId, orderExtId }: Payment): void {
      payments.patch(id, { failedAt: new Date().toISOString() });
      const { orderNumber = orderExtId } = orders.find(tenantId, orderExtId) ?? {};
      logFailedPayment(storage, tenantId, orderNumber, 'kortet blev afvist');
    },

    /** The order that a customer who comes back has paid, found by the transaction or by the payment itself. */
    paidOrder(tenantId: number, { transaction, id }: { transaction?: string; id?: string }): { orderNumber: string } {
      const payment = payments
        .all()
        .find((one) => one.tenantId === tenantId && (transaction ? one.transaction === transaction : one.id === id));
      if (payment?.isTest && payment.state === 'paid') return { orderNumber: '' };
      const order = payment?.state === 'paid' && orders.find(tenantId, payment.orderExtId);
      // The client's page says so, and asks again.
      if (!order) throw new Refusal(402, 'PaymentNotConfirmed', 'There is no such payment');
      return order;
    },
  };
}
export type Payments = ReturnType<typeof createPayments>;
