/*
 * Mounts a component that draws nothing, so that the catalog items and the first tile's basket
 * controls run against a real store. Each test opens it with its own product ids, acts through the
 * tile or directly on the store, and compares basket and items as short texts. What passes between
 * the two goes through the watchers of `useCatalogItems`, so tests that change the store from
 * outside wait a tick before they look at the tile.
 */
import { flushPromises } from '@vue/test-utils';
import { beforeEach, expect, it, vi } from 'vitest';
import { defineComponent, nextTick } from 'vue';
import { discount, group, product } from '@/domain/catalog/testCatalog';
import { unitStep } from '@/domain/tiles/tileItems';
import { choose, openStore, shopRecord, startupData } from '@/store/testStore';
import { showScreen } from '../pages/testScreen';
import { useCatalogItems } from './catalogItems';
import type { CatalogItemsOptions } from './catalogItems';
import { useNewSelections } from './useNewSelections';
import { useTileBasket } from './useTileBasket';
import type { TileUnits } from './useTileBasket';

// Hoisted above the imports, so that modules which read these globals while they load find them.
vi.hoisted(() => Object.assign(window, { TENANT_ID: 100, CHANNEL_ALIAS: 'kiosk' }));
beforeEach(() => {
  localStorage.clear();
  vi.spyOn(console, 'log').mockImplementation(() => undefined);
});

/**
 * With delivery choice 2, `gone` fails for being inactive and `inside` for its delivery method;
 * `roll` can't be added before a filling is chosen.
 */
const products = [
  product('cola', 20),
  product('pair', 20, { discount: discount('twoForOne', 0) }),
  product('salad', 30, { options: { canHaveMultipleProductSelections: true } }),
  product('roll', 5, { groups: [group('filling', ['cola'], { minQuantity: 1 })] }),
  product('gone', 10, { isActive: false }),
  product('inside', 10, { options: { deliveryMethodIndex: [0] } }),
].map((one) => ({ ...one, tenantId: 100 }));

/**
 * `basket` has an entry for each line, so two lines of one product show up twice, while `items`
 * has one entry per tile with its whole quantity.
 */
async function open(ids: string[], unavailable: CatalogItemsOptions['unavailable'], lines: TileUnits['lines'] = 'one') {
  const { store, sent } = await openStore({}, startupData({ productCatalogData: { products, categories: [] } }));
  // Set before the component is mounted, so the first build already filters by it.
  store.commit('SET_TENANT_SPECIFIC_DATA', { key: 'deliveryChoice', value: 2 });
  let menu!: ReturnType<typeof useCatalogItems>;
  let tile!: ReturnType<typeof useTileBasket>;
  const askForMissing = vi.fn();
  const Menu = defineComponent(() => {
    menu = useCatalogItems({ productIds: () => [ids], tilePrice: 'product', unavailable });
    const { createUnit } = useNewSelections();
    // Read anew at each use: a rebuild replaces the items, and a kept one would go stale.
    tile = useTileBasket(() => menu.products.value[0]![0]!, {
      createUnit: (item) => createUnit(item.product),
      step: unitStep,
      lines,
      askForMissing,
    });
    return () => null;
  });
  await showScreen(Menu, store);
  const items = () => menu.products.value[0]!.map((item) => `${item.quantity} ${item.product.id}`);
  const basket = () => store.getters.selections.map(({ productId, quantity }) => `${quantity} ${productId}`);
  return { askForMissing, basket, items, menu, sent, store, tile };
}

// A pair steps by two: one line goes 2, 4, 2, 0. Per unit it starts as two lines, and the next
// step raises one of them to 3.
it.each([
  ['pair', 'one', ['2 pair'], ['4 pair']],
  ['pair', 'perUnit', ['1 pair', '1 pair'], ['3 pair', '1 pair']],
  ['salad', 'one', ['1 salad'], ['1 salad', '1 salad']],
] as const)('puts %s into the basket, lines: %s', async (id, lines, first, second) => {
  const { basket, tile } = await open([id], 'mark', lines);
  // Not awaited: the basket must have changed by the time the call returns.
  tile.addToCart();
  expect(basket()).toEqual(first);
  tile.addQuantity();
  // Sorted, since the order of the lines doesn't matter here.
  expect(basket().sort().reverse()).toEqual(second);
  tile.removeQuantity();
  tile.removeQuantity();
  expect(basket()).toEqual([]);
});

it('gives one of a pair its partner', async () => {
  const { basket, store, tile } = await open(['pair'], 'mark', 'one');
  tile.addToCart();
  const [line] = store.getters.selections;
  await store.dispatch('REMOVE_FROM_CART_BY_PRODUCT_SELECTION_ID', line!.productSelectionId);
  await store.dispatch('ADD_PRODUCT_SELECTION_TO_CART', { ...line!, quantity: 1 });
  // Lets the tile take over the quantity of 1 first; a full step from there would give 3, not 2.
  await nextTick();
  tile.addQuantity();
  expect(basket()).toEqual(['2 pair']);
});

it('opens a dish that lacks an answer in place of adding it', async () => {
  const { askForMissing, basket, tile } = await open(['roll'], 'mark');
  await tile.addToCart();
  expect([askForMissing.mock.calls.length, basket()]).toEqual([1, []]);
});

it('begins a configuration without a word to the basket', async () => {
  const { basket, items, tile } = await open(['cola'], 'mark');
  tile.addForConfiguration();
  tile.addForConfiguration();
  expect([items(), basket()]).toEqual([['2 cola'], []]);
});

it.each([
  ['leaveOut', ['0 cola']],
  ['mark', ['0 cola']],
  ['ignore', ['0 cola', '0 gone', '0 inside']],
] as const)(
  'lists what is sold for the chosen delivery (%s), and reports ids without a product',
  async (how, listed) => {
    const { items, sent } = await open(['cola', 'gone', 'lost', 'inside'], how);
    expect(items()).toEqual(listed);
    // Exactly one report for the build, whichever way unavailable dishes are treated.
    expect(sent.map(({ body }) => JSON.stringify(body))).toEqual([expect.stringContaining('"lost"')]);
  },
);

it('follows what staff change of the shop’s hours, and stays to be read while they have closed it for a while', async () => {
  const { menu, store } = await open(['cola'], 'mark');
  const offers = async (opens: string, { closed } = { closed: false }) => {
    const shopOptions = { temporarilyClosedOptions: { closed, message: 'Vi maler.' } };
    // The same hours on all seven days, so the weekday of the run makes no difference.
    const openingHoursByWeekDay = ['Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday', 'Saturday', 'Sunday'].map(
      (day) => ({ [day]: { opens, closes: opens && '23:59' } }),
    );
    store.commit('SET_GLOBAL_SELECTED_SHOP', shopRecord('1', { openingHoursByWeekDay, shopOptions }));
    await flushPromises();
    return menu.products.value[0]![0]!.canBePickedUp;
  };
  expect([await offers(''), await offers('00:00'), await offers('00:00', { closed: true })]).toEqual([
    false,
    true,
    true,
  ]);
});

it('shows what the basket beside the menu does', async () => {
  const { items, menu, store, tile } = await open(['cola', 'salad'], 'mark');
  tile.addToCart();
  store.commit('ADD_TO_CART', { productSelection: choose('salad', 3) });
  await flushPromises();
  // The salad came past the tile and still shows; the cola's open quantity control is left alone,
  // and closes only once its quantity is 0.
  expect([items(), menu.products.value[0]![0]!.cartQuantityDialogShown]).toEqual([['1 cola', '3 salad'], true]);
  await store.dispatch('CART_EMPTY');
  await flushPromises();
  expect([items(), menu.products.value[0]![0]!.cartQuantityDialogShown]).toEqual([['0 cola', '0 salad'], false]);
});
