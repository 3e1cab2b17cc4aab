/*
 * Sends requests through the real order service to a fake server and checks which failures leave
 * open whether an order has arrived.
 */
import { expect, it } from 'vitest';
import { fakeServer, refused } from '@/services/fakeServer';
import { orderService } from '@/services/orderService';
import { isUnanswered } from './useSendingOrder';

const order = { pickupDate: '2027-01-13', pickupTime: '12:00', productSelections: [] };

it.each([
  ['is lost on the way', () => Promise.reject(new TypeError('Failed to fetch')), true],
  ['can’t be read', () => new Response('<html>'), true],
  ['is a gateway’s, which waited in vain', () => refused(504), true],
  ['says that the server failed', () => refused(500), false],
  ['is a refusal', () => refused(400, { errorCode: 'OrderEmptyError' }), false],
])('an order may have arrived when its answer %s: %s', async (_what, answer, mayHaveArrived) => {
  fakeServer({ 'POST /api/orders': answer });
  // Turns the rejection into a value; an unexpected success would land here too, and would count
  // as answered.
  const failure: unknown = await orderService.sendOrder(order).catch((reason: unknown) => reason);
  expect(isUnanswered(failure)).toBe(mayHaveArrived);
});

// The connection is lost as in the first case above, but a GET sends no order, so the method alone
// decides.
it('nothing can have arrived of what was only read', async () => {
  fakeServer({ 'GET /api/orders/7': () => Promise.reject(new TypeError('Failed to fetch')) });
  const failure: unknown = await orderService.findOne('7').catch((reason: unknown) => reason);
  expect(isUnanswered(failure)).toBe(false);
});
