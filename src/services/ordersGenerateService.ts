/*
 * Posts the given payload as staff to have orders generated, and returns the answer's body.
 */
import { httpClient } from './httpClient';
import { asAdmin, body } from './request';

export const ordersGenerateService = Object.freeze({
  generateOrders: <T = unknown>(payload: object): Promise<T> =>
    body(httpClient.post<T>('/orders-generate', payload, { headers: asAdmin() })),
});
