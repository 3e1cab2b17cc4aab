/*
 * Checks the delivery step with a shop that offers two ways to have the food and a basket that is
 * already filled. The stored choice, the state of the button, the basket and the address are
 * compared as the inputs change.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { choose, openStore, shopRecord, startupData } from '@/store/testStore';
import { showScreen } from '../../../shared/pages/testScreen';
import DeliveryMethod from './ShoppingCartStepDeliveryMethod-gtDemo.vue';

vi.hoisted(() => Object.assign(window, { TENANT_ID: 1, CHANNEL_ALIAS: 'browser' }));
beforeEach(() => {
  localStorage.clear();
  vi.spyOn(console, 'log').mockImplementation(() => undefined);
});

it('goes on with what is chosen, keeps the basket, and waits while nothing is', async () => {
  const data = startupData();
  const category = { id: 'a', extId: 300, name: 'Mains', isActive: true, channels: ['browser'] };
  // The inactive category comes first on purpose: the way on has to skip 200 and lead to 300.
  data.productCatalogData.categories = [{ ...category, id: 'b', extId: 200, isActive: false }, category];
  const next = { shoppingCartStepDeliveryMethods: { next: 'Next' } };
  const texts = { shopComponents: { gtDemo: { shoppingCart_steps: next } } };
  const { store } = await openStore({ 'GET /api/localization/en': texts }, data);
  store.commit('ADD_TO_CART', { productSelection: choose('burger') });
  store.commit('SET_TENANT_SPECIFIC_DATA', { key: 'deliveryChoice', value: 1 });
  store.commit('SET_GLOBAL_SELECTED_SHOP', shopRecord('Odense', { deliveryMethods: ['TAKE_OUT', 'EAT_IN'] }));
  const { address, page, press } = await showScreen(DeliveryMethod, store, { at: '/delivery-method' });
  const choice = () => store.getters.tenantSpecificData['deliveryChoice'];

  // The shop has nothing like the earlier choice.
  expect(choice()).toBe(2);
  // The inputs stand in the order of the shop's `deliveryMethods`: take-out, then eating in.
  const [takeAway, eatHere] = page.findAll('input');
  await takeAway!.trigger('change');
  // The stored 2 remains while the button is disabled; an empty string is how a set boolean
  // attribute reads.
  expect([choice(), page.get('footer button').attributes('disabled')]).toEqual([2, '']);
  await eatHere!.trigger('change');
  await press('Next');
  // Eating in is stored as 0, so a valid choice can be falsy. The one dish stays in the basket.
  expect([choice(), store.getters.selections.length, address()]).toEqual([0, 1, '/category/300']);
});
