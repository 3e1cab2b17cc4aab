/*
 * Tries the basket column and its lines with a store and a small catalog: editing, sold-out
 * dishes, ordering at once and calling the order off. Each test calls open, which fills a basket,
 * shows the column at a category page and returns the store with helpers to press buttons and read
 * the address. The tests then compare where the customer ends up with what the store holds.
 */
import { flushPromises } from '@vue/test-utils';
import { beforeEach, expect, it, vi } from 'vitest';
import { defineComponent, h } from 'vue';
import { group, product } from '@/domain/catalog/testCatalog';
import { formatPriceZero } from '@/domain/money/formatPrice';
import { choose, openStore, startupData } from '@/store/testStore';
import { showScreen } from '../pages/testScreen';
import BasketColumn from './BasketColumn.vue';
import BasketColumnLine from './BasketColumnLine.vue';
import { useBasketLines } from './useBasketLines';
import { useQuickOrder } from './useQuickOrder';

// Hoisted above the imports, so that modules which read these values from window while they load
// find them there.
vi.hoisted(() =>
  Object.assign(window, { TENANT_ID: 100, CHANNEL_ALIAS: 'kiosk', PAYMENT_PROCESSING_LOGIC_HANDLE: 'terminal' }),
);
beforeEach(() => {
  localStorage.clear();
  vi.spyOn(console, 'log').mockImplementation(() => undefined);
});

/**
 * The dish called gone has the same price and group as burger but is inactive, so that is what
 * sets their lines apart.
 */
const products = [
  product('cola', 20),
  product('burger', 50, { groups: [group('dips', ['cola'])] }),
  product('gone', 50, { isActive: false, groups: [group('dips', ['cola'])] }),
].map((one) => ({ ...one, tenantId: 100 }));
const categories = [
  {
    id: 7,
    extId: 7,
    name: 'Burgere',
    isActive: true,
    configurationSteps: ['GROUPS_CONFIGS'],
    elements: [{ objType: 'GridBlockElement', items: [{ id_ref: 'burger' }] }],
  },
];
const texts = {
  label: 'Kurv',
  title: 'Din bestilling',
  order: 'Til betaling',
  cancel: 'Afbryd bestilling',
  cancelTitle: 'Vil du afbryde?',
  cancelText: 'Kurven bliver tømt.',
  keep: 'Fortryd',
  confirmCancel: 'Ja, afbryd',
};

async function open(isServedAtTable = false) {
  const { store } = await openStore({}, startupData({ productCatalogData: { products, categories } }));
  const dips = { groups: [{ groupId: 'dips', selectedProducts: [] }], forceNewInCart: true };
  store.commit('ADD_TO_CART', {
    productSelection: [choose('cola'), choose('burger', 1, dips), choose('gone', 1, dips)],
  });
  // Plays the part of a shop page: the lines are made from the store's cartProducts and go into
  // the column's slot.
  const Column = defineComponent(() => {
    const { entries } = useBasketLines(() => ({ cartProducts: store.getters.cartProducts }));
    const { order } = useQuickOrder({ isServedAtTable: () => isServedAtTable });
    const line = { categories: store.getters.productCatalog!.getCategories(), formatPrice: formatPriceZero };
    return () =>
      h(
        BasketColumn,
        {
          texts,
          categories: [],
          delivery: 'Spis her',
          formatPrice: formatPriceZero,
          onOrder: order,
        },
        () => entries.value.map((entry) => h(BasketColumnLine, { key: entry.key, entry, ...line })),
      );
  });
  const routes = {
    '/category/:categoryId/:productId/configuration/:type/:productSelectionId': 'productDetailsConfiguration',
  };
  return { store, ...(await showScreen(Column, store, { at: '/category/7', routes })) };
}

it('opens a dish where it is configured; one that is sold no more can only be removed', async () => {
  const { address, page, press } = await open();
  const lines = Object.fromEntries(
    page.findAll('li').map((line) => [line.get('h3').text(), line.findAll('.text-button').map((one) => one.text())]),
  );
  // Only burger can be edited: cola has no groups to choose from, and gone has one but is
  // inactive.
  expect(lines).toEqual({ cola: ['Fjern'], burger: ['Fjern', 'Rediger'], gone: ['Fjern'] });
  await press('Rediger burger');
  // The selection's id, burger × 1, has characters that are percent-encoded in an address, hence
  // the decoding.
  expect(decodeURIComponent(address())).toBe('/category/7/burger/configuration/groups_configs/burger × 1');
});

it('gives a sold-out dish without choices back in one press, or as it is taken from the menu, once it is sold again', async () => {
  const { press, store } = await open();
  // Counts entries in the basket, not pieces.
  const colas = () => store.getters.cartProducts.filter(({ productId }) => productId === 'cola').length;
  // Leaves the basket without cola and lists it as sold out; the flush lets the column show its
  // button before it is pressed.
  const lose = async () => {
    store.commit('REMOVE_FROM_CART', { id: 'cola' });
    store.commit('SET_SOLD_OUT', [choose('cola', 3)]);
    await flushPromises();
  };
  await lose();
  await press('Vælg igen cola');
  expect([colas(), store.getters.soldOut]).toEqual([1, []]);
  await lose();
  // The selection id is a new one, so clearing the sold-out list can't depend on getting the same
  // selection back.
  store.commit('ADD_TO_CART', { productSelection: { ...choose('cola'), productSelectionId: 'another' } });
  expect([colas(), store.getters.soldOut]).toEqual([1, []]);
});

it.each([
  [false, '/checkout'],
  [true, '/table-serving'],
])('orders for as soon as possible in one press (served at the table: %s)', async (isServedAtTable, next) => {
  // The pickupDate expected below is this day; with the real clock it would be another one
  // tomorrow.
  vi.setSystemTime(new Date('2027-01-13T12:00'));
  const { address, press, store } = await open(isServedAtTable);
  await press('Til betaling');
  expect([address(), store.getters.isAsapPickup]).toEqual([next, true]);
  expect(store.getters.getPickupData).toEqual({
    pickupDate: '2027-01-13',
    pickupTime: 'ASAP',
    submitted: true,
  });
});

it('calls the order off only when the customer means it', async () => {
  const { address, press, store } = await open();
  // With an id set beforehand, the null at the end shows that calling the order off clears it.
  store.commit('SET_CART_ORDER_ID', 'sent before');
  await press('Afbryd bestilling');
  await press('Fortryd');
  // Three selections were added in open, yet cartProducts holds two, although the first test finds
  // a line for each of the three.
  expect([address(), store.getters.cartProducts.length]).toEqual(['/category/7', 2]);
  await press('Afbryd bestilling');
  await press('Ja, afbryd');
  expect([address(), store.getters.cartProducts.length, store.getters.cartOrderId]).toEqual(['/', 0, null]);
});
