/*
 * Drives two steps of the gt2 cart over a test store: in the shop step, Næste hands on the shop
 * chosen last, and the completed step words its text from the pending order in the store. Each
 * test opens a store and a screen of its own, under tenant 6.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { openStore, shopRecord } from '@/store/testStore';
import { showScreen } from '../../../shared/pages/testScreen';
import CompletedStep from './ShoppingCartStepCompleted-gt2.vue';
import ShopStep from './ShoppingCartStepShop-gt2.vue';

// Hoisted above the imports, so that modules reading these globals while they load find them set.
vi.hoisted(() => Object.assign(window, { TENANT_ID: 6, CHANNEL_ALIAS: 'browser' }));
beforeEach(() => {
  localStorage.clear();
  vi.spyOn(console, 'log').mockImplementation(() => undefined);
  // The offset pins noon in Copenhagen whatever zone the machine runs in: pickup at 13:45 is 1 h
  // 45 min away, and 11:45 has passed.
  vi.setSystemTime(new Date('2027-01-08T12:00:00+01:00'));
});

it('hands the order to the shop that was chosen last', async () => {
  const next = { shoppingCartStepStepShop: { next: 'Næste' } };
  const { store } = await openStore({
    'GET /api/localization/da': { shopComponents: { gt2: { shoppingCart_steps: next } } },
    'GET /api/shops': [shopRecord('Odense'), shopRecord('Aarhus')],
  });
  const { page, press } = await showScreen(ShopStep, store);
  await vi.waitFor(() => expect(page.findAll('.shop')).toHaveLength(2));
  expect(page.get('footer button').attributes('disabled')).toBe('');
  await press('Odense');
  await press('Aarhus');
  // Choosing a shop doesn't move the customer on by itself.
  expect(store.getters.getCurrentStep).toBe(0);
  await press('Næste');
  expect([store.getters.getShopData.id, store.getters.getCurrentStep]).toEqual(['Aarhus', 1]);
});

it.each([
  [
    { pickupDate: '2027-01-08', pickupTime: '13:45', shopName: 'Brixo Viby' },
    'Din mad er klar om 1 h 45 min Maden hentes i Brixo Viby',
  ],
  [{ pickupDate: '2027-01-08', pickupTime: '11:45', shopName: 'Brixo Viby' }, 'Maden hentes i Brixo Viby'],
  [undefined, ''],
])('tells of the order only what is known of it', async (order, text) => {
  const { store } = await openStore();
  const shopTimeZone = 'Europe/Copenhagen';
  if (order) store.commit('SET_PENDING_ORDER', { orderNumber: 'A1', receiptLines: [], shopTimeZone, ...order });
  const { page } = await showScreen(CompletedStep, store);
  const shown = page.findAll('main p').map((line) => line.text().replace(/\s+/g, ' '));
  expect(shown.join(' ')).toBe(text);
});
