/*
 * Checks where the customer ends up, and whether the order stays open, when the server is asked
 * about an order whose payment never led back. Each test gives the server's answer, keeps a sent
 * order in the store, mounts an empty screen and then runs `endPaidOrder`. The clock is set
 * because an order's age decides whether it is asked about.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { refused } from '@/services/fakeServer';
import { openStore, sentOrder } from '@/store/testStore';
import { showScreen } from '../pages/testScreen';
import { endPaidOrder } from './endPaidOrder';

vi.hoisted(() => Object.assign(window, { TENANT_ID: 6, CHANNEL_ALIAS: 'browser' }));
beforeEach(() => {
  localStorage.clear();
  vi.spyOn(console, 'log').mockImplementation(() => undefined);
  vi.setSystemTime(new Date('2027-03-08T10:00:00+01:00'));
});

const now = '2027-03-08T09:00:00Z';
// After the name come the server's answer, the time of sending, the address before and after, and
// whether the order stays open. Last week's order is neither for today, nor sent within 24 hours,
// nor in the basket, so it is skipped and stays open.
it.each([
  ['paid', { paidAt: now }, now, '/', '/payment/zero?orderNumber=A1', true],
  ['paid, while they read a letter’s page', { paidAt: now }, now, '/order-messages/2', '/order-messages/2', true],
  ['not paid', {}, now, '/', '/', true],
  ['unknown to the server', refused(404), now, '/', '/', false],
  ['for last week', { paidAt: now }, '2027-03-01T09:00:00Z', '/', '/', true],
])(
  'looks after an order whose customer never came back from its payment: %s',
  async (_, answer, sentAt, at, to, isKept) => {
    const { store } = await openStore({ 'GET /api/orders/1': answer });
    store.commit('KEEP_SENT_ORDER', sentOrder({ sentAt, pickupDate: sentAt.slice(0, 10) }));
    const routes = { '/payment/:action': 'payment', '/order-messages/:id': 'orderMessages' };
    const { address } = await showScreen({ render: () => null }, store, { at, routes });
    await endPaidOrder(store);
    expect([address(), store.getters.openOrders.length === 1]).toEqual([to, isKept]);
  },
);

// Five weeks old, the order is asked about only because the basket carries its id.
it('closes without a word what was paid long ago and still lies in the basket', async () => {
  const { store } = await openStore({ 'GET /api/orders/1': { paidAt: now } });
  const order = sentOrder({ sentAt: '2027-02-01T09:00:00Z', pickupDate: '2027-02-01' });
  store.commit('ADD_TO_CART', { productSelection: order.productSelections });
  store.commit('KEEP_SENT_ORDER', order);
  store.commit('SET_CART_ORDER_ID', order.extId);
  const { address } = await showScreen({ render: () => null }, store, { at: '/', routes: {} });
  await endPaidOrder(store);
  expect([address(), store.getters.selections, store.getters.openOrders]).toEqual(['/', [], []]);
});
