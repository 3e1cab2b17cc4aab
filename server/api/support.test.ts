/*
 * Exercises what support can do across brands: search orders, register lost sales again, pay back,
 * read the log, and repeat or revert a custom order. The requests go to a test server whose
 * settings the tests change while it runs. Most state is built by payAnOrder, which leaves a paid
 * order that the till does not know of; its read function then searches for that order afresh, so
 * each step can be checked by its effect. A second shop without support rights shows where access
 * ends.
 */
import { expect, it } from 'vitest';
import { customTenant } from '../orders/till';
import { readTexts } from '../texts';
import { useServer } from '../testServer';

/**
 * Only this shop has support rights. The tests sign in as it by default and use '1002' wherever a
 * refusal is expected.
 */
const { ask, signIn, settings } = useServer({ pointOfSaleDelay: 0, supportShops: ['6_1001'] });

const search = async (query = 'startDate=2000-01-01&endDate=2100-01-01&tenantId=0') => {
  const { body } = await ask(`/order-statistics?orderControlPanelData=1&${query}`, { headers: await signIn() });
  return body as { orders: Record<string, never>[]; notFoundOrders: string[] };
};
/**
 * Extra headers are spread after the sign-in, so a refund code can travel along with it.
 */
const post = async (url: string, body: object, headers = {}) =>
  ask(url, { method: 'POST', body, headers: { ...(await signIn()), ...headers } });

/** An order whose first card was refused, and whose sale the till has lost. */
async function payAnOrder() {
  const body = {
    shopId: 'shop-1001',
    pickupDate: new Date().toLocaleDateString('sv'),
    pickupTime: '17:00',
    customerDetails: { name: 'Bo', email: 'bo@example.com', telephone: '40404040' },
    productSelections: [{ productSelectionId: 'p1', productId: '201', quantity: 1 }],
    isPrepaid: true,
  };
  const { payment, orderNumber } = (await ask('/orders', { method: 'POST', body })).body;
  const page = new URL(payment.redirectUrl).pathname;
  // Switched on only while the payment runs: the money is taken but its registration fails. It has
  // to be off again before a test tries to register the sale anew.
  settings.registrationFails = true;
  // The order matters: the declined card leaves its trace first, and the payment that follows
  // completes the order.
  for (const answer of ['decline', 'pay']) await ask(page, { method: 'POST', body: { answer } });
  settings.registrationFails = false;
  // Searches at each call, so it shows what refunds and registrations have changed since.
  const read = async () => (await search(`orderNumbersFilter=${orderNumber}`)).orders[0]!;
  return { orderNumber: orderNumber as string, read };
}

it('shows orders of all brands to support alone', async () => {
  const { orders } = await search();
  expect(new Set(orders.map(({ tenantId }) => tenantId))).toContain(customTenant);
  const url = '/order-statistics?orderControlPanelData=1&startDate=2000-01-01&endDate=2100-01-01&tenantId=0';
  expect((await ask(url, { headers: await signIn('1002') })).status).toBe(403);
  expect((await ask('/norvane-orders', { headers: await signIn('1002') })).status).toBe(403);
  const custom = orders.find(({ tenantId }) => tenantId === customTenant)!;
  const open = `/orders/${String(custom['orderExtId'])}?deleted=true`;
  expect((await ask(open, { headers: await signIn() })).body).toMatchObject({ tenantId: customTenant });
  // An order of another brand is answered as not found, while the support pages above answer 403.
  expect((await ask(open, { headers: await signIn('1002') })).status).toBe(404);
});

it('finds orders by number, its end or the reference of the payment, and names what is missing', async () => {
  const [order] = (await search()).orders;
  const { orderNumber, paymentExternalId } = order as unknown as Record<string, string>;
  for (const scrap of [orderNumber, orderNumber!.slice(-4), paymentExternalId]) {
    // The empty entry between the commas must be ignored, and XX1 must be reported as missing.
    // Expecting exactly one order also demands that the last four characters fit no other.
    const { orders, notFoundOrders } = await search(`tenantId=0&orderNumbersFilter=${scrap},,XX1`);
    expect([orders.map((one) => one['orderNumber']), notFoundOrders]).toEqual([[orderNumber], ['XX1']]);
  }
  // Neither a period nor a number finds nothing, rather than everything.
  expect(await search('tenantId=0')).toEqual({ orders: [], notFoundOrders: [] });
});

it('lists a long period whole, the newest first', async () => {
  // The Swedish locale writes days as 2027-01-13, the form that pickupDate has.
  const pickupDate = new Date().toLocaleDateString('sv');
  const productSelections = [{ productSelectionId: 'p1', productId: '201', quantity: 1 }];
  const order = { shopId: 'shop-1001', pickupDate, pickupTime: '17:00', productSelections, customerDetails: {} };
  const before = (await search()).orders.length;
  expect((await post('/orders-generate', { data: Array(450).fill(order) })).status).toBe(200);
  const { orders } = await search();
  const days = orders.map(({ createdAt }) => Date.parse(createdAt!));
  // Distinct ids are counted, so an order sent twice could not make up for one left out.
  expect(new Set(orders.map(({ orderExtId }) => orderExtId)).size).toBe(before + 450);
  // Times are compared instead of ids, because orders generated together may share a moment and
  // their sequence is then open. toSorted copies the list, so the received one stays as it came.
  expect(days).toEqual(days.toSorted((one, other) => other - one));
});

it('registers a sale again that the till has lost, and no other', async () => {
  const { read } = await payAnOrder();
  const { paymentId, tenantId } = await read();
  const register = (norvaneOrderType: string) => post('/norvane-api/order', { norvaneOrderType, tenantId, paymentId });
  // Finds registrations that failed as well as those without a result.
  const unconfirmed = '/norvane-orders?$or[0][insertSuccessful]=false&$or[1][insertSuccessful]=NULL';
  const count = async () => (await ask(unconfirmed, { headers: await signIn() })).body.data.length;
  const before = await count();
  expect(before).toBeGreaterThanOrEqual(2);
  // A sale that never reached the till cannot be reverted. Once it is registered a repeat is
  // refused, and after its refund it may be registered again.
  expect((await register('finalRefund')).status).toBe(409);
  expect((await register('final')).status).toBe(200);
  expect((await register('final')).status).toBe(409);
  expect((await register('finalRefund')).status).toBe(200);
  expect((await register('final')).status).toBe(200);
  // The successful attempts add nothing unconfirmed, and the failed records from the payment
  // remain.
  expect(await count()).toBe(before);
});

it('pays back what was paid, once, to whoever knows the code', async () => {
  const { read } = await payAnOrder();
  const { paymentTxnId: txnId, orderExtId } = await read();
  /** What the customer's receipt says. */
  const told = async () => (await ask(`/orders/${String(orderExtId)}`)).body.aggregatePaymentStatus;
  const refund = async (amountCents: number, refundSecretCode = settings.refundCode!) =>
    (await post('/payment-api/refund', { txnId, amountCents }, { refundSecretCode })).status;
  expect(await refund(6500, 'guess')).toBe(403);
  // The order cost 6500: one cent more conflicts with what was paid, while a negative or broken
  // amount is no valid request at all.
  expect([await refund(6501), await refund(-100), await refund(0.5)]).toEqual([409, 400, 400]);
  expect(await told()).toBeUndefined();
  expect([await refund(2500), await told()]).toEqual([200, 'partlyRefunded']);
  // 2500 + 4000 = 6500, so the whole payment has gone back and not even one cent more can follow.
  expect([await refund(4000), await told(), await refund(1)]).toEqual([200, 'refunded', 409]);
  expect(await read()).toMatchObject({ paymentDetailedStatus: 'refunded' });
  for (let tries = 0; tries < 5; tries += 1) await refund(100, 'guess');
  // Wrong codes have now used up the five tries, so the right code is refused as well.
  expect(await refund(100)).toBe(429);
});

it('writes a refused card down in the words that support searches for', async () => {
  const { orderNumber } = await payAnOrder();
  const { admin } = readTexts('da') as never as Record<string, Record<string, Record<string, Record<string, string>>>>;
  const { paymentFailMessage } = admin!['orderControlPanel']!['orderControlPanel']!;
  const url = `/logger?message=${encodeURIComponent(`${paymentFailMessage} ${orderNumber}`)}`;
  const { hits } = (await ask(url, { headers: await signIn() })).body;
  // Exactly one entry may match, since toMatchObject compares the length of a list too.
  expect(hits.hits).toMatchObject([{ _source: { message: expect.stringContaining('afvist') } }]);
  expect((await ask(url, { headers: await signIn('1002') })).status).toBe(403);
});

it('repeats and reverts a custom order of the till', async () => {
  const tenantId = customTenant;
  const act = async (action: string) =>
    (await post('/norvane-api/order', { tenantId, norvaneOrderId: 9001, action })).status;
  // The calls run from left to right. The second refund is refused, which is why only three
  // registrations are expected below: the original, its duplicate and one refund.
  expect([await act('duplicate'), await act('refundFromSales'), await act('refundFromSales')]).toEqual([200, 200, 409]);
  const { orders } = await search('orderNumbersFilter=DO109001');
  expect(orders).toMatchObject([
    { norvaneOrders: [{ type: 'customOrder' }, { type: 'customOrder' }, { type: 'refund' }] },
  ]);
});
