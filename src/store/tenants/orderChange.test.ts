/*
 * Follows the price of an order while staff change it, and what they are told when it differs on
 * saving. `open` builds a store over a fake server and puts it into edit mode with one fixed
 * order. That order was made at 50 a burger while the catalog says 65, so a result shows which of
 * the two prices was used. The tests then change the cart or the server's answer, and read the
 * getters and the message.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import type { Order } from '@/domain/records/order';
import { choose, openStore, startupData } from '../testStore';

// Hoisted above the imports, so the tenant and the channel are on `window` before a module of the
// store is evaluated.
vi.hoisted(() => Object.assign(window, { TENANT_ID: 2, CHANNEL_ALIAS: 'browser' }));
beforeEach(() => {
  localStorage.clear();
  sessionStorage.clear();
  vi.spyOn(console, 'log').mockImplementation(() => undefined);
});

/**
 * Two burgers at 50 make 100, kept as 10,000 in `totalAmountCents`; the lines' own prices are in
 * whole units.
 */
const order = {
  extId: 'order-1',
  shopId: '1',
  createdAt: '2027-01-13T12:00:00Z',
  pickupDate: '2027-01-30',
  pickupTime: '12:00',
  customerDetails: { name: 'Anna' },
  orderOptions: {},
  productSelections: [choose('burger', 2, { productSelectionId: 'a' })],
  orderLines: [
    {
      type: 'Product',
      name: 'burger',
      productId: 'burger',
      rootProductId: 'burger',
      quantity: 2,
      price: 50,
      subLines: [],
    },
  ],
  totalAmountCents: 10_000,
} as unknown as Order;
const edit = { order, shop: { id: '1', name: 'Odense', address: '' }, editType: 'stepCheckoutInit', checkoutStep: 0 };

/** The burger costs 65 by now. */
async function open(answer: object) {
  // The server answers with a catalog of the same prices as the one the store starts with.
  const { priceRules, productCatalogData } = startupData();
  const opened = await openStore({
    'GET /api/orders/order-1': order,
    'GET /api/product-catalog': productCatalogData,
    'GET /api/price-rules': { data: priceRules },
    'PATCH /api/orders/order-1': { orderNumber: '1001', ...answer },
  });
  opened.store.commit('ENABLE_ORDER_EDIT_MODE', edit);
  return opened.store;
}
const save = { comment: '', changedBy: 'Bo' };

it('shows staff what the order costs before and after their change', async () => {
  const { commit, getters } = await open({});
  expect(getters.changedPrice).toEqual({ before: 100, now: 100 });
  // The two ordered burgers keep their price and the third has today's: 2 × 50 + 65 = 165.
  commit('UPDATE_CART_QUANTITY_BY_ID', { productSelectionId: 'a', quantity: 3 });
  expect([getters.changedPrice, getters.totalPrice]).toEqual([{ before: 100, now: 165 }, 165]);
  commit('DISABLE_ORDER_EDIT_MODE');
  expect([getters.changedPrice, getters.totalPrice]).toEqual([undefined, 0]);
});

// 10,000 is what the unchanged order costs, so only 13,000 gives staff something to tell; an
// answer without a total counts as no difference.
it.each([
  ['the same price', 10_000, null],
  ['none', undefined, null],
  [
    'another price',
    13_000,
    'Ændringen er gemt. Ordren har fået en anden pris: før 100,-, nu 130,-. Sig det til kunden.',
  ],
])('when the server’s answer has %s, staff read: %s', async (_what, totalAmountCents, told) => {
  const store = await open({ totalAmountCents });
  await store.dispatch('SAVE_ORDER_CHANGE', save);
  expect(store.getters.globalErrorMessage).toBe(told);
});

it('saves nothing at a price that staff have not read', async () => {
  const store = await open({});
  store.commit('UPDATE_CART_QUANTITY_BY_ID', { productSelectionId: 'a', quantity: 3 });
  const { products, categories } = startupData().productCatalogData;
  // With 60 in the store the change would come to 2 × 50 + 60 = 160, while the server's catalog
  // still says 65. The refusal names 165.
  store.commit('REFRESH_PRODUCT_CATALOG', { categories, products: products.map((one) => ({ ...one, price: 60 })) });
  await expect(store.dispatch('SAVE_ORDER_CHANGE', save)).rejects.toMatchObject({
    friendlyMessage: 'Ordren har fået en anden pris: før 100,-, nu 165,-. Sig det til kunden.',
  });
  // The same save goes through now, as staff have been told of the 165.
  await store.dispatch('SAVE_ORDER_CHANGE', save);
  expect(store.getters.orderEditMode).toBe(false);
});
