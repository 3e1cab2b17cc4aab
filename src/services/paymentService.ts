import { httpClient } from './httpClient';
import { asAdmin, body } from './request';

export interface PaidOrder {
  orderNumber: string;
}

export const paymentService = Object.freeze({
  initPayment: (amount: number, urlAccept: string, urlCancel: string): Promise<{ redirectUrl: string }> =>
    body(httpClient.post('/payments/init', { amount, urlAccept, urlCancel }, { headers: asAdmin() })),

  /** The server spells this one parameter `tnxId`. */
  getOrderNumberByPayment: (txnId: string): Promise<PaidOrder> =>
    body(httpClient.get('/payments/get', { params: { tnxId: txnId } })),

  /** May be repeated: one that nobody answers is asked anew soon. */
  savePayment: (data: Record<string, unknown>, method: 'get' | 'post' = 'get'): Promise<PaidOrder> =>
    body(
      method === 'post'
        ? httpClient.post('/payments/save', { ...data }, { timeout: 20_000 })
        : httpClient.get('/payments/save', { params: data, timeout: 20_000 }),
    ),

  capturePayment: (txnId: string, amount?: number): Promise<unknown> =>
    body(httpClient.post('/payments/capture', { txnId, amount }, { headers: asAdmin() })),

  /** `refundSecretCode` is what the operator typed; the server compares it. */
  refundPayment: ({
    txnId,
    amountCents,
    refundSecretCode,
  }: {
    txnId: string;
    amountCents: number;
    refundSecretCode: string;
  }): Promise<unknown> =>
    body(
      httpClient.post('/payment-api/refund', { txnId, amountCents }, { headers: { ...asAdmin(), refundSecretCode } }),
    ),
});
