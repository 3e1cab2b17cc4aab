/*
 * Runs keepKioskShop on a store with fake server answers and checks that shop, catalog and pickup
 * rules are renewed by time and by guests coming and going. Tests change the answers between
 * steps, then move the fake clock or the route name and look at the store.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { nextTick, shallowRef } from 'vue';
import { refused } from '@/services/fakeServer';
import { openStore, shopRecord, startupData } from '@/store/testStore';
import { keepKioskShop } from './kioskShop';

// Hoisted above the imports, so that modules find these globals while they load.
vi.hoisted(() => Object.assign(window, { TENANT_ID: 100, CHANNEL_ALIAS: 'kiosk', SHOP_NUMBER: '12' }));
const routeName = shallowRef('Home');
vi.mock('@/platform/navigation', async (load) => ({
  ...(await load<object>()),
  // Reading the ref inside the function lets Vue's watchers follow the mocked route.
  currentRoute: () => ({ name: routeName.value, meta: {} }),
}));

const minute = 60_000;
beforeEach(() => {
  localStorage.clear();
  // Only timers are faked; Date and promises stay real. The function returned below runs after
  // each test.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'] });
  vi.spyOn(console, 'log').mockImplementation(() => undefined);
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
  return () => vi.useRealTimers();
});

const pausedFor = (message: string) => ({ shopOptions: { temporarilyClosedOptions: { closed: true, message } } });
/**
 * The onlinePosShopId equals SHOP_NUMBER, which ties this shop to the kiosk.
 */
const shopOf = (fields: object = {}) => shopRecord('1', { foreignShopId: { onlinePosShopId: '12' }, ...fields });

it('learns of what staff change, in the course of the day and for each guest, and keeps it while offline', async () => {
  // The answer is given as a function, so each request gets the current value of the variable.
  let shops: unknown = refused(500);
  const { store } = await openStore({ 'GET /api/shops': () => shops });
  const says = () => store.getters.globalSelectedShop?.shopOptions?.temporarilyClosedOptions?.message;
  keepKioskShop(store);
  await vi.advanceTimersByTimeAsync(100);
  expect(store.getters.globalSelectedShop).toBeNull();

  shops = [shopOf(pausedFor('Vi maler.'))];
  await vi.advanceTimersByTimeAsync(3000);
  expect(says()).toBe('Vi maler.');
  shops = [shopOf(pausedFor('Vi gør rent.'))];
  await vi.advanceTimersByTimeAsync(3 * minute);
  expect(says()).toBe('Vi gør rent.');

  shops = [shopOf()];
  routeName.value = 'productCatalog';
  // Gives watchers a turn on the other route. Without it both changes could fall into one flush,
  // and Home would seem never to have been left.
  await nextTick();
  routeName.value = 'Home';
  await vi.waitFor(() => expect(says()).toBeUndefined());
  shops = refused(500);
  await vi.advanceTimersByTimeAsync(3 * minute);
  expect(store.getters.globalSelectedShop?.id).toBe('1');
});

it('begins each guest with the menu as it is, also the first one in the morning', async () => {
  // The ref outlives a test, so the starting route is set again.
  routeName.value = 'Home';
  const data = startupData();
  const catalogOf = (price: number) => ({
    ...data.productCatalogData,
    products: data.productCatalogData.products.map((product) => ({ ...product, price })),
  });
  let catalog = data.productCatalogData;
  let stops: unknown = { data: [{ id: 'no burgers', isActive: true }] };
  const answers = {
    'GET /api/shops': [shopOf()],
    'GET /api/product-catalog': () => catalog,
    'GET /api/pickup-date-time-rules': () => stops,
  };
  const { store } = await openStore(answers, data);
  const price = () => store.state.main.productCatalogData.products[0]!.price;
  const rules = () => store.getters.cachedPickupRules.map(({ id }) => id);
  keepKioskShop(store);
  catalog = catalogOf(71);
  await vi.advanceTimersByTimeAsync(3 * minute);
  await vi.waitFor(() => expect([price(), rules()]).toEqual([71, ['no burgers']]));
  catalog = catalogOf(72);
  stops = { data: [] };
  routeName.value = 'productCatalog';
  // Leaving Home asks anew as well: price 72 arrives and the empty list clears the rules.
  await vi.waitFor(() => expect([price(), rules()]).toEqual([72, []]));
  catalog = catalogOf(73);
  stops = refused(500);
  routeName.value = 'Home';
  // Refused pickup rules must not hold up the catalog, so 73 still arrives.
  await vi.waitFor(() => expect(price()).toBe(73));

  const shown = store.state.main.productCatalogData;
  await vi.advanceTimersByTimeAsync(3 * minute);
  // The catalog has not changed since, and the state must keep the very same object, not an equal
  // copy.
  expect(store.state.main.productCatalogData).toBe(shown);
});
