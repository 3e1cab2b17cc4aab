import { flushPromises } from '@vue/test-utils';
import { beforeEach, expect, it, vi } from 'vitest';
import { choose, openStore, shopRecord, startupData } from '@/store/testStore';
import { showScreen } from '../../shared/pages/testScreen';
import GlobalShopSelection from './GlobalShopSelection-gt2.vue';

vi.hoisted(() => Object.assign(window, { TENANT_ID: 100, CHANNEL_ALIAS: 'mobileBrowser' }));

const openingHoursByWeekDay = [{ Friday: { opens: '10:00', closes: '21:00' } }];
const shop = (shopNameAlias: string, fields = {}) =>
  shopRecord(shopNameAlias, { tenantId: 100, shopNameAlias, openingHoursByWeekDay, ...fields });
const closed = { temporarilyClosedOptions: { closed: true, message: 'Vi maler.' } };
const answers = {
  'GET /api/shops': [
    shop('Nørrebro', { deliveryMethods: ['EAT_IN', 'TAKE_OUT'] }),
    shop('Vesterbro', { deliveryMethods: ['TAKE_OUT'] }),
    shop('Amager', { shopOptions: closed }),
    shop('Valby', { openingHoursByWeekDay: null }),
  ],
  'POST /api/logger': {},
  'GET /api/localization/da': {
    common: { deliveryMethods: { TAKE_OUT: 'Afhent i restaurant' } },
    utilityComponents: { modalComponent: { cancel: 'Annuller', switchCase: { next: 'Næste', confirm: 'Forstået' } } },
  },
};

beforeEach(() => {
  localStorage.clear();
  vi.spyOn(console, 'log').mockImplementation(() => undefined);
  vi.setSystemTime(new Date('2027-01-08T12:00:00+01:00'));
});

async function open(at = '/shop-selection') {
  const data = startupData({ featureToggles: { clientScreenChangeLogging: { value: true } } });
  data.productCatalogData.categories = [{ id: 'a', extId: 300, name: 'Burgere' }];
  const { store, sent } = await openStore(answers, data);
  await store.dispatch('ADD_PRODUCT_SELECTION_TO_CART', [choose('burger')]);
  const screen = await showScreen(GlobalShopSelection, store, { at, routes: { '/shop-selection': 'shopSelection' } });
  await vi.waitFor(() => expect(screen.page.findAll('.shop')).toHaveLength(4));
  return { store, sent, ...screen };
}

it('begins a new order, and remembers the product that a link leads to', async () => {
  const { store, sent } = await open('/shop-selection?productId=7');
  expect(store.getters.cartProducts).toEqual([]);
  expect(localStorage.getItem('scrollToProductIds')).toBe('7');
  expect(sent.find(({ line }) => line === 'POST /api/logger')?.query).toMatchObject({
    message: 'BX shopSelection screen has been loaded',
    eventCategory: 'PageLoaded',
  });
});

it('asks for the delivery method where there is a choice', async () => {
  const { store, press, address } = await open();
  await press('Nørrebro');
  expect([store.getters.globalSelectedShop?.id, address()]).toEqual(['Nørrebro', '/delivery-method']);
});

it('confirms the only delivery method, and then skips its page', async () => {
  const { store, press, address } = await open();
  await press('Vesterbro');
  expect(document.body.textContent).toContain('Denne restaurant tilbyder kun \nAfhent i restaurant');
  document.querySelector<HTMLElement>('[role=dialog] .close-button')!.click();
  expect([store.getters.globalSelectedShop, address()]).toEqual([null, '/shop-selection']);
  await press('Vesterbro');
  await press('Næste');
  await flushPromises();
  expect([store.getters.tenantSpecificData['deliveryChoice'], address()]).toEqual([2, '/category/300']);
});

it('tells why a shop is closed for a while, and lets nobody choose it', async () => {
  const { store, page, press } = await open();
  await press('Amager');
  expect(document.body.textContent).toContain('Vi maler.');
  await press('Forstået');
  expect(store.getters.globalSelectedShop).toBeNull();
  expect(page.findAll('.shop:disabled').map((entry) => entry.text().slice(0, 5))).toEqual(['Valby']);
});
