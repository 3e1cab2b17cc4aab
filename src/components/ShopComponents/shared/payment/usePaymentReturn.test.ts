/*
 * Mounts an empty page that only runs the payment return, at the address a provider leads back to,
 * with a prepared server answer. The tests then wait for the address the customer ends at and read
 * the store.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { defineComponent } from 'vue';
import { openStore, sentOrder, shopRecord } from '@/store/testStore';
import { showScreen } from '../pages/testScreen';
import { usePaymentReturn } from './usePaymentReturn';
import type { PaymentReturnVariant } from './usePaymentReturn';

// Hoisted above the imports, so that modules which read these globals while loading find them.
vi.hoisted(() => Object.assign(window, { TENANT_ID: 6, CHANNEL_ALIAS: 'browser' }));
beforeEach(() => {
  localStorage.clear();
  vi.spyOn(console, 'log').mockImplementation(() => undefined);
});

const at = '/payment/accept?txnid=7';
const routes = { '/payment/:action': 'payment' };
const paymentPage = (variant?: PaymentReturnVariant) =>
  defineComponent({ setup: () => void usePaymentReturn(variant), render: () => null });

it('leads back to the last step of a checkout that follows no order, once it has reported the purchase', async () => {
  // The report fails on purpose: the customer must be led on all the same.
  const onPaid = vi.fn().mockRejectedValue(new Error('blocked'));
  const { store } = await openStore({ 'GET /api/payments/save': { orderNumber: 'A1' } });
  store.commit('SET_GLOBAL_SELECTED_SHOP', shopRecord('Odense'));
  store.commit('KEEP_SENT_ORDER', sentOrder({ price: 65 }));
  const screen = paymentPage({ checkout: () => '/checkout/step/3', keepsShop: true, follows: 'checkout', onPaid });
  // A payment app may come back to a new tab, and the payment page to the old one.
  for (const tab of ['the new', 'the old']) {
    // In the second round the order is closed already, but its number still equals the last
    // order's, so the way leads to the checkout again.
    const { address } = await showScreen(screen, store, { at, routes });
    await vi.waitFor(() => expect(address(), tab).toBe('/checkout/step/3'));
  }
  // The outer array must match in length too: one report for both rounds.
  expect(onPaid.mock.calls).toMatchObject([[{ orderNumber: 'A1', price: 65 }]]);
  expect(store.getters).toMatchObject({ getOrderSent: true, hasPendingOrder: false, lastOrderPrice: 65 });
  expect(store.getters.globalSelectedShop?.id).toBe('Odense');
});

it('tells who comes back in another browser that the order is paid', async () => {
  // No sent order is kept in this store, so the saved payment yields a number without an order.
  const { store } = await openStore({ 'GET /api/payments/save': { orderNumber: 'A1' } });
  const { address } = await showScreen(paymentPage(), store, { at, routes });
  await vi.waitFor(() => expect(address()).toBe('/'));
  expect(store.getters.globalErrorMessage).toBe('Din ordre A1 er betalt og modtaget.');
});
