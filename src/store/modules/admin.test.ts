/*
 * Drives the back office store against canned answers keyed by method and path. Tests dispatch
 * actions or commit mutations, then read the getters for the resulting state and `sent` for the
 * requests in the order they went out. An answer may be a plain value or a function; a function
 * can fail the request, or read a variable that the test changes between two calls.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import type { Order } from '@/domain/records/order';
import { refused } from '@/services/fakeServer';
import { choose, openStore } from '../testStore';

// `vi.hoisted` runs ahead of the imports, so both values are on `window` before an imported module
// is evaluated. As an ordinary statement it would run after them.
vi.hoisted(() => Object.assign(window, { TENANT_ID: 6, CHANNEL_ALIAS: 'admin' }));
beforeEach(() => {
  // The tests of this file share one storage, so what an earlier test left there must go first.
  localStorage.clear();
  vi.spyOn(console, 'log').mockImplementation(() => undefined);
  // Silenced but still recorded: the test of the failed sign-in searches these calls for the
  // password.
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
});

/**
 * The cast lets a test give just the fields it is about. The default status matters: a new order
 * enters the pending list through `upsertOrder` if it is 'pending'.
 */
const order = (extId: string, fields: Partial<Order> = {}) => ({ extId, status: 'pending', ...fields }) as Order;

it('signs a shop in, and shows its own details when another was signed in before', async () => {
  const { store, sent } = await openStore({
    'POST /api/authentication': { accessToken: 'token' },
    'GET /api/shop-admin/logged': { shopId: '42' },
  });
  // With details already in place, an unforced read would be skipped and shop 41 would stay on
  // show.
  store.commit('ADMIN_SET_ADMIN_DETAILS', { shopId: '41' } as never);
  await store.dispatch('adminLogin', { tenantId: 5, shopId: 42, password: 'secret' });
  expect(store.getters.shopDetails).toEqual({ shopId: '42' });
  expect(sent[0]!.body).toEqual({ shopNumber: '5_42', password: 'secret', strategy: 'local' });
  // The second request can carry the token only if the first answer was committed before it was
  // built.
  expect(sent[1]!.headers).toMatchObject({ Authorization: 'token' });
  expect(JSON.stringify({ ...localStorage })).not.toContain('secret');
});

it('logs no password when the sign-in cannot reach the server', async () => {
  const { store, sent } = await openStore({
    'POST /api/authentication'() {
      // `fetch` reports a lost connection as a TypeError too.
      throw new TypeError('connection lost');
    },
  });
  await expect(store.dispatch('adminLogin', { tenantId: 5, shopId: 42, password: 'secret' })).rejects.toThrow();
  // The log request may go out after the dispatch has rejected, so the test polls for it.
  await vi.waitFor(() => expect(sent.at(-1)!.line).toBe('POST /api/clientlogging'));
  expect(JSON.stringify([sent.at(-1)!.body, vi.mocked(console.error).mock.calls])).not.toContain('secret');
});

it.each([
  ['signs out when the server does not know the token any more', () => refused(401, { code: 401 }), null],
  ['stays signed in when a page is left before the answer', () => Promise.reject(new TypeError('aborted')), 'old'],
])('%s', async (_name, answer, token) => {
  const { store } = await openStore({ 'GET /api/shop-admin/logged': answer });
  store.commit('ADMIN_SET_JWT_TOKEN', 'old');
  // A new store holds no details, so this reads them without `force`.
  await store.dispatch('cacheAdminDetails');
  expect(store.getters.jwtToken).toBe(token);
});

it('moves an order through its lists as it is confirmed, changed and deleted', async () => {
  const { store, sent } = await openStore({
    'PUT /api/change-order-status/a': {},
    'DELETE /api/orders/b': {},
    'PATCH /api/change-order-data/b': { deleted: true },
  });
  // Gives the ids of both lists, loaded first and pending second, so ['a,b', 'b'] means that a is
  // no longer pending. An empty list gives ''.
  const lists = () => [store.getters.loadedOrders, store.getters.pendingOrders].map((list) => list.map((one) => one.extId).join()); // prettier-ignore
  const served = [order('a', { pendingOverdue: true })];
  // Both lists get the same array and record, so a change made in place would show in `served` as
  // well.
  store.commit('ADMIN_ORDER_SET_ORDERS', served);
  store.commit('ADMIN_ORDER_TOTAL_PENDING_ORDERS', served);
  await store.dispatch('upsertOrder', { order: order('b') });
  expect(lists()).toEqual(['a,b', 'a,b']);

  await store.dispatch('confirmOrder', { id: 'a', changeStatusToken: 'of the order' });
  expect(lists()).toEqual(['a,b', 'b']);
  expect(store.getters.loadedOrders[0]).toEqual(order('a', { status: 'confirmed', pendingOverdue: false }));
  expect(served[0]!.status).toBe('pending');

  // The result is the answer to the PATCH that gives the reason, not the answer to the DELETE.
  expect(await store.dispatch('deleteOrder', { id: 'b', deleteData: { comment: 'Fejl' } })).toEqual({ deleted: true });
  expect([lists(), sent.map(({ line }) => line)]).toEqual([
    ['a', ''],
    ['PUT /api/change-order-status/a', 'DELETE /api/orders/b', 'PATCH /api/change-order-data/b'],
  ]);
});

it('keeps the quick order until the server has given it a number', async () => {
  let answer: object = {};
  const { store, sent } = await openStore({ 'POST /api/orders': () => answer });
  const { dispatch, getters } = store;
  const productSelection = choose('burger');
  await dispatch('orderFormEditProductSelection', { productSelection });
  // The same product again: its line goes from 1 to 4 instead of a second line being added.
  await dispatch('orderFormEditProductSelection', { productSelection: choose('burger', 4) });
  await dispatch('orderFormEditData', { pickupData: { pickupDate: '2027-03-01', pickupTime: '12:00' } });
  expect(getters.orderForm).toMatchObject({ productSelections: [{ quantity: 4 }], specialNotes: '' });
  // The form keeps a clone, so the caller's own object is still at 1.
  expect(productSelection.quantity).toBe(1);
  // An answer without a number fails the check that comes before the reset, so the form and its
  // key survive.
  await expect(dispatch('orderFormSubmitOrder')).rejects.toThrow('orderNumber');
  expect(getters.orderForm.productSelections).toHaveLength(1);
  answer = { orderNumber: '1001' };
  await Promise.all([dispatch('orderFormSubmitOrder'), dispatch('orderFormSubmitOrder')]);
  expect(getters.orderForm.productSelections).toEqual([]);
  await dispatch('orderFormSubmitOrder');
  // One order for the failed try and the double press, and the next form's.
  const [failed, repeated, next] = sent.map(({ headers }) => headers['Idempotency-Key']);
  // Three requests: the failed try, one for both presses under the same key, and the last under
  // the new key that the reset drew.
  expect([sent.length, repeated, next]).toEqual([3, failed, expect.not.stringMatching(failed!)]);
});

it('generates as many orders as asked, and keeps the list when the server refuses them', async () => {
  let answer: unknown = refused(400);
  const { store, sent } = await openStore({ 'POST /api/orders-generate': () => answer });
  const { dispatch, getters } = store;
  const add = (
    amountOfOrder: number | string,
    specialNotes: string,
    { isEditModeActive } = { isEditModeActive: false },
  ) =>
    dispatch('ADMIN_ORDER_BULK_FORM_NEW_ORDER_ADD', {
      dataForOrder: { amountOfOrder, data: { specialNotes, shopData: { id: '1' } } },
      isEditModeActive,
    });
  await add('1', 'first');
  await add(0, 'none');
  await dispatch('duplicateOrderFormBulk', 1);
  // The index being edited is still 0. The list went from [first] to [none, first], then by
  // duplication to [none, first, first], and this replaces the entry at 0.
  await add('2', 'edited', { isEditModeActive: true });
  expect(getters.orderFormBulk.map(({ orderData }) => orderData.specialNotes)).toEqual(['edited', 'first', 'first']);

  await dispatch('sendBulkOrders');
  await vi.waitFor(() => expect(getters.globalErrorMessage).toBe("Minimum product amount isn't reached!"));
  expect(getters.orderFormBulk).toHaveLength(3);
  answer = {};
  await dispatch('sendBulkOrders');
  const { data } = sent.findLast(({ line }) => line === 'POST /api/orders-generate')!.body as { data: object[] };
  // The amounts '2', '1' and '1' make four orders.
  expect(data).toHaveLength(4);
  expect(data[0]).toMatchObject({ shopId: '1', isPrepaid: true, specialNotes: 'edited' });
  expect(getters.orderFormBulk).toEqual([]);
});
