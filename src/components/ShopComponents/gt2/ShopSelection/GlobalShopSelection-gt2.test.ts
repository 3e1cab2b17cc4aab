/*
 * Shows the shop list of tenant 6 with answers from a fake server, and follows where a press on a
 * shop leads. The function open prepares catalog, store and address, and waits until the list or
 * the offer to try again is there. The tests then search or press, and compare the names, the shop
 * chosen in the store and the address. The clock stands at noon on a Friday, and the device
 * refuses its position unless a test lets it answer.
 */
import { flushPromises } from '@vue/test-utils';
import { beforeEach, expect, it, vi } from 'vitest';
import type { CatalogRecord } from '@/domain/records/catalog';
import { refused } from '@/services/fakeServer';
import { choose, openStore, shopRecord, startupData } from '@/store/testStore';
import { showScreen } from '../../shared/pages/testScreen';
import GlobalShopSelection from './GlobalShopSelection-gt2.vue';

vi.hoisted(() => Object.assign(window, { TENANT_ID: 6, CHANNEL_ALIAS: 'browser' }));
/**
 * The factory of vi.mock runs before the module's own constants exist, so the mock it hands out
 * has to be hoisted too. Tests set its answer through this same constant.
 */
const devicePosition = vi.hoisted(() => vi.fn());
vi.mock('@/platform/position', () => ({ devicePosition }));

/**
 * Neither sorted by name nor by distance, so both orders in the first test have to come from the
 * screen. The store id links each shop to its distance below.
 */
const shops = ['Viby', 'Lyngby', 'Aarhus'].map((shopName) =>
  shopRecord(shopName, { shopName, kestrupWebApiStoreId: `store-${shopName}` }),
);
/**
 * Lyngby has no entry, and is therefore the one listed last, as 'Mere end 50 km'.
 */
const stores = [
  { id: 'store-Viby', distance_km: 4.2 },
  { id: 'store-Aarhus', distance_km: 0.4 },
];
const answers = {
  'GET /api/shops': shops,
  'GET /api/norvane-api-provider/': 'token',
  'GET /v2/stores': stores,
};

beforeEach(() => {
  localStorage.clear();
  vi.spyOn(console, 'log').mockImplementation(() => undefined);
  vi.setSystemTime(new Date('2027-01-08T12:00:00+01:00'));
  // Without a position the list stays sorted by name.
  devicePosition.mockRejectedValue(new Error('refused'));
});

async function open(
  at: string,
  categories: Partial<CatalogRecord>[] = [{ id: 'a', extId: 7, name: 'Burgere' }],
  given: object = {},
) {
  const data = startupData();
  data.productCatalogData.categories = categories as CatalogRecord[];
  // A rule for the second product and the shop Viby. The warning test rests on it: there cola
  // leaves the basket when Viby is chosen.
  data.productCatalogData.products[1]!.assortmentRules = [{ shopId: 'Viby', tenantId: 6, productId: 'cola' }];
  const { store } = await openStore({ ...answers, ...given }, data);
  // An address that names a shop belongs to a customer who has chosen one, so the store gets it as
  // well. It is Viby, whatever id the address has.
  if (at.includes('selectedShopId')) store.commit('SET_GLOBAL_SELECTED_SHOP', shops[0]!);
  const screen = await showScreen(GlobalShopSelection, store, { at, routes: { '/shop-selection': 'shopSelection' } });
  const listed = () => screen.page.findAll('.shop').map((shop) => shop.text());
  const names = () => screen.page.findAll('.shop-name').map((name) => name.text());
  // Either an open shop or, after a failed load, the button to try again shows that loading has
  // ended.
  await vi.waitFor(() => expect(screen.page.text()).toMatch(/Åben|Prøv igen/));
  return { store, listed, names, ...screen };
}

it('lists the shops by name, and the nearest first once the device tells its position', async () => {
  const { listed, names, page } = await open('/shop-selection');
  expect(names()).toEqual(['Aarhus', 'Lyngby', 'Viby']);
  await page.find('input').setValue('b');
  await vi.waitFor(() => expect(names()).toEqual(['Lyngby', 'Viby']));
  // From here on the device answers, and the next search brings the distances: 0.4 km is shown as
  // '400 m', and 4.2 km as '4 km'.
  devicePosition.mockResolvedValue({ latitude: 56.15, longitude: 10.2 });
  await page.find('input').setValue('odense');
  await vi.waitFor(() => expect(listed()[0]).toContain('400 m'));
  // Found by their city; the far one is listed last.
  expect(listed().map((text) => /\d+ k?m|Mere end 50 km/.exec(text)?.[0])).toEqual(['400 m', '4 km', 'Mere end 50 km']);
});

it('says when it cannot load the shops, and tries again', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
  // Only the first request fails; each later one gets the shops.
  const load = vi.fn().mockReturnValueOnce(refused(500)).mockReturnValue(shops);
  const { names, press } = await open('/shop-selection', [], { 'GET /api/shops': load });
  expect(document.body.textContent).toContain('Vi kan ikke hente restauranterne lige nu.');
  await press('Prøv igen');
  expect(names()).toHaveLength(3);
});

it('goes from the chosen shop to its menu', async () => {
  const { store, press, address } = await open('/shop-selection');
  await press('Aarhus');
  // The address has the extId of the category, 7, and not its id 'a'.
  expect([store.getters.globalSelectedShop?.id, address()]).toEqual(['Aarhus', '/category/7']);
});

it('goes home when the shop has no menu', async () => {
  const { press, address } = await open('/shop-selection', []);
  await press('Aarhus');
  expect(address()).toBe('/');
});

it.each([
  ['the basket', ['burger'], '/checkout'],
  ['the menu, where the basket is empty', [], '/category/7'],
])('goes on with %s that asked for another shop', async (_where, basket, to) => {
  const { store, page, press, address } = await open('/shop-selection?selectedShopId=Viby');
  // The basket is filled after the screen has opened, so the press has to go by what the basket
  // holds at that moment.
  await store.dispatch(
    'ADD_PRODUCT_SELECTION_TO_CART',
    basket.map((dish) => choose(dish)),
  );
  expect(page.get('[aria-current]').text()).toContain('Viby');
  await press('Lyngby');
  expect([store.getters.globalSelectedShop?.id, address()]).toEqual(['Lyngby', to]);
});

// Agreeing takes the shop and drops cola; declining leaves the shop unchosen and both products in
// place. One navigation is expected either way.
it.each([
  ['Ok', 'Viby', ['burger']],
  ['Annuller', undefined, ['burger', 'cola']],
])('warns before products leave the basket; after "%s" it goes on once', async (answer, shopId, basket) => {
  const { store, press, router } = await open('/shop-selection');
  await store.dispatch('ADD_PRODUCT_SELECTION_TO_CART', [choose('burger'), choose('cola')]);
  // Watched only from here, so that the navigation which opened the screen is not counted.
  const push = vi.spyOn(router, 'push');
  await press('Viby');
  expect(document.body.textContent).toContain('Nogle produkter kan blive fjernet');
  await press(answer);
  await flushPromises();
  expect(store.getters.globalSelectedShop?.id).toBe(shopId);
  expect(store.getters.cartProducts.map(({ productId }) => productId)).toEqual(basket);
  expect(push).toHaveBeenCalledOnce();
});
