import { config } from '@vue/test-utils';
import { beforeEach, expect, it, vi } from 'vitest';
import { refused } from '@/services/fakeServer';
import type { Store } from '@/store/core';
import { choose, openStore, shopRecord, startupData } from '@/store/testStore';
import { showScreen } from '../../shared/pages/testScreen';
import Payment from './Payment-gt2.vue';

vi.hoisted(() => Object.assign(window, { TENANT_ID: 6, CHANNEL_ALIAS: 'browser' }));

const failures = vi.fn();
config.global.config = { errorHandler: failures };
beforeEach(() => {
  localStorage.clear();
  vi.clearAllMocks();
  vi.spyOn(console, 'log').mockImplementation(() => undefined);
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
});

const saved = { 'GET /api/payments/save': { orderNumber: 'A1' }, 'POST /api/payments/save': { orderNumber: 'A1' } };

async function openBasket(answers: object = saved) {
  const data = startupData();
  const { products } = data.productCatalogData;
  products.push({ ...products[1]!, id: 'gift', name: 'Gave', options: { isPrize: { fromPunchCard: true } } });
  const opened = await openStore(answers as Record<string, unknown>, data);
  const { commit } = opened.store;
  commit('ADD_TO_CART', { productSelection: [choose('burger', 2), choose('gift')] });
  commit('SET_CART_ORDER_ID', '1');
  commit('CART_SET_PICKUP_DATA', { pickupDate: '2027-01-08', pickupTime: '12:20' });
  commit('SET_GLOBAL_SELECTED_SHOP', shopRecord('Odense', { shopPhone: '70112233' }));
  return opened;
}

async function visit(store: Store, at: string) {
  const routes = { '/payment/:action': 'payment' };
  const { address, router } = await showScreen(Payment, store, { at, routes });
  return { address: address(), router };
}

it('makes the paid order the one that is awaited', async () => {
  const { store, sent } = await openBasket();
  const { address } = await visit(store, '/payment/accept?txnid=7&x=1');
  expect([address, sent[0]?.query]).toEqual(['/pending-order', { txnid: '7', x: '1' }]);
  expect(store.getters.pendingOrder).toEqual({
    orderNumber: 'A1',
    pickupDate: '2027-01-08',
    pickupTime: '12:20',
    shopName: 'Grillen Odense',
    shopAddress: expect.stringMatching(/Havnegade 1,\s+5000\s+Odense/),
    shopPhone: '70112233',
    shopCountryCode: 'DK',
    shopTimeZone: 'Europe/Copenhagen',
    discount: null,
    receiptLines: [
      { type: 'product', name: 'burger', quantity: 2, totalPrice: 130, giftLabel: '' },
      { type: 'product', name: 'Gave', quantity: 1, totalPrice: 20, giftLabel: 'gratis' },
    ],
  });
  expect(store.getters).toMatchObject({
    selections: [],
    cartOrderId: null,
    globalSelectedShop: null,
    purchaseCounter: 1,
  });
});

it('records nothing twice when the page is loaded again', async () => {
  const { store, sent } = await openBasket();
  await visit(store, '/payment/accept?txnid=7');
  const { pendingOrder } = store.getters;
  const { address } = await visit(store, '/payment/accept?txnid=7');
  expect([address, sent.length]).toEqual(['/pending-order', 1]);
  expect(store.getters).toMatchObject({ pendingOrder, lastOrderPrice: 150 });
});

it('hands over what the checkout inside our own page tells', async () => {
  const { store, sent } = await openBasket();
  await visit(store, '/payment/accept?paymentid=P&orderId=E&authorization=A&txnid=7');
  expect(sent[0]).toMatchObject({
    line: 'POST /api/payments/save',
    body: { data: { order: { reference: 'E' }, paymentId: 'P', authorization: 'A' } },
  });
});

it('needs no payment for an order that costs nothing, and starts the next order afresh', async () => {
  const { store, sent } = await openBasket();
  store.commit('SET_CART_ORDER_TAGS', ['(FirstMeal, true)']);
  expect((await visit(store, '/payment/zero?orderNumber=1234')).address).toBe('/pending-order');
  expect(store.getters).toMatchObject({ cartOrderId: null, cartOrderTags: [], lastOrderNumber: '1234' });
  expect(sent).toEqual([]);
});

it.each([
  ['is cancelled', '/payment/cancel', '/checkout'],
  ['fails', '/payment/accept?txnid=7', '/payment/accept?txnid=7'],
  ['is none', '/payment/accept', '/payment/accept'],
])('keeps the basket when the payment %s', async (_title, at, to) => {
  const { store } = await openBasket({ 'GET /api/payments/save': () => refused(402) });
  expect((await visit(store, at)).address).toBe(to);
  expect(store.getters).toMatchObject({ cartProductsCount: 3, cartOrderId: '1', hasPendingOrder: false });
  expect(store.getters.globalSelectedShop?.id).toBe('Odense');
});

it('keeps the next basket when an earlier order’s page is opened again', async () => {
  const { store } = await openBasket();
  await visit(store, '/payment/accept?txnid=7');
  store.commit('SET_PENDING_ORDER', null);
  store.commit('ADD_TO_CART', { productSelection: choose('cola') });
  expect((await visit(store, '/payment/accept?txnid=7')).address).toBe('/');
  expect(store.getters).toMatchObject({ cartProductsCount: 1, hasPendingOrder: false });
});
