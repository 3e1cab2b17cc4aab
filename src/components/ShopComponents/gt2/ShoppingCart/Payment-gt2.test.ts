/*
 * Follows a customer of tenant 6 who comes back from paying, at the addresses for accepted,
 * cancelled and unnecessary payments. sendBasket leaves a store whose order has been sent but not
 * settled, and visit then opens the payment page at one of these addresses. A confirmed payment
 * has to turn that order into the awaited one and empty its basket; anything else has to leave the
 * basket alone. Some tests replace the timers, because the page asks the server again after a
 * while.
 */
import { flushPromises } from '@vue/test-utils';
import { beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { refused } from '@/services/fakeServer';
import type { Store } from '@/store/core';
import { choose, openStore, sentOrder, shopRecord, startupData } from '@/store/testStore';
import { showScreen } from '../../shared/pages/testScreen';
import Payment from './Payment-gt2.vue';

vi.hoisted(() => Object.assign(window, { TENANT_ID: 6, CHANNEL_ALIAS: 'browser' }));

beforeEach(() => {
  localStorage.clear();
  vi.clearAllMocks();
  vi.spyOn(console, 'log').mockImplementation(() => undefined);
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
});

/**
 * Both ways to confirm a payment answer with A1, the number of the order that sendBasket sends.
 */
const saved = { 'GET /api/payments/save': { orderNumber: 'A1' }, 'POST /api/payments/save': { orderNumber: 'A1' } };
const hosted = { urlAccept: '/payment/accept', urlCancel: '/payment/cancel' };

/** A basket that was sent, with what the server answered to that. */
async function sendBasket(answers: object = saved, payment: object = { redirectUrl: '/pay' }) {
  const data = startupData();
  const { products } = data.productCatalogData;
  // A copy of the second product that counts as a prize, which the receipt marks as 'gratis'.
  products.push({ ...products[1]!, id: 'gift', name: 'Gave', options: { isPrize: { fromPunchCard: true } } });
  const order = { extId: '1', orderNumber: 'A1', payment };
  // The answers of a test come last, so they can also replace the one to the order itself.
  const opened = await openStore({ 'POST /api/orders': order, ...answers }, data);
  const { commit, dispatch } = opened.store;
  commit('ADD_TO_CART', { productSelection: [choose('burger', 2), choose('gift')] });
  commit('CART_SET_PICKUP_DATA', { pickupDate: '2027-01-08', pickupTime: '12:20' });
  commit('SET_GLOBAL_SELECTED_SHOP', shopRecord('Odense', { shopPhone: '70112233' }));
  // Sends the order, so the products, the pickup time and the shop have to be in the store by now.
  await dispatch('CART_INITIALIZE_PAYMENT', hosted);
  // Forgets the requests that sending took, so that sent[0] is the first one of the payment page.
  // The array is emptied in place because the store's fake server goes on writing to this one.
  opened.sent.length = 0;
  return opened;
}

async function visit(store: Store, at: string) {
  const routes = { '/payment/:action': 'payment' };
  const screen = await showScreen(Payment, store, { at, routes });
  // The address is the text of where the visit ended, and takes the place of the function of that
  // name. A test that follows later moves has to ask the router.
  return { ...screen, address: screen.address() };
}

it('makes the paid order the one that is awaited', async () => {
  const { store, sent } = await sendBasket();
  const { address } = await visit(store, '/payment/accept?txnid=7&x=1');
  // What the payment window added to the address is passed on to the server unchanged, as text.
  expect([address, sent[0]?.query]).toEqual(['/pending-order', { txnid: '7', x: '1' }]);
  // Two burgers at 130 and 'Gave' at 20 make the price of 150.
  expect(store.getters.pendingOrder).toMatchObject({
    orderNumber: 'A1',
    pickupDate: '2027-01-08',
    pickupTime: '12:20',
    price: 150,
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

it('shows the order that was paid, though the basket has become another', async () => {
  const { store } = await sendBasket();
  // The sent products are gone from the basket, so the price of 150 can only come from the order
  // as it was kept when it was sent. Cola has to stay, as it was never part of that order.
  store.commit('PURGE_CART');
  store.commit('ADD_TO_CART', { productSelection: choose('cola') });
  expect((await visit(store, '/payment/accept?txnid=7')).address).toBe('/pending-order');
  expect(store.getters).toMatchObject({
    pendingOrder: { orderNumber: 'A1', price: 150 },
    selections: [{ productId: 'cola' }],
  });
});

it('hands over what the checkout inside our own page tells', async () => {
  const { store, sent } = await sendBasket();
  // A txnid alone leads to a GET. With a paymentid beside it the page sends a POST instead, in
  // which orderId becomes the reference of the order.
  await visit(store, '/payment/accept?paymentid=P&orderId=E&authorization=A&txnid=7');
  expect(sent[0]).toMatchObject({
    line: 'POST /api/payments/save',
    body: { data: { order: { reference: 'E' }, paymentId: 'P', authorization: 'A' } },
  });
});

it('needs no payment for an order that costs nothing', async () => {
  // No answer for saving a payment is given here, and none may be asked for.
  const { store, sent } = await sendBasket({}, { paymentType: 'zeroPayment' });
  expect((await visit(store, '/payment/zero?orderNumber=A1')).address).toBe('/pending-order');
  expect(store.getters).toMatchObject({ cartOrderId: null, cartOrderTags: [], lastOrderNumber: 'A1' });
  expect(sent).toEqual([]);
});

// The address for an unnecessary payment is not enough by itself: here the server had asked for
// payment, so the order stays open. In the last case the server confirms A0, while the order in
// the basket is A1.
it.each([
  ['was cancelled', '/payment/cancel', '/checkout'],
  ['is none', '/payment/accept', '/'],
  ['is said to be unnecessary', '/payment/zero?orderNumber=A1', '/'],
  ['was for an order that is closed', '/payment/accept?txnid=old', '/'],
])('keeps the basket when the payment %s', async (_title, at, to) => {
  const { store } = await sendBasket({ 'GET /api/payments/save': { orderNumber: 'A0' } });
  expect((await visit(store, at)).address).toBe(to);
  expect(store.getters).toMatchObject({ cartProductsCount: 3, cartOrderId: '1', hasPendingOrder: false });
  expect(store.getters.globalSelectedShop?.id).toBe('Odense');
});

// The last two values are the addresses expected after 5 and after 10 seconds. An answer that
// takes 10 seconds finds the customer back at the checkout first, and moves them on at the second
// step.
it.each([
  ['at once', 0, '/pending-order', '/pending-order'],
  ['late', 10_000, '/checkout', '/payment/zero?orderNumber=A1'],
])('thanks whoever pays in another window and then cancels, when the server tells %s', async (_when, delay, ...way) => {
  const paid = { paidAt: '2027-01-08T11:10:00Z', pickupDate: '2027-01-08', pickupTime: '12:20' };
  const { store } = await sendBasket({
    'GET /api/orders/1': () => new Promise((resolve) => setTimeout(resolve, delay, paid)),
  });
  // Replaced before the visit, so that the page's waiting and the delay of the answer run on the
  // same clock.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  // Brings the real timers back even when an expectation fails, since the next tests need them.
  onTestFinished(() => void vi.useRealTimers());
  const { router } = await visit(store, '/payment/cancel');
  for (const address of way) {
    await vi.advanceTimersByTimeAsync(5000);
    await flushPromises();
    expect(router.currentRoute.value.fullPath).toBe(address);
  }
});

it('leads back to the order that is awaited when its payment page is opened again', async () => {
  const { store } = await sendBasket();
  await visit(store, '/payment/accept?txnid=7');
  const { pendingOrder } = store.getters;
  // The same payment is opened a second time, and the counter has to stay at 1: the order must not
  // count as another purchase.
  expect((await visit(store, '/payment/accept?txnid=7')).address).toBe('/pending-order');
  expect(store.getters).toMatchObject({ pendingOrder, purchaseCounter: 1 });
});

it('asks again, by itself and on a press, until the payment is confirmed', async () => {
  // Each request takes the next answer: a refusal, one without an order number, another refusal,
  // and at last the confirmation. A fifth request would find none and throw.
  const answers = [() => refused(502), () => ({}), () => refused(402), () => ({ orderNumber: 'A1' })];
  const { store, sent } = await sendBasket({ 'GET /api/payments/save': () => answers.shift()!() });
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const { page, press, address } = await visit(store, '/payment/accept?txnid=7');
  expect(address).toContain('/payment/accept');
  expect(page.text()).toContain('Vi bekræfter din betaling');
  // Two burgers and the gift are still there, for the basket may only go once the payment is
  // confirmed.
  expect(store.getters.cartProductsCount).toBe(3);
  await vi.advanceTimersByTimeAsync(3000);
  await press('Prøv igen nu');
  // One request came with the visit, one by itself within three seconds, and one from the press.
  expect(sent.filter(({ line }) => line === 'GET /api/payments/save')).toHaveLength(3);
  // Long enough for the page to ask once more by itself, which brings the confirmation.
  await vi.advanceTimersByTimeAsync(60_000);
  await flushPromises();
  vi.useRealTimers();
  expect(store.getters.pendingOrder).toMatchObject({ orderNumber: 'A1' });
});

it('tells whoever pays a second time that the order was paid before', async () => {
  const { store } = await sendBasket();
  // The sent order as the store keeps it, now marked as one that was already paid.
  const paid = { ...store.getters.openOrders[0]!, settled: 'paidBefore' as const };
  store.commit('KEEP_SENT_ORDER', sentOrder(paid));
  // Makes the basket differ from the paid order, so the message has to say that something is still
  // in it.
  store.commit('ADD_TO_CART', { productSelection: choose('cola') });
  await visit(store, '/payment/zero?orderNumber=A1');
  await vi.waitFor(() => expect(store.getters.globalErrorMessage).toMatch(/allerede betalt.*ligger der stadig/));
});
