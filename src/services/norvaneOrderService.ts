/*
 * Asks the server to make norvane orders and looks up those whose insertion is not confirmed. The
 * calls that name an order type or an action go through post, which adds the admin headers and
 * hands back the answer's body alone; the two finders share one filter and one request. Nothing is
 * kept between calls.
 */
import type { NorvaneOrderRecord } from '@/domain/records/controlPanel';
import { Formats, TimeBox } from '@/domain/time/timeBox';
import { httpClient } from './httpClient';
import { asAdmin, body, everything } from './request';
import type { Page } from './ruleRecords';

interface OfCapture {
  tenantId: number;
  paymentCaptureId: number;
}
interface OfPayment {
  tenantId: number;
  paymentId: string | number;
}
/**
 * Names a norvane order that already exists, where the other two shapes start from a payment or
 * its capture.
 */
interface OfRegistration {
  tenantId: number | string;
  norvaneOrderId: number;
}

const post = (data: object): Promise<unknown> =>
  body(httpClient.post('/norvane-api/order', data, { headers: { ...asAdmin(), AuthorizationType: 'tamsel' } }));

/** The server's query syntax writes "NULL" for no value. */
const unconfirmed = { '$or[0][insertSuccessful]': 'false', '$or[1][insertSuccessful]': 'NULL', ...everything };

/**
 * Adds no filter of its own: a caller has to pass unconfirmed in, or confirmed ones would be asked
 * for as well.
 */
const findUnconfirmed = (params: Record<string, unknown>): Promise<Page<NorvaneOrderRecord>> =>
  body(httpClient.get('/norvane-orders', { params, headers: asAdmin() }));

export const norvaneOrderService = Object.freeze({
  createDepositNorvaneOrder: ({ tenantId, paymentCaptureId }: OfCapture) =>
    post({ norvaneOrderType: 'deposit', tenantId, paymentCaptureId }),
  createRefundNorvaneOrder: ({ tenantId, paymentCaptureId }: OfCapture) =>
    post({ norvaneOrderType: 'refund', tenantId, paymentCaptureId }),
  // The final pair is addressed by paymentId, the deposit and refund pair by paymentCaptureId.
  createFinalNorvaneOrder: ({ tenantId, paymentId }: OfPayment) =>
    post({ norvaneOrderType: 'final', tenantId, paymentId }),
  createFinalRefundNorvaneOrder: ({ tenantId, paymentId }: OfPayment) =>
    post({ norvaneOrderType: 'finalRefund', tenantId, paymentId }),

  /** As they come, to try the back end. */
  insertNorvaneOrder: (values: Record<string, string>): Promise<unknown> =>
    body(httpClient.post('/norvane-orders', values, { headers: asAdmin() })),

  createDuplicateCustomNorvaneOrder: ({ tenantId, norvaneOrderId }: OfRegistration) =>
    post({ tenantId, norvaneOrderId, action: 'duplicate' }),
  insertRefundCustomOrderFromSales: ({ tenantId, norvaneOrderId }: OfRegistration) =>
    post({ tenantId, norvaneOrderId, action: 'refundFromSales' }),

  // Sets no age limit, so one made a moment ago counts too if its insertSuccessful is false or
  // NULL.
  findAllOverdueNorvaneOrders: () => findUnconfirmed(unconfirmed),
  // The limit is inclusive and goes out to the second, without milliseconds.
  findUnconfirmedNorvaneOrders: ({ olderThan }: { olderThan: Date }) =>
    findUnconfirmed({
      'createdAt[$lte]': TimeBox.fromJsObject(olderThan).format(Formats.YYYY_MM_DD__HH_mm_ss).exec(),
      ...unconfirmed,
    }),
});
