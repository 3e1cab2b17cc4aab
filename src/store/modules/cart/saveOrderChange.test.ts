import { beforeEach, expect, it, vi } from 'vitest';
import type { Order } from '@/domain/records/order';
import type { Store } from '../../core';
import { choose, openStore } from '../../testStore';

vi.hoisted(() => Object.assign(window, { TENANT_ID: 6, CHANNEL_ALIAS: 'mobileBrowser' }));
beforeEach(() => {
  localStorage.clear();
  vi.spyOn(console, 'log').mockImplementation(() => undefined);
});

const lines = ({ getters }: Store) => getters.selections.map(({ productId, quantity }) => `${quantity} ${productId}`);

const order = {
  extId: 'order-1',
  shopId: '1',
  pickupDate: '2027-03-01',
  pickupTime: '12:00:00',
  customerDetails: { name: 'Åse', email: 'aase@example.dk', telephone: '12345678' },
  productSelections: [choose('burger')],
  orderOptions: { mustBeHeated: false, deliveryChoice: 2 },
} as Order;
const edit = { order, shop: { id: '1', name: 'Grillen', address: 'Havnegade 1' }, editType: 'stepPickupData', checkoutStep: 3 }; // prettier-ignore

it('lets staff edit an order beside the basket, and leaves the order as it is', async () => {
  const { store } = await openStore({ 'PATCH /api/orders/order-1': { orderNumber: '1001' } });
  const { commit, dispatch, getters } = store;
  commit('ADD_TO_CART', { productSelection: choose('cola') });
  commit('ENABLE_ORDER_EDIT_MODE', edit);
  commit('ENABLE_USER_EDIT_MODE', { name: 'Åse', email: 'aase@example.dk', tel: '12345678' });
  expect([getters.editOrderGetIsOrderChanged, lines(store)]).toEqual([false, ['1 burger']]);

  commit('UPDATE_CART_QUANTITY', { id: 'burger', quantity: 3 });
  expect([getters.editOrderGetIsOrderChanged, order.productSelections[0]!.quantity]).toEqual([true, 1]);
  expect(await dispatch('CANCEL_ORDER_CHANGE')).toBe('/admin/orders/order-1');
  expect(lines(store)).toEqual(['1 cola']);

  // The basket of a closed edit has no options; the next edit needs them.
  commit('ENABLE_ORDER_EDIT_MODE', edit);
  commit('SET_TENANT_SPECIFIC_DATA', { key: 'tableNumber', value: 7 });
  expect(getters.tenantSpecificData).toEqual({ deliveryChoice: 2, tableNumber: 7 });
});

it('sends an edited order back with the options it had', async () => {
  const { store, sent } = await openStore({
    'GET /api/orders/order-1': order,
    'PATCH /api/orders/order-1': { orderNumber: '1001' },
  });
  store.commit('ENABLE_ORDER_EDIT_MODE', edit);
  const route = await store.dispatch('SAVE_ORDER_CHANGE', { comment: 'Ringede', changedBy: 'Bo' });
  expect([route, store.getters.orderEditMode]).toEqual(['/admin/orders/order-1', false]);
  expect(sent.at(-1)!.body).toMatchObject({
    isEditMode: true,
    isAdmin: true,
    orderChangedBy: 'Bo',
    orderOptions: order.orderOptions,
  });
});

it('undoes nothing that a colleague has changed since the order was opened', async () => {
  const { store, sent } = await openStore({
    'GET /api/orders/order-1': { ...order, orderHistoryData: [{ orderChangedBy: 'Anne' }] },
    'PATCH /api/orders/order-1': { orderNumber: '1001' },
  });
  store.commit('ENABLE_ORDER_EDIT_MODE', edit);
  const save = store.dispatch('SAVE_ORDER_CHANGE', { comment: 'Ringede', changedBy: 'Bo' });
  await expect(save).rejects.toMatchObject({ friendlyMessage: expect.stringContaining('imens') });
  expect(sent.map(({ line }) => line)).toEqual(['GET /api/orders/order-1']);
  store.commit('DISABLE_ORDER_EDIT_MODE');
});
