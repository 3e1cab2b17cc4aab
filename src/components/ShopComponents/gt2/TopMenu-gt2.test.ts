/*
 * Checks the gt2 top menu for tenant 6, from page title and category chips to "back", the scroll
 * position and the closing of a pending order. `open` fills the catalog with four categories,
 * chooses shop `s1` and shows the template root at an address; the tests then press by visible
 * text and compare addresses, getters and tracking events. The events gather in one `dataLayer`
 * array on `window`, which all tests share and which is emptied before each of them. One test
 * needs no screen and asks `checkoutSteps` directly.
 */
import { flushPromises } from '@vue/test-utils';
import { beforeEach, expect, it, vi } from 'vitest';
import type { CatalogRecord } from '@/domain/records/catalog';
import type { StartupData } from '@/store/contracts/main';
import type { PendingOrder } from '@/store/contracts/tenants';
import { choose, openStore, shopRecord, startupData } from '@/store/testStore';
import { showScreen } from '../shared/pages/testScreen';
import { checkoutSteps } from './checkoutSteps';
import Root from './GlobalTemplateRoot-gt2.vue';

// `dataLayer` has to exist before the imported modules load, as do the tenant and environment they
// read.
vi.hoisted(() =>
  Object.assign(window, { TENANT_ID: 6, CHANNEL_ALIAS: 'browser', LOADED_ENVIRONMENT: 'p-env', dataLayer: [] }),
);
const tags = (window as unknown as { dataLayer: { event: string; url: string }[] }).dataLayer;

const routes = {
  '/': 'Home',
  '/category/:categoryId': 'productCatalog',
  '/checkout': { name: 'checkoutCart', meta: { hidesMenu: true } },
  '/shop-selection': 'shopSelection',
  '/payment/accept': 'payment',
  '/pending-order': 'pendingOrder',
  '/user-data': 'userData',
};
/**
 * As the number in the address is the name's length, `/category/5` is Deals, `/category/3` is Dip
 * and `/category/7` is Burgere.
 */
const category = (name: string, menuPosition: number | string, fields: Partial<CatalogRecord> = {}): CatalogRecord => ({
  id: name,
  extId: name.length,
  name,
  menuPosition,
  ...fields,
});

beforeEach(() => {
  localStorage.clear();
  // Emptied in place: a new array would part `tags` from the one on `window`, and later events
  // would go unseen.
  tags.length = 0;
  vi.spyOn(console, 'log').mockImplementation(() => undefined);
  vi.setSystemTime(new Date('2027-01-08T12:00:00+01:00'));
});

async function open(at: string, data: Partial<StartupData> = {}, shop = shopRecord('s1')) {
  const startup = startupData(data);
  // Listed out of menu order on purpose. Positions 1, '2' and 10 must sort as numbers to give
  // Deals, Burgere, Dip; compared as text, 10 would come before 2. Øl is for shop `s2` and must
  // not show up for `s1`.
  startup.productCatalogData.categories = [
    category('Dip', 10),
    category('Burgere', '2'),
    category('Deals', 1),
    category('Øl', 3, { isSpecificForShops: ['s2'] }),
  ];
  const { store } = await openStore({ 'GET /api/localization/da': { common: { yes: 'Ja', no: 'Nej' } } }, startup);
  await store.dispatch('setGlobalSelectedShop', shop);
  return { store, ...(await showScreen(Root, store, { at, routes })) };
}

it.each([
  ['p-env', 'Brixo DK'],
  ['production', 'Brixo DK'],
  ['q-env', 'q-Brixo DK'],
])('titles the page in %s', async (loadedEnvironment, title) => {
  // The environment in the server's data decides the title here, while `window` says `p-env` in
  // all three cases.
  await open('/', { serverData: { ...startupData().serverData, loadedEnvironment } });
  expect(document.title).toBe(title);
});

it('offers the categories of the shop on the menu alone', async () => {
  const { page, router } = await open('/category/5');
  expect(page.findAll('.chip').map((chip) => chip.text())).toEqual(['Deals', 'Burgere', 'Dip']);
  expect(page.get('.chip[aria-current]').text()).toBe('Deals');
  // The basket's route carries `hidesMenu`, which takes the chips away although the categories are
  // still there.
  await router.push('/checkout');
  expect(page.findAll('.chip')).toHaveLength(0);
});

it('marks the category that is being read, and leads to each', async () => {
  const { page, press } = await open('/category/5');
  // Distances from the top of the page, not of the window.
  const tops: Record<string, number> = { Deals: 116, Burgere: 500, Dip: 900 };
  const sections = Object.entries(tops).map(([name, top]) => {
    const section = document.createElement('section');
    section.innerHTML = `<h2 name="HEADER_${name}"></h2>`;
    section.setAttribute('name', `ANCHOR_${name}`);
    // A real rectangle is relative to the window, so it moves as the page scrolls: at 450, Burgere
    // with its top at 500 is 50 below the window's edge.
    section.getBoundingClientRect = () => new DOMRect(0, top - window.scrollY);
    document.body.append(section);
    return section;
  });
  const scrollTo = vi.spyOn(window, 'scrollTo').mockImplementation(() => undefined);
  // The page ends before the last category reaches its top.
  vi.spyOn(document.documentElement, 'scrollHeight', 'get').mockReturnValue(window.innerHeight + 700);
  // Nothing scrolls by itself here, so the position is set by hand and the event sent after it.
  // Flushing lets the chips render before the marked one is read.
  const read = async (scrollY: number) => {
    Object.assign(window, { scrollY });
    document.dispatchEvent(new Event('scroll'));
    await flushPromises();
    return page.get('.chip[aria-current]').text();
  };
  // At 700, Dip is still 200 below the window's top, but the window has reached the end of the
  // page, so the last category is marked.
  expect([await read(20), await read(450), await read(460), await read(700)]).toEqual([
    'Deals',
    'Burgere',
    'Burgere',
    'Dip',
  ]);
  // Four positions give three events: moving from 450 to 460 stays within Burgere and must not be
  // tracked twice.
  expect(tags.map(({ event, url }) => `${event} ${url}`)).toEqual([
    'ProductCatalog Deals',
    'ProductCatalog Burgere',
    'ProductCatalog Dip',
  ]);
  await press('Burgere');
  // The page stands at 700, where Burgere's rectangle is at -200; the target must be its place on
  // the page, -200 + 700 = 500.
  expect(scrollTo).toHaveBeenCalledWith({ top: 500, left: 0 });
  // The sections hang on the body, outside the mounted page, and would stay for the following
  // tests, as would the scroll position.
  sections.forEach((section) => section.remove());
  Object.assign(window, { scrollY: 0 });
});

it.each([
  ['/category/5', '/'],
  ['/shop-selection', '/'],
  // With an empty basket the order goes on in the menu.
  ['/shop-selection?selectedShopId=s1', '/category/3'],
  // The first category as the catalog lists it.
  ['/checkout', '/category/3'],
  ['/user-data', '/'],
])('leads back from %s to %s', async (at, target) => {
  const { press, address } = await open(at);
  await press('Tilbage');
  expect(address()).toBe(target);
});

it('goes back through the steps of the basket', async () => {
  const { store, press, address } = await open('/checkout');
  await store.dispatch('ADD_PRODUCT_SELECTION_TO_CART', [choose('burger')]);
  store.commit('CART_INCREASE_STEP', { currentStep: 'stepCheckoutInit' });
  await store.dispatch('CART_SUBMIT_USER_DATA');
  // The counter is an index into the steps. With a shop chosen `stepShop` drops out, so 2 is the
  // pickup step and 1 the user data, which "back" must open for editing again.
  expect([store.getters.getCurrentStep, store.getters.cartUserDataSubmitted]).toEqual([2, true]);
  await press('Tilbage');
  expect([store.getters.getCurrentStep, store.getters.cartUserDataSubmitted]).toEqual([1, false]);
  expect([address(), tags.at(-1)?.url]).toEqual(['/checkout', 'Tilbage']);
});

it('asks for the shop in the basket only while none is chosen', () => {
  const shown = ({ hasShop }: { hasShop: boolean }) =>
    checkoutSteps(hasShop)
      .filter(({ showInStepper }) => showInStepper)
      .map(({ name }) => name);
  // The first and last steps exist in both lists but aren't counted by the indicator, so they are
  // filtered out here.
  expect(shown({ hasShop: false })).toEqual(['stepUserData', 'stepShop', 'stepPickupData']);
  expect(shown({ hasShop: true })).toEqual(['stepUserData', 'stepPickupData']);
});

it('closes a pending order once its pickup time has passed, and only if the customer says so', async () => {
  // `setTimeout` stays real, so code that waits on it isn't held up. Date and intervals are faked
  // together, so that advancing moves both the clock and whatever checks it.
  vi.useFakeTimers({ toFake: ['Date', 'setInterval', 'clearInterval'], now: new Date('2027-01-08T12:00:00+01:00') });
  try {
    const { store, page, press, address } = await open('/pending-order');
    store.commit('SET_PENDING_ORDER', { pickupDate: '2027-01-08', pickupTime: '12:01' } as PendingOrder);
    await vi.advanceTimersByTimeAsync(500);
    await press('Brixo');
    // Half a second after 12:00 the pickup at 12:01 lies ahead, so there is no button yet. Another
    // 60 seconds bring the clock to 12:01:00.5, and it appears.
    expect(page.find('[aria-label="Afslut ordren"]').exists()).toBe(false);
    await vi.advanceTimersByTimeAsync(60_000);
    await press('Afslut ordren');
    await vi.waitFor(() => expect(document.body.textContent).toContain('Har du fået din bestilling?'));
    await press('Nej');
    expect(store.getters.hasPendingOrder).toBe(true);
    await press('Afslut ordren');
    await press('Ja');
    expect([store.getters.hasPendingOrder, address()]).toEqual([false, '/']);
  } finally {
    // Real timers must return even after a failed expectation, or the following tests would run on
    // a stopped clock.
    vi.useRealTimers();
  }
});

it('unfolds the receipt once for several taps', async () => {
  const { store, press } = await open('/pending-order');
  store.commit('TOGGLE_SHOW_PENDING_RECEIPT');
  await press('Tilbage');
  // Were every tap to toggle the receipt, the second would show it again; the value must end as
  // false.
  await press('Tilbage');
  await vi.waitFor(() => expect(store.getters.showPendingReceipt).toBe(false));
});
