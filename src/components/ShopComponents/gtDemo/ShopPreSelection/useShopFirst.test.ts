/*
 * Mounts the top menu at various addresses and expects the redirects of `useShopFirst`. `open` can
 * put a shop or a pending order into the store before mounting, which matters because the first
 * decision falls during setup. Later changes are committed afterwards, to set off the watchers
 * instead.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { openStore, sentOrder, shopRecord } from '@/store/testStore';
import { showScreen } from '../../shared/pages/testScreen';
import TopMenu from '../TopMenu-gtDemo.vue';

vi.hoisted(() => Object.assign(window, { TENANT_ID: 1, CHANNEL_ALIAS: 'browser' }));
beforeEach(() => {
  localStorage.clear();
  vi.spyOn(console, 'log').mockImplementation(() => undefined);
});

/**
 * `useShopFirst` asks for routes by these names, so "Home", "pendingOrder" and "payment" have to
 * be spelt as they are there.
 */
const routes = {
  '/': 'Home',
  '/user-profile': 'userProfile',
  '/pending-order': 'pendingOrder',
  '/payment/accept': 'payment',
};
async function open(at: string, { shop = false, order = false } = {}) {
  const { store } = await openStore({ 'GET /api/pickup-date-time-rules': { data: [] } });
  if (shop) store.commit('SET_GLOBAL_SELECTED_SHOP', shopRecord('harbour'));
  if (order) store.commit('SET_PENDING_ORDER', sentOrder());
  return { store, ...(await showScreen(TopMenu, store, { at, routes, props: { hideToolbar: false } })) };
}

it.each([
  ['/', {}, '/shop-pre-selection'],
  ['/user-profile', {}, '/shop-pre-selection'],
  ['/user-profile', { shop: true }, '/user-profile'],
  // The payment has released the shop.
  ['/pending-order', { order: true }, '/pending-order'],
  ['/payment/accept', {}, '/payment/accept'],
])('asks at %s with %o for a restaurant where one is needed', async (at, given, expected) => {
  expect((await open(at, given)).address()).toBe(expected);
});

it('follows an order that was paid for in another tab', async () => {
  const { store, address } = await open('/user-profile', { shop: true });
  // Committed after mounting: the watcher on `hasPendingOrder` isn't immediate and reacts only to
  // the change from false to true.
  store.commit('SET_PENDING_ORDER', sentOrder());
  await vi.waitFor(() => expect(address()).toBe('/pending-order'));
});

it('asks for the next restaurant once a paid order is closed', async () => {
  const { store, router, address } = await open('/pending-order', { order: true });
  store.commit('SET_PENDING_ORDER', null);
  // Closing the order alone redirects nobody, as the watcher looks at Home only. Arriving there
  // without shop or order is what leads on to the choice.
  await router.push('/');
  await vi.waitFor(() => expect(address()).toBe('/shop-pre-selection'));
});
