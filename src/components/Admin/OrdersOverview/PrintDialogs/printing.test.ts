/*
 * Opens the print pages against prepared answers and counts the calls of `window.print`.
 * `openSlowPage` leaves one of two requests open; a test then answers it, refuses it or leaves the
 * page, and `pass` moves the clock between these steps. The last test looks at which orders of a
 * day are printed and in what order.
 */
import { enableAutoUnmount, flushPromises } from '@vue/test-utils';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { refused } from '@/services/fakeServer';
import { openBackOffice } from '../../testBackOffice';
import OrderPreparationDayPrint from './OrderPreparationDayPrint.vue';
import OrderPrintAllSingleOrderWrapper from './OrderPrintAllSingleOrderWrapper.vue';
import OrderReceiptPrint from './OrderReceiptPrint.vue';

// Hoisted above the imports, so the tenant is set before any imported module runs.
vi.hoisted(() => Object.assign(window, { TENANT_ID: 3 }));

const print = vi.fn();
enableAutoUnmount(afterEach);
beforeEach(() => {
  // `mockClear` returns the mock itself, so this line both resets the count and installs it.
  window.print = print.mockClear();
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
});

const order = (extId: string, fields: object = {}) => ({
  extId,
  status: 'confirmed',
  pickupDate: '2027-03-09',
  pickupTime: '12:00',
  createdAt: '2027-03-08T12:00:00Z',
  customerDetails: {},
  productSelections: [{ productId: 'burger', quantity: 1 }],
  ...fields,
});

/**
 * Pending promises go first, so that timers started by an answer exist before the clock moves.
 */
async function pass(milliseconds: number) {
  await flushPromises();
  await vi.advanceTimersByTimeAsync(milliseconds);
}

/** A page of both papers, whose second one the server holds back when it is asked for the first time. */
async function openSlowPage() {
  // Replaced on the next line already: a promise runs its executor at once, so `answer` is its
  // `resolve` before the page opens.
  let answer: (value: unknown) => void = () => undefined;
  // Holds one promise. The first request without ingredients takes it; later ones find the list
  // empty and get the order straight away, which lets a retry succeed.
  const late = [new Promise((resolve) => (answer = resolve))];
  const answers = {
    'GET /api/orders/a': ({ headers }: { headers: Record<string, string> }) =>
      headers['includeIngredients'] === 'true' ? order('a') : (late.shift() ?? order('a')),
  };
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const opened = await openBackOffice(OrderPrintAllSingleOrderWrapper, { props: { orderId: 'a' }, answers });
  return { ...opened, answer };
}
afterEach(() => void vi.useRealTimers());

// The five seconds pass before the answer, so after it no more time is needed.
it('prints once, when all papers are drawn', async () => {
  const { page, answer } = await openSlowPage();
  await pass(5000);
  expect(print).not.toHaveBeenCalled();
  answer(order('a'));
  await pass(0);
  expect(page.findAll('.sheet')).toHaveLength(2);
  expect(print).toHaveBeenCalledOnce();
});

it('does not print half of the papers, and fetches the missing half when asked to', async () => {
  const { page, answer } = await openSlowPage();
  answer(refused(500));
  await pass(5000);
  expect(print).not.toHaveBeenCalled();
  await page.get('.load-failure button').trigger('click');
  await pass(0);
  expect(page.findAll('.sheet')).toHaveLength(2);
  expect(print).toHaveBeenCalledOnce();
});

// Here only 100 ms have passed when the page goes, so the print is still due and has to be dropped
// with the page.
it('does not print over the page to which somebody went on', async () => {
  const { page, answer } = await openSlowPage();
  answer(order('a'));
  await pass(100);
  page.unmount();
  await pass(5000);
  expect(print).not.toHaveBeenCalled();
});

it('goes back one step for Esc, also where two papers are together', async () => {
  const { page, router } = await openSlowPage();
  const back = vi.spyOn(router, 'back');
  document.dispatchEvent(new KeyboardEvent('keyup', { key: 'Escape' }));
  expect(back).toHaveBeenCalledOnce();
  expect(page.findAll('.print-close')).toHaveLength(1);
});

it.each([OrderReceiptPrint, OrderPreparationDayPrint])(
  'prints what is to be handed over, in order',
  async (component) => {
    // Not in order of pickup, with the same time written in two ways and one order that must not
    // appear.
    const data = [
      order('late', { pickupTime: '17:00' }),
      order('confirmed'),
      order('pending', { status: 'pending', pickupTime: '12:00:00' }),
      order('rejected', { status: 'rejected' }),
    ].map((one) => ({ ...one, orderNumber: `#${one.extId}` }));
    const { page } = await openBackOffice(component, {
      props: { pickupDate: '2027-03-09', departmentFilter: -1 },
      answers: { 'GET /api/orders': { data } },
    });
    await vi.waitFor(() => expect(page.text()).toContain('#late'));
    // A set keeps the order of first appearance, so a number that is printed repeatedly counts
    // once.
    const numbers = new Set(page.text().match(/#(late|confirmed|pending|rejected)/g));
    expect([...numbers]).toEqual(['#pending', '#confirmed', '#late']);
  },
);
