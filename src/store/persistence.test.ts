import { isReactive } from 'vue';
import { beforeEach, expect, it, vi } from 'vitest';
import { Store } from './core';
import { localization } from './modules/localization';
import { orderControlPanel } from './modules/orderControlPanel';
import { userData } from './modules/userData';
import { persistence } from './persistence';
import { ADD_CATALOG, ADD_LOCALE, REMOVE_USER_DATA, UPDATE_ORDER_CONTROL_PANEL_DATA, USER_DATA_SET } from './types';

const paths = ['userData.tempData', 'localization.persistedData', 'orderControlPanel'];
const shared = ['userData.tempData', 'orderControlPanel.orderControlPanel.tenantSelected'];
const open = (storage: Storage = localStorage, modules: object = { userData, localization, orderControlPanel }) =>
  new Store({
    strict: true,
    modules: { ...modules },
    plugins: [persistence({ key: 'key', paths, shared, neverSaved: ['refundPassword'], storage })],
  });
beforeEach(() => localStorage.clear());

it('brings back what was saved, over fields that an older record lacks', () => {
  open().commit(USER_DATA_SET, { name: 'Åse' });
  expect(open().getters.getUserData).toEqual({ name: 'Åse' });
  localStorage.setItem('key', '{"orderControlPanel":{"orderControlPanel":{"tenantSelected":3,"visibleColumns":[]}}}');
  expect(open().state.orderControlPanel.orderControlPanel).toMatchObject({
    tenantSelected: 3,
    visibleColumns: [],
    paymentFilterSelected: 'all',
  });
});

it('keeps what belongs to a module that comes later, and hands it over then', () => {
  open().commit(UPDATE_ORDER_CONTROL_PANEL_DATA, { orderSearch: '17' });
  const later = open(localStorage, { userData, localization });
  later.commit(USER_DATA_SET, { name: 'Åse' });
  later.registerModule('orderControlPanel', orderControlPanel);
  expect(later.getters.orderControlPanelSearch).toBe('17');
  later.commit(UPDATE_ORDER_CONTROL_PANEL_DATA, { orderSearch: '18' });
  expect([open().getters.orderControlPanelSearch, open().getters.getUserData.name]).toEqual(['18', 'Åse']);
});

it.each([
  ['another tab saves', () => new StorageEvent('storage', { key: 'key' })],
  ['the browser shows it again as it was left', () => new PageTransitionEvent('pageshow', { persisted: true })],
])('a page follows when %s, in what all tabs share', (_title, event) => {
  const [one, other] = [open(), open()];
  one.commit(USER_DATA_SET, { name: 'Åse', tel: '12345678' });
  one.commit(UPDATE_ORDER_CONTROL_PANEL_DATA, { tenantSelected: 6, orderSearch: '17' });
  dispatchEvent(event());
  expect(other.getters.getUserData.name).toBe('Åse');
  other.commit(UPDATE_ORDER_CONTROL_PANEL_DATA, { orderSearch: '18' });
  expect([other.getters.orderControlPanelTenantSelected, one.getters.orderControlPanelSearch]).toEqual([6, '17']);

  one.commit(REMOVE_USER_DATA);
  dispatchEvent(event());
  other.commit(UPDATE_ORDER_CONTROL_PANEL_DATA, { orderSearch: '19' });
  expect([other.getters.getUserData, localStorage.getItem('key')]).toEqual([{}, expect.not.stringContaining('Åse')]);
});

it('keeps raw records raw, so that no commit walks through them', () => {
  open().commit(ADD_CATALOG, ['da', { hello: 'Hej' }]);
  const { commit, getters } = open();
  commit(ADD_LOCALE, 'da');
  expect(getters.specificCatalog('da')).toEqual({ hello: 'Hej' });
  expect([getters.catalogs, getters.tenantLocales].map(isReactive)).toEqual([false, true]);
});

it('never saves a secret, nor reads back one that an earlier version saved', () => {
  open().commit(UPDATE_ORDER_CONTROL_PANEL_DATA, { refundPassword: 'secret', orderSearch: '17' });
  expect(localStorage.getItem('key')).not.toContain('secret');
  localStorage.setItem('key', '{"orderControlPanel":{"orderControlPanel":{"refundPassword":"secret"}}}');
  expect(open().getters.orderControlPanelRefundPassword).toBe('');
});

it.each(['{"userData.tempData":', 'null', '[]', '"text"', '{"userData.tempData":7}'])(
  'counts the unreadable record %s as none',
  (record) => {
    localStorage.setItem('key', record);
    expect(open().getters.getUserData).toEqual({});
  },
);

it('goes on in memory once the storage refuses a write', () => {
  const setItem = vi.fn(() => {
    throw new DOMException('full', 'QuotaExceededError');
  });
  const { commit, getters } = open({ getItem: () => null, setItem } as unknown as Storage);
  commit(USER_DATA_SET, { name: 'Åse' });
  commit(USER_DATA_SET, { name: 'Bo' });
  expect(getters.getUserData.name).toBe('Bo');
  expect(setItem).toHaveBeenCalledOnce();
});
