/*
 * Checks which products and pages the menu of tenant 100 shows for a chosen shop and way of
 * delivery, and how a product is opened or added. Nearly everything is hidden by a rule on the
 * product or category, so each category lists all the products that exist and the tests look at
 * what is left. `openMenu` sets up shop, basket and delivery choice in the store before it shows
 * the page. A test changes only what it is about.
 */
import { flushPromises } from '@vue/test-utils';
import { beforeEach, expect, it, vi } from 'vitest';
import type { CatalogRecord, ProductRecord } from '@/domain/records/catalog';
import type { PickupDateTimeRule } from '@/domain/records/rules';
import { choose, openStore, shopRecord, startupData } from '@/store/testStore';
import { showScreen } from '../../shared/pages/testScreen';
import ProductCatalogWrapper from './ProductCatalogWrapper-gt2.vue';
// Loads on demand; loaded ahead, a busy machine keeps no test waiting.
import './ProductCatalogDetails-gt2.vue';

// Set before the imports run, since modules may read the tenant as they load. With an observer
// that does nothing, the page must show its list without hearing what is in view.
vi.hoisted(() =>
  Object.assign(window, {
    TENANT_ID: 100,
    CHANNEL_ALIAS: 'mobileBrowser',
    IntersectionObserver: class {
      observe() {}
      unobserve() {}
      disconnect() {}
    },
  }),
);

beforeEach(() => {
  localStorage.clear();
  vi.spyOn(console, 'log').mockImplementation(() => undefined);
});

const product = (id: string, fields: Partial<ProductRecord> = {}): ProductRecord => ({
  id,
  tenantId: 100,
  name: id,
  price: 50,
  unit: 'stk.',
  isActive: true,
  ...fields,
});
/**
 * One product for each reason: beer can't be had with delivery choice 2, soup is closed by a rule,
 * and ice is not active. Burger has no such limit, and Cake allows choice 2.
 */
const products = [
  product('Burger', { groups: [{ id: 'g', name: 'g', appearance: 'checklist', options: {}, products: [] }] }),
  product('Draught beer', { options: { deliveryMethodIndex: [0] } }),
  product('Cake', { options: { deliveryMethodIndex: [0, 2] } }),
  product('Tomorrow’s soup'),
  product('Last summer’s ice', { isActive: false }),
];
/**
 * Lists the shared `products` by id, including those that the page should hide.
 */
const category = (extId: number, fields: Partial<CatalogRecord> = {}): CatalogRecord => ({
  id: String(extId),
  extId,
  name: `Page ${extId}`,
  menuPosition: extId,
  globalTemplate: 'gt2',
  elements: [{ objType: 'ProductCatalogList', props: { products: products.map(({ id }) => id) } }],
  ...fields,
});
/**
 * Names all seven weekdays, so the soup is closed on whatever day the tests run.
 */
const closedToday: Partial<PickupDateTimeRule> = {
  id: 1,
  tenantId: 100,
  isActive: true,
  productFilter: ['Tomorrow’s soup'],
  weekDayFilter: '1,2,3,4,5,6,7',
};

async function openMenu({
  shop = 'harbour',
  at = '/category/1',
  categories = [category(1)],
  inBasket = '',
  sold = products,
} = {}) {
  // The empty string for `shop` or `inBasket` means none, and that step is skipped.
  const data = startupData();
  data.productCatalogData = { products: sold, categories };
  const { store } = await openStore({ 'GET /api/pickup-date-time-rules': { data: [closedToday] } }, data);
  if (shop) store.commit('SET_GLOBAL_SELECTED_SHOP', shopRecord(shop, { tenantId: 100 }));
  if (inBasket) await store.dispatch('ADD_PRODUCT_SELECTION_TO_CART', choose(inBasket, 2));
  // The same number that `deliveryMethodIndex` lists: [0, 2] lets a product through, [0] does not.
  store.commit('SET_TENANT_SPECIFIC_DATA', { key: 'deliveryChoice', value: 2 });
  await flushPromises();
  const offset = { hasScrolled: false, currentY: 0 };
  const screen = await showScreen(ProductCatalogWrapper, store, { at, props: { offset } });
  // Without a shop the customer is sent elsewhere, so waiting for the list would only run into the
  // time limit.
  if (shop) await vi.waitFor(() => screen.page.get('#list'));
  await flushPromises();
  return { ...screen, names: () => screen.page.findAll('.tile-name').map((name) => name.text()) };
}

it('offers what can be had today, in the way that the customer wants it', async () => {
  expect((await openMenu()).names()).toEqual(['Burger', 'Cake']);
});

it('leaves out a dish that staff have left half made, and no other', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
  // The group depends on a configuration that no group of the burger has, so the dish can't be
  // resolved.
  const condition = { showIfConfigurationOptionSelected: { configurationId: 'gone', optionIndex: 0 } };
  const groups = [{ id: 'g', name: 'g', appearance: 'checklist', options: condition, products: [] }];
  // Makes a copy, because `products` is shared with the other tests. Cake must survive the fault
  // in its neighbour.
  const sold = products.map((one) => (one.id === 'Burger' ? { ...one, groups } : one));
  expect((await openMenu({ sold })).names()).toEqual(['Cake']);
});

// Page 2 has another template and page 3 another shop. Page 9 names no shop and so shows in each.
// It comes before page 10 although it is listed after it.
it('shows the pages of the chosen shop that are made for phones', async () => {
  const { page } = await openMenu({
    categories: [
      category(10, { isSpecificForShops: ['harbour'] }),
      category(9),
      category(2, { globalTemplate: 'gt3', isSpecificForShops: ['harbour'] }),
      category(3, { isSpecificForShops: ['station'] }),
    ],
  });
  expect(page.findAll('.section-head').map((head) => head.text())).toEqual(['Page 9', 'Page 10']);
});

it('asks for the shop first', async () => {
  const { address } = await openMenu({ shop: '', categories: [category(1, { isSpecificForShops: ['harbour'] })] });
  // The only category belongs to a shop, so with none chosen there is nothing to show yet.
  expect(address()).toBe('/shop-selection');
});

it('opens the product that the customer wants to change, if the basket has it', async () => {
  const { page } = await openMenu({ at: '/category/1?editProductId=Burger', inBasket: 'Burger' });
  await vi.waitFor(() => expect(page.get('[role=dialog]').text()).toContain('Burger'));
  // The first page goes before the second opens, so that its dialog can't be mistaken for one of
  // the second.
  page.unmount();
  // Cake is on the menu but not in the basket, so there is nothing to change and no dialog opens.
  const other = await openMenu({ at: '/category/1?editProductId=Cake' });
  expect(other.page.find('[role=dialog]').exists()).toBe(false);
});

it('takes a tap on the tile for one on its plus', async () => {
  const { page } = await openMenu();
  await page.get('.tile').trigger('click');
  // The number appears with the first unit. Waiting for it makes sure that the second tap meets a
  // tile that is already in the basket.
  await vi.waitFor(() => page.get('output'));
  await page.get('.tile').trigger('click');
  await flushPromises();
  // Two taps give two units, and the number on the tile must agree with the other count on the
  // page.
  expect([page.get('output').text(), page.get('.count').text()]).toEqual(['2', '2']);
});
