/*
 * Reads an order's messages, adds new ones and marks them as read, all under one root path. The
 * order's id travels as the token parameter in each call, and callers get the whole response.
 */
import type { OrderMessage } from '@/domain/records/order';
import type { HttpResponse } from './http';
import { httpClient } from './httpClient';
import { asAdmin, path } from './request';

type Answer<T = unknown> = Promise<HttpResponse<T>>;

const root = '/order-correspondence';

/** An order's messages. The order is addressed by its unguessable external id. */
export const orderCorrespondenceService = Object.freeze({
  /** Support reads those of other brands' orders, too. */
  findAllByOrder: (token: string): Answer<OrderMessage[]> =>
    httpClient.get(root, { params: { token }, headers: asAdmin() }),

  // Goes out without admin headers, unlike the other three calls, so the token is all that this
  // request itself names the order by.
  createNewMessageCustomer: (sent: { orderId: string; message: string; userConsent?: boolean }): Answer =>
    httpClient.post(
      root,
      { message: sent.message, sentBy: 'customer', userConsent: sent.userConsent },
      { params: { token: sent.orderId } },
    ),
  createNewMessageManager: ({ orderId, message }: { orderId: string; message: string }): Answer =>
    httpClient.post(root, { message, sentBy: 'manager' }, { params: { token: orderId }, headers: asAdmin() }),

  // The id is sent twice, in the path and as the token.
  setOrderMessageAsRead: ({ orderId }: { orderId: string }): Answer =>
    httpClient.patch(
      root + path`/${orderId}`,
      { action: 'setMessageAsRead' },
      { params: { token: orderId }, headers: asAdmin() },
    ),
});
