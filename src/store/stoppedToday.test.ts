/*
 * Runs a store against a fake server at fixed times of one day and checks which dishes the menu
 * reports as stopped. Pickup rules stop a dish through the kitchen's choice or a time range that
 * has passed, and capacity answers stop one that is used up. Each test sets the clock before it
 * opens the store, then chooses a shop, since without one no rule stops a dish.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { appClock } from '@/domain/time/appClock';
import { refused } from '@/services/fakeServer';
import type { SentRequest } from '@/services/fakeServer';
import { choose, openStore, shopRecord, startupData } from './testStore';

// Hoisted above the imports, so that modules which read the tenant while they load find it.
vi.hoisted(() => Object.assign(window, { TENANT_ID: 6 }));
// State that one test has saved would otherwise be restored into the store of the next.
beforeEach(() => {
  localStorage.clear();
  vi.spyOn(console, 'log').mockImplementation(() => undefined);
});
afterEach(() => appClock.resetDate());

/**
 * The offset is written out, so the moment is the same in whatever time zone the tests run.
 */
const setTime = (time: string) => appClock.setDate(Date.parse(`2027-03-01T${time}:00+01:00`));
const data = startupData();
data.productCatalogData.products[0]!.departmentId = 1;
const today = { id: 1, tenantId: 6, isActive: true, dateFilter: '2027-03-01' };
const lunch = { ...today, productFilter: ['burger'], pickupRangeFrom: '11:00:00', pickupRangeTo: '14:00:00' };

// The last column holds the ids of the stopped dishes joined by commas, empty for none. With the
// lunch rule, at 15:00 the burger's day is over but the shop's is not, so it counts; at 22:30 both
// are over, so it doesn't.
it.each([
  ['12:00', 'a burger that the kitchen has stopped', { ...today, productFilter: ['burger'] }, 'burger'],
  ['12:00', 'the burgers of a grill that is cold', { ...today, departmentFilter: [1] }, 'burger'],
  ['12:00', 'nothing that another shop has stopped', { ...today, productFilter: ['burger'], shopFilter: ['2'] }, ''],
  ['12:00', 'nothing that is stopped tomorrow', { ...today, dateFilter: '2027-03-02', productFilter: ['burger'] }, ''],
  ['10:30', 'nothing that is made later in the day', lunch, ''],
  ['15:00', 'a burger whose time is over', lunch, 'burger'],
  // Then the menu is there to be read.
  ['22:30', 'nothing once the shop itself has closed', lunch, ''],
  ['12:00', 'nothing where the whole shop is closed, which is told otherwise', { ...today, productFilter: null }, ''],
])('at %s the menu misses %s', async (time, _what, rule, missing) => {
  setTime(time);
  const { store } = await openStore({ 'GET /api/pickup-date-time-rules': { data: [rule] } }, data);
  store.commit('SET_GLOBAL_SELECTED_SHOP', shopRecord('1'));
  await store.dispatch('FETCH_AND_CACHE_PICKUP_RULES', {});
  const all = store.getters.productCatalog!.getAllProducts();
  expect(all.flatMap(({ id, isStopped }) => (isStopped ? id : [])).join()).toBe(missing);
});

it('works the menu out anew when the time of a dish is over, and not each minute', async () => {
  setTime('13:00');
  const { store } = await openStore({ 'GET /api/pickup-date-time-rules': { data: [lunch] } }, data);
  store.commit('SET_GLOBAL_SELECTED_SHOP', shopRecord('1'));
  await store.dispatch('FETCH_AND_CACHE_PICKUP_RULES', {});
  const menuAt = async (time: string) => {
    setTime(time);
    await store.dispatch('renewCurrentDay');
    return store.getters.productCatalog;
  };
  // At 13:01 and 13:02 the stopped ids are the same empty text, so the very same catalog object
  // must come back; at 15:00 the text becomes "burger".
  const menu = await menuAt('13:01');
  expect(await menuAt('13:02')).toBe(menu);
  expect((await menuAt('15:00'))!.getProduct('burger').isStopped).toBe(true);
});

it('misses a dish that is used up until the kitchen can make it again, also when an answer gets lost', async () => {
  setTime('12:00');
  let said = 'full';
  // Only a question that names dishes is answered with a reached limit, so the shop as a whole
  // still takes orders. An empty `said` makes the request fail.
  const answer = ({ query }: SentRequest) =>
    said ? [{ shopId: '1', isLimitReached: said === 'full' && 'productSelections[]' in query }] : refused(500);
  const { store } = await openStore({ 'GET /api/capacity-limit': answer });
  store.commit('SET_GLOBAL_SELECTED_SHOP', shopRecord('1'));
  await store.dispatch('REMOVE_FULL_DISHES', { selections: [choose('burger')] });
  const isMissedLater = async (then: string) => {
    said = then;
    vi.setSystemTime(Date.now() + 60_000);
    setTime('12:01');
    await store.dispatch('renewCurrentDay');
    await store.dispatch('ASK_FULL_AGAIN');
    return Boolean(store.getters.productCatalog!.getProduct('burger').isStopped);
  };
  // The order matters: the failed request comes after a full answer, which has to outlast it until
  // "free" arrives.
  expect(await isMissedLater('full')).toBe(true);
  expect(await isMissedLater('')).toBe(true);
  expect(await isMissedLater('free')).toBe(false);
});

it('takes nothing out of the basket for what was true when the customer left the shop', async () => {
  setTime('12:00');
  let isFull = true;
  const answer = ({ query }: SentRequest) => [
    { shopId: '1', isLimitReached: isFull && 'productSelections[]' in query },
  ];
  const shops = [shopRecord('1'), shopRecord('2')] as const;
  const { store } = await openStore({ 'GET /api/capacity-limit': answer, 'GET /api/shops': shops });
  await store.dispatch('setGlobalSelectedShop', shops[0]);
  await store.dispatch('REMOVE_FULL_DISHES', { selections: [choose('burger')] });
  await store.dispatch('setGlobalSelectedShop', shops[1]);
  await store.dispatch('ADD_PRODUCT_SELECTION_TO_CART', choose('burger'));
  // Changed before the return to the first shop, so only the answer remembered from the earlier
  // visit could still cost the customer the burger.
  isFull = false;
  await store.dispatch('setGlobalSelectedShop', shops[0]);
  await store.dispatch('REMOVE_LOST_PRODUCTS');
  expect(store.getters.selections).toMatchObject([{ productId: 'burger' }]);
});
