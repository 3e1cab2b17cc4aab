import { beforeEach, expect, it, vi } from 'vitest';
import { choose, openStore, startupData } from '../../testStore';

vi.hoisted(() => Object.assign(window, { TENANT_ID: 2, CHANNEL_ALIAS: 'browser' }));
beforeEach(() => {
  localStorage.clear();
  vi.spyOn(console, 'log').mockImplementation(() => undefined);
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
});

const hosted = { urlAccept: '/payment/accept', urlCancel: '/payment/cancel', integrationType: 'hosted' } as const;
it.each([
  ['a payment', 'CART_INITIALIZE_PAYMENT', hosted],
  ['an order to be paid at pickup', 'CART_SUBMIT_ORDER', {}],
] as const)('tells before %s that the shop has stopped heating a dish, and then orders it cold', async (...asked) => {
  const [, type, payload] = asked;
  const [burger, cola] = startupData().productCatalogData.products;
  const { store, sent } = await openStore({
    'GET /api/product-catalog': { products: [burger, { ...cola, heatable: false }], categories: [] },
    'POST /api/orders': { extId: '1', orderNumber: 'A1', payment: { redirectUrl: '/pay' } },
  });
  store.commit('ADD_TO_CART', { productSelection: [choose('burger'), choose('cola')] });
  store.commit('CART_SET_SHOP_DATA', { id: '1' });
  store.commit('CART_SET_PICKUP_DATA', { pickupDate: '2027-03-01', pickupTime: '12:00' });
  store.commit('MUST_BE_HEATED', true);
  const orders = () => sent.filter(({ line }) => line === 'POST /api/orders').map(({ body }) => body);

  await expect(store.dispatch(type, payload as never)).rejects.toMatchObject({
    friendlyMessage: expect.stringContaining('varmer ikke længere cola') as string,
  });
  expect(orders()).toEqual([]);
  await store.dispatch(type, payload as never);
  expect(orders()).toMatchObject([{ orderOptions: { mustBeHeated: false } }]);
});
