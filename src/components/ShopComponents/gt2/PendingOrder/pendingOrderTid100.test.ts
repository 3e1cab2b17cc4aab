/*
 * Shows the pending order page of tenant 100 against a faked server and clock, and checks what the
 * customer sees and what goes out to others. Each test calls `follow`, which fills a store with a
 * paid order and then stops the clock at noon. The page is not open until the test calls `open`,
 * so a test can still change the store first. After that `wait` moves the clock, and `polls` tells
 * how often the page has asked for the number of the till. Opening twice with one store plays a
 * customer who comes back.
 */
import { flushPromises } from '@vue/test-utils';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { fakePhone } from '@/platform/phone/fakePhone';
import { refused } from '@/services/fakeServer';
import { openStore, sentOrder } from '@/store/testStore';
import { showScreen } from '../../shared/pages/testScreen';
import PendingOrderWrapper from './PendingOrderWrapper-gt2.vue';

/**
 * Hoisted as well, because the next hoisted call spreads these mocks into `window`, and that runs
 * before the imports. The tests keep hold of the same two functions to read their calls.
 */
const hosting = vi.hoisted(() => ({ fbq: vi.fn(), removeDevazuzezuOtp: vi.fn() }));
vi.hoisted(() => Object.assign(window, { TENANT_ID: 100, CHANNEL_ALIAS: 'mobileBrowser', ...hosting }));

const pendingOrderReceipt = { offer: 'Tilbud', '2_for_99': '{quantity} for {price}' };
const texts = {
  common: { deliveryMethods: { TAKE_OUT: 'Tag med' } },
  shopComponents: { gt2: { pendingOrder: { pendingOrderReceipt } } },
};
/**
 * In milliseconds: 60 × 60 × 1000.
 */
const hour = 3_600_000;
const poll = 'GET /api/foreignOrderNumber';

// The mocks in `hosting` are shared by the whole file, so their calls must be cleared, or a
// purchase from one test would count in the next.
beforeEach(() => {
  localStorage.clear();
  vi.clearAllMocks();
  for (const level of ['log', 'error'] as const) vi.spyOn(console, level).mockImplementation(() => undefined);
});
// `follow` opens its store before it fakes the clock, so the next test has to start with real
// timers again.
afterEach(() => vi.useRealTimers());

/** The page at noon, half an hour before the food is ready. */
async function follow(answer: unknown = '', order: object = {}, answers: object = {}) {
  // `answers` is spread last, so a test can add routes or replace the ones given here.
  const opened = await openStore({ 'GET /api/localization/da': texts, [poll]: answer, ...answers });
  const { store } = opened;
  const pickup = { pickupDate: '2027-03-05', pickupTime: '12:30', shopTimeZone: 'Europe/Copenhagen' };
  const paid = sentOrder({ orderNumber: 'VO1234', price: 130, productIds: ['burger'], deliveryChoice: 2 });
  store.commit('CHECKOUT_ORDER_SENT', { order: paid });
  // Later spreads win: `order` can override the pickup time as well as the fields of the paid
  // order.
  store.commit('SET_PENDING_ORDER', { ...paid, ...pickup, ...order });
  const toFake = ['Date', 'setInterval', 'clearInterval', 'setTimeout', 'clearTimeout'] as const;
  // Copenhagen is at +01:00 in early March, so this is 12:00 at the shop and pickup at 12:30 is 30
  // minutes off. Timers are faked only now, after the store has opened in real time, and before
  // the page starts any of its own.
  vi.useFakeTimers({ toFake: [...toFake], now: Date.parse('2027-03-05T12:00:00+01:00') });
  const open = () => showScreen(PendingOrderWrapper, store, { at: '/pending-order' });
  const wait = async (ms: number) => {
    // Timers first, then promises: an answer to a request that a timer has sent still has to reach
    // the page.
    await vi.advanceTimersByTimeAsync(ms);
    await flushPromises();
  };
  // Counted anew at each call, from the growing list of what was sent.
  const polls = () => opened.sent.filter(({ line }) => line === poll).map(({ query }) => query);
  return { store, polls, open, wait };
}

it('asks for the number of the till until there is one', async () => {
  // One answer per request, in order: a refusal, an empty text, an empty response and at last a
  // number. The first three must all count as no number yet.
  const answers = [() => refused(500), () => '', () => new Response(), () => '4711'];
  const { open, polls, wait } = await follow(() => answers.shift()!());
  const { page } = await open();
  await wait(19_999);
  expect(page.find('.spinner').exists()).toBe(true);
  expect(polls()).toEqual(Array(3).fill({ orderNumber: 'VO1234', tenantId: '100' }));
  // The first 20 seconds brought three requests, these bring one: with 4711 in hand the page stops
  // asking.
  await wait(20_000);
  expect(page.get('.order-number b').text()).toBe('4711');
  expect(page.text()).toContain('Du har valgt: Afhent i restaurant');
  expect(polls()).toHaveLength(4);
});

it('keeps an answer that comes late from the next order', async () => {
  let answer: (number: string) => void = () => undefined;
  // Each request hangs until the test calls `answer`, which holds the `resolve` of the latest one.
  const { open, store, wait } = await follow(() => new Promise((resolve) => (answer = resolve)));
  await open();
  await wait(5000);
  // The order changes while the request for VO1234 is still under way, so 4711 must not end up on
  // VO1235.
  store.commit('SET_PENDING_ORDER', { orderNumber: 'VO1235', receiptLines: [] });
  answer('4711');
  await flushPromises();
  expect(store.getters.foreignOrderNumber).toBeNull();
});

it('promises no time for an order as soon as possible, until the customer comes back', async () => {
  const { open } = await follow('', { isAsap: true });
  const first = await open();
  expect(first.page.get('.order-time').text()).toBe('Din mad udleveres hurtigst muligt');
  // The second page is a new one on the same store, and the clock has not moved: only the return
  // turns the vague promise into 30 minutes.
  first.page.unmount();
  expect((await open()).page.get('.order-time').text()).toBe('Din mad er klar om ca. 30 min');
});

// The limit lies between the two ages, 23 and 25 hours.
it.each([
  ['stays for a day', 23, '/pending-order'],
  ['then closes by itself', 25, '/'],
])('%s', async (_what, hours, expected) => {
  const { open, store, wait } = await follow();
  store.commit('SET_LAST_ORDER_CREATED_TIME', new Date(Date.now() - hours * hour).toISOString());
  const { address } = await open();
  await wait(1000);
  // The second value ties the two together: the order is still pending exactly when the address is
  // not the front page.
  expect([address(), store.getters.hasPendingOrder]).toEqual([expected, expected !== '/']);
});

it('closes by itself while it is open, and then asks no more', async () => {
  const { open, polls, store, wait } = await follow(() => refused(500));
  // The order turns 24 hours old 30 seconds from now. After 25 seconds it is still there, after 85
  // it is gone.
  store.commit('SET_LAST_ORDER_CREATED_TIME', new Date(Date.now() - 24 * hour + 30_000).toISOString());
  await open();
  await wait(25_000);
  expect(store.getters.hasPendingOrder).toBe(true);
  await wait(60_000);
  expect(store.getters.hasPendingOrder).toBe(false);
  // As the server refuses each request, no number could have ended the asking. Only the closing
  // can.
  const asked = polls().length;
  await wait(60_000);
  expect(polls()).toHaveLength(asked);
});

it('reports a purchase once', async () => {
  const { open } = await follow();
  (await open()).page.unmount();
  await open();
  // Comparing the whole list of calls also proves that the second opening added none.
  expect(hosting.fbq.mock.calls).toEqual([
    ['track', 'Purchase', { currency: 'DKK', value: 130, content_ids: ['burger'], content_type: 'product' }],
  ]);
});

it("uses up a partner's benefit code, though nobody reads the receipt", async () => {
  const { open } = await follow();
  await open();
  expect(hosting.removeDevazuzezuOtp).toHaveBeenCalled();
});

// The price includes VAT of 25%: 104 + 26 = 130, so 26,00 is a fifth of the total. For Greenland
// the line is left out, not shown as zero.
it.each([
  ['Denmark', 'DK', ['At betale130,00', 'Moms udgør26,00', 'Dankort130,-']],
  ['Greenland, which has no VAT', 'GL', ['At betale130,00', 'Dankort130,-']],
])('writes a receipt for %s', async (_where, shopCountryCode, expected) => {
  const line = { generation: 5, type: 'Product', name: 'Burger', totalPriceAccum: 130, totalPriceBefore: 150 };
  const { open } = await follow('', { shopCountryCode, receiptLines: [{ ...line, showPriceBefore: true }] });
  const { page } = await open();
  // `text()` joins the name, the price before and the price now without spaces.
  expect(page.get('.receipt-lines').text()).toBe('Burger150,00130,00');
  expect(page.findAll('.receipt .sums > div').map((one) => one.text())).toEqual([...expected, '12345678******1234']);
  expect(page.get('.receipt-head').text()).toContain('5. marts 2027 - 12:30');
  expect(page.get('.receipt-head').text()).toContain('Tag med');
});

it.each([
  ['paid', undefined, 'Ordren er betalt', 'At betale'],
  ['paid back in part', 'partlyRefunded', 'Betalt, en del er refunderet', 'I alt'],
  ['paid back', 'refunded', 'Ordren er refunderet', 'I alt'],
])('says on the receipt that the order is %s', async (_what, aggregatePaymentStatus, expected, total) => {
  // The status comes from the server's copy of the order. Without one, the order counts as paid.
  const { open, store, wait } = await follow('', {}, { 'GET /api/orders/1': { aggregatePaymentStatus } });
  const { page } = await open();
  store.commit('TOGGLE_SHOW_PENDING_RECEIPT');
  await wait(100);
  expect(page.get('.receipt-paid').text()).toBe(expected);
  expect(page.get('.sum-total dt').text()).toBe(total);
});

it('names a deal after what it joins and costs', async () => {
  const dish = [
    { type: 'Product', text: 'Burger', indent: 1 },
    { type: 'Product', text: 'Ost', indent: 2 },
  ];
  const deal = { generation: 5, type: 'CombinatorLine', totalPrice: 120, totalPriceAccum: 125 };
  // Six entries, but three dishes: only the burgers have indent 1, the cheese belongs to them. So
  // the name says 3, and it takes its price from `totalPrice`, 120, not from the 125 of
  // `totalPriceAccum`.
  const { open } = await follow('', { receiptLines: [{ ...deal, description: [...dish, ...dish, ...dish] }] });
  expect((await open()).page.get('.receipt-lines h3').text()).toBe('Tilbud\n3 for 120,-');
});

// The order has its coordinates as longitude, latitude. Both map addresses want latitude first, so
// the two must be swapped.
it.each([
  ['ios', 'maps://?q=55.67, 12.55'],
  ['android', 'geo:0,0?q=55.67, 12.55'],
])('shows the way in the maps of %s', async (platformId, expected) => {
  const { openExternal } = fakePhone({ platformId });
  const { open } = await follow('', {
    shopAddress: 'Istedgade 102, st., 1650 København V',
    shopCoordinates: [12.55, 55.67],
  });
  const { press } = await open();
  // The page drops the comma before the postcode but keeps the one after the house number.
  await press('Istedgade 102, st. 1650 København V');
  expect(openExternal).toHaveBeenCalledWith(expected);
});
