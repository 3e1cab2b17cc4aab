/*
 * Checks what orderService puts on the wire: method, path, headers, query and body. Each test
 * gives fakeServer its answers by method and path, calls the service, then inspects the list of
 * requests that fakeServer handed back. The session is shared by the whole module, so it is
 * started anew with no tokens before each test, and a test that needs a sign-in calls signIn
 * itself.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { fakePhone } from '@/platform/phone/fakePhone';
import type { Store } from '@/store/core';
import { fakeServer, refused } from './fakeServer';
import { orderService } from './orderService';
import { session } from './session';

/**
 * Only getters and dispatch are supplied, hence the cast by way of unknown; code under test that
 * reads more of the store needs it added here.
 */
const signIn = (getters: object): void => session.start({ getters, dispatch: vi.fn() } as unknown as Store);
beforeEach(() => signIn({}));
afterEach(() => vi.restoreAllMocks());

/**
 * The least that a sender has to give, plus a shop; tests spread their changes over it.
 */
const order = { pickupDate: '2027-05-07', pickupTime: '12:00', productSelections: [], shopId: 's1' };

it('changes the order that the basket has, and makes a new one when that fails', async () => {
  const sent = fakeServer({
    'PATCH /api/orders/a1': refused(409, { errorCode: 'OrderIsPaid' }),
    'POST /api/orders': { extId: 'a2' },
  });
  const answer = await orderService.sendOrder({ ...order, cartOrderId: 'a1', idempotencyKey: 'basket-1' });
  expect(answer.data.extId).toBe('a2');
  // The order of the list is the order of sending: first the PATCH that is refused, then the POST
  // that replaces it.
  const [change, creation] = sent;
  expect(creation!.body).toEqual(change!.body);
  // Both attempts must carry the same key, so that the server can tell that they belong to one
  // basket.
  expect(sent.map(({ headers }) => headers['Idempotency-Key'])).toEqual(['basket-1', 'basket-1']);
});

it('never makes a second order of one that staff edit', async () => {
  const sent = fakeServer({ 'PATCH /api/orders/a1': refused(500) });
  await expect(orderService.sendOrder({ ...order, cartOrderId: 'a1', isEditMode: true })).rejects.toMatchObject({
    response: { status: 500 },
  });
  // A second entry would be the POST that must not follow a failed edit.
  expect(sent).toHaveLength(1);
});

it.each([
  { who: 'a customer', isAdmin: false, getters: { userIdpToken: 'c6', applicationUserIdpToken: 'c' }, sends: ['c6'] },
  { who: 'a customer of another brand', isAdmin: false, getters: { applicationUserIdpToken: 'c' }, sends: ['c'] },
  { who: 'staff', isAdmin: true, getters: { jwtToken: 'a', userIdpToken: 'c' }, sends: ['a'] },
  { who: 'staff who are signed out', isAdmin: true, getters: { userIdpToken: 'c' }, sends: [] },
])('sends the token of $who alone', async ({ isAdmin, getters, sends }) => {
  signIn(getters);
  const [request] = await orderOf({ isAdmin });
  const { Authorization, Authorization2 } = request!.headers;
  // Compares tokens without regard to the header they came in. For signed-out staff the list must
  // be empty, although a customer token 'c' is at hand.
  expect([Authorization, Authorization2].filter(Boolean)).toEqual(sends);
  // Pins down the header as well: staff use Authorization and customers Authorization2, so the
  // other one has to be missing.
  expect(isAdmin ? Authorization2 : Authorization).toBeUndefined();
});

/**
 * Sends the basic order with the given changes and returns the requests made. With no cartOrderId
 * among the changes, that is a single POST.
 */
async function orderOf(changes: object) {
  const sent = fakeServer({ 'POST /api/orders': {} });
  await orderService.sendOrder({ ...order, ...changes });
  return sent;
}

it('leaves empty extras out of the order and fills in the rest', async () => {
  // The three extras are given as empty text, null and false. toEqual overlooks keys that are
  // undefined but not these values, so the comparison below fails if one of them is passed on.
  const [bare] = await orderOf({ devazuzezuOtp: '', paymentType: null, subscriptionEnabled: false });
  expect(bare!.body).toEqual({
    ...order,
    tenantId: 2,
    customerDetails: {},
    isPrepaid: false,
    prepaidUrlAccept: null,
    prepaidUrlCancel: null,
    prepaidUrlCheckout: null,
    isEditMode: false,
    orderChangedBy: '',
    orderChangedDescription: '',
    isAdmin: false,
    inPreparation: false,
    redeemedVouchers: null,
    channel: 'browser',
  });
  // If nothing was sent, the fallback body is empty and the match fails, instead of the
  // destructuring throwing.
  const [{ body: called } = { body: {} }] = await orderOf({ customerDetails: { telephone: '+45 12 34 56 78' } });
  expect(called).toMatchObject({ customerDetails: { telephone: '+4512345678' } });
  const extras = { devazuzezuOtp: '123', paymentType: 'terminalPayment', subscriptionEnabled: true, channel: 'kiosk' };
  const [full] = await orderOf(extras);
  expect(full!.body).toMatchObject(extras);
});

it('sends no header that the phone app’s server need not allow', async () => {
  fakePhone();
  const sent = fakeServer({ 'POST /api/orders': {} });
  await orderService.sendOrder({ ...order, idempotencyKey: 'basket-1' });
  // The key was given above, so its absence comes from the phone check and not from a missing
  // value.
  expect(sent[0]!.headers).not.toHaveProperty('Idempotency-Key');
});

it('keeps an id inside its path', async () => {
  signIn({ jwtToken: 'a' });
  // The slashes, question mark and equals sign of the id arrive encoded, so the whole id stays one
  // path segment.
  const sent = fakeServer({ 'DELETE /api/orders/1%2F..%2F2%3Fall%3D1': {} });
  await orderService.deleteOrder('1/../2?all=1');
  // An empty query shows that all=1 was not read as a parameter.
  expect(sent[0]!.query).toEqual({});
});

it('asks for the unread messages of the signed-in shop', async () => {
  signIn({ jwtToken: 'a', shopDetails: { shopId: 's1' } });
  const sent = fakeServer({ 'GET /api/orders': { data: [] } });
  await orderService.findAllWithNewMessages('2027-05-07');
  expect(sent[0]!.query).toMatchObject({
    'shopId[$eq]': 's1',
    'deletedAt[$is]': 'null',
    'pickupDate[$gte]': '2027-05-07',
  });
  expect(sent[0]!.headers).toMatchObject({ Authorization: 'a', includeCorrespondence: 'true' });
});

it('lists the searched orders with a comma for each blank', async () => {
  const sent = fakeServer({ 'GET /api/order-statistics': {} });
  await orderService.findOrderControlPanelData({ startDate: 'a', endDate: 'b', searchOrders: '12 34  56' });
  await orderService.findOrderControlPanelData({ startDate: 'a', endDate: 'b' });
  // Two blanks in a row give two commas, and without a search the parameter is missing altogether.
  expect(sent.map(({ query }) => query['orderNumbersFilter'])).toEqual(['12,34,,56', undefined]);
});
