/*
 * Shows the payment page at an accept address with a sent order already in the store, and checks
 * that the pending order keeps the time zone it was sent with, though the test selects no shop.
 */
import { expect, it, vi } from 'vitest';
import { openStore, sentOrder } from '@/store/testStore';
import { showScreen } from '../../shared/pages/testScreen';
import Payment from './Payment-desktop-gt3.vue';

vi.hoisted(() => Object.assign(window, { TENANT_ID: 100, CHANNEL_ALIAS: 'desktopBrowser' }));

it('follows an order by the clock of its shop', async () => {
  const { store } = await openStore({ 'GET /api/payments/save': { orderNumber: 'A1' } });
  store.commit('KEEP_SENT_ORDER', sentOrder({ shopTimeZone: 'America/Nuuk' }));
  await showScreen(Payment, store, { at: '/payment/accept?txnid=7', routes: { '/payment/:action': 'Payment' } });
  expect(store.getters.pendingOrder?.shopTimeZone).toBe('America/Nuuk');
});
