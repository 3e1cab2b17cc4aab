/*
 * Checks that whoever sends an order hears first that one of its dishes is no longer heated, and
 * that a second attempt goes through. The stores are opened with a mocked server whose catalog has
 * cola as not heatable, and the requests they record show what was really ordered. The first test
 * covers customers, the second staff who change an existing order.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import type { Order } from '@/domain/records/order';
import { choose, openStore, startupData } from '../../testStore';

// Hoisted above the imports, so the tenant and the channel are on window before the imported
// modules load.
vi.hoisted(() => Object.assign(window, { TENANT_ID: 2, CHANNEL_ALIAS: 'browser' }));
beforeEach(() => {
  // Nothing that one test has stored may reach the next one's basket.
  localStorage.clear();
  vi.spyOn(console, 'log').mockImplementation(() => undefined);
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
});

const hosted = { urlAccept: '/payment/accept', urlCancel: '/payment/cancel', integrationType: 'hosted' } as const;
// Both ways of ordering post to the same address, so one set of expectations fits them.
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
  // A function, because the list of requests grows and is read once after each attempt.
  const orders = () => sent.filter(({ line }) => line === 'POST /api/orders').map(({ body }) => body);

  await expect(store.dispatch(type, payload as never)).rejects.toMatchObject({
    friendlyMessage: expect.stringContaining('varmer ikke længere cola') as string,
  });
  // The refused attempt must not have left an order at the server.
  expect(orders()).toEqual([]);
  await store.dispatch(type, payload as never);
  expect(orders()).toMatchObject([{ orderOptions: { mustBeHeated: false } }]);
});

it('tells staff that a dish is no longer heated only if they have added it to the warm order', async () => {
  const [burger, cola] = startupData().productCatalogData.products;
  // Heatable in both catalogs, so the order still has a warm dish when cola turns cold.
  const warmBurger = { ...burger!, heatable: true };
  // Older orders don't tell which of their dishes are warm.
  const order = (...productSelections: Order['productSelections']) =>
    ({
      ...{ extId: '1', shopId: '1', pickupDate: '2027-03-01', pickupTime: '12:00', createdAt: '2027-02-01T11:00:00Z' },
      ...{ customerDetails: { name: 'Åse' }, orderOptions: { mustBeHeated: true }, productSelections },
    }) as Order;
  const shop = { id: '1', name: 'Torvet', address: 'Torvet 1' };
  // Opens a store of its own for each case, starts an edit of the given order and adds dishes to
  // it. Saving is left to the caller, who may have to try twice.
  const correct = async (ordered: Order, ...added: Order['productSelections']) => {
    const { store, sent } = await openStore(
      {
        'GET /api/product-catalog': { products: [warmBurger, { ...cola, heatable: false }], categories: [] },
        'GET /api/orders/1': ordered,
        'PATCH /api/orders/1': { orderNumber: 'A1' },
      },
      startupData({ productCatalogData: { products: [warmBurger, cola!], categories: [] } }),
    );
    store.commit('ENABLE_ORDER_EDIT_MODE', { order: ordered, shop, editType: 'stepCheckoutInit', checkoutStep: 0 });
    for (const productSelection of added) store.commit('ADD_TO_CART', { productSelection });
    const save = () => store.dispatch('SAVE_ORDER_CHANGE', { comment: '', changedBy: 'Bo' });
    return { save, saved: () => sent.filter(({ line }) => line === 'PATCH /api/orders/1').map(({ body }) => body) };
  };
  const stillWarm = [expect.objectContaining({ orderOptions: { mustBeHeated: true } })];

  // Cola was part of the order already, so the first save goes through without a message.
  const promised = await correct(order(choose('burger'), choose('cola')));
  await promised.save();
  expect(promised.saved()).toEqual(stillWarm);

  // Here cola comes in during the edit: the first save is refused with the message, the second
  // succeeds, and the order stays warm.
  const { save, saved } = await correct(order(choose('burger')), choose('cola'));
  await expect(save()).rejects.toMatchObject({
    friendlyMessage: expect.stringContaining('varmer ikke længere cola') as string,
  });
  await save();
  expect(saved()).toEqual(stillWarm);
});
