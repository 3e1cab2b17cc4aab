/*
 * Checks the menu page of tenant 6: which products it lists, in what order, and what the plus and
 * minus on a tile do to the basket. `openMenu` builds start-up data from the categories that a
 * test gives and a fixed set of five products, each with its own rule for quantities. It then
 * opens the page and waits for the list. Tests press buttons by label and compare the quantities
 * of the basket's lines.
 */
import { flushPromises } from '@vue/test-utils';
import { beforeEach, expect, it, vi } from 'vitest';
import type { CatalogRecord, ProductRecord } from '@/domain/records/catalog';
import { openStore, startupData } from '@/store/testStore';
import { showScreen } from '../../shared/pages/testScreen';
import ProductCatalogWrapper from './ProductCatalogWrapper-gt2.vue';
// Loads on demand; loaded ahead, a busy machine keeps no test waiting.
import './ProductCatalogDetails-gt2.vue';

// These must be on `window` before the page's modules load, hence the hoisting. The observer does
// nothing, so the page is not told of any section coming into view.
vi.hoisted(() =>
  Object.assign(window, {
    TENANT_ID: 6,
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

/**
 * The name equals the id, so a test can use one word for the record, the tile and its button.
 */
const product = (id: string, fields: Partial<ProductRecord> = {}): ProductRecord => ({
  id,
  tenantId: 6,
  name: id,
  price: 50,
  unit: 'stk.',
  isActive: true,
  ...fields,
});
/**
 * The position is text here, as in some records, while `extId` is a number.
 */
const category = (extId: number, products: string[], fields: Partial<CatalogRecord> = {}): CatalogRecord => ({
  id: String(extId),
  extId,
  name: `Page ${extId}`,
  menuPosition: String(extId),
  elements: [{ objType: 'ProductCatalogList', props: { products } }],
  ...fields,
});

async function openMenu(categories: CatalogRecord[], answers = {}) {
  const data = startupData();
  data.productCatalogData.categories = categories;
  data.productCatalogData.products = [
    product('Cola'),
    product('Burger', { options: { canHaveMultipleProductSelections: true } }),
    product('Deal'),
    product('Menu deal', { departmentId: 2, options: { noMainProduct: true } }),
    product('Small stones', { minQuantity: 3 }),
  ];
  // Both deals are two for one, which is why they enter the basket two at a time.
  data.priceRules = [
    {
      id: 1,
      tenantId: 6,
      orderingDatePattern: ['*-*-*'],
      productPattern: ['Deal', 'Menu deal'],
      discountType: 'twoForOne',
      discountValue: 0,
      options: {},
    },
  ];
  const { store, sent } = await openStore(answers, data);
  const offset = { hasScrolled: false, currentY: 0 };
  const screen = await showScreen(ProductCatalogWrapper, store, { props: { offset } });
  // The list is not there at once, and pressing a button before it is would fail.
  await vi.waitFor(() => screen.page.get('#list'));
  return {
    ...screen,
    store,
    sent,
    names: () => screen.page.findAll('.tile-name').map((name) => name.text()),
    quantities: () => store.getters.selections.map(({ quantity }) => quantity),
  };
}

// The first press, on the add button, counts too. Cola goes 1, 2, 3, 2. Deal goes 2, 4, 2. Small
// stones starts at its minimum of 3, so one more gives 4, and one less gives none, since 2 is too
// few.
it.each([
  ['keeps a product on one line', 'Cola', ['En mere', 'En mere', 'En færre'], [2]],
  ['takes it out with the last unit', 'Cola', ['En færre'], []],
  ['gives each burger a line of its own', 'Burger', ['En mere', 'En færre', 'En mere'], [1, 1]],
  ['sells a deal of two in pairs', 'Deal', ['En mere', 'En færre'], [2]],
  ['begins with the fewest that are sold', 'Small stones', ['En mere'], [4]],
  ['and never leaves fewer in the basket', 'Small stones', ['En færre'], []],
])('%s', async (_title, name, presses, lines) => {
  const { page, press, quantities } = await openMenu([category(1, [name])]);
  await press(`Tilføj ${name}`);
  for (const label of presses) await press(label);
  expect(quantities()).toEqual(lines);
  // The tile shows the sum over all lines of the product: two burgers on lines of their own read
  // 2. With none in the basket the number is absent, which counts as 0 here.
  const total = lines.reduce((sum, quantity) => sum + quantity, 0);
  expect(page.find('output').exists() ? page.get('output').text() : '0').toBe(String(total));
});

it('begins a deal of two menus with both', async () => {
  const { page, press, quantities } = await openMenu([category(1, ['Menu deal'])]);
  await press('Tilføj Menu deal');
  // The dialog comes up after the press, with both menus already in the basket on separate lines,
  // so that each can be put together by itself.
  await vi.waitFor(() => page.get('[role=dialog]'));
  expect(quantities()).toEqual([1, 1]);
});

it('shows the rest of the menu when one of its products is gone', async () => {
  const error = vi.spyOn(console, 'error').mockImplementation(() => undefined);
  // Positions must be compared as numbers: as text, 10 would come before 9. The first page is
  // missing because it belongs to one shop and none is chosen.
  const { names, sent } = await openMenu([
    category(10, ['Cola']),
    category(9, ['Left long ago', 'Burger']),
    category(1, ['Deal'], { isSpecificForShops: ['harbour'] }),
  ]);
  expect(names()).toEqual(['Burger', 'Cola']);
  // The unknown product is left out and reported to the server once, while Burger from the same
  // category stays.
  expect(sent.map(({ line }) => line)).toEqual(['POST /api/clientlogging']);
  expect(error).toHaveBeenCalled();
});

it('leads to the basket while there is something in it', async () => {
  const { address, page, press, store } = await openMenu([category(1, ['Cola', 'Burger'])]);
  expect(page.text()).not.toContain('Gå til kurv');
  await press('Tilføj Cola');
  await press('Tilføj Burger');
  // Two products at 50 make 100.
  expect(page.get('.order-bar').text()).toMatch(/Gå til kurv\s*100,-/);
  await press('Gå til kurv');
  expect(address()).toBe('/checkout');
  // As after a long pause.
  await store.dispatch('CART_EMPTY');
  await flushPromises();
  // The bar and the numbers on the tiles must follow the basket, also when something other than
  // this page empties it.
  expect([page.text().includes('Gå til kurv'), page.find('output').exists()]).toEqual([false, false]);
});
