/*
 * Runs the start of the application against a fake server and checks what a page load requests,
 * saves and restores. The store and its pending build live in module variables, so each `loadPage`
 * drops the loaded modules and imports them again. The browser's storage survives that, which
 * makes a second `loadPage` within a test act as a reload or another tab. Storage is cleared
 * before each test.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import type { TextKey } from '@/services/i18n';
import { fakeServer, refused } from '@/services/fakeServer';
import { startupData } from './testStore';

const hello = 'hello' as TextKey;

const { productCatalogData, serverData } = startupData();
/**
 * The four requests that `start` sends together, in its order; the first test compares the order
 * of these keys.
 */
const loads = {
  'GET /api/product-catalog': productCatalogData,
  'GET /api/monitoring': serverData,
  'GET /api/feature-toggles': {},
  'GET /api/price-rules': { data: [] },
};
/**
 * Requested after the loads, while the store is being built.
 */
const translations = {
  'GET /api/localization/da': { hello: 'Hej' },
  'GET /api/localization/': [{ languageCode: 'da', language: 'Dansk' }],
};
const day = 86_400_000;

/** The code as a newly loaded page runs it. */
async function loadPage(tenantId = 6) {
  window.TENANT_ID = tenantId;
  // Without this, the import would return the modules of the previous load, with their finished
  // store. Stores from earlier loads stay usable by whoever holds them.
  vi.resetModules();
  return import('.');
}
const withResetAfter = (moment: unknown) => ({
  'GET /api/monitoring': { ...serverData, tenantSettings: { removeLocalStorageDataAfterTimestamp: moment } },
});
beforeEach(() => {
  localStorage.clear();
  vi.spyOn(console, 'log').mockImplementation(() => undefined);
});

it('is built once, from four loads', async () => {
  const sent = fakeServer({ ...loads, ...translations });
  const page = await loadPage();
  // The second call comes while the first build is under way and has to share its promise.
  const [first, second] = await Promise.all([page.getStore(), page.getStore()]);
  expect([second, await page.getStore(), page.store]).toEqual([first, first, first]);
  expect(sent.map(({ line }) => line)).toEqual([...Object.keys(loads), ...Object.keys(translations)]);
});

it('is not built without the catalog, but a later try may succeed', async () => {
  const answers: Record<string, unknown> = { ...loads, ...translations };
  fakeServer(answers);
  // Set after the server was started: the tests change `answers` as they go and count on the fake
  // looking there at each request.
  answers['GET /api/product-catalog'] = refused(500, { message: 'down' });
  const page = await loadPage();
  await expect(page.getStore()).rejects.toMatchObject({ response: { status: 500 } });
  expect(page.store).toBeUndefined();
  answers['GET /api/product-catalog'] = productCatalogData;
  // Works only because a failed build clears the pending promise; otherwise each later call would
  // get the same rejection.
  expect(await page.getStore()).toBe(page.store);
});

// A device last reset at 1000 loses its data when the server names 2000; one reset at 2000 or
// later keeps them. A moment that is no number removes nothing, whereas a device without any noted
// reset starts afresh.
it.each([
  { lastReset: null, resetAfter: undefined, kept: false },
  { lastReset: '1000', resetAfter: 2000, kept: false },
  { lastReset: '2000', resetAfter: 2000, kept: true },
  { lastReset: '3000', resetAfter: 2000, kept: true },
  { lastReset: '1000', resetAfter: 'soon', kept: true },
])('forgets what the device saved when the server asks for it: %o', async ({ lastReset, resetAfter, kept }) => {
  fakeServer({ ...loads, ...translations, ...withResetAfter(resetAfter) });
  localStorage.setItem('shopState6', '{"userData.persistedData":{"name":"Åse"},"userData.isPersisted":true}');
  // Skipped for null, which `setItem` would store as the text 'null'.
  if (lastReset) localStorage.setItem('lastLocalStorageRemoval', lastReset);
  const { getters } = await (await loadPage()).getStore();
  expect(getters.getUserData.name === 'Åse').toBe(kept);
});

it('works in memory where nothing can be stored', async () => {
  fakeServer({ ...loads, ...translations });
  vi.stubGlobal('localStorage', {
    getItem: () => null,
    setItem: () => {
      throw new DOMException('forbidden', 'SecurityError');
    },
  });
  const { commit, getters } = await (await loadPage()).getStore();
  commit('USER_DATA_SET', { name: 'Åse' });
  expect(getters.getUserData.name).toBe('Åse');
});

it('has the back office from the start only where staff are signed in', async () => {
  fakeServer({ ...loads, ...translations });
  const page = await loadPage();
  const customer = await page.getStore();
  // Undefined, not null: the module with this getter is not registered yet.
  expect(customer.getters.jwtToken).toBeUndefined();
  await page.openBackOffice();
  customer.commit('ADMIN_SET_JWT_TOKEN', 'token');
  // Acts as a second tab: the first store lives on, and both use the same storage. The saved token
  // makes this build add the back office by itself.
  const staff = await (await loadPage()).getStore();
  expect(staff.getters.jwtToken).toBe('token');

  customer.commit('ADMIN_REMOVE_JWT_TOKEN');
  // Browsers send this event only to other tabs. Both stores share one window here, so it has to
  // be sent by hand.
  dispatchEvent(new StorageEvent('storage', { key: 'shopState6' }));
  // Any mutation will do: it gives the second store an occasion to save, which must not bring the
  // old token back.
  staff.commit('USER_DATA_PERSIST_TOGGLE', true);
  expect([staff.getters.jwtToken, localStorage['shopState6.admin.persistedData.jwtToken']]).toEqual([null, 'null']);
});

it('has no modules of its own for tenant 3', async () => {
  fakeServer({ ...loads, ...translations });
  const { getters } = await (await loadPage(3)).getStore();
  expect(getters.hasPendingOrder).toBeUndefined();
});

it('speaks the language that was chosen, also with texts read anew, until staff switch it off', async () => {
  const english = { languageCode: 'en', language: 'English', isDisabled: false };
  const answers: Record<string, unknown> = {
    ...loads,
    ...translations,
    'GET /api/localization/en': { hello: 'Hello' },
  };
  answers['GET /api/localization/'] = [{ languageCode: 'da', language: 'Dansk', isDisabled: false }, english];
  fakeServer(answers);
  // The services are imported after the page, from the same fresh set of modules, so `i18n` is the
  // copy that this store works with. An import at the top would give another one.
  const open = async () => {
    const store = await (await loadPage()).getStore();
    return {
      store,
      ...(await import('@/services/i18n')),
      ...(await import('@/services/localization')),
      ...(await import('@/services/languageOffer')),
    };
  };
  const first = await open();
  await first.localizationHelpers.switchLocale('en', first.store);
  // Two days on, the saved texts are too old and are read anew. Only Date is faked, so timers and
  // promises run as usual.
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 2 * day });
  const { i18n, renewLanguages, store } = await open();
  vi.useRealTimers();
  expect(i18n.t(hello)).toBe('Hello');
  // The same object stands in the server's list of languages, so the next answer has the change.
  english.isDisabled = true;
  await renewLanguages(store);
  expect([i18n.t(hello), store.getters.languages]).toEqual(['Hej', { da: 'Dansk' }]);
});

it('shows the saved texts while they are young, and never an empty catalog', async () => {
  const answers: Record<string, unknown> = { ...loads, ...translations };
  const sent = fakeServer(answers);
  const reads = async () => {
    // Emptied in place, since the fake server goes on adding to this very array.
    sent.length = 0;
    await (await loadPage()).getStore();
    const { i18n } = await import('@/services/i18n');
    return [sent.some(({ line }) => line === 'GET /api/localization/da'), i18n.t(hello)];
  };
  answers['GET /api/localization/da'] = refused(500);
  answers['POST /api/clientlogging'] = {};
  expect(await reads()).toEqual([true, 'Translation missing!']);
  answers['GET /api/localization/da'] = { hello: 'Hej' };
  // The refused load left nothing saved that would pass for a catalog, so the texts are requested
  // again.
  expect(await reads()).toEqual([true, 'Hej']);
  expect(await reads()).toEqual([false, 'Hej']);

  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 2 * day });
  expect(await reads()).toEqual([true, 'Hej']);
  vi.useRealTimers();

  // The site was updated, and may ask for texts that it didn't have.
  document.head.innerHTML = '<script type="module" src="/assets/next.js"></script>';
  // Another script name marks a new build of the site: texts saved under the former one are not
  // used, and the load after this finds the new ones saved.
  expect(await reads()).toEqual([true, 'Hej']);
  expect(await reads()).toEqual([false, 'Hej']);
  document.head.innerHTML = '';
});
