/*
 * Follows customers of tenant 100 who already have a shop, a delivery method, a pickup time and
 * usually a dish, and then come to the shop list. The function open puts all of that into the
 * store before it shows the screen, because the tests are about what a visit or a new choice keeps
 * and what it takes away. They press a shop, answer the dialog where there is one, and compare the
 * store with the address that follows.
 */
import { flushPromises } from '@vue/test-utils';
import { beforeEach, expect, it, vi } from 'vitest';
import { choose, openStore, sentOrder, shopRecord, startupData } from '@/store/testStore';
import { showScreen } from '../../shared/pages/testScreen';
import GlobalShopSelection from './GlobalShopSelection-gt2.vue';

vi.hoisted(() => Object.assign(window, { TENANT_ID: 100, CHANNEL_ALIAS: 'mobileBrowser' }));

/**
 * Friday is enough, since the clock is set to noon on a Friday, between 10:00 and 21:00.
 */
const openingHoursByWeekDay = [{ Friday: { opens: '10:00', closes: '21:00' } }];
const shop = (shopNameAlias: string, fields = {}) =>
  shopRecord(shopNameAlias, { tenantId: 100, shopNameAlias, openingHoursByWeekDay, ...fields });
const closed = { temporarilyClosedOptions: { closed: true, message: 'Vi maler.' } };
/**
 * Each shop stands for a case: Nørrebro and Frederiksberg offer both delivery methods, Vesterbro
 * only one, Amager is closed for a while, and Valby has no opening hours.
 */
const answers = {
  'GET /api/shops': [
    shop('Nørrebro', { deliveryMethods: ['EAT_IN', 'TAKE_OUT'] }),
    shop('Vesterbro', { deliveryMethods: ['TAKE_OUT'] }),
    shop('Amager', { shopOptions: closed }),
    shop('Valby', { openingHoursByWeekDay: null }),
    shop('Frederiksberg', { deliveryMethods: ['EAT_IN', 'TAKE_OUT'] }),
  ],
  'POST /api/logger': {},
};

beforeEach(() => {
  localStorage.clear();
  vi.spyOn(console, 'log').mockImplementation(() => undefined);
  vi.setSystemTime(new Date('2027-01-08T12:00:00+01:00'));
});

async function open({ basket = ['burger'], at = '/shop-selection' } = {}) {
  // With this switch on, the screen reports that it was loaded, which the first test finds among
  // the sent requests.
  const data = startupData({ featureToggles: { clientScreenChangeLogging: { value: true } } });
  data.productCatalogData.categories = [{ id: 'a', extId: 300, name: 'Burgere' }];
  const { store, sent } = await openStore(answers, data);
  store.commit('SET_GLOBAL_SELECTED_SHOP', shop('Nørrebro'));
  store.commit('SET_TENANT_SPECIFIC_DATA', { key: 'deliveryChoice', value: 0 });
  await store.dispatch('CART_SET_PICKUP_DATA', { pickupTime: '12:30' });
  await store.dispatch(
    'ADD_PRODUCT_SELECTION_TO_CART',
    basket.map((dish) => choose(dish)),
  );
  const screen = await showScreen(GlobalShopSelection, store, { at, routes: { '/shop-selection': 'shopSelection' } });
  // All five are listed, the closed ones included.
  await vi.waitFor(() => expect(screen.page.findAll('.shop')).toHaveLength(5));
  return { store, sent, ...screen };
}

it('takes nothing from who only looks, and remembers the product that a link leads to', async () => {
  const { page, store, sent } = await open({ at: '/shop-selection?productId=7' });
  expect(store.getters.cartProducts).toHaveLength(1);
  expect(page.get('[aria-current]').text()).toContain('Nørrebro');
  // The product id goes from the address into localStorage as text, where it outlasts this screen.
  expect(localStorage.getItem('scrollToProductIds')).toBe('7');
  expect(sent.find(({ line }) => line === 'POST /api/logger')?.query).toMatchObject({
    message: 'BX shopSelection screen has been loaded',
    eventCategory: 'PageLoaded',
  });
});

it('begins without what an order has left that was sent', async () => {
  const { store, page } = await open();
  store.commit('CHECKOUT_ORDER_SENT', { order: sentOrder({ productSelections: store.getters.selections }) });
  // The first screen leaves before the second is shown, so that what is checked belongs to a new
  // visit.
  page.unmount();
  await showScreen(GlobalShopSelection, store, { at: '/shop-selection' });
  expect([store.getters.tenantSpecificData['deliveryChoice'], store.getters.getPickupData.pickupTime]).toEqual([
    undefined,
    undefined,
  ]);
});

// The dish stays in both cases, but the time of 12:30 was picked for Nørrebro and does not go
// along to Frederiksberg.
it.each([
  ['the same shop', 'Nørrebro', '12:30'],
  ['another one', 'Frederiksberg', undefined],
])('keeps the dishes, asks for the delivery method, and keeps the time of %s', async (_which, name, pickupTime) => {
  const { store, press, address } = await open();
  await press(name);
  expect([store.getters.globalSelectedShop?.id, address()]).toEqual([name, '/delivery-method']);
  expect([store.getters.cartProducts.length, store.getters.getPickupData.pickupTime]).toEqual([1, pickupTime]);
});

// Vesterbro offers TAKE_OUT alone, so there is nothing to choose. An empty basket goes straight to
// the menu, while a filled one still passes the page for delivery methods.
it.each([
  ['skips its page', [], '/category/300'],
  ['lets its page look at the basket', ['burger'], '/delivery-method'],
])('confirms the only delivery method, and then %s', async (_next, basket, to) => {
  const { store, press, address } = await open({ basket });
  await press('Vesterbro');
  expect(document.body.textContent).toContain('Denne restaurant tilbyder kun \nAfhent i restaurant');
  // Closing the dialog counts as a no: neither the shop nor the address may have changed.
  document.querySelector<HTMLElement>('[role=dialog] .close-button')!.click();
  expect([store.getters.globalSelectedShop?.id, address()]).toEqual(['Nørrebro', '/shop-selection']);
  // The question went away with the dialog, so the shop has to be pressed again.
  await press('Vesterbro');
  await press('Næste');
  await flushPromises();
  expect([store.getters.globalSelectedShop?.id, address()]).toEqual(['Vesterbro', to]);
  // Where the page for delivery methods is skipped, the method must have been stored on the way: 2
  // now, in place of the 0 that open had set.
  if (!basket.length) expect(store.getters.tenantSpecificData['deliveryChoice']).toBe(2);
});

it('tells why a shop is closed for a while, and lets nobody choose it', async () => {
  const { store, page, press } = await open();
  await press('Amager');
  expect(document.body.textContent).toContain('Vi maler.');
  await press('Forstået');
  expect(store.getters.globalSelectedShop?.id).toBe('Nørrebro');
  // Only Valby is disabled. Amager has to stay pressable, or nobody could read why it is closed.
  // Five letters are enough to tell the name from the rest of the entry.
  expect(page.findAll('.shop:disabled').map((entry) => entry.text().slice(0, 5))).toEqual(['Valby']);
});
