/*
 * Tests how the store's state is saved, brought back and shared between tabs. Several stores
 * opened on one storage play the tabs, or one page before and after a reload, and storage events
 * are dispatched by hand. The cases cover older, newer and broken records, modules that register
 * late, secrets, and a storage that refuses to write.
 */
import { isReactive, nextTick, watch } from 'vue';
import { beforeEach, expect, it, vi } from 'vitest';
import { Store } from './core';
import { cart } from './modules/cart';
import { localization } from './modules/localization';
import { orderControlPanel } from './modules/orderControlPanel';
import { userData } from './modules/userData';
import { persistence } from './persistence';
import { choose } from './testStore';

const paths = ['localization.persistedData.*', 'orderControlPanel.orderControlPanel.*'];
/**
 * Tabs share the tenant but not the rest of the console, so the tests can tell a field that
 * follows from one that is only saved.
 */
const shared = ['userData.tempData', 'orderControlPanel.orderControlPanel.tenantSelected'];
/**
 * This lies within a saved path, so the exception has to win over the wildcard above.
 */
const neverSaved = ['orderControlPanel.orderControlPanel.refundPassword'];
/**
 * Judges single entries of the list, so one bad column doesn't cost the others.
 */
const fits = { visibleColumns: (column: unknown) => typeof column === 'string' };
/**
 * Each call makes a new store on the same storage, like a reload or a further tab. Strict is on so
 * that changes outside a mutation show up.
 */
const open = (storage: Storage = localStorage, modules: object = { userData, localization, orderControlPanel }) =>
  new Store({
    strict: true,
    modules: { ...modules },
    plugins: [persistence({ key: 'key', paths, shared, neverSaved, fits, storage })],
  });
/**
 * Takes in all keys, since a record may be spread over more than one.
 */
const everythingSaved = () => JSON.stringify({ ...localStorage });
beforeEach(() => localStorage.clear());

it('brings back what was saved, over fields that an older record lacks', () => {
  open().commit('USER_DATA_SET', { name: 'Åse' });
  expect(open().getters.getUserData).toEqual({ name: 'Åse' });
  // An older form: nested objects and no version. The empty column list is a real choice and must
  // not give way to the default columns, while the missing payment filter keeps its start value.
  localStorage.setItem('key', '{"orderControlPanel":{"orderControlPanel":{"tenantSelected":3,"visibleColumns":[]}}}');
  expect(open().state.orderControlPanel.orderControlPanel).toMatchObject({
    tenantSelected: 3,
    visibleColumns: [],
    paymentFilterSelected: 'all',
  });
});

it('keeps what belongs to a module that comes later, and hands it over then', () => {
  open().commit('UPDATE_ORDER_CONTROL_PANEL_DATA', { orderSearch: '17' });
  const later = open(localStorage, { userData, localization });
  // This write comes from a store that doesn't know the console yet. The saved search must survive
  // it.
  later.commit('USER_DATA_SET', { name: 'Åse' });
  later.registerModule('orderControlPanel', orderControlPanel);
  expect(later.getters.orderControlPanelSearch).toBe('17');
  later.commit('UPDATE_ORDER_CONTROL_PANEL_DATA', { orderSearch: '18' });
  // The late module saves as well, and without losing what the others have saved.
  expect([open().getters.orderControlPanelSearch, open().getters.getUserData.name]).toEqual(['18', 'Åse']);
});

// A browser sends the storage event only to other tabs, and a page brought back from its
// back/forward cache may have missed some, so both events must lead to reading again.
it.each([
  ['another tab saves', () => new StorageEvent('storage', { key: 'key' })],
  ['the browser shows it again as it was left', () => new PageTransitionEvent('pageshow', { persisted: true })],
])('a page follows when %s, in what all tabs share', async (_title, event) => {
  const [one, other] = [open(), open()];
  one.commit('USER_DATA_SET', { name: 'Åse', tel: '12345678' });
  one.commit('UPDATE_ORDER_CONTROL_PANEL_DATA', { tenantSelected: 6, orderSearch: '17' });
  dispatchEvent(event());
  await nextTick();
  expect(other.getters.getUserData.name).toBe('Åse');
  other.commit('UPDATE_ORDER_CONTROL_PANEL_DATA', { orderSearch: '18' });
  // The shared tenant 6 has arrived and outlives the tab's own commit; the search isn't shared, so
  // the first tab keeps 17 although the other now has 18.
  expect([other.getters.orderControlPanelTenantSelected, one.getters.orderControlPanelSearch]).toEqual([6, '17']);

  one.commit('REMOVE_USER_DATA');
  dispatchEvent(event());
  await nextTick();
  // A write after the removal is the hard case: the tab must not put back the name that it held
  // before.
  other.commit('UPDATE_ORDER_CONTROL_PANEL_DATA', { orderSearch: '19' });
  expect([other.getters.getUserData, everythingSaved()]).toEqual([{}, expect.not.stringContaining('Åse')]);
});

it('writes nothing when it only follows, whatever the screens make of that', async () => {
  const [one, other] = [open(), open()];
  // Stands for a screen that reacts to a followed change with a commit of its own. Were that
  // saved, one tab's reaction would overwrite what the other has just typed.
  const leave = watch(
    () => other.getters.getUserData.name,
    () => other.commit('USER_DATA_SET', { tel: '' }),
  );
  one.commit('USER_DATA_SET', { name: 'Åse', tel: '12345678' });
  const saved = everythingSaved();
  dispatchEvent(new StorageEvent('storage', { key: 'key' }));
  // The watcher runs before this resolves, so its commit has happened by the time of the check.
  await nextTick();
  leave();
  // The empty number stays in this tab's memory, while the storage still has the one that was
  // typed.
  expect([other.getters.getUserData.tel, everythingSaved()]).toEqual(['', saved]);
});

it('writes only what it has changed, also before it has heard of what another tab has done', async () => {
  const line = (id: string) => ({ productSelectionId: id, productId: 'cola', quantity: 1 });
  const tab = () => {
    const cartPath = 'cart.persistedData.newCartData';
    // Basket fields are shared one by one, and so are the lines, so two tabs can change different
    // lines without overwriting each other.
    const saving = persistence({ key: 'key', paths: [], shared: [`${cartPath}.*`, `${cartPath}.productSelections.*`] });
    const { commit, getters } = new Store({ strict: true, modules: { cart }, plugins: [saving] });
    const lines = () => getters.selections.map(({ productSelectionId: id, quantity }) => `${id} × ${quantity}`).join();
    return { commit, getters, lines };
  };
  const old = { newCartData: { productSelections: ['softice', 'toast', 'vand'].map(line), specialNotes: 'Uden løg' } };
  localStorage.setItem('key', JSON.stringify({ version: 1, 'cart.persistedData': old }));
  // Both tabs read the old record before either changes it. No event comes until all changes are
  // made, so the second works from outdated lines throughout.
  const [paying, browsing] = [tab(), tab()];
  const remove = (productSelectionId: string) =>
    paying.commit('REMOVE_FROM_CART_BY_PRODUCT_SELECTION_ID', { productSelectionId });
  remove('softice');
  remove('vand');
  paying.commit('CART_SET_PICKUP_DATA', { pickupDate: '2027-01-02', pickupTime: '12:15:00' });
  browsing.commit('ADD_TO_CART', {
    productSelection: choose('cola', 2, { productSelectionId: 'kaffe', forceNewInCart: true }),
  });
  browsing.commit('UPDATE_CART_QUANTITY_BY_ID', { productSelectionId: 'toast', quantity: 3 });
  // The other tab has already removed this line. A new quantity must not bring it back.
  browsing.commit('UPDATE_CART_QUANTITY_BY_ID', { productSelectionId: 'vand', quantity: 3 });
  dispatchEvent(new StorageEvent('storage', { key: 'key' }));
  await nextTick();
  // The third tab is opened only now and knows just the storage, so it shows that what was saved
  // equals what the two have in memory. Softice and vand are gone, toast went from 1 to 3, kaffe
  // came with 2, and the pickup time and the old note are kept.
  for (const { lines, getters } of [paying, browsing, tab()]) {
    expect([lines(), getters.getPickupData.pickupTime, getters.getSpecialNotes]).toEqual([
      'toast × 3,kaffe × 2',
      '12:15:00',
      'Uden løg',
    ]);
  }
});

it('leaves out what no longer fits, and nothing else', () => {
  // Three misfits stand among good values: a text for a number, a number for an object and a null
  // among the columns.
  localStorage.setItem(
    'key',
    `{"version":1,"userData.tempData":{"name":"Åse"},"orderControlPanel":{"orderControlPanel":
      {"tenantSelected":"six","openedSection":7,"visibleColumns":["shopName",null],"orderSearch":"17"}}}`,
  );
  const { getters } = open();
  expect([getters.getUserData.name, getters.orderControlPanelSearch]).toEqual(['Åse', '17']);
  // The tenant falls back to its start value 0, while the column list loses just its bad entry.
  expect([getters.orderControlPanelTenantSelected, getters.orderControlPanelVisibleColumns]).toEqual([0, ['shopName']]);
  expect(getters.orderControlPanelOpenedSection).toMatchObject({ conditionsSection: true });
});

it('saves nothing more once a later version of the page has', () => {
  const old = open();
  old.commit('USER_DATA_SET', { name: 'Åse' });
  // The later version also stores the record in another form, which the old page could neither
  // read nor replace without loss.
  localStorage.setItem('key', '{"version":3}');
  localStorage.setItem('key.userData.tempData', '{"names":["Åse"]}');
  const saved = everythingSaved();
  old.commit('USER_DATA_SET', { name: 'Bo' });
  // The old page goes on working in memory, and the storage is unchanged to the letter.
  expect([old.getters.getUserData.name, everythingSaved()]).toEqual(['Bo', saved]);
});

it('keeps raw records raw, so that no commit walks through them', () => {
  open().commit('ADD_CATALOG', ['da', { hello: 'Hej' }]);
  const { commit, getters } = open();
  // A commit after reading back, because the raw mark has to outlast both.
  commit('ADD_LOCALE', 'da');
  expect(getters.specificCatalog('da')).toEqual({ hello: 'Hej' });
  // The locales serve as the contrast: they are reactive, so the test isn't passing merely because
  // nothing is.
  expect([getters.catalogs, getters.tenantLocales].map(isReactive)).toEqual([false, true]);
});

it('never saves a secret, nor reads back one that an earlier version saved; a text of the same name stays', () => {
  const { commit } = open();
  // The same field name in a catalog is just a translated label. The exclusion goes by the full
  // path, so this one is saved.
  commit('ADD_CATALOG', ['da', { refundPassword: 'Refusionskode' }]);
  commit('UPDATE_ORDER_CONTROL_PANEL_DATA', { refundPassword: 'secret', orderSearch: '17' });
  expect(everythingSaved()).not.toContain('secret');
  expect(open().getters.specificCatalog('da')).toEqual({ refundPassword: 'Refusionskode' });
  // Here the secret is already in the storage, and reading must skip it too, leaving the start
  // value.
  localStorage.setItem('key', '{"orderControlPanel":{"orderControlPanel":{"refundPassword":"secret"}}}');
  expect(open().getters.orderControlPanelRefundPassword).toBe('');
});

// The first is cut off and can't be parsed. The next three are valid JSON but not records, and the
// last is a record whose part has the wrong type.
it.each(['{"userData.tempData":', 'null', '[]', '"text"', '{"userData.tempData":7}'])(
  'counts the unreadable record %s as none',
  (record) => {
    localStorage.setItem('key', record);
    expect(open().getters.getUserData).toEqual({});
  },
);

it('goes on in memory once the storage refuses a write', () => {
  // Fails the way a full storage does. The cast below is needed because only two methods of
  // Storage are given.
  const setItem = vi.fn(() => {
    throw new DOMException('full', 'QuotaExceededError');
  });
  const { commit, getters } = open({ getItem: () => null, setItem } as unknown as Storage);
  commit('USER_DATA_SET', { name: 'Åse' });
  commit('USER_DATA_SET', { name: 'Bo' });
  expect(getters.getUserData.name).toBe('Bo');
  // The second commit doesn't try again: after one refusal the store stops writing, and the
  // commits themselves never throw.
  expect(setItem).toHaveBeenCalledOnce();
});
