/*
 * Tests the rules that decide which buttons an order gets, how much its captures add up to, which
 * custom order is the newest, and which problem is marked. Each case lays a few fields over one
 * ordinary order, so a row shows just what its result depends on.
 */
import { expect, it } from 'vitest';
import type { ControlPanelOrder } from '@/domain/records/controlPanel';
import { actionsFor, capturedCents, getMostRecentCustomNorvaneOrder, problemOf } from './orderActions';

/**
 * Paid in advance and with a payment id, so a card refund lacks nothing but a capture. The cast
 * lets incomplete orders and null lists through.
 */
const order = (fields: object): ControlPanelOrder =>
  ({ tenantId: 2, status: 'confirmed', paymentStatus: 'prepaid', paymentId: 7, ...fields }) as ControlPanelOrder;
const capture = (captureAmountCents: number | string) => ({ captureAmountCents });
/**
 * The hour has to be a single digit, since the zero before it is fixed.
 */
const custom = (id: number, hour: number) => ({ id, type: 'customOrder', createdAt: `2027-01-01T0${hour}:00:00Z` });

/**
 * These have no condition, so they are expected for every order, even an unpaid one.
 */
const looks = ['viewAsShopManager', 'showPaymentCaps', 'showPaymentFails', 'shopNorvaneReg'];
const sales = ['createNorvaneReg', 'refundNorvaneReg'];
it.each([
  ['an order without lists', {}, sales],
  ['an order whose lists are null', { paymentCaptures: null, norvaneOrders: null }, sales],
  ['an unpaid order', { paymentId: null, paymentCaptures: [capture(100)] }, []],
  ['a capture of nothing', { paymentCaptures: [capture(0)] }, sales],
  ['a paid order', { paymentCaptures: [capture('500')] }, [...sales, 'refundPaymentBambora']],
  ['a registered sale', { norvaneOrders: [{ type: 'final' }] }, ['resendInvoice', ...sales]],
  [
    'a custom order',
    { tenantId: 4, norvaneOrders: [custom(1, 1)] },
    [...sales, 'duplicateNorvaneReg', 'revertNorvaneReg'],
  ],
  ['a custom order of another brand', { norvaneOrders: [custom(1, 1)] }, sales],
])('offers for %s what can be done about it', (_name, fields, expected) => {
  // The order counts too: `resendInvoice` comes before the sales actions, the other extras after
  // them.
  expect(actionsFor(order(fields))).toEqual([...looks, ...expected]);
});

it('refunds all captures, however their amounts are written', () => {
  expect(capturedCents(order({ paymentCaptures: [capture(1500), capture('500')] }))).toBe(2000);
});

it('takes the newest custom order, of two the first', () => {
  // 2 and 3 were made at the same hour, and the earlier in the list stays. 4 is later, but as a
  // refund it doesn't take part.
  const norvaneOrders = [custom(1, 1), custom(2, 3), custom(3, 3), { ...custom(4, 5), type: 'refund' }];
  expect(getMostRecentCustomNorvaneOrder(order({ norvaneOrders }))?.id).toBe(2);
});

it.each([
  ['a refused card', { failedAt: '2027' }, 'paymentFailed'],
  ['an order whose lists are null', { paymentCaptures: null, norvaneOrders: null }, undefined],
  ['a second card that was good', { failedAt: '2027', paymentCaptures: [capture(1)] }, undefined],
  ['a rejected order that is paid', { status: 'rejected', paymentCaptures: [capture(1)] }, 'notRefunded'],
  ['a lost registration', { norvaneOrders: [{ type: 'final', insertSuccessful: false }] }, 'notRegistered'],
  [
    'a registration that came through the second time',
    {
      norvaneOrders: [
        { type: 'final', insertSuccessful: false },
        { type: 'final', insertSuccessful: true },
      ],
    },
    undefined,
  ],
])('marks %s', (_name, fields, problem) => {
  // A registration is lost only if none of its type succeeded, which is why a second, successful
  // `final` clears the mark.
  expect(problemOf(order(fields))?.name).toBe(problem);
});
