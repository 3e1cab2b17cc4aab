/*
 * Sends orders to a test server and checks which pickup dates and times it takes. payload makes a
 * complete order in which a test changes single fields, send boils the answer down to one word and
 * keeps the body beside it, and pay follows the payment in that body. Both tests change what the
 * server goes by, a rule or the clock, and put it back as their last step.
 */
import { expect, it, vi } from 'vitest';
import { dayOf } from '../days';
import { useServer } from '../testServer';

const { ask, signIn } = useServer();

const payload = (changes: object = {}) => ({
  tenantId: 100,
  shopId: 'shop-1001',
  pickupDate: dayOf(new Date()),
  pickupTime: '18:30',
  productSelections: [{ productSelectionId: 'a', productId: '201', quantity: 1 }],
  customerDetails: { name: 'Anna', email: 'anna@example.com', telephone: '12345678' },
  orderOptions: {},
  isPrepaid: true,
  prepaidUrlAccept: 'http://localhost/payment/accept',
  prepaidUrlCancel: 'http://localhost/payment/cancel',
  redeemedVouchers: null,
  ...changes,
});
const send = async (changes?: object, headers = {}) => {
  const { status, body } = await ask('/orders', { tenant: 100, method: 'POST', body: payload(changes), headers });
  // The body is kept beside the outcome because pay needs its payment.
  return { outcome: status === 201 ? 'taken' : body.errorCode, ...body };
};
const pay = ({ payment }: { payment: { redirectUrl: string } }) =>
  ask(new URL(payment.redirectUrl).pathname, { method: 'POST', body: { answer: 'pay' } });

it('refuses what the shop has stopped to offer meanwhile, but neither staff nor what was sent in time', async () => {
  // Must be sent before the rule is stored: its payment is tried further down, when the shop is
  // already closed to new orders.
  const early = await send();
  const headers = await signIn('1001', 100);
  const rule = { name: 'Lukket', dateFilter: '*-*-*', weekDayFilter: null, shopFilter: ['shop-1001'] };
  const closing = { ...rule, departmentFilter: null, productFilter: null, pickupRangeFrom: null, pickupRangeTo: null };
  const { body: stored } = await ask('/pickup-date-time-rules', {
    tenant: 100,
    method: 'POST',
    body: closing,
    headers,
  });

  expect((await send()).outcome).toBe('OrderPickupDateInvalidError');
  expect((await send({ shopId: 'shop-1002' })).outcome).toBe('taken');
  expect((await send({ isAdmin: true, isPrepaid: false }, headers)).outcome).toBe('taken');
  expect((await pay(early)).headers.location).toContain('/payment/accept');
  await ask(`/pickup-date-time-rules/${stored.id}`, { tenant: 100, method: 'DELETE', headers });
});

it('goes by the hours of the shop, and takes what is wanted at once until it closes', async () => {
  const noon = Date.now();
  expect((await send({ pickupTime: '22:30' })).outcome).toBe('OrderPickupTimeInvalidError');
  // At 21:52 a pickup a quarter of an hour ahead, 22:07, is taken while 22:30 is refused. At 22:02
  // the same lead gives 22:17, which is refused too.
  vi.setSystemTime(new Date(noon).setHours(21, 52));
  expect((await send({ pickupTime: '22:07:00' })).outcome).toBe('taken');
  expect((await send({ pickupTime: '22:30:00' })).outcome).toBe('OrderPickupTimeInvalidError');
  vi.setSystemTime(new Date(noon).setHours(22, 2));
  expect((await send({ pickupTime: '22:17:00' })).outcome).toBe('OrderPickupTimeInvalidError');
  vi.setSystemTime(noon);
});
