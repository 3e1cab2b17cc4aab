/*
 * Checks the pending order page of tenant 6: the countdown to pickup, the question whether the
 * sale was registered, and the receipt. `showAt` fills the store, sets the clock to a Danish time
 * and only then opens the page, so the page's intervals run on the faked clock. Pickup is at 12:30
 * throughout, and the time given decides which stage of the wait a test sees.
 */
import { flushPromises } from '@vue/test-utils';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { refused } from '@/services/fakeServer';
import { openStore, startupData } from '@/store/testStore';
import { showScreen } from '../../shared/pages/testScreen';
import PendingOrderWrapper from './PendingOrderWrapper-gt2.vue';
// It loads on demand; loaded ahead, a busy machine keeps no test waiting.
import './NorvaneNotificationDialog-gt2.vue';

vi.hoisted(() => Object.assign(window, { TENANT_ID: 6, CHANNEL_ALIAS: 'browser', LOADED_ENVIRONMENT: 'p-env' }));

beforeEach(() => {
  localStorage.clear();
  for (const level of ['log', 'error'] as const) vi.spyOn(console, level).mockImplementation(() => undefined);
});
afterEach(() => vi.useRealTimers());

/**
 * The address expected for order AB1234: P01 stands between the letters and the digits.
 */
const alarm = 'GET /api/appmonitoring-alarms/ABP011234';

/** The page at a Danish time of day, for an order that is ready at 12:30. */
async function showAt(time: string, answer: unknown = {}, order: object = {}) {
  // The warning dialog depends on this toggle, so it is on for each test here.
  const { store, sent } = await openStore(
    { [alarm]: answer },
    startupData({ featureToggles: { enableFailedOrderDialog: true } }),
  );
  const pickup = { pickupDate: '2027-03-05', pickupTime: '12:30', shopTimeZone: 'Europe/Copenhagen' };
  store.commit('SET_PENDING_ORDER', { orderNumber: 'AB1234', ...pickup, receiptLines: [], ...order });
  // `setTimeout` stays real here. Only the date and the intervals follow `wait`.
  vi.useFakeTimers({ toFake: ['Date', 'setInterval', 'clearInterval'], now: Date.parse(`2027-03-05T${time}+01:00`) });
  const screen = await showScreen(PendingOrderWrapper, store);
  const wait = async (ms: number) => {
    await vi.advanceTimersByTimeAsync(ms);
    await flushPromises();
  };
  return { store, sent, wait, ...screen };
}

// The edge is at 59 minutes: at 11:31:00 the page still gives the time of day, one second later it
// counts. Minutes are rounded down, so 58 min 59 s reads 58 and the last half minute reads 0.
it.each([
  ['11:00:00', 'Din mad er klar ca. 12:30'],
  ['11:31:00', 'Din mad er klar ca. 12:30'],
  ['11:31:01', 'Din mad er klar om 58 min'],
  ['12:29:30', 'Din mad er klar om 0 min'],
  ['12:30:00', 'Din mad er klar'],
  ['23:00:00', 'Din mad er klar'],
])('says at %s: %s', async (time, text) => {
  const { page } = await showAt(time);
  expect(page.get('.order-time').text()).toBe(text);
});

it('counts down by itself', async () => {
  const { page, wait } = await showAt('12:00:00');
  await wait(60_000);
  // The customer sees the digits of AB1234 without the letters.
  expect([page.get('.order-time b').text(), page.get('.order-number b').text()]).toEqual(['29 min', '1234']);
});

it('asks once, ten minutes before, whether the restaurant has the order', async () => {
  const { sent, wait } = await showAt('12:18:00');
  // At 12:19 there are eleven minutes left and nothing has been sent. The next minute reaches
  // 12:20, when the one request goes out.
  await wait(60_000);
  expect(sent).toEqual([]);
  await wait(60_000);
  expect(sent.map(({ line }) => line)).toEqual([alarm]);
});

/**
 * Builds the server's answer. A fatal value of -1 goes with a sale that is not overdue, 0 with one
 * that is.
 */
const sale = (status: object, fatal?: number) => ({
  event: { status: { norvaneSalesRegistrationSent: status }, fatal: { norvaneSalesRegistrationSent: fatal } },
});
// An `error` key warns even if its value is null, so its presence counts. No answer or an empty
// one warns too: the customer is left in peace only when the sale is known to be registered.
it.each([
  ['the sale is registered', false, sale({}, -1)],
  ['the registration failed', true, sale({ error: null }, -1)],
  ['the registration is overdue', true, sale({}, 0)],
  ['nothing is known', true, {}],
  ['nobody answers', true, () => refused(404)],
])('when %s, warns the customer: %s', async (_what, isWarned, answer) => {
  // Five minutes before pickup the time for asking has already come, so the question goes out soon
  // after opening.
  const { wait } = await showAt('12:25:00', answer);
  await wait(2000);
  // Searches the whole body, as the dialog may be placed outside the page's own element.
  const warning = () => document.body.textContent.includes('Vis din app kvittering');
  await vi.waitFor(() => expect(warning()).toBe(isWarned));
});

it('shows the receipt as it was paid, and begins folded next time', async () => {
  const receiptLines = [
    { type: 'product', name: 'Svenden', quantity: 2, totalPrice: 178, giftLabel: '' },
    { type: 'discount', discountValue: 20 },
  ];
  const { page, press, store } = await showAt('12:00:00', {}, { receiptLines, discount: '2931004711008' });
  await press('Se kvittering');
  const lines = page.findAll('.receipt .sums > div').map((line) => line.text());
  // 178 is the price of both units together, and 178 - 20 = 158 is what was paid.
  expect(lines).toEqual([
    '5. marts 202712:30',
    'Ordre AB1234',
    'Kampagne kode 2931004711008',
    '2 X Svenden 178,-',
    'Rabat-20,-',
    'At betale158,00',
  ]);
  expect(page.get('#receipt-order-element').isVisible()).toBe(true);
  page.unmount();
  // A new page on the same store: that the receipt was unfolded must not outlive the page that did
  // it.
  const again = await showScreen(PendingOrderWrapper, store);
  expect(again.page.get('#receipt-order-element').isVisible()).toBe(false);
});
