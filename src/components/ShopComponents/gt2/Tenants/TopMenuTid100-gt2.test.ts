/*
 * Mounts the gt2 template root for tenant 100 and tries its top menu as a visitor would: category
 * chips, "back", closing an order, signing in and the menu bar. Tests go through `open`, which
 * prepares the startup data, opens a store on canned answers, chooses a shop unless told otherwise
 * and shows the root at an address. They then press things by their visible text and read the
 * address, the store's getters or the page. The tenant and environment sit on `window`, shared by
 * the whole run.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import type { CatalogRecord } from '@/domain/records/catalog';
import { RuntimeFlags } from '@/domain/runtime';
import type { PendingOrder } from '@/store/contracts/tenants';
import { openStore, shopRecord, startupData } from '@/store/testStore';
import { showScreen } from '../../shared/pages/testScreen';
import Root from '../GlobalTemplateRoot-gt2.vue';

// Hoisted above the imports because modules read the tenant while they load: `checkoutSteps`, for
// one, picks its pickup screen from the tenant id at that moment.
vi.hoisted(() =>
  Object.assign(window, { TENANT_ID: 100, CHANNEL_ALIAS: 'mobileBrowser', LOADED_ENVIRONMENT: 'q-env' }),
);

/**
 * The names count as much as the addresses: the top menu looks up what "back" does by route name,
 * such as `checkoutCart` or `pendingOrder`.
 */
const routes = {
  '/': 'Home',
  '/category/:categoryId': 'productCatalog',
  '/checkout': 'checkoutCart',
  '/delivery-method': 'deliveryMethod',
  '/shop-selection': 'shopSelection',
  '/pending-order': 'pendingOrder',
  '/subscription-plans': 'SubscriptionPlans',
  '/subscription-finished': 'SubscriptionFinished',
  '/user-data': 'userData',
  '/user-profile': 'userProfile',
  '/feedback': 'feedback',
};
/**
 * The number in a category's address is the length of its name: Kiosk is 5, Drikke 6 and Burgere
 * 7, so `/category/7` opens Burgere.
 */
const page = (name: string, globalTemplate: string): CatalogRecord => ({
  id: name,
  extId: name.length,
  name,
  globalTemplate,
  iconUrl: 'on.svg',
  inactiveIconUrl: 'off.svg',
});

beforeEach(() => {
  localStorage.clear();
  vi.spyOn(console, 'log').mockImplementation(() => undefined);
  // Without fake timers this pins the date alone; timers stay real, so `vi.waitFor` can still
  // poll.
  vi.setSystemTime(new Date('2027-01-08T12:00:00+01:00'));
});

async function open(at: string, { hasShop = true, featureToggles = {} } = {}) {
  const data = startupData({ featureToggles });
  data.productCatalogData.categories = [page('Kiosk', 'gt3'), page('Burgere', 'gt2'), page('Drikke', 'gt2')];
  sessionStorage.setItem('routesFlow', 'shop');
  RuntimeFlags.reducingNumbersOfProductCatalogCalls = true;
  const answers = { 'GET /api/localization/da': { shopComponents: { gt2: { loginPage: { loginBtn: 'Log ind' } } } } };
  const { store } = await openStore(answers, data);
  // Chosen before the screen is shown, so that the menu is built with the shop in place from its
  // first rendering.
  if (hasShop) await store.dispatch('setGlobalSelectedShop', shopRecord('s1'));
  return { store, ...(await showScreen(Root, store, { at, routes })) };
}

it('shows the categories of its own template, the chosen one with its own picture', async () => {
  const { page } = await open('/category/7');
  // Kiosk belongs to gt3 and gets no chip, although the catalog lists it first.
  expect(page.findAll('.chip').map((chip) => chip.text())).toEqual(['Burgere', 'Drikke']);
  const pictures = page.findAll('.chip-icon').map((icon) => icon.attributes('style'));
  expect(pictures).toEqual([expect.stringContaining('/on.svg'), expect.stringContaining('/off.svg')]);
});

// The basket is at step 0 here, so "back" leads to the catalog's first category. That is Kiosk
// with number 5, even though this menu shows no chip for it.
it.each([
  ['/category/7', '/delivery-method'],
  ['/delivery-method', '/shop-selection'],
  ['/checkout', '/category/5'],
  ['/subscription-plans', '/user-profile'],
])('leads back from %s to %s', async (at, target) => {
  const { press, address } = await open(at);
  await press('Tilbage');
  expect(address()).toBe(target);
});

it('leads home from a basket without a shop, which has no menu', async () => {
  const { press, address } = await open('/checkout', { hasShop: false });
  await press('Tilbage');
  expect(address()).toBe('/');
});

it('goes back in the history from all other pages', async () => {
  const { press, address, router } = await open('/user-profile');
  // A second entry is needed in the history, or there would be nothing to go back to. The address
  // is polled afterwards because the navigation may end later than the press.
  await router.push('/feedback');
  await press('Tilbage');
  await vi.waitFor(() => expect(address()).toBe('/user-profile'));
});

it('closes the privacy policy over the basket, but leaves the page under it on "user data"', async () => {
  const { store, press, router, address } = await open('/checkout');
  store.commit('TOGGLE_SHOW_TERMS_AND_CONDITIONS_POLITIK');
  await press('Tilbage');
  expect([store.getters.termsAgreementPolitikShown, address()]).toEqual([false, '/checkout']);
  // The first "back" has closed the policy, so this toggle opens it again. On `/user-data` the
  // same press must also change the address.
  store.commit('TOGGLE_SHOW_TERMS_AND_CONDITIONS_POLITIK');
  await router.push('/user-data');
  await press('Tilbage');
  expect(address()).toBe('/user-profile');
});

// The clock stands at 12:00, so 12:30 lies ahead and 11:30 has passed. Both can be closed, but the
// early one gets a question that also allows for a new order.
it.each([
  ['12:30', 'Har du fået din mad eller vil du lave en ny ordre?'],
  ['11:30', 'Har du fået din bestilling?'],
])('closes a pending order of %s at any time, and asks "%s"', async (pickupTime, question) => {
  const { store, press } = await open('/pending-order');
  store.commit('SET_PENDING_ORDER', { pickupDate: '2027-01-08', pickupTime } as PendingOrder);
  await press('Vorlen');
  await vi.waitFor(() => expect(document.body.textContent).toContain(question));
});

it.each([
  [{}, 3],
  [{ devazuzezuOtp: 'A1' }, 4],
  [{ devazuzezuRedirectUrl: '' }, 4],
])('tells orders of the partner from others: %o', async (stored, type) => {
  // Stored before `open`, so that the store finds the keys when it starts. Either key alone turns
  // type 3 into 4.
  Object.entries(stored).forEach(([key, value]) => localStorage.setItem(key, value));
  const { store } = await open('/');
  expect(store.getters.tenantSpecificData['type']).toBe(type);
});

it('greets who has signed in', async () => {
  const { store, press, address } = await open('/', { featureToggles: { enableAuthentication: true } });
  await press('Log ind');
  expect(address()).toBe('/check-email');
  // Token and name are committed by hand in place of a real sign-in; the button that said "Log
  // ind" is then found by the first name.
  store.commit('SET_USER_IDP_TOKEN', 'token');
  store.commit('PERSON_DATA_SET', { firstName: 'Åse' });
  await press('Åse');
  expect(address()).toBe('/user-profile');
});

it('shows the menu bar to all but guests of the partner', async () => {
  const { store, page, press } = await open('/user-profile', { featureToggles: { enableNavigationBar: true } });
  const current = () => page.findAll('.menu-bar [aria-current]').map((link) => link.text());
  expect(current()).toEqual(['Mere']);
  // The same link ends in two places: from the profile the first press lands under "Bestil", and
  // the second, made from there, under "Find os".
  await press('Find os');
  expect(current()).toEqual(['Bestil']);
  await press('Find os');
  expect(current()).toEqual(['Find os']);
  store.commit('GATHER_EVALUATION_TAG_DATA', { subscribed: true, isSubscribed: false } as never);
  await vi.waitFor(() => expect(page.find('.menu-bar').exists()).toBe(false));
});
