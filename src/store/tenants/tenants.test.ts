/*
 * Runs the real store of tenant 100 as a kiosk and checks what a guest leaves behind for the next
 * one. Time is faked from a fixed noon, so baskets and payments grow old without waiting. Opening
 * a second store in one test stands for a page load: `localStorage` stays, and the address tells
 * whether the guest comes back from paying. The other tests cover the reset for a new customer, a
 * refused terminal payment and the basket hint.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { Router } from 'vue-router';
import { appClock } from '@/domain/time/appClock';
import { startNavigation } from '@/platform/navigation';
import { choose, openStore, sentOrder, shopRecord, startupData } from '../testStore';

// Must come before the imports are evaluated, so that the store is built for tenant 100 and the
// kiosk channel.
vi.hoisted(() => Object.assign(window, { TENANT_ID: 100, CHANNEL_ALIAS: 'kiosk' }));

/**
 * The offset is written out, so the moment is the same wherever the tests run.
 */
const noon = Date.parse('2027-03-01T12:00:00+01:00');
const minute = 60_000;
beforeEach(() => {
  vi.useFakeTimers({ now: noon });
  localStorage.clear();
  history.replaceState(null, '', '/');
  vi.spyOn(console, 'log').mockImplementation(() => undefined);
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
});
// The app's clock is set apart from the fake timers, so it needs its own reset, or a shifted date
// would reach the next test.
afterEach(() => {
  vi.useRealTimers();
  appClock.resetDate();
});

/**
 * Without an argument there is no limit, and a basket is left alone by the clearing.
 */
const openKiosk = (clearBasketAfterNoUpdateForMs?: number | null) => {
  const data = startupData();
  data.serverData.tenantSettings.timers = { clearBasketAfterNoUpdateForMs };
  return openStore({}, data);
};

// Four minutes are below the limit and five reach it exactly, which is enough. With 0, null or
// undefined nothing is cleared, even after an hour.
it.each([
  [5 * minute, 4, 1],
  [5 * minute, 5, 0],
  [0, 60, 1],
  [null, 60, 1],
  [undefined, 60, 1],
])('with a limit of %s ms, after %i minutes the basket holds %i lines', async (limit, minutes, left) => {
  const { store } = await openKiosk(limit);
  await store.dispatch('ADD_PRODUCT_SELECTION_TO_CART', choose('burger'));
  // Moves the app's clock 100 minutes ahead. In the first row the basket must survive this, so its
  // age can't be measured by that clock.
  appClock.setDate(noon + 100 * minute);
  await vi.advanceTimersByTimeAsync(minutes * minute);
  expect(store.getters.selections).toHaveLength(left);
});

it('empties a basket that is too old when the page opens, once', async () => {
  const last = (await openKiosk(5 * minute)).store;
  await last.dispatch('ADD_PRODUCT_SELECTION_TO_CART', choose('burger'));
  vi.setSystemTime(noon + 10 * minute);
  // A fresh order together with the payment address keeps the basket from being forgotten as the
  // last guest's. Whatever empties it afterwards is the time limit.
  last.commit('KEEP_SENT_ORDER', sentOrder());
  history.replaceState(null, '', '/payment/cancel');
  const { store } = await openKiosk(5 * minute);
  // The old basket is still there right after opening and goes within the next second.
  expect(store.getters.selections).toHaveLength(1);
  await vi.advanceTimersByTimeAsync(1000);
  expect(store.getters.selections).toHaveLength(0);
  await store.dispatch('ADD_PRODUCT_SELECTION_TO_CART', choose('burger'));
  // Twice the limit passes, yet the new basket stays: this page has done its clearing.
  await vi.advanceTimersByTimeAsync(10 * minute);
  expect(store.getters.selections).toHaveLength(1);
});

// The line is drawn at `longestPaymentMs`, five minutes: back after 4, the guest finds everything,
// after 6 nothing. From a plain address even one minute is too long, as nothing says that the
// guest was paying.
it.each([
  ['/', 1, { basket: 0, customer: {}, order: null }],
  ['/payment/accept?txnid=1', 4, { basket: 1, customer: { name: 'Åse' }, order: 'A1' }],
  ['/payment/accept?txnid=1', 6, { basket: 0, customer: {}, order: null }],
  ['/payment/cancel', 4, { basket: 1, customer: { name: 'Åse' }, order: 'A1' }],
  ['/payment/cancel', 30, { basket: 0, customer: {}, order: null }],
  ['/?status=cancel', 30, { basket: 0, customer: {}, order: null }],
])(
  'begins anew when a kiosk starts, but not for who is soon back from paying: %s after %i minutes',
  async (address, minutes, left) => {
    const last = (await openKiosk()).store;
    await last.dispatch('ADD_PRODUCT_SELECTION_TO_CART', choose('burger'));
    last.commit('SET_GLOBAL_SELECTED_SHOP', shopRecord('12'));
    last.commit('USER_DATA_PERSIST_TOGGLE', true);
    last.commit('USER_DATA_SET', { name: 'Åse' });
    last.commit('SET_PENDING_ORDER', sentOrder());
    last.commit('KEEP_SENT_ORDER', sentOrder({ extId: 'being-paid' }));
    // Both orders were sent at noon, so this makes them exactly `minutes` old when the page opens
    // again.
    vi.setSystemTime(noon + minutes * minute);
    history.replaceState(null, '', address);
    const { getters } = (await openKiosk()).store;
    expect({
      basket: getters.selections.length,
      customer: getters.getUserData,
      order: getters.pendingOrder?.orderNumber ?? null,
    }).toEqual(left);
    // The shop belongs to the kiosk and not to the guest, so it stays in every row.
    expect(getters.globalSelectedShop?.id).toBe('12');
    // Its guest may still be at the payment.
    expect(getters.openOrders.map(({ extId }) => extId)).toEqual(['being-paid']);
  },
);

// Only an address of this site is loaded again. Another origin leads to the root, and so does a
// `javascript:` address, whose origin is the text "null".
it.each([
  ['/?kioskInit&shopNumber=12', '/?kioskInit&shopNumber=12'],
  ['https://elsewhere.example/?kioskInit', '/'],
  ['javascript:alert(1)', '/'],
])('starts the page afresh for the next customer, also when told twice: %s leads to %s', async (stored, loaded) => {
  const assign = vi.fn();
  const { store } = await openKiosk();
  // Replaced only after the store is open, by an object with what the action reads and a spy for
  // where it leads.
  vi.stubGlobal('location', { origin: location.origin, href: location.href, assign });
  store.commit('USER_DATA_SET', { name: 'Åse' });
  localStorage.setItem('INITIAL_URL', stored);
  await store.dispatch('RESET_STORE_FOR_NEW_CUSTOMER');
  // The second call finds the address because the first put it back after clearing the storage;
  // otherwise it would lead to the root.
  await store.dispatch('RESET_STORE_FOR_NEW_CUSTOMER');
  // An answer that comes while the page is leaving.
  store.commit('USER_DATA_SET', { email: 'aase@example.dk' });
  // The start address is the only key left: neither the name from before nor the late email was
  // saved.
  expect([assign.mock.calls, Object.keys(localStorage)]).toEqual([[[loaded], [loaded]], ['INITIAL_URL']]);
});

it('leads back to the menu when the terminal refuses, and says so', async () => {
  const push = vi.fn();
  startNavigation({ afterEach: () => {}, resolve: (to: object) => to, push } as unknown as Router);
  const { store } = await openKiosk();
  // An empty message counts as none, so the tenant's own text must appear.
  await store.dispatch('TERMINAL_PAYMENT_FAILED', '');
  await vi.waitFor(() => expect(store.getters.globalErrorMessage).toBe('Betalingen fejlede, prøv gerne igen'));
  // The action passes the number 100; the route gets it as text.
  expect(push).toHaveBeenCalledWith({ name: 'defaultProductCatalog', params: { categoryId: '100' } });
});

it('shows for two seconds that something went into the basket', async () => {
  const { store } = await openKiosk();
  await store.dispatch('INDICATE_ADD_TO_BASKET', true);
  // One millisecond before the end the hint must still be there; the next one takes it away.
  await vi.advanceTimersByTimeAsync(1999);
  expect(store.getters.indicateAddToBasket).toBe(true);
  await vi.advanceTimersByTimeAsync(1);
  expect(store.getters.indicateAddToBasket).toBe(false);
});
