/*
 * Shows the kiosk's list of dishes and its top menu over a store filled from a fake server. The
 * helper open() takes a test's categories, adds the common products, a pickup rule, a shop and a
 * delivery choice, and returns the store. The tests then mount a component on it and compare what
 * it shows with what the basket or the address has become.
 */
import { flushPromises } from '@vue/test-utils';
import { beforeEach, expect, it, vi } from 'vitest';
import { product } from '@/domain/catalog/testCatalog';
import type { CatalogRecord } from '@/domain/records/catalog';
import { choose, openStore, shopRecord, startupData } from '@/store/testStore';
import { settled, showScreen } from '../../shared/pages/testScreen';
import TopMenu from '../TopMenu-gt3.vue';
import ProductCatalogList from './ProductCatalogList-gt3.vue';

vi.hoisted(() => Object.assign(window, { TENANT_ID: 100, CHANNEL_ALIAS: 'kiosk' }));
beforeEach(() => {
  localStorage.clear();
  vi.spyOn(console, 'log').mockImplementation(() => undefined);
});

/**
 * Cola and Cake can be had. The beer is limited to delivery method 0 while open() chooses 2, the
 * ice is inactive, and the soup falls under the pickup rule in open().
 */
const products = [
  product('Cola', 20, { unit: 'single' }),
  product('Cake', 30),
  product('Draught beer', 40, { options: { deliveryMethodIndex: [0] } }),
  product('Last summer’s ice', 30, { isActive: false }),
  product('Tomorrow’s soup', 60),
].map((one) => ({ ...one, tenantId: 100 }));

/**
 * A row refers to products by id only, so it may also name one that the catalog doesn't have.
 */
const row = (template: string, ...ids: string[]) => ({
  objType: 'GridBlockElement',
  template,
  items: ids.map((id_ref) => ({ id_ref })),
});
/**
 * The position falls as the id rises: 12 gets 8, 3 gets 17 and 1 gets 19. A menu sorted by
 * position therefore runs against the ids.
 */
const category = (extId: number, fields: Partial<CatalogRecord> = {}): CatalogRecord => ({
  id: extId,
  extId,
  name: `Page ${extId}`,
  isActive: true,
  menuPosition: 20 - extId,
  channels: ['kiosk'],
  isSpecificForShops: ['harbour'],
  elements: [],
  ...fields,
});

async function open(categories: CatalogRecord[]) {
  const data = startupData({ productCatalogData: { products, categories } });
  const tomorrow = {
    id: 1,
    tenantId: 100,
    isActive: true,
    productFilter: ['Tomorrow’s soup'],
    weekDayFilter: '1,2,3,4,5,6,7',
  };
  const { store } = await openStore({ 'GET /api/pickup-date-time-rules': { data: [tomorrow] } }, data);
  const days = ['Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday', 'Saturday', 'Sunday'];
  // Open on every weekday, because the clock is not faked here and the result must not depend on
  // the day the tests run.
  const openingHoursByWeekDay = days.map((day) => ({ [day]: { opens: '00:00', closes: '23:59' } }));
  store.commit('SET_GLOBAL_SELECTED_SHOP', shopRecord('harbour', { tenantId: 100, openingHoursByWeekDay }));
  store.commit('SET_TENANT_SPECIFIC_DATA', { key: 'deliveryChoice', value: 2 });
  // The rule reaches the store only through this request. Without it the soup would have nothing
  // to cross it out.
  await store.dispatch('FETCH_AND_CACHE_PICKUP_RULES', {});
  return store;
}

// Of the five ids in the T3c row, the inactive ice, the beer for another delivery method and the
// unknown id drop out, and the soup and the Cake move together. The soup stays as a crossed-out
// tile, since it is only not to be had today. The T2c row names three ids but shows two tiles, and
// the T4c row with its single Cola shows none.
it('lays the dishes that can be had in their rows, closes gaps, and crosses out what there is none of today', async () => {
  const store = await open([
    category(1, {
      elements: [
        { objType: 'SectionHeaderElement', name: 'To drink' },
        row('T2c', 'Cola', 'Cake', 'Tomorrow’s soup'),
        row('T3c', 'Last summer’s ice', 'Draught beer', 'Tomorrow’s soup', 'Cake', 'never heard of'),
        row('T4c', 'Cola'),
      ],
    }),
  ]);
  const { page } = await showScreen(ProductCatalogList, store, {
    props: { category: store.getters.productCatalog!.getCategories()[0] },
  });
  // Reads each row as a list of names, with " X" after a tile that has the class cannot-pickup.
  const tiles = page
    .findAll('.products')
    .map((one) =>
      one.findAll('.product').map((tile) => `${tile.get('h2').text()}${tile.classes('cannot-pickup') ? ' X' : ''}`),
    );
  expect([page.get('h1').text(), tiles]).toEqual([
    'To drink',
    [
      ['Cola', 'Cake'],
      ['Tomorrow’s soup X', 'Cake'],
    ],
  ]);
});

it('counts on a tile what the basket has in several lines', async () => {
  const store = await open([category(1, { elements: [row('T2c', 'Cola')] })]);
  // Separate ids and forceNewInCart keep the two Colas in lines of their own, which is the case to
  // be counted.
  const line = (id: string) => choose('Cola', 1, { productSelectionId: id, forceNewInCart: true });
  await store.dispatch('ADD_PRODUCT_SELECTION_TO_CART', [line('first'), line('second')]);
  const { page } = await showScreen(ProductCatalogList, store, {
    props: { category: store.getters.productCatalog!.getCategories()[0] },
  });
  const tap = async (control: string) => {
    await page.get(control).trigger('click');
    await settled();
  };
  await tap('.add');
  await tap('.stepper button:last-child');
  const sum = () => store.getters.selections.reduce((total, { quantity = 0 }) => total + quantity, 0);
  // Two lines of one make 2, and the two taps together add one, so the tile and the basket must
  // both say 3.
  expect([page.get('output').text(), sum()]).toEqual(['3', 3]);
  // The selector finds the first button of the stepper, the one that takes away. Three taps have
  // to use up both lines and leave no line with a quantity of zero.
  for (const fewer of Array<string>(3).fill('.stepper button')) await tap(fewer);
  expect(store.getters.selections).toEqual([]);
});

it('leads whoever came for a dish to its category first, and then wherever they want', async () => {
  const listed = (id: string) => ({ objType: 'ProductCatalogList', props: { products: [id] } });
  const store = await open([
    category(1, { elements: [listed('Cake')] }),
    category(3, { elements: [listed('Cola')] }),
    category(12, { name: 'Last page' }),
    category(5, { isSpecificForShops: ['another'] }),
  ]);
  const { address, page, press } = await showScreen(TopMenu, store, {
    at: '/category/12',
    routes: { '/category/:categoryId': 'defaultProductCatalog' },
    props: { hideToolbar: false },
  });
  // Page 5 is missing because it belongs to another shop. The rest stand by menuPosition: 8, 17,
  // 19.
  expect(page.findAll('nav a').map((link) => link.text())).toEqual(['Last page', 'Page 3', 'Page 1']);
  // No category lists "gone", so the next id decides: Cola is on page 3, and the first press leads
  // there instead of to page 1.
  localStorage.setItem('scrollToProductIds', 'gone,Cola');
  await press('Page 1');
  expect(address()).toBe('/category/3');
  // The dish is not on the page after all.
  await press('Page 1');
  await flushPromises();
  expect([address(), page.get('[aria-current]').text()]).toEqual(['/category/1', 'Page 1']);
});
