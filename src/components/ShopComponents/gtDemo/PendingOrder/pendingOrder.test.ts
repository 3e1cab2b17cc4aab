/*
 * Follows a pending order on its page while a fake clock moves on, checking the remaining time and
 * the order number. `follow` fills the store and stops the clock at noon, `open` mounts the page,
 * and `wait` advances the time and lets answers arrive. Since `open` can be called again on the
 * same store, a second visit can be tested as well.
 */
import { flushPromises } from '@vue/test-utils';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { openStore, sentOrder } from '@/store/testStore';
import { showScreen } from '../../shared/pages/testScreen';
import PendingOrderWrapper from './PendingOrderWrapper-gtDemo.vue';

/**
 * Has to be hoisted itself, because the next hoisted call reads it before ordinary constants
 * exist.
 */
const pixel = vi.hoisted(() => vi.fn());
vi.hoisted(() => Object.assign(window, { TENANT_ID: 1, CHANNEL_ALIAS: 'browser', fbq: pixel }));

const poll = 'GET /api/foreignOrderNumber';
const text = { foodInMins: 'In about', foodAt: 'At about', readyFood: 'Ready', orderNumberEmpty: 'No number' };

beforeEach(() => {
  localStorage.clear();
  for (const level of ['log', 'error'] as const) vi.spyOn(console, level).mockImplementation(() => undefined);
});
// Without this the next test would open its store under the stopped clock.
afterEach(() => vi.useRealTimers());

/** The page at noon by the clock of the shop, which is in Greenland. */
async function follow({ pickupTime = '12:30', isAsap = false, answer = '' as unknown } = {}) {
  const texts = { shopComponents: { gtDemo: { pendingOrder: { pendingOrder: text } } } };
  const opened = await openStore({ 'GET /api/localization/en': texts, [poll]: answer });
  const { store } = opened;
  store.commit('SET_PENDING_ORDER', {
    ...sentOrder({ orderNumber: 'DE1234', price: 130 }),
    ...{ pickupDate: '2027-03-05', pickupTime, shopTimeZone: 'America/Nuuk', isAsap },
  });
  // Only the date and intervals are faked, and only after the store has opened; other timers keep
  // running. Noon at -02:00 is noon in the shop's time zone on that day.
  vi.useFakeTimers({ toFake: ['Date', 'setInterval', 'clearInterval'], now: new Date('2027-03-05T12:00:00-02:00') });
  const open = async () => (await showScreen(PendingOrderWrapper, store, { at: '/pending-order' })).page;
  const wait = async (ms: number) => {
    await vi.advanceTimersByTimeAsync(ms);
    await flushPromises();
  };
  return { ...opened, open, wait };
}

// Begun minutes count whole: 30 seconds give floor(0.5) + 1 = 1, and 58:59 gives 58 + 1 = 59. From
// 59 full minutes on the clock time is shown instead, and at zero the food is ready.
it.each([
  ['12:00:30', 'In about 1 min'],
  ['12:05', 'In about 6 min'],
  ['12:58:59', 'In about 59 min'],
  ['12:59', 'At about 12:59'],
  ['12:00', 'Ready'],
])('tells at noon of food for %s: %s', async (pickupTime, expected) => {
  const { open } = await follow({ pickupTime });
  expect((await open()).get('.order-time').text()).toBe(expected);
});

// First visit: the goal is 12:06, so 6 + 1 = 7 minutes are shown, and six minutes later none are
// left. Second visit at 12:06: the countdown is used up, the given 12:20 counts, and 14 + 1 = 15
// is shown.
it('counts six minutes for an order as soon as possible, and from the second visit on the time it was given', async () => {
  const { open, wait } = await follow({ pickupTime: '12:20:00', isAsap: true });
  const page = await open();
  expect(page.get('.order-time').text()).toBe('In about 7 min');
  await wait(6 * 60_000);
  expect(page.get('.order-time').text()).toBe('Ready');
  page.unmount();
  expect((await open()).get('.order-time').text()).toBe('In about 15 min');
});

it('takes an empty number for the last word of the till', async () => {
  const { open, sent, wait } = await follow();
  const page = await open();
  await wait(15_000);
  expect(page.text()).toContain('No number');
  // One request in fifteen seconds shows that an empty answer ends the asking, unlike an answer
  // that is still outstanding.
  expect(sent.filter(({ line }) => line === poll)).toHaveLength(1);
});

it('keeps the number when an earlier question is answered late, with none', async () => {
  let answerLate!: (number: string) => void;
  // The first question stays open until `answerLate` is called; the second gets "227" at once. The
  // executor runs immediately, so `answerLate` is set before it is used.
  const answers = [new Promise<string>((answer) => (answerLate = answer)), '227'];
  const { open, wait } = await follow({ answer: () => answers.shift() });
  const page = await open();
  await wait(10_000);
  answerLate('');
  // Moves no time, but lets the late answer be handled before the plate is read.
  await wait(0);
  expect(page.get('.order-plate').text()).toContain('227');
});
