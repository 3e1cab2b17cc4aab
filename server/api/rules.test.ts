/*
 * Sends requests for price rules, pickup rules, capacity limits, vouchers and punch cards to the
 * test server and checks what it stores, refuses and answers. `ask` resolves to the status and
 * body of an answer, and the headers from `signIn` turn a customer's request into one of staff.
 * Many tests therefore ask the same path twice, with and without headers. The two tests that store
 * a capacity limit delete it again at their end, so that it doesn't hold back later orders.
 */
import { addDays } from '@/domain/time/calendar';
import { expect, it, onTestFinished, vi } from 'vitest';
import { dayOf, momentOf } from '../days';
import { useServer } from '../testServer';

const { ask, signIn } = useServer();

const priceRule = { discountType: 'percentDiscount', discountValue: 20, productPattern: ['201'], options: {} };
const stop = { dateFilter: '*-12-24', shopFilter: ['shop-1001'], pickupRangeFrom: null, pickupRangeTo: null };
const voucher = { voucherName: 'Fodbold', voucherCode: 'BOLD', expiryDate: '2030-01-01', isActive: true };

it('lets staff alone write rules, and keeps what a change leaves out', async () => {
  const headers = await signIn();
  expect((await ask('/price-rules', { method: 'POST', body: priceRule })).status).toBe(401);
  // The body asks for id 77, but the stored rule gets 2, the number after the seeded rule 1: the
  // server numbers rules itself and ignores an id from outside.
  const { body: rule } = await ask('/price-rules', { method: 'POST', body: { ...priceRule, id: 77 }, headers });
  expect(rule).toMatchObject({ ...priceRule, id: 2, tenantId: 6 });
  const one = `/price-rules/${rule.id}`;
  await ask(`${one}?tenantId=6`, { method: 'PUT', body: { ...priceRule, discountValue: 30 }, headers });
  expect((await ask(one, { headers })).body).toMatchObject({ discountValue: 30, productPattern: ['201'] });
  expect((await ask(one, { method: 'DELETE', headers })).status).toBe(200);
  // Asked without headers, since customers may read the list as well. Only the seeded rule is left
  // after the deletion.
  expect((await ask('/price-rules')).body.data.map(({ id }: { id: number }) => id)).toEqual([1]);
});

// A row holds a path, a body, the expected error code and, with `InvalidDataError`, the one field
// at fault. The good records from above are spread in and a single value is spoiled, such as a
// discount of 120 percent in place of 20, so the refusal can't come from another field.
it.each([
  ['/price-rules', { ...priceRule, orderingDatePattern: ['24/12'] }, 'InvalidDataError', 'orderingDatePattern'],
  ['/price-rules', { ...priceRule, discountValue: 120 }, 'InvalidDataError', 'discountValue'],
  ['/price-rules', { ...priceRule, options: { label: 7 } }, 'InvalidDataError', 'options'],
  ['/pickup-date-time-rules', { ...stop, dateFilter: null }, 'PickupRulesInvalidInput'],
  ['/pickup-date-time-rules', { ...stop, shopFilter: ['shop-9'] }, 'PickupRulesShopUndefined'],
  ['/pickup-date-time-rules', { ...stop, productFilter: ['999'] }, 'PickupRulesProductUndefined'],
  ['/capacity-rules', { capacityLimit: 3, departmentFilter: [9] }, 'CapacityRulesDepartmentUndefined'],
  ['/vouchers', { ...voucher, voucherCode: 'hej15' }, 'InvalidDataError', 'voucherCode'],
  ['/punch-card-rules', { productPattern: {} }, 'InvalidDataError', 'productPattern'],
])('refuses a record of %s that no shop could live with: %o', async (path, body, errorCode, field?: string) => {
  const answer = await ask(path, { method: 'POST', body, headers: await signIn() });
  expect(answer).toMatchObject({ status: 400, body: { errorCode } });
  // The list of keys must match exactly, so a check that also complains of a field in good order
  // fails the test.
  if (field) expect(Object.keys(answer.body.data.validationResult)).toEqual([field]);
});

it('refuses a second rule that says the same', async () => {
  const post = { method: 'POST', body: stop, headers: await signIn() } as const;
  // `stop` says nothing of `isActive`, so the `true` in the answer is filled in by the server.
  expect((await ask('/pickup-date-time-rules', post)).body).toMatchObject({ ...stop, isActive: true });
  expect((await ask('/pickup-date-time-rules', post)).body.errorCode).toBe('PickupRulesDuplicateRule');
});

it('reads vouchers and gifts in another form than they are written', async () => {
  const headers = await signIn();
  // The voucher is written with `voucherName` and read with `name`. In the same way the punch card
  // below takes plain `giftIds` and answers with a list of objects in the same order.
  const { body: made } = await ask('/vouchers', { method: 'POST', body: voucher, headers });
  expect((await ask(`/vouchers/${made.voucherId}`, { headers })).body).toMatchObject({ name: 'Fodbold' });
  const gifts = { method: 'PUT', body: { giftIds: ['900', '201'] }, headers } as const;
  expect((await ask('/punch-card-rules/1', gifts)).body.gifts).toEqual([{ giftId: '900' }, { giftId: '201' }]);
});

it('keeps a punch card that is switched off from customers, not from staff', async () => {
  const headers = await signIn();
  await ask('/punch-card-rules/1', { method: 'PUT', body: { isActive: false }, headers });
  // Customers get an empty list and no error, so a page without punch cards needs no special case.
  expect((await ask('/punch-card-rules')).body).toEqual([]);
  expect((await ask('/punch-card-rules', { headers })).body).toMatchObject([{ id: 1, isActive: false }]);
});

it('counts the orders of a day also when one of their dishes was deleted since', async () => {
  const headers = await signIn('1002');
  // The limit is two orders a day, on every date, for what department 1 makes. Both orders below
  // must fit in, the second one exactly.
  const rule = { dateFilter: ['*-*-*'], capacityLimit: 2, capacityType: 'perDay', departmentFilter: [1] };
  const { body: limit } = await ask('/capacity-rules', { method: 'POST', body: rule, headers });
  const pickupDate = dayOf(new Date());
  const order = (productId: string) => ({
    ...{ shopId: 'shop-1002', pickupDate, pickupTime: '18:30', customerDetails: { email: 'anna@example.com' } },
    productSelections: [{ productSelectionId: 'a', productId, quantity: 1 }],
  });
  const send = async (productId: string) => (await ask('/orders', { method: 'POST', body: order(productId) })).status;
  expect(await send('301')).toBe(201);
  // The first order now points to a dish that is gone. The next order makes the server count the
  // day again, and a count that stumbled over the missing dish would not answer 201.
  await ask('/products/301', { method: 'DELETE', headers });
  expect(await send('201')).toBe(201);
  expect((await ask(`/orders?pickupDate=${pickupDate}`, { headers })).body.data).toHaveLength(2);
  await ask(`/capacity-rules/${limit.id}`, { method: 'DELETE', headers });
});

// The last column is the weekday, counted from Monday as 1 to Sunday as 7: 20 January 2027 is a
// Wednesday, so 3, and both days when the clock changes are Sundays.
it.each([
  ['an ordinary day', '2027-01-20', 3],
  ['the day when the clock goes forward', '2027-03-28', 7],
  ['the day when it goes back', '2027-10-31', 7],
  ['the last day of the year', '2027-12-31', 5],
  ['the day that most years lack', '2028-02-29', 2],
])('holds a limit on %s from midnight to midnight, and no longer', async (_which, day, weekday) => {
  const wednesday = Date.now();
  // The clock is shared by everything in the process. It is put back even when an expectation
  // fails, or later tests would run in 2027.
  onTestFinished(() => void vi.setSystemTime(wednesday));
  const send = async (pickupDate: string, pickupTime: string) => {
    // Each order is sent at ten in the morning of its own pickup day, so that all three pickup
    // times still lie ahead.
    vi.setSystemTime(momentOf(pickupDate, '10:00'));
    const body = {
      ...{ shopId: 'shop-1002', pickupDate, pickupTime, customerDetails: { email: 'anna@example.com' } },
      productSelections: [{ productSelectionId: 'a', productId: '201', quantity: 1 }],
    };
    return (await ask('/orders', { method: 'POST', body })).status;
  };
  const [before, after] = [addDays(day, -1), addDays(day, 1)];
  // The clock is moved before signing in, so the token is issued at the time at which the rule is
  // then stored.
  vi.setSystemTime(momentOf(before, '10:00'));
  const headers = await signIn('1002');
  const rule = { weekDayFilter: [weekday], capacityLimit: 2, capacityType: 'perDay' };
  const { body: limit } = await ask('/capacity-rules', { method: 'POST', body: rule, headers });

  const statuses = [];
  // Three orders for each of three days, sent in the order of time. The limit of 2 holds for the
  // weekday in the middle only, so of nine orders just the sixth, the third of `day`, is refused.
  for (const one of [before, day, after]) {
    for (const time of ['10:30', '16:00', '21:30']) statuses.push(await send(one, time));
  }
  expect(statuses).toEqual([201, 201, 201, 201, 201, 400, 201, 201, 201]);

  // The last and first minutes on both sides of the two midnights. They are sent in UTC, where a
  // moment near midnight can bear the date of the day beside it, yet they must count for the local
  // day. Four moments give three dates, as two of them lie in `day`.
  const moments = [momentOf(before, '23:59'), momentOf(day, '00:00'), momentOf(day, '23:59'), momentOf(after, '00:00')];
  const full = async (...dates: string[]) => {
    const query = dates.map((date) => `dates=${date}`).join('&');
    return (await ask(`/capacity-limit?${query}&perDate=true`)).body;
  };
  const dates = { [before]: false, [day]: true, [after]: false };
  expect(await full(...moments.map((moment) => moment.toISOString()))).toEqual([
    { shopId: 'shop-1002', isLimitReached: false, dates },
  ]);
  // For 2027-01-20 this asks for `2027-01-*`, the whole month. The month as a whole isn't full,
  // since its other days have room, while a question for `day` alone says that the limit is
  // reached.
  expect(await full(`${day.slice(0, 8)}*`)).toMatchObject([{ isLimitReached: false, dates: { [day]: true } }]);
  expect(await full(day)).toMatchObject([{ isLimitReached: true }]);
  // The clock is two days further than at the first sign-in, so a new token is fetched for the
  // deletion.
  await ask(`/capacity-rules/${limit.id}`, { method: 'DELETE', headers: await signIn('1002') });
});
