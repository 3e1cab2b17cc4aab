/*
 * Tests the screen where a guest of tenant 100 chooses how to get the food, and what a new choice
 * does to the basket. open sets up a burger, perhaps an earlier choice, and a shop with the given
 * methods, then mounts the screen. The tests press a method and "Næste", then read the choice, the
 * basket and the address.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import type { DeliveryMethodKey } from '@/domain/records/shop';
import { choose, openStore, shopRecord, startupData } from '@/store/testStore';
import { showScreen } from '../../../shared/pages/testScreen';
import DeliveryMethod from './ShoppingCartStepDeliveryMethod-gt2.vue';

vi.hoisted(() => Object.assign(window, { TENANT_ID: 100, CHANNEL_ALIAS: 'mobileBrowser' }));
beforeEach(() => {
  localStorage.clear();
  vi.spyOn(console, 'log').mockImplementation(() => undefined);
});

const methods = { EAT_IN: 'Spis her', PARKING_LOT: 'På P-plads', TAKE_OUT: 'Tag med' };
const next = { shoppingCartStepDeliveryMethod: { next: 'Næste' } };

/**
 * stored is the choice made earlier, and soldFor limits the methods the burger is sold for.
 * Without soldFor the burger keeps the options it came with.
 */
async function open(deliveryMethods: DeliveryMethodKey[], stored?: number, soldFor?: number[]) {
  const data = startupData();
  const burger = data.productCatalogData.products.find(({ id }) => id === 'burger')!;
  burger.options = { ...burger.options, ...(soldFor && { deliveryMethodIndex: soldFor }) };
  // With this as the sole category, going on leads to /category/300, built from extId and not from
  // id.
  data.productCatalogData.categories = [{ id: 'a', extId: 300, name: 'Burgere' }];
  const texts = { common: { deliveryMethods: methods }, shopComponents: { gt2: { shoppingCart_steps: next } } };
  const { store } = await openStore({ 'GET /api/localization/da': texts }, data);
  store.commit('ADD_TO_CART', { productSelection: choose('burger') });
  // Compared with undefined because 0, eating in, is a real choice that a plain truth test would
  // drop.
  if (stored !== undefined) store.commit('SET_TENANT_SPECIFIC_DATA', { key: 'deliveryChoice', value: stored });
  store.commit('SET_GLOBAL_SELECTED_SHOP', shopRecord('Odense', { deliveryMethods }));
  const choice = () => store.getters.tenantSpecificData['deliveryChoice'];
  return { store, choice, ...(await showScreen(DeliveryMethod, store, { at: '/delivery-method' })) };
}

// The stored numbers are 0 for EAT_IN, 1 for PARKING_LOT and 2 for TAKE_OUT, whatever the order in
// the shop's list. Going from 0 to 2 or back empties the basket; going from 1 to 2 keeps it. In
// the last row the shop no longer offers 0, so changing to 1 costs the guest nothing.
it.each<[string, DeliveryMethodKey[], number | undefined, string, number, number]>([
  ['keeps the basket of a first choice', ['EAT_IN', 'TAKE_OUT'], undefined, 'Tag med', 2, 1],
  ['empties it when the guest takes the food away after all', ['EAT_IN', 'TAKE_OUT'], 0, 'Tag med', 2, 0],
  ['empties it when the guest stays after all', ['TAKE_OUT', 'EAT_IN'], 2, 'Spis her', 0, 0],
  ['keeps it between two ways to take it away', ['PARKING_LOT', 'TAKE_OUT'], 1, 'Tag med', 2, 1],
  ['keeps it when the shop lacks the earlier way', ['TAKE_OUT', 'PARKING_LOT'], 0, 'På P-plads', 1, 1],
])('%s', async (_title, deliveryMethods, stored, chosen, choice, products) => {
  const screen = await open(deliveryMethods, stored);
  await screen.press(chosen);
  await screen.press('Næste');
  expect([screen.choice(), screen.store.getters.selections.length, screen.address()]).toEqual([
    choice,
    products,
    '/category/300',
  ]);
  // The guest is told when the basket has been emptied, and gets no message when it was kept.
  expect(Boolean(screen.store.getters.globalErrorMessage)).toBe(products === 0);
});

it('names the dish that is not sold for another way to take the food away, and takes it out', async () => {
  // Going from 2 to 1 would keep the basket, but this burger is sold for 0 and 2 alone, so it is
  // taken out and named in the message.
  const { press, store } = await open(['PARKING_LOT', 'TAKE_OUT'], 2, [0, 2]);
  await press('På P-plads');
  await press('Næste');
  expect(store.getters.selections).toEqual([]);
  expect(store.getters.globalErrorMessage).toMatch(/Burger.* fås ikke med “På P-plads”/i);
});

it('keeps the choice at a double press', async () => {
  const { page, press, choice } = await open(['EAT_IN', 'TAKE_OUT']);
  await press('Tag med');
  // The second press must not switch the choice off again, or the button would be disabled.
  await press('Tag med');
  expect([choice(), page.get('footer button').attributes('disabled')]).toEqual([2, undefined]);
});

it('asks for a shop first', async () => {
  // No shop is set in this store, so the screen stays empty and sends the guest to the shop
  // selection.
  const { store } = await openStore();
  const { address, page } = await showScreen(DeliveryMethod, store, { at: '/delivery-method' });
  expect([address(), page.text()]).toEqual(['/shop-selection', '']);
});
