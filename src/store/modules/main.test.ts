/*
 * Runs the main store module against a fake server and a clock set by hand. Each test opens its
 * own store through openStore, some with the answers their requests should get, and then looks at
 * the getters. Where it matters whether the catalog was computed again, the identity of the object
 * is compared, not its content.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import type { ProductCatalogData, ProductRecord } from '@/domain/records/catalog';
import type { PriceRule } from '@/domain/records/rules';
import { RuntimeFlags } from '@/domain/runtime';
import { appClock } from '@/domain/time/appClock';
import { refused } from '@/services/fakeServer';
import type { GlobalError } from '../contracts/main';
import type { Store } from '../core';
import { choose, openStore, shopRecord, startupData } from '../testStore';

// Hoisted above the imports, because modules may read these values of window as they load.
vi.hoisted(() => Object.assign(window, { TENANT_ID: 6, CHANNEL_ALIAS: 'mobileBrowser' }));
// Storage and clock are shared by the tests, so each starts by resetting them. The console is
// muted because failures are part of what is tested.
beforeEach(() => {
  localStorage.clear();
  appClock.resetDate();
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
  vi.spyOn(console, 'log').mockImplementation(() => undefined);
});

const { products } = startupData().productCatalogData;
const catalogWith = (change: (product: ProductRecord) => ProductRecord): ProductCatalogData => ({
  products: products.map(change),
  categories: [],
});

/** Completes when the failure is logged and, where it has a text, on display. */
const report = (store: Store, error: GlobalError): Promise<void> =>
  new Promise((done) => {
    // Subscribes before dispatching, so the commit cannot be missed. The action does not wait for
    // the logging, so awaiting the dispatch would be too early.
    store.subscribe(({ type }) => type === 'ADD_GLOBAL_ERROR' && done());
    void store.dispatch('ADD_GLOBAL_ERROR', error);
  });

// An error code shuts out friendlyMessage: 'constructor' has no text of its own, though every
// plain object inherits a member of that name, so nothing is shown. A validation result gives the
// first message of each field, joined to 'A; C'.
it.each<[GlobalError, shown: string | null]>([
  [{ errorCode: 'OrderEmptyError' }, 'Ordren må ikke være tom'],
  [{ errorCode: 'OrderEmptyError', customMessage: 'Øv:' }, 'Øv: Ordren må ikke være tom'],
  [{ errorCode: 'OrderEmptyError', errorTextUserFriendly: 'Læg noget i kurven' }, 'Læg noget i kurven'],
  [{ errorCode: 'InvalidDataError', data: { validationResult: { name: ['A', 'B'], email: ['C'] } } }, 'A; C'],
  [{ errorCode: 'InvalidDataError' }, 'Invalid data submitted'],
  [{ friendlyMessage: 'Prøv igen' }, 'Prøv igen'],
  [{ errorCode: 'constructor', friendlyMessage: 'Prøv igen' }, null],
  [{ message: 'Network Error', code: 401 }, null],
])('shows only failures that have a text for users: %o', async (error, shown) => {
  const { store } = await openStore();
  await report(store, error);
  const { customGlobalErrorMessage, globalErrorMessage, redirectToLogin } = store.getters;
  expect([customGlobalErrorMessage ?? globalErrorMessage, redirectToLogin]).toEqual([shown, error.code === 401]);
});

it('shows no words that a failure is given while it is being logged', async () => {
  const { store } = await openStore();
  const failure: GlobalError = { message: 'Network Error' };
  const reported = report(store, failure);
  // Set once reportError has read friendlyMessage and waits for the log; the copy it commits
  // carries the earlier value, undefined.
  failure.friendlyMessage = 'Der skete noget uventet';
  await reported;
  expect(store.getters.globalErrorMessage).toBeNull();
});

it('shows a new failure without the words of the last one', async () => {
  const { store } = await openStore();
  await report(store, { errorCode: 'OrderEmptyError', customMessage: 'Øv:' });
  await report(store, { errorCode: 'ShopUndefinedError' });
  expect(store.getters.customGlobalErrorMessage).toBeNull();
});

it('reads the settings again only when forced, and has none after a failure', async () => {
  let serverData: unknown = { tenantSettings: { failedOrderCustomText: 'new' } };
  const { store, sent } = await openStore({
    'GET /api/monitoring': () => serverData,
    'GET /api/feature-toggles': { bare: true, described: { value: false, description: '' } },
  });
  await store.dispatch('cacheServerData');
  // The store opened with server data, so the unforced call returns before any request.
  expect(sent).toEqual([]);
  await store.dispatch('cacheServerData', { forceRefresh: true });
  expect(store.getters.tenantSettings).toEqual({ failedOrderCustomText: 'new' });
  expect(store.getters.featureToggles).toEqual({ bare: true, described: false });
  // The route reads this variable at each request, so the next read is refused; the store then
  // holds an empty record.
  serverData = refused(500);
  await store.dispatch('cacheServerData', { forceRefresh: true });
  expect(store.getters.tenantSettings).toBeUndefined();
});

it('keeps the catalog of the latest load, whichever answer comes last', async () => {
  const loads: ((catalog: ProductCatalogData) => void)[] = [];
  const { store } = await openStore({
    'PUT /api/products/burger': {},
    'GET /api/product-catalog': () => new Promise((answer) => loads.push(answer)),
  });
  const writes = [1, 2].map(() => store.dispatch('updateProduct', { id: 'burger' }));
  // Each load begins only after its write is answered, so both have to be waited for before they
  // can be answered in reverse.
  await vi.waitFor(() => expect(loads).toHaveLength(2));
  loads[1]!(catalogWith((product) => ({ ...product, price: 80 })));
  // Load 1 is answered after load 2 was shown, and 1 < 2, so its price of 70 is dropped.
  loads[0]!(catalogWith((product) => ({ ...product, price: 70 })));
  await Promise.all(writes);
  expect(store.getters.productCatalog?.getProduct('burger').price).toBe(80);
});

it('sells at the prices of the day on a page that stays open over night', async () => {
  const tomorrowsOffer: PriceRule = {
    id: 1,
    tenantId: 6,
    orderingDatePattern: ['2027-03-02'],
    productPattern: ['burger'],
    discountType: 'simpleDiscountFixedAmount',
    discountValue: 15,
    options: {},
  };
  appClock.setDate(Date.parse('2027-03-01T22:30:00+01:00'));
  const { store } = await openStore({}, startupData({ priceRules: [tomorrowsOffer] }));
  await store.dispatch('ADD_PRODUCT_SELECTION_TO_CART', choose('burger'));
  const { productCatalog } = store.getters;
  expect(store.getters.totalPrice).toBe(65);

  appClock.setDate(Date.parse('2027-03-01T23:59:00+01:00'));
  await store.dispatch('cacheServerData');
  // The minute has changed but the day and the stopped products have not, so the same object comes
  // back.
  expect(store.getters.productCatalog).toBe(productCatalog);

  appClock.setDate(Date.parse('2027-03-02T00:00:00+01:00'));
  await store.dispatch('cacheServerData');
  // From midnight the rule for 2027-03-02 applies, also to a line already in the cart: 65 - 15 =
  // 50.
  expect(store.getters.totalPrice).toBe(50);
});

it('makes the catalog anew for another shop only', async () => {
  const { store } = await openStore();
  const catalogs = ['1', '1', '2'].map((id) => {
    store.commit('SET_GLOBAL_SELECTED_SHOP', shopRecord(id));
    return store.getters.productCatalog;
  });
  expect(catalogs[1]).toBe(catalogs[0]);
  expect(catalogs[2]).not.toBe(catalogs[0]);
});

it('spares shop pages without a shop the catalog, until a page asks for it', async () => {
  const { store } = await openStore();
  sessionStorage.setItem('routesFlow', 'shop');
  RuntimeFlags.reducingNumbersOfProductCatalogCalls = true;
  const { getters } = store;
  expect([getters.productCatalog, getters.orderMgrObject, getters.totalPrice, getters.orderLines]).toEqual([
    undefined,
    undefined,
    0,
    [],
  ]);
  // Lifts the guard in productCatalog, though the shop is still missing and the flag still on.
  store.commit('RECOMPUTE_PRODUCT_CATALOG_CACHE', true);
  expect(getters.orderMgrObject).toBeDefined();
  RuntimeFlags.reducingNumbersOfProductCatalogCalls = false;
});
