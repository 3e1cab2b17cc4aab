/** Developers drive the payment provider and the till by hand; production has no such routes. */
import type { FastifyInstance, FastifyRequest } from 'fastify';
import { toOere } from '@/domain/money/amounts';
import { staffOf } from '../caller';
import type { Context } from '../context';
import { originOf } from '../http';
import type { Orders } from '../orders/orders';
import type { Payments } from '../orders/payments';
import type { Till } from '../orders/till';
import { Refusal, found, friendlyRefusal } from '../refusal';

/**
 * Shared by two routes: `/payments/init` reads the amount and the two addresses,
 * `/payments/capture` the transaction and the amount. Amounts arrive in kroner and are turned into
 * øre by `amountOf`.
 */
interface Amounts {
  amount?: number;
  urlAccept?: string;
  urlCancel?: string;
  txnId?: string;
}

export function servePaymentTests(
  api: FastifyInstance,
  { storage, settings }: Context,
  orders: Orders,
  payments: Payments,
  till: Till,
): void {
  // Each route here goes through this before it touches payments or records. The sign-in is
  // checked first, then the environment, at the time of the request: where its name starts with
  // “p”, the routes answer 403.
  const developerOf = (request: FastifyRequest) => {
    const { tenantId } = staffOf(request);
    if (settings.environment.startsWith('p')) throw new Refusal(403, 'NotInProduction', 'Not in production');
    return tenantId;
  };
  /** In øre; nothing where none is named. */
  const amountOf = (amount: unknown): number | undefined => {
    if (amount === undefined) return undefined;
    // Text such as "12" is refused too, and so are null and 0.
    if (typeof amount !== 'number' || !(amount > 0)) {
      throw new Refusal(400, 'InvalidDataError', 'amount must be a number above 0');
    }
    return toOere(amount);
  };

  api.post<{ Body: Amounts }>('/payments/init', (request) => {
    const tenantId = developerOf(request);
    // With 0 as the default, a missing amount ends in the 400 of `amountOf` and not in undefined,
    // which is why the `!` below holds.
    const { amount = 0, urlAccept, urlCancel } = request.body;
    return payments.requestTest({ tenantId, amountCents: amountOf(amount)!, urlAccept, urlCancel }, originOf(request));
  });

  api.post<{ Body: Amounts }>('/payments/capture', (request) => {
    const { txnId = '', amount } = request.body;
    // Here the amount may be missing, and undefined is passed on. `developerOf` stands before
    // `amountOf` in the arguments, so a stranger is turned away before the amount is judged.
    payments.captureTest(developerOf(request), txnId, amountOf(amount));
    return {};
  });

  api.patch<{ Params: { extId: string } }>('/order-refund/:extId', (request) => {
    const tenantId = developerOf(request);
    const { id } = found(orders.find(tenantId, request.params.extId));
    const capture = storage.records('captures', tenantId).get(id);
    if (!capture)
      throw friendlyRefusal(404, 'Der er ikke trukket penge for ordren.', 'No money was taken for the order.');
    // Only what has not been returned yet goes back: of 5000 captured and 2000 refunded, 3000 is
    // left. At 0 there is nothing to refund, and the request ends in 409.
    const left = capture.amountCents - capture.refundedCents;
    if (!left)
      throw friendlyRefusal(
        409,
        'Kunden har allerede fået pengene tilbage.',
        'The customer has been paid back already.',
      );
    till.refund(capture.transaction, left);
    return {};
  });

  api.post<{ Body: Record<string, string> }>('/norvane-orders', (request) => {
    const tenantId = developerOf(request);
    const { norvaneOrderNo, norvanePaymentExternalId = '' } = request.body;
    // The body is kept whole in `apiRequest`. An empty order number is left out altogether, while
    // the fields for a later outcome start as null.
    storage.records('norvaneOrders', tenantId).create(
      {
        type: 'deposit',
        ...(norvaneOrderNo && { norvaneOrderNo }),
        norvanePaymentExternalId,
        apiRequest: request.body,
        apiResponse: null,
        insertSuccessful: null,
        paymentCaptureId: null,
        snapshot: {},
      },
      'number',
    );
    return {};
  });
}
