/*
 * Runs `startPayment` from a filled basket to the place where the customer pays: a window of the
 * phone app, a checkout inside the page, or no payment at all. The server, the phone and the
 * provider's checkout are fakes that keep the handlers they are given, so a test can play the
 * provider's part by calling them. What counts is the router's address, the requests sent and the
 * calls that reached the fakes. Payments that stay open are started without waiting for them.
 */
import { flushPromises } from '@vue/test-utils';
import { beforeEach, expect, it, vi } from 'vitest';
import { createMemoryHistory, createRouter } from 'vue-router';
import type { InAppWindow, UniversalLinkPlugin } from '@/platform/phone';
import { fakePhone } from '@/platform/phone/fakePhone';
import { startNavigation } from '@/platform/navigation';
import { choose, openStore, shopRecord, startupData } from '@/store/testStore';
import { startPayment } from './startPayment';
// They load on demand; loaded ahead, a busy machine keeps no test waiting.
import '@/store/modules/cart/sending';
import './payHere';
import './payInAppWindow';

vi.hoisted(() => Object.assign(window, { TENANT_ID: 6, CHANNEL_ALIAS: 'mobileApp' }));
/**
 * Hoisted because `vi.mock` is moved above the imports, and its factory needs this function by
 * then.
 */
const leavePage = vi.hoisted(() => vi.fn<(address: string) => Promise<void>>(async () => undefined));
vi.mock('../pages/leavePage', () => ({ leavePage }));

beforeEach(() => {
  localStorage.clear();
  vi.clearAllMocks();
  vi.spyOn(console, 'log').mockImplementation(() => undefined);
});

/**
 * Opens a store with one burger in the basket and a shop chosen, and puts the router at the
 * checkout. The first product is marked as a punch card's gift before the store opens, which the
 * test of the reminders needs.
 */
async function openBasket(payment: object, toggles: object = {}) {
  const data = startupData({ featureToggles: { ...toggles } });
  data.productCatalogData.products[0]!.options = { isPrize: { fromPunchCard: true } };
  const { store, sent } = await openStore({ 'POST /api/orders': { extId: '1', orderNumber: 'A 1', payment } }, data);
  store.commit('ADD_TO_CART', { productSelection: choose('burger') });
  store.commit('SET_GLOBAL_SELECTED_SHOP', shopRecord('Odense'));
  // One route takes every path, so a test can read any address the code goes to without a real
  // screen behind it.
  const router = createRouter({
    history: createMemoryHistory(),
    routes: [{ path: '/:any(.*)*', component: {} }],
  });
  startNavigation(router);
  await router.push('/checkout?x=1');
  return { store, sent, address: () => router.currentRoute.value.fullPath };
}

/** A payment in the phone app, with the ways in which its window reports. */
async function payInApp() {
  const report: { [K in 'onLoadStart' | 'onCustomScheme']?: (address: string) => void } & { onExit?: () => void } = {};
  // Closing reports an exit, as `payInAppWindow` expects of a real window. So the tests also cover
  // that this exit does not end the payment before our own page is open.
  const close = vi.fn(() => report.onExit?.());
  const appWindow = {
    close,
    onLoadStart: (handler) => void (report.onLoadStart = handler),
    onCustomScheme: (handler) => void (report.onCustomScheme = handler),
    onExit: (handler) => void (report.onExit = handler),
  } satisfies InAppWindow;
  let followLink: Parameters<UniversalLinkPlugin['subscribe']>[1] = () => undefined;
  const subscribe = (_event: string, handler: typeof followLink) => void (followLink = handler);
  const phone = fakePhone({ openInApp: vi.fn(() => appWindow), universalLinks: { subscribe } });
  const basket = await openBasket({ redirectUrl: 'https://pay.example/1' });
  const done = vi.fn();
  // Not awaited: the promise completes only when the window is closed or the customer is back, and
  // `done` records that moment.
  void startPayment(basket.store, { appWindow: { followsLinks: true } }).then(done);
  await vi.waitFor(() => expect(phone.openInApp).toHaveBeenCalled());
  // The wrapper looks up `followLink` at each call, and so reaches the handler that the code has
  // subscribed, not the empty one from the start.
  return { ...basket, report, close, phone, done, followLink: (url: string) => followLink({ url }) };
}
const ours = (path: string) => location.origin + path;

it('keeps the button busy until the payment window is closed', async () => {
  const { done, report, address } = await payInApp();
  report.onLoadStart!('https://pay.example/2');
  await flushPromises();
  expect(done).not.toHaveBeenCalled();
  report.onExit!();
  await flushPromises();
  expect([done.mock.calls.length, address()]).toEqual([1, '/checkout?x=1']);
});

// The first address has a foreign host, the second merely begins with our origin, and the third
// has a path that merely begins with a return page. Origin and path must match as a whole. By
// link, the first wrong address already completes the payment, yet the right one that follows
// still closes the window and opens the page. The `%26` shows that the query arrives unchanged.
it.each(['window', 'link'])('comes back by the %s to our own payment page, and to no other', async (way) => {
  const { report, close, followLink, address } = await payInApp();
  const open = (url: string) => (way === 'link' ? followLink(url) : report.onLoadStart!(url));
  open(`https://evil.example/payment/accept?txnid=7`);
  open(`${location.origin}.evil.example/payment/accept?txnid=7`);
  open(ours('/payment/accepted'));
  expect(close).not.toHaveBeenCalled();
  open(ours('/payment/accept?txnid=7&x=%26'));
  await flushPromises();
  expect([close.mock.calls.length, address()]).toEqual([1, '/payment/accept?txnid=7&x=%26']);
});

it('opens payment apps, and nothing that could run code', async () => {
  const { report, phone } = await payInApp();
  for (const link of ['mobilepay://pay/1', 'javascript:alert(1)', 'intent://x', 'file:///etc'])
    report.onCustomScheme!(link);
  // Only the link itself is recorded, without the list of allowed apps: the links are sorted out
  // before the phone's own function is reached.
  expect(vi.mocked(phone.openExternal).mock.calls).toEqual([['mobilepay://pay/1']]);
});

// Plain http is accepted for localhost alone, so the second address fails as well. The error must
// come before the page is left.
it.each(['javascript:alert(1)', 'http://pay.example/1', 'data:text/html,x'])(
  'refuses to pay at %s',
  async (redirectUrl) => {
    const { store } = await openBasket({ redirectUrl });
    await expect(startPayment(store)).rejects.toThrow('PaymentAddressNotSecure');
    expect(leavePage).not.toHaveBeenCalled();
  },
);

// Four calls, because two families of messages are each subscribed for even and odd days. Nothing
// is to be paid, so the router goes straight to the thanks, with the space in the order number
// encoded.
it('forgets the reminders of a card whose gift is ordered', async () => {
  const push = { unsubscribe: vi.fn() };
  fakePhone({ push: push as never });
  const { store, address } = await openBasket({ paymentType: 'zeroPayment' });
  await startPayment(store, { forgetsPunchCardReminders: 'whenFree' });
  expect([push.unsubscribe.mock.calls.length, address()]).toEqual([4, '/payment/zero?orderNumber=A%201']);
});

it('pays inside the page where the provider can', async () => {
  const listeners: Record<string, (payment: object) => void> = {};
  // A `function`, not an arrow, because it is called with `new` and hangs its `on` method on
  // `this`.
  const Checkout = vi.fn(function (this: object) {
    Object.assign(this, { on: (event: string, listener: () => void) => (listeners[event] = listener) });
  });
  Object.assign(window, { Dibs: { Checkout } });
  vi.spyOn(window, 'scrollTo').mockImplementation(() => undefined);
  const payment = {
    redirectUrl: 'https://x.example',
    paymentProviderName: 'nets',
    token: 'T',
    paymentExternalId: 'E&1',
  };
  const { store, sent, address } = await openBasket(payment, { embeddedPaymentEnabled: { value: true } });
  // Never awaited, since `payHere` returns a promise that does not complete.
  void startPayment(store, { payHereIn: 'box' });
  await vi.waitFor(() => expect(Checkout).toHaveBeenCalled());
  expect(Checkout).toHaveBeenCalledWith(expect.objectContaining({ paymentId: 'T', containerId: 'box' }));
  expect(sent[0]!.body).toMatchObject({ integrationType: 'embedded', prepaidUrlCheckout: ours('/checkout?x=1') });
  listeners['payment-completed']!({ paymentId: 'P' });
  await flushPromises();
  // The `&` inside the order's id is encoded as `%26`. Left as it is, it would cut the value short
  // and begin another parameter.
  expect(address()).toBe('/payment/accept?paymentid=P&orderId=E%261');
});

/**
 * A token of three parts of which only the middle one has content: its expiry in whole seconds. A
 * negative life, such as -1000, gives one that ran out a second ago.
 */
const idToken = (lifeMs: number) => `x.${btoa(JSON.stringify({ exp: Math.floor((Date.now() + lifeMs) / 1000) }))}.x`;
// After the name come the order's tag, whether the sign-in provider answers, and how many orders
// are to be sent. The basket starts with an expired token each time. Only the member's order is
// held back when renewal fails.
it.each([
  ['renews a sign-in that has run out before the order is priced', '(Membership, Premium)', true, 1],
  ['sends no member’s order without one', '(Membership, Premium)', false, 0],
  ['sends an order that costs the same without one', '(Voucher, A, a, A)', false, 1],
] as const)('%s', async (_, tag, isProviderThere, orders) => {
  const fresh = idToken(3_600_000);
  const payment = { redirectUrl: 'https://pay.example/1' };
  const data = startupData();
  data.serverData.idpService = { provider: 'QuorvelIdp', clientId: 'shop', authUrl: '', authServer: '/token' };
  const { store, sent } = await openStore(
    {
      'POST /api/orders': { extId: '1', orderNumber: 'A 1', payment },
      'POST /token': () => {
        // The way `fetch` itself fails when no connection can be made, as opposed to an answer
        // with an error status.
        if (!isProviderThere) throw new TypeError('Failed to fetch');
        return { id_token: fresh, refresh_token: 'next' };
      },
    },
    data,
  );
  store.commit('ADD_TO_CART', { productSelection: choose('burger') });
  store.commit('SET_GLOBAL_SELECTED_SHOP', shopRecord('Odense'));
  store.commit('SET_USER_IDP_TOKEN', idToken(-1000));
  store.commit('SET_USER_REFRESH_TOKEN', 'first');
  store.commit('SET_CART_ORDER_TAGS', [tag]);
  void startPayment(store).catch(() => undefined);
  // One case expects no request, so there is nothing to wait for. Pending work, the modules that
  // load on demand and whatever they start are therefore run through before counting.
  await flushPromises();
  await vi.dynamicImportSettled();
  await flushPromises();
  const requests = sent.filter(({ line }) => line === 'POST /api/orders');
  expect(requests).toHaveLength(orders);
  if (isProviderThere) expect(requests[0]!.headers['Authorization2']).toBe(fresh);
});
