/*
 * Tests what shop staff and customers do with orders through requests to a server from useServer.
 * Most tests start from firstOrder, which signs in and takes the first order that the shop is
 * shown. From there they follow one order through answers, messages, confirmations and deletion.
 * Along the way they check who is refused and with which status.
 */
import { expect, it } from 'vitest';
import { useServer } from '../testServer';

const { ask, signIn, settings } = useServer({ adminTokenLife: 60 });

/**
 * The header includecorrespondence asks for the messages too, which the test about unread messages
 * needs.
 */
const firstOrder = async () => {
  const headers = { ...(await signIn()), includecorrespondence: 'true' };
  return (await ask('/orders', { headers })).body.data[0];
};

it('lists a shop its own orders, and tells nobody else', async () => {
  expect(await firstOrder()).toMatchObject({ customerDetails: { name: 'Åse Ærø' }, aggregatePaymentStatus: 'paid' });
  expect((await ask('/orders', { headers: await signIn('1002') })).body.data).toEqual([]);
  expect(await ask('/orders')).toMatchObject({ status: 401, body: { code: 401 } });
  // The sign-in is made without naming a tenant and then used at tenant 100, where it must not
  // count.
  const atOtherBrand = await ask('/orders', { tenant: 100, headers: await signIn() });
  expect(atOtherBrand.status).toBe(401);
});

it('takes one answer to an order, of whoever has its token', async () => {
  // The order is found by extId, but only its changeStatusToken gives the right to answer it.
  const { extId, changeStatusToken: token } = await firstOrder();
  const change = (body: object) => ask(`/change-order-status/${extId}`, { method: 'PUT', body });
  expect((await change({ token: 'guessed', status: 'confirmed' })).status).toBe(403);
  expect((await change({ token, status: 'eaten' })).status).toBe(400);
  expect((await change({ token, status: 'confirmed' })).status).toBe(200);
  // The same answer a second time is accepted, because several screens may send it; the opposite
  // answer below gets 409.
  expect((await change({ token, status: 'confirmed' })).status).toBe(200);
  expect((await change({ token, status: 'rejected' })).status).toBe(409);
  expect(await firstOrder()).toMatchObject({ status: 'confirmed', pendingOverdue: false });
});

it('keeps a customer message unread until the shop answers', async () => {
  const { extId, newOrderMessageFlag, orderCorrespondence } = await firstOrder();
  // The order starts with one message that the shop has not read.
  expect([newOrderMessageFlag, orderCorrespondence.length]).toEqual([true, 1]);
  const talk = (body: object, headers = {}) =>
    ask(`/order-correspondence?token=${extId}`, { method: 'POST', body, headers });
  // Whoever writes as 'manager' must be signed in; the token of the order is enough for a customer
  // only.
  expect((await talk({ sentBy: 'manager', message: 'Uden løg' })).status).toBe(401);
  await talk({ sentBy: 'manager', message: 'Uden løg' }, await signIn());
  expect((await firstOrder()).newOrderMessageFlag).toBe(false);
});

it('remembers which departments have confirmed', async () => {
  const { id: orderId } = await firstOrder();
  const headers = await signIn();
  const path = '/order-department-confirmations';
  const { body } = await ask(path, {
    method: 'POST',
    headers,
    body: { orderId, departmentId: 1, confirmedBy: 'admin' },
  });
  // Listing by order shows that the confirmation was stored with this order. The id it was given
  // is then used to delete it.
  expect((await ask(`${path}?orderId=${orderId}`, { headers })).body).toMatchObject([{ id: body.id, departmentId: 1 }]);
  await ask(`${path}?id=${body.id}`, { method: 'DELETE', headers });
  expect((await ask(`${path}?orderId=${orderId}`, { headers })).body).toEqual([]);
});

it('makes all of a list of orders or none', async () => {
  const { pickupDate, productSelections, customerDetails } = await firstOrder();
  const order = {
    shopId: 'shop-1001',
    isPrepaid: true,
    pickupDate,
    pickupTime: '17:00',
    productSelections,
    customerDetails,
  };
  const headers = await signIn();
  const make = (data: object[]) => ask('/orders-generate', { method: 'POST', headers, body: { data } });
  const count = async () => (await ask('/orders', { headers })).body.data.length;
  // The first order is good and the second has no products. The count below stays at 1, so the
  // good one was undone as well.
  expect((await make([order, { ...order, productSelections: [] }])).status).toBe(400);
  expect(await count()).toBe(1);
  expect((await make([order, { ...order, shopId: 'nowhere' }])).status).toBe(404);
  // Three orders are made, but the list shows only those of shop-1001: 1 from before and 2 new
  // ones give 3. The third shows that staff may make orders for another shop, and for a day long
  // past.
  expect((await make([order, order, { ...order, shopId: 'shop-1002', pickupDate: '2020-02-02' }])).status).toBe(200);
  expect(await count()).toBe(3);
});

it('finds a deleted order only when asked for it', async () => {
  const { extId } = await firstOrder();
  const headers = await signIn();
  await ask(`/orders/${extId}`, { method: 'DELETE', headers });
  const deleteData = JSON.stringify({ employeeId: '7', comment: 'Fortrudt' });
  // The reason is sent after the deletion, so this route has to find a deleted order too.
  const reason = await ask(`/change-order-data/${extId}`, { method: 'PATCH', headers, body: { deleteData } });
  expect(reason.status).toBe(200);
  // The plain address no longer finds the order, while deleted=true still does.
  expect((await ask(`/orders/${extId}`, { headers })).status).toBe(404);
  expect((await ask(`/orders/${extId}?deleted=true`, { headers })).body.deletedAt).toBeTruthy();
  // Nobody would read it.
  const message = { sentBy: 'customer', message: 'Hvorfor?' };
  expect((await ask(`/order-correspondence?token=${extId}`, { method: 'POST', body: message })).status).toBe(409);
});

it('sends staff to the sign-in page when their time is over', async () => {
  // With a negative life the token has run out as soon as it is made, so the test need not wait.
  settings.adminTokenLife = -1;
  const headers = await signIn();
  expect(await ask('/shop-admin/logged', { headers })).toMatchObject({ status: 401, body: { code: 401 } });
});
