/** The cards that orders were paid with, and the retail group's till, which is told of every payment. */
import type { NorvaneOrderRecord, NorvaneOrderType } from '@/domain/records/controlPanel';
import type { PaymentState } from '@/domain/records/order';
import { tenantIds } from '@/config/tenants/tenantIds';
import type { Context } from '../context';
import type { StoredOrder } from '../data';
import { Refusal, friendlyRefusal } from '../refusal';
import type { Storage } from '../storage';
import { without } from '../without';

/** What a customer's card was charged. */
export interface Capture {
  /** The order's: each is paid once. */
  id: number;
  tenantId: number;
  /** The payment provider's. */
  transaction: string;
  amountCents: number;
  refundedCents: number;
  createdAt: string;
  refundedAt?: string;
}

export type Registration = Omit<NorvaneOrderRecord, 'norvaneOrderNo' | 'orderNumberCounter'> & {
  norvaneOrderNo?: string;
  orderNumberCounter?: number;
  /** The order that was paid. */
  orderId?: number;
  /** What the till answers, some seconds after it was asked. */
  answer?: Pick<NorvaneOrderRecord, 'insertSuccessful' | 'apiResponse'>;
};

/** One brand sells custom orders through the till alone. */
export const customTenant = 4;
export const allTenants = [...tenantIds, customTenant];

/** An order of whatever brand. */
export const findAnywhere = (storage: Storage, extId: string): StoredOrder | undefined =>
  allTenants.flatMap((tenantId) => storage.records('orders', tenantId).all()).find((order) => order.extId === extId);

/** What takes a registration back, and what it takes back. */
const reverses: Partial<Record<NorvaneOrderType, NorvaneOrderType>> = { refund: 'deposit', finalRefund: 'final' };

/** What the retail group knows a payment by. */
export const referenceOf = ({ tenantId, id }: Pick<StoredOrder, 'tenantId' | 'id'>): string =>
  `7${String(tenantId).padStart(3, '0')}${String(id).padStart(6, '0')}`;

/** Whether an order is paid: what its card was charged and not paid back, against what it costs now. */
export function paymentStatusOf(storage: Storage, order: StoredOrder): PaymentState | undefined {
  const capture = storage.records('captures', order.tenantId).get(order.id);
  // What was free is paid without a card.
  if (!capture && !order.paidAt) return order.aggregatePaymentStatus;
  const { amountCents = 0, refundedCents = 0 } = capture ?? {};
  const paidCents = amountCents - refundedCents;
  if (paidCents === order.totalAmountCents) return 'paid';
  if (!refundedCents) return 'paidOtherPrice';
  return paidCents ? 'partlyRefunded' : 'refunded';
}

export function createTill({ storage, settings }: Context) {
  const capturesOf = (tenantId: number) => storage.records('captures', tenantId);
  const registrationsOf = (tenantId: number) => storage.records('norvaneOrders', tenantId);

  /** A registration as far as the till has answered it by now. */
  function read({ answer, ...registration }: Registration): Omit<Registration, 'answer'> {
    const { id, tenantId, createdAt } = registration;
    const isAnswered = Date.parse(createdAt) + settings.pointOfSaleDelay <= Date.now();
    const norvaneOrderNo = String(88_000_000 + 10_000 * Number(tenantId) + id);
    return { norvaneOrderNo, orderNumberCounter: id, ...registration, ...(isAnswered && answer) };
  }

  function send(registration: Partial<Registration>, isLost = settings.registrationFails): void {
    const tenantId = Number(registration.tenantId);
    registrationsOf(tenantId).create(
      {
        insertSuccessful: null,
        apiResponse: null,
        answer: isLost
          ? { insertSuccessful: false, apiResponse: { error: 'Timeout' } }
          : { insertSuccessful: true, apiResponse: { status: 'registered' } },
        ...registration,
      },
      'number',
    );
  }

  function registerPayment(
    type: NorvaneOrderType,
    capture: Capture,
    { isLost, at }: { isLost?: boolean; at?: string } = {},
  ) {
    const { id, tenantId, amountCents } = capture;
    const norvanePaymentExternalId = referenceOf(capture);
    send(
      {
        type,
        tenantId,
        orderId: id,
        paymentCaptureId: /final/.test(type) ? null : id,
        norvanePaymentExternalId,
        apiRequest: { type, amountCents, reference: norvanePaymentExternalId },
        snapshot: { amountCents },
        ...(at && { createdAt: at }),
      },
      isLost,
    );
  }

  return {
    read,

    /** The card was charged: the till gets the deposit and the sale. */
    capture(
      { tenantId, id, totalAmountCents: amountCents }: StoredOrder,
      transaction: string,
      { at = new Date().toISOString(), isLost }: { at?: string; isLost?: boolean } = {},
    ): void {
      if (capturesOf(tenantId).get(id)) return;
      const capture = { id, tenantId, transaction, amountCents, refundedCents: 0, createdAt: at };
      capturesOf(tenantId).put(capture);
      registerPayment('deposit', capture, { at });
      registerPayment('final', capture, { at, isLost });
    },

    /** Registers a payment by hand. What stands at the till already is not registered twice. */
    register(type: NorvaneOrderType, tenantId: number, paymentId: number): void {
      const capture = allTenants.includes(tenantId) ? capturesOf(tenantId).get(paymentId) : undefined;
      if (!capture)
        throw friendlyRefusal(404, 'Der er ikke trukket penge for ordren.', 'No money was taken for the order.');
      const standing = registrationsOf(tenantId)
        .all()
        .map(read)
        .filter(({ orderId, insertSuccessful }) => orderId === paymentId && insertSuccessful !== false);
      const count = (counted: NorvaneOrderType) => standing.filter((one) => one.type === counted).length;
      const taken = reverses[type];
      const back = Object.entries(reverses).find(([, registered]) => registered === type)?.[0] as NorvaneOrderType;
      if (taken && count(taken) <= count(type)) {
        throw friendlyRefusal(
          409,
          'Der er ingen registrering i kassen at føre tilbage.',
          'The till has no registration to reverse.',
        );
      }
      if (!taken && count(type) > count(back))
        throw friendlyRefusal(
          409,
          'Betalingen er allerede registreret i kassen.',
          'The payment is registered at the till already.',
        );
      registerPayment(type, capture);
    },

    /** Sends a custom order to the till once more, or takes it out of the sales. */
    repeat(action: unknown, tenantId: number, registrationId: number): void {
      const known = allTenants.includes(tenantId) ? registrationsOf(tenantId).get(registrationId) : undefined;
      if (known?.type !== 'customOrder') throw new Refusal(404, 'NotFound', 'There is no such custom order');
      const again = without(known, 'id', 'createdAt', 'insertSuccessful', 'apiResponse', 'answer');
      if (action === 'duplicate') return send(again);
      if (action !== 'refundFromSales') throw new Refusal(400, 'InvalidAction', 'No such action');
      const isReverted = registrationsOf(tenantId)
        .all()
        .map(read)
        .some(({ type, snapshot, insertSuccessful }) => {
          const { reverted } = snapshot as { reverted?: number };
          return type === 'refund' && reverted === registrationId && insertSuccessful !== false;
        });
      if (isReverted)
        throw friendlyRefusal(
          409,
          'Registreringen er allerede ført tilbage.',
          'The registration has been reversed already.',
        );
      send({ ...again, type: 'refund', snapshot: { reverted: registrationId } });
    },

    /** Pays a customer back, never more than is left of what the card was charged. */
    refund(transaction: string, amountCents: number): void {
      const capture = allTenants
        .flatMap((tenantId) => capturesOf(tenantId).all())
        .find((one) => transaction && one.transaction === transaction);
      if (!capture)
        throw friendlyRefusal(404, 'Der er ikke trukket penge for ordren.', 'No money was taken for the order.');
      if (!Number.isInteger(amountCents) || amountCents <= 0) {
        throw new Refusal(400, 'InvalidDataError', 'amountCents must be a whole amount above 0');
      }
      if (capture.refundedCents + amountCents > capture.amountCents) {
        throw friendlyRefusal(
          409,
          'Kunden har allerede fået pengene tilbage.',
          'The customer has been paid back already.',
        );
      }
      const { id, tenantId } = capture;
      storage.together(() => {
        capturesOf(tenantId).patch(id, {
          refundedCents: capture.refundedCents + amountCents,
          refundedAt: new Date().toISOString(),
        });
        const orders = storage.records('orders', tenantId);
        const order = orders.get(id);
        // The shop must not hand the food over as paid.
        if (order) orders.patch(id, { aggregatePaymentStatus: paymentStatusOf(storage, order) });
      });
    },
  };
}
export type Till = ReturnType<typeof createTill>;
