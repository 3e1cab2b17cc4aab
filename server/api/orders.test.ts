/*
 * Drives the order endpoints through HTTP-like calls and checks an order from its first send,
 * through payment, to corrections by staff. Tests build a body with payload(), post it with
 * send(), and then press buttons on the payment page whose address came back with the order. What
 * the shop knows is read through signed-in requests, so the customer's answer and the stored order
 * are checked apart. Several tests move the clock or switch a shop, and put that back at their
 * end. One test leaves the server out and calls createOrders with a storage of its own.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest';
import type { Context } from '../context';
import { dayOf } from '../days';
import { createOrders } from '../orders/orders';
import { useServer } from '../testServer';

const { ask, signIn } = useServer();

/**
 * Two of dish 201 cost 13000 cents, the sum that many tests count on. The changes are spread last
 * and one level deep: `shopId: undefined` blanks the default, and a new customerDetails replaces
 * the old one whole, email included. The pickup day is read from the clock at each call, so a test
 * that moves the clock gets another day.
 */
const payload = (changes: object = {}) => ({
  tenantId: 6,
  shopId: 'shop-1001',
  pickupDate: dayOf(new Date()),
  pickupTime: '18:30',
  productSelections: [{ productSelectionId: 'a', productId: '201', quantity: 2 }],
  customerDetails: { email: 'anna@example.com' },
  orderOptions: {},
  isPrepaid: true,
  prepaidUrlAccept: 'http://localhost/payment/accept',
  prepaidUrlCancel: 'http://localhost/payment/cancel',
  redeemedVouchers: null,
  ...changes,
});
const send = (changes?: object, headers: Record<string, string> = {}) =>
  ask('/orders', { method: 'POST', body: payload(changes), headers });
const pathOf = (address: string) => new URL(address).pathname;
/**
 * Only the path of the address is used, so the press reaches the server under test whatever host
 * the address names.
 */
const press = (redirectUrl: string, answer: string) => ask(pathOf(redirectUrl), { method: 'POST', body: { answer } });
/**
 * Returns where the customer is sent after paying. When the page answers without a redirect, the
 * missing location becomes the text "undefined" and new URL throws, so tests that expect a refusal
 * use press() instead.
 */
const pay = async (redirectUrl: string) => {
  const { headers } = await press(redirectUrl, 'pay');
  return new URL(String(headers.location));
};
/**
 * Signs in as staff and looks the number up. Exactly one hit counts: an order still waiting for
 * its payment gives none, and two orders with one number would fail as well.
 */
const shopSees = async (orderNumber: string) => {
  const { body } = await ask(`/orders?orderNumber[$eq]=${orderNumber}`, { headers: await signIn() });
  return body.data.length === 1;
};

describe('a prepaid order', () => {
  it('reaches the shop when it is paid, and only its own payment says so', async () => {
    const { body: order } = await send();
    expect(order).toMatchObject({ totalAmountCents: 13000, orderNumber: expect.stringMatching(/^BX\d{6}$/) });
    const { redirectUrl, token } = order.payment;
    expect((await ask('/payments/save?txnid=invented')).status).toBe(402);
    // The token and the reference both belong to this order, but nothing has been paid yet.
    // Knowing them must not be enough to have the order saved as paid.
    const early = { data: { paymentId: token, order: { reference: order.extId } } };
    expect((await ask('/payments/save', { method: 'POST', body: early })).status).toBe(402);
    expect(await shopSees(order.orderNumber)).toBe(false);

    const back = await pay(redirectUrl);
    expect(back.pathname).toBe('/payment/accept');
    // The query that the payment page added to the accept address is what proves the payment, so
    // it is passed on unchanged.
    const save = async () => (await ask(`/payments/save${back.search}`)).body;
    expect(await save()).toEqual({ orderNumber: order.orderNumber });
    expect(await save()).toEqual({ orderNumber: order.orderNumber }); // the page was loaded again
    expect(await shopSees(order.orderNumber)).toBe(true);
  });

  it('is charged once, however often the customer presses', async () => {
    const { body: order } = await send();
    const first = await pay(order.payment.redirectUrl);
    // Both presses must lead back with the same query, which means that the second one found the
    // first payment instead of making another.
    expect((await pay(order.payment.redirectUrl)).search).toBe(first.search);
  });

  it('stays unpaid when the customer cancels or the card is declined', async () => {
    const { body: order } = await send();
    const { redirectUrl } = order.payment;
    expect((await press(redirectUrl, 'cancel')).headers.location).toBe('http://localhost/payment/cancel');
    // The same page is pressed again after the cancel, so cancelling doesn't close the payment. A
    // declined card gets a message on the page, not a redirect.
    expect((await press(redirectUrl, 'decline')).body).toContain('Kortet blev afvist');
    expect(await shopSees(order.orderNumber)).toBe(false);
  });

  it('asks for the new price after a change, and no longer for the old one', async () => {
    const { body: order } = await send();
    const productSelections = [{ productSelectionId: 'a', productId: '201', quantity: 1 }];
    // Sent without signing in, as the customer's own change to an unpaid order. Half the quantity
    // gives half the price, 6500 instead of 13000, and the order keeps its id and number.
    const { body: changed } = await ask(`/orders/${order.extId}`, {
      method: 'PATCH',
      body: payload({ productSelections }),
    });
    expect(changed).toMatchObject({ extId: order.extId, orderNumber: order.orderNumber, totalAmountCents: 6500 });
    // The first payment page was made for 13000 cents. It must refuse now, or the customer would
    // pay the old price for the smaller order.
    expect((await press(order.payment.redirectUrl, 'pay')).body).toContain('Ordren er ændret');
    await pay(changed.payment.redirectUrl);
    // Once the new payment has gone through, the customer can't change the order any more, not
    // even back to what it was at first.
    const late = await ask(`/orders/${order.extId}`, { method: 'PATCH', body: payload() });
    expect(late).toMatchObject({ status: 409, body: { errorCode: 'OrderIsSent' } });
  });

  it('sends customers back to its own host only', async () => {
    const { body: order } = await send({ prepaidUrlAccept: 'https://elsewhere.example/payment/accept' });
    expect((await pay(order.payment.redirectUrl)).host).toBe('localhost');
  });

  it('shows a stranger who knows its id no more than what was ordered', async () => {
    const { body: order } = await send();
    const { body } = await ask(`/orders/${order.extId}`);
    // The keys are compared as a complete list, so a field added to this public answer fails here
    // until someone decides that strangers may see it.
    expect(Object.keys(body).sort()).toEqual(['extId', 'orderNumber', 'pickupDate', 'pickupTime', 'productSelections']);
    // A sign-in that has run out gets 401 and not the short public answer, so a client can tell
    // that it has to sign in again.
    const expired = { authorization: 'expired' };
    expect((await ask(`/orders/${order.extId}`, { headers: expired })).status).toBe(401);
  });
});

describe('a repeated send', () => {
  let key: Record<string, string>;
  // A new key for each test keeps a send from matching an order that another test made. `void`
  // makes the hook return nothing, since vitest would call a returned function as cleanup.
  beforeEach(() => void (key = { 'idempotency-key': Math.random().toString() }));

  it('changes the same unpaid order', async () => {
    const { body: first } = await send({}, key);
    const { body: second } = await send({ pickupTime: '19:00' }, key);
    expect(second.extId).toBe(first.extId);
  });

  it('finds the basket paid for when the customer never came back from paying', async () => {
    const { body: first } = await send({}, key);
    await pay(first.payment.redirectUrl);
    const { body: again } = await send({}, key);
    // The basket is paid for, so the repeated send gets the same order with nothing left to pay,
    // and no second charge.
    expect(again).toMatchObject({ orderNumber: first.orderNumber, payment: { paymentType: 'zeroPayment' } });
  });

  // Each row changes one thing about a paid basket that is sent again under the same key.
  it.each([
    ['time', { pickupTime: '19:00' }],
    ['way of eating', { orderOptions: { deliveryChoice: 1 } }],
    ['dish', { productSelections: [{ productSelectionId: 'b', productId: '301', quantity: 1 }] }],
  ])('with another %s tells what the shop makes, once that is paid for', async (_what, changes) => {
    const { body: first } = await send({}, key);
    await pay(first.payment.redirectUrl);
    const { orderNumber, totalAmountCents } = first;
    // These are the values of the order as it was paid, not of the new request. In the first row
    // the customer asks for 19:00 and is told 18:30.
    const known = {
      pickupTime: '18:30',
      productSelections: payload().productSelections,
      orderNumber,
      totalAmountCents,
    };
    expect(await send(changes, key)).toMatchObject({ status: 409, body: { errorCode: 'OrderIsSent', data: known } });
  });

  it('finds the order of the phone app, which sends no key', async () => {
    // No other test uses this selection id, which sets the order apart from theirs. With no key to
    // go by, the server has to recognise the repeated order by other means.
    const productSelections = [{ productSelectionId: 'of the app', productId: '201', quantity: 1 }];
    const take = (changes = {}) => send({ channel: 'mobileApp', isPrepaid: false, productSelections, ...changes });
    const { orderNumber } = (await take()).body;
    expect((await take()).body.orderNumber).toBe(orderNumber);
    // The customer asks for another time now: the shop has the order already.
    expect(await take({ pickupTime: '19:00' })).toMatchObject({ status: 409, body: { data: { orderNumber } } });
  });

  it('finds the order that staff have sent, also when they have corrected it since', async () => {
    const headers = { ...key, ...(await signIn()) };
    // Staff leave out the shop, which a customer may not do: the same gap in a customer's order is
    // refused with ShopUndefinedError.
    const take = async (changes = {}) =>
      (await send({ isAdmin: true, isPrepaid: false, shopId: undefined, ...changes }, headers)).body;
    const { orderNumber } = await take();
    expect(await take()).toMatchObject({ orderNumber });
    // For signed-in staff a repeated send with another time corrects the order, where a customer
    // would get a 409.
    expect(await take({ pickupTime: '19:00' })).toMatchObject({ orderNumber, pickupTime: '19:00' });
  });
});

it('tells staff and customer when an order has another price than its card was charged', async () => {
  const { body: order } = await send();
  await pay(order.payment.redirectUrl);
  const headers = await signIn();
  // Reads the order again after the change, so the tests see what was stored and not just what the
  // PATCH answered.
  const change = async (quantity: number) => {
    const productSelections = [{ productSelectionId: 'a', productId: '201', quantity }];
    const body = payload({ isEditMode: true, isAdmin: true, orderChangedDescription: 'Ringede', productSelections });
    await ask(`/orders/${order.extId}`, { method: 'PATCH', headers, body });
    return (await ask(`/orders/${order.extId}`, { headers })).body;
  };
  const invoiced = async () => {
    // The list of invoices is asked for by the order's internal id, while the other routes take
    // its extId. It is fetched anew each time, because the payment status in the snapshot has to
    // follow the corrections.
    const [{ extId }] = (await ask(`/invoices?orderId=${order.id}`, { headers })).body;
    return (await ask(`/invoices/${extId}`)).body.snapshot.paymentData.paymentStatus;
  };
  expect(await invoiced()).toBe('Betalt');
  // Three dishes come to 19500 cents but the card was charged 13000. The history has one entry, in
  // which the charged 130,00 follows the words that staff wrote.
  expect(await change(3)).toMatchObject({
    aggregatePaymentStatus: 'paidOtherPrice',
    orderHistoryData: [{ orderChangedDescription: expect.stringMatching(/Ringede .*130,00/) }],
  });
  expect(await invoiced()).toBe('Delvist betalt');
  // Back at two dishes the price equals the charge again, so the order counts as paid without any
  // new payment.
  expect(await change(2)).toMatchObject({ aggregatePaymentStatus: 'paid' });
  expect(await invoiced()).toBe('Betalt');
});

it('charges no card for food that was to be fetched yesterday', async () => {
  const { body: order } = await send();
  const noon = Date.now();
  // Twenty hours on it is the next day, and the pickup date of the order has passed. The missing
  // redirect shows that the payment did not go through.
  vi.setSystemTime(noon + 20 * 3_600_000);
  expect((await press(order.payment.redirectUrl, 'pay')).headers.location).toBeUndefined();
  // payload() takes its pickup day from this clock, so it is set back for the tests that follow.
  vi.setSystemTime(noon);
});

it('charges no card for an order that is paid at pickup in the end', async () => {
  const { body: first } = await send();
  const path = `/orders/${first.extId}`;
  await ask(path, { method: 'PATCH', body: payload({ isPrepaid: false }) });
  // The page from the first send is still open at the customer's. After the switch to paying at
  // pickup, it must not take a payment too.
  const { headers } = await press(first.payment.redirectUrl, 'pay');
  expect(headers.location).toBeUndefined();
});

it('makes an order anew that the shop has rejected, and lets staff keep its discount when they change one', async () => {
  const key = { 'idempotency-key': 'rejected' };
  const headers = await signIn();
  const { body: first } = await send({ isPrepaid: false, redeemedVouchers: ['v1'] }, key);
  // payload() sets redeemedVouchers to null, so this change names no voucher. The total must still
  // be the one that the voucher gave.
  const edited = { ...payload({ pickupTime: '19:00', isEditMode: true, isAdmin: true }), isPrepaid: false };
  const { body: changed } = await ask(`/orders/${first.extId}`, { method: 'PATCH', body: edited, headers });
  expect(changed.totalAmountCents).toBe(first.totalAmountCents);

  const { changeStatusToken: token } = (await ask(`/orders/${first.extId}`, { headers })).body;
  // No sign-in is sent here: the token from the staff's view of the order is what allows the
  // change of status.
  await ask(`/change-order-status/${first.extId}`, { method: 'PUT', body: { token, status: 'rejected' } });
  // The key is the same as before. A rejected order no longer answers to it, so the customer gets
  // a new order with a new number.
  const { body: next } = await send({ isPrepaid: false }, key);
  expect(next.orderNumber).not.toBe(first.orderNumber);
});

it('lets staff change an order whose kind of payment the shop takes no more', async () => {
  const headers = await signIn();
  const { body: order } = await send({ isPrepaid: false });
  const takes = (paymentOptions: object) =>
    ask('/shop-options?shopId=shop-1001', { method: 'POST', body: { paymentOptions }, headers });
  // From here the shop takes prepaid orders only, while the order to be changed is to be paid at
  // pickup.
  await takes({ shopPaymentOptionBypass: true, prepaidOrdersEnabled: true, postpaidOrdersEnabled: false });
  const body = { ...payload({ pickupTime: '19:00', isEditMode: true, isAdmin: true }), isPrepaid: false };
  expect((await ask(`/orders/${order.extId}`, { method: 'PATCH', body, headers })).body.pickupTime).toBe('19:00');
  // Later tests send orders paid at pickup to this same shop, so the setting is put back.
  await takes({ shopPaymentOptionBypass: false });
});

it('sends nothing to a shop that was switched off since the customer chose it', async () => {
  const headers = await signIn('1002');
  const turn = (shopIsActive: boolean) => ask('/shops/shop-1002', { method: 'PUT', body: { shopIsActive }, headers });
  await turn(false);
  // The customer sees the same code as for a pickup time that is over.
  expect((await send({ shopId: 'shop-1002' })).body.errorCode).toBe('OrderPickupTimeInvalidError');
  await turn(true);
});

it('shows the shop an order paid at pickup at once', async () => {
  const { body: later } = await send({ isPrepaid: false });
  expect(await shopSees(later.orderNumber)).toBe(true);
});

it('promises no warm food where the shop heats none of the dishes', async () => {
  const headers = await signIn();
  const heats = (offersHeatableFood: boolean) =>
    ask('/shops/shop-1001', { method: 'PUT', body: { offersHeatableFood }, headers });
  // The shop has to offer heating first, or the order would lose its mark because of the shop and
  // the test would say nothing about the dishes.
  await heats(true);
  const { body: order } = await send({ orderOptions: { mustBeHeated: true, tableNumber: '7' } });
  const { body: stored } = await ask(`/orders/${order.extId}`, { headers });
  // Only the promise of heating is taken back. The table number sent along with it stays.
  expect(stored.orderOptions).toEqual({ mustBeHeated: false, tableNumber: '7' });
  await heats(false);
});

describe('refuses, with the code that the client knows,', () => {
  const selection = { productSelectionId: 'a', quantity: 1 };
  it.each([
    ['an inactive product', { productSelections: [{ ...selection, productId: '302' }] }, 'ProductIsInactive'],
    ['an empty order', { productSelections: [] }, 'OrderEmptyError'],
    ['an order without a shop', { shopId: undefined }, 'ShopUndefinedError'],
    ['an order without an address', { customerDetails: {} }, 'OrderCustomerEmailUndefinedError'],
    ['a time that is over', { pickupTime: '11:00' }, 'OrderPickupTimeInvalidError'],
    ['a gift that was never earned', { productSelections: [{ ...selection, productId: '900' }] }, undefined],
  ])('%s', async (_name, changes, errorCode) => {
    const { status, body } = await send(changes);
    expect([status, body.errorCode]).toEqual([400, errorCode]);
  });

  // A missing address is refused with a code of its own, so the rows that replace customerDetails
  // have to repeat it.
  const email = 'anna@example.com';
  const burger = { ...selection, productId: '201' };
  it.each([
    ['telephone', { customerDetails: { email, telephone: 12345678 } }],
    ['name', { customerDetails: { email, name: { first: 'Anna' } } }],
    ['specialNotes', { specialNotes: ['Uden løg'] }],
    ['quantity', { productSelections: [{ ...burger, quantity: '2' }] }],
    ['quantity', { productSelections: [{ ...burger, quantity: 1e308 }] }],
    ['quantity', { productSelections: [{ ...burger, quantity: undefined }] }],
    [
      'quantity',
      { productSelections: [{ ...burger, groups: [{ selectedProducts: [{ productId: '301', quantity: '2' }] }] }] },
    ],
  ])('a %s in a form that nobody could read: %o', async (field, changes) => {
    const { status, body } = await send(changes);
    expect([status, body.errorCode]).toEqual([400, 'InvalidDataError']);
    // The answer names just the one wrong field. A text as the quantity of a dish chosen inside
    // another is reported as "quantity" too, since hasAmounts goes down through groups and
    // selectedProducts.
    expect(Object.keys(body.data.validationResult)).toEqual([field]);
  });

  it('a customer who says to be staff', async () => {
    // Without a sign-in the whole order is refused; it isn't taken as an ordinary customer's order
    // instead.
    expect(await send({ isAdmin: true })).toMatchObject({ status: 401, body: { code: 401 } });
  });
});

it('numbers the orders of a brand that has had hundreds of thousands', () => {
  // Ids from 1 to 300000, so the next one is 300001. Spreading that many values into a single
  // call, as in Math.max(...ids), can overflow the stack.
  const all = () => Array.from({ length: 300_000 }, (_, index) => ({ id: index + 1 }));
  // Only storage.records().all exists in this context, so start() can't lean on anything else
  // while it picks the number.
  const context = { storage: { records: () => ({ all }) } } as unknown as Context;
  expect(createOrders(context).start(6).id).toBe(300_001);
});

it('takes a voucher off the price, and uses it up with the first paid order that it makes cheaper', async () => {
  const cola = [{ productSelectionId: 'a', productId: '301', quantity: 1 }];
  // The voucher is sent along but doesn't make this order cheaper. Paying for it must leave the
  // voucher unused, as the check that follows shows.
  const { body: atFullPrice } = await send({ redeemedVouchers: ['v1'], productSelections: cola });
  await pay(atFullPrice.payment.redirectUrl);
  // Typed in small letters, the code still finds the voucher, and the tag shows it as HEJ15.
  const { body: voucher } = await ask('/vouchers-verify?voucherCode=hej15&shopId=shop-1001');
  expect(voucher).toEqual({ voucherId: 'v1', tags: ['(Voucher, HEJ15, v1, Velkommen)'] });
  const { body: order } = await send({ redeemedVouchers: ['v1'] });
  // The voucher takes 3000 cents off the 13000 of two dishes.
  expect(order).toMatchObject({ totalAmountCents: 10000, orderTags: voucher.tags });
  await pay(order.payment.redirectUrl);
  expect((await ask('/vouchers-verify?voucherCode=HEJ15')).body.message).toBe('exceeded-max-usages');
  // Deleting the paid order gives the voucher back, so its code can be verified again.
  await ask(`/orders/${order.extId}`, { method: 'DELETE', headers: await signIn() });
  expect((await ask('/vouchers-verify?voucherCode=HEJ15')).status).toBe(200);
});

it("keeps an employee's benefit from the first price to the payment, and gives the free meal once", async () => {
  const headers = { 'x-client-traceid': 'ABCD1234' };
  const asked = { tenant: 100, method: 'POST', headers } as const;
  // A first price is asked for before the customer has chosen a shop or given an address. Only
  // this draft carries the otp; the PATCH after it doesn't, and the benefit must survive that.
  const draft = payload({ inPreparation: true, devazuzezuOtp: 'otp-1', shopId: undefined, customerDetails: {} });
  const { body: priced } = await ask('/orders', { ...asked, body: draft });
  const tags = ['(Membership, Employee)', '(ProductId, 6843954)', '(CustomerId, 1)', '(FirstMeal, true)'];
  expect(priced.orderTags).toEqual(tags);
  const { body: order } = await ask(`/orders/${priced.extId}`, { ...asked, method: 'PATCH', body: payload() });
  expect(order.orderTags).toEqual(tags);

  // The same otp without the trace id header no longer counts as the first meal.
  const { body: elsewhere } = await ask('/orders', { ...asked, headers: {}, body: draft });
  expect(elsewhere.orderTags).toContain('(FirstMeal, false)');
  // The first order isn't paid yet, so a second one may still be priced with the free meal. Only a
  // payment uses it up.
  const { body: second } = await ask('/orders', { ...asked, body: payload({ devazuzezuOtp: 'otp-1' }) });
  expect(second.orderTags).toEqual(tags);
  await pay(order.payment.redirectUrl);
  // Paying for the first order has used up the meal, so the second payment page answers 200
  // instead of sending the customer on.
  expect((await press(second.payment.redirectUrl, 'pay')).status).toBe(200);
  const { body: next } = await ask('/orders', { ...asked, body: draft });
  expect(next.orderTags).toContain('(FirstMeal, false)');
});

it('gives the point of sale number some seconds after the payment', async () => {
  const { body: order } = await send({ isPrepaid: false });
  const number = async () => (await ask(`/foreignOrderNumber?orderNumber=${order.orderNumber}`)).body;
  expect(await number()).toBe('');
  // Moves the clock three seconds instead of waiting. Before that the answer is an empty text, not
  // an error.
  vi.setSystemTime(Date.now() + 3000);
  expect(await number()).toMatch(/^\d{3}$/);
});

it('leaves an order what was agreed when staff correct it, whatever has become of its dish', async () => {
  const { body: order } = await send();
  await pay(order.payment.redirectUrl);
  const headers = await signIn();
  const { products } = (await ask('/product-catalog?tenantId=6')).body;
  const dish = products.find(({ id }: { id: string }) => id === '201');
  const body = payload({ isEditMode: true, isAdmin: true, pickupTime: '19:00', userConsent: false });
  const corrected = { totalAmountCents: 13000, aggregatePaymentStatus: 'paid', receiptLines: order.receiptLines };
  const correct = async (selections: object[] = payload().productSelections) => {
    await ask(`/orders/${order.extId}`, { method: 'PATCH', headers, body: { ...body, productSelections: selections } });
    return (await ask(`/orders/${order.extId}`, { headers })).body;
  };
  // The dish now has another price and is inactive, which would stop a new order with
  // ProductIsInactive. The correction must keep the agreed price and the same receipt lines.
  await ask('/products/201', { method: 'PUT', headers, body: { ...dish, price: 70, isActive: false } });
  expect(await correct()).toMatchObject({ pickupTime: '19:00', ...corrected });
  await ask('/products/201', { method: 'DELETE', headers });
  expect(await correct()).toMatchObject(corrected);
  const cola = { productSelectionId: 'b', productId: '301', quantity: 1 };
  // The deleted dish keeps its 13000 cents, and the added cola brings its own 2000.
  expect(await correct([...payload().productSelections, cola])).toMatchObject({ totalAmountCents: 15000 });
});

it('adds food to an order by the offers of the day on which it was made', async () => {
  // Signs in on each call, so that the request made after the clock has moved doesn't depend on a
  // sign-in from thirteen hours earlier.
  const asStaff = async () => ({ tenant: 100, headers: await signIn('1001', 100) });
  // The rule holds for orders made today and for product 301 only.
  const rule = { orderingDatePattern: [dayOf(new Date())], productPattern: ['301'], productSpecific: true };
  const terms = { discountType: 'simpleDiscountFixedAmount', discountValue: 5, options: {}, voucherPattern: [] };
  await ask('/price-rules', { ...(await asStaff()), method: 'POST', body: { ...rule, ...terms } });
  const of = (quantity: number) => ({
    tenantId: 100,
    productSelections: [{ productSelectionId: 'a', productId: '301', quantity }],
    isPrepaid: false,
  });
  const { body: order } = await ask('/orders', { tenant: 100, method: 'POST', body: payload(of(1)) });
  const noon = Date.now();
  // Thirteen hours later it is the next day, for which the rule has no date.
  vi.setSystemTime(noon + 13 * 3_600_000);
  const body = payload({ ...of(2), isEditMode: true, isAdmin: true });
  const { body: changed } = await ask(`/orders/${order.extId}`, { ...(await asStaff()), method: 'PATCH', body });
  // One costs 1500 cents under the rule and two cost 3000, so the one added the day after gets the
  // offer as well.
  expect([order.totalAmountCents, changed.totalAmountCents]).toEqual([1500, 3000]);
  vi.setSystemTime(noon);
});
