/*
 * Tests the pickup step of tenant 6 from choosing how to get the food to the order request and the
 * move to the payment page. open prepares the store, mounts the step and returns helpers that read
 * the choices and the orders sent. The clock is set by hand, because the times on offer depend on
 * it. Many tests press the button and then check that no order, or exactly one, went out.
 */
import { config } from '@vue/test-utils';
import { beforeEach, expect, it, vi } from 'vitest';
import type { Shop } from '@/domain/records/shop';
import { refused } from '@/services/fakeServer';
import type { Store } from '@/store/core';
import { choose, openStore, shopRecord, startupData } from '@/store/testStore';
import { settled, showScreen } from '../../../shared/pages/testScreen';
import PickupStep from './ShoppingCartStepPickupData-gt2.vue';

vi.hoisted(() => Object.assign(window, { TENANT_ID: 6, CHANNEL_ALIAS: 'browser' }));
/**
 * vi.mock is moved to the top of the module, so its factory can use this mock only if it is
 * hoisted as well.
 */
const leavePage = vi.hoisted(() => vi.fn<(address: string) => Promise<void>>(async () => undefined));
vi.mock('../../../shared/pages/leavePage', () => ({ leavePage }));

const failures = vi.fn();
// Vue hands errors from components to this handler, so a refused order can be counted here instead
// of breaking the test.
config.global.config = { errorHandler: failures };
beforeEach(() => {
  localStorage.clear();
  // Forgets the calls of earlier tests, which the exact counts for leavePage and failures rely on.
  vi.clearAllMocks();
  vi.unstubAllEnvs();
  vi.spyOn(console, 'log').mockImplementation(() => undefined);
  vi.spyOn(window, 'scrollTo').mockImplementation(() => undefined);
  // A Friday, 12:03 in Denmark; the first time on offer is then 12:20. Without fake timers this
  // changes just the date, and real timers keep running.
  vi.setSystemTime(new Date('2027-01-08T12:03:00+01:00'));
});

const deliveryMethods = [
  { value: 0, ref: 'eatIn', title: 'Spis her' },
  { value: 2, ref: 'takeAway', title: 'Tag med' },
];
const texts = {
  shopComponents: { gt2: { shoppingCart_steps: { shoppingCartStepPickupData: { next: 'Til betaling' } } } },
  common: {
    ordering: { missing: '{names} kan ikke bestilles her i dag. Ret kurven, eller vælg en anden restaurant.' },
  },
};
const paid = { extId: '1', orderNumber: 'A1', payment: { redirectUrl: 'https://pay.example/1' } };

interface Before {
  shop?: Partial<Shop>;
  /** What the basket holds already. */
  prepare?: (store: Store) => void;
}

/**
 * The answers of a test are spread last, so they replace the defaults for the same request. A
 * function as answer is asked at the time of the request, which lets a test change its reply
 * midway.
 */
async function open(answers: object = {}, { shop = {}, prepare }: Before = {}) {
  const data = startupData();
  Object.assign(data.serverData.tenantSettings, { deliveryMethods });
  const opened = await openStore({ 'GET /api/localization/da': texts, 'POST /api/orders': paid, ...answers }, data);
  const { commit } = opened.store;
  commit('ADD_TO_CART', { productSelection: choose('burger') });
  // Runs before the shop is set, so the step meets a state that was stored under no shop or an
  // earlier one.
  prepare?.(opened.store);
  commit('SET_GLOBAL_SELECTED_SHOP', shopRecord('Odense', shop));
  const screen = await showScreen(PickupStep, opened.store, { at: '/checkout' });
  const orders = () => opened.sent.filter(({ line }) => line.includes('/orders'));
  const choices = () => screen.page.findAll('.toggle').map((toggle) => toggle.text());
  const next = () => screen.page.find('.sticky-price-footer button');
  const accept = () => screen.page.get('input[type=checkbox]').setValue(true);
  return { ...opened, ...screen, orders, choices, next, accept };
}
/**
 * Sent from the body and bubbling, as when no control has the focus; listeners on document or
 * window hear it too.
 */
const enter = (type: string) => document.body.dispatchEvent(new KeyboardEvent(type, { key: 'Enter', bubbles: true }));

it('makes one order when the button and Enter are pressed together', async () => {
  const { press, orders, next, accept } = await open();
  await press('Tag med');
  await accept();
  // One whole press of Enter and two clicks follow each other without a wait, so all of them fall
  // before the answer to the first order.
  enter('keydown');
  enter('keyup');
  const button = next().element as HTMLElement;
  button.click();
  button.click();
  await settled();
  expect(orders().map(({ body }) => body)).toEqual([
    expect.objectContaining({
      pickupDate: '2027-01-08',
      pickupTime: '12:20',
      shopId: 'Odense',
      orderOptions: { mustBeHeated: false, deliveryChoice: 2 },
    }),
  ]);
  expect(leavePage).toHaveBeenCalledExactlyOnceWith('https://pay.example/1');
});

it('sends nothing when Enter works on something else, or comes from the screen before', async () => {
  const { page, press, orders, accept } = await open();
  await press('Tag med');
  await accept();
  // A keyup without its keydown: the key went down on the screen before and is let go on this one.
  enter('keyup');
  const link = page.get('.terms .text-button').element;
  // Here both halves of the key press happen on the link, so Enter belongs to the link and must
  // not order.
  for (const type of ['keydown', 'keyup']) link.dispatchEvent(new KeyboardEvent(type, { key: 'Enter', bubbles: true }));
  // Once this has been opened, even a complete Enter on the body must send nothing.
  await press('Læs Brixo');
  enter('keydown');
  enter('keyup');
  await settled();
  expect(orders()).toEqual([]);
});

it('says so when the order could not be sent, and lets the customer try again', async () => {
  const { page, press, orders, accept, store } = await open({ 'POST /api/orders': () => refused(500) });
  await press('Tag med');
  await accept();
  await press('Til betaling');
  expect(page.get('[role=alert]').text()).toBe('Din ordre blev ikke sendt. Prøv igen.');
  // The error reached the handler once, and the burger is still in the basket, so a second attempt
  // has something to order.
  expect([failures.mock.calls.length, store.getters.selections.length]).toEqual([1, 1]);
  await press('Til betaling');
  expect(orders()).toHaveLength(2);
});

it('offers what the shop offers, forgets a choice that it does not, and leads back to it', async () => {
  const { choices, accept, next, orders } = await open(
    {},
    {
      shop: { deliveryMethods: ['TAKE_OUT'] },
      // The stored value 0 is "Spis her", which a shop with just TAKE_OUT does not offer.
      prepare: ({ commit }) => commit('SET_TENANT_SPECIFIC_DATA', { key: 'deliveryChoice', value: 0 }),
    },
  );
  await accept();
  await next().trigger('click');
  // The old choice is gone, so pressing next sends no order and moves the focus to the one toggle
  // that is left.
  expect([choices(), orders(), document.activeElement?.textContent]).toEqual([['Tag med'], [], 'Tag med']);
});

it('offers all ways to get the food where the shop names none that the brand has', async () => {
  // PARKING_LOT matches neither of the two deliveryMethods set up above. An empty list would leave
  // the customer stuck, so both are shown.
  expect((await open({}, { shop: { deliveryMethods: ['PARKING_LOT'] } })).choices()).toEqual(['Spis her', 'Tag med']);
});

it('loads the times again after a failure', async () => {
  // Read anew at each request: the first load fails, and after the switch to false the retry gets
  // an empty list of rules and shows 12:20 again.
  let isDown = true;
  const { page, press } = await open({
    'GET /api/pickup-date-time-rules': () => (isDown ? refused(500) : { data: [] }),
  });
  expect(page.text()).toContain('Vi kan ikke hente tidspunkterne lige nu.');
  isDown = false;
  await press('Prøv igen');
  expect(page.get('select').element.value).toBe('12:20');
});

// The time chosen at first is 12:20 on 8 January. At 12:40 it has gone by and 12:55 takes its
// place; at 08:00 the next day the date moves as well, to 10:15 on 9 January.
it.each([
  ['12:40', '2027-01-08T12:40:00+01:00', '2027-01-08', '12:55'],
  ['breakfast, the next day', '2027-01-09T08:00:00+01:00', '2027-01-09', '10:15'],
])('asks for another time when the chosen one has gone by at %s', async (_at, now, pickupDate, pickupTime) => {
  const { page, press, orders, next, accept } = await open();
  await press('Tag med');
  await accept();
  vi.setSystemTime(new Date(now));
  await press('Til betaling');
  // Of a double tap: nobody has read the other time yet.
  await next().trigger('click', { detail: 2 });
  await settled();
  // Neither the first press nor the second tap has ordered: the new time is filled in, but the
  // customer has to confirm it.
  expect([page.get('select').element.value, page.get('[role=alert]').text(), orders()]).toEqual([
    pickupTime,
    'Tiden er ikke ledig længere. Tjek tidspunktet, og prøv igen.',
    [],
  ]);
  // A separate press after the message counts as consent and orders with the new date and time.
  await press('Til betaling');
  expect(orders().map(({ body }) => body)).toEqual([expect.objectContaining({ pickupDate, pickupTime })]);
});

it('names the dish that is not made today, where the shop takes other orders', async () => {
  // The clock stands on a Friday, day 5, so the rule applies today. It names just the burger,
  // whose name then fills {names} in the notice.
  const rule = { id: 1, weekDayFilter: '5', productFilter: ['burger'], isActive: true };
  const { page } = await open({ 'GET /api/pickup-date-time-rules': { data: [rule] } });
  expect(page.get('.notice').text()).toMatch(/^burger kan ikke bestilles her i dag\./i);
});

it.each(['Europe/Copenhagen', 'America/New_York', 'Pacific/Auckland'])(
  'takes out the gifts that have expired instead of ordering them, and no others, on a phone with the time of %s',
  async (zone) => {
    // The expiry is an absolute time in milliseconds, so the result has to be the same in all
    // three zones. The beforeEach takes the zone back before the next test.
    vi.stubEnv('TZ', zone);
    const { store, press, orders, accept } = await open();
    // One gift ran out a minute ago and one has a minute left. The minutes serve as ids, so "-1"
    // has to go and "1" has to stay.
    for (const minutes of [-1, 1]) {
      const expiration = { expirationTime: Date.now() + minutes * 60_000, expirationReason: 'punchCardGift' };
      const gift = choose('cola', 1, { productSelectionId: `${minutes}`, forceNewInCart: true, expiration });
      store.commit('ADD_TO_CART', { productSelection: gift });
    }
    await press('Tag med');
    await accept();
    await press('Til betaling');
    expect(document.body.textContent).toContain('Et produkt er blevet fjernet');
    // Searched from the document, because the dialog need not lie inside the mounted page.
    document.querySelector<HTMLElement>('.expired-gift-modal button, .modal-mask button')!.click();
    await settled();
    const left = store.getters.selections.map(({ productSelectionId }) => productSelectionId);
    // Pressing the button of the dialog does not send the order after all; the burger and the gift
    // that is still valid remain.
    expect([orders(), left]).toEqual([[], ['burger × 1', '1']]);
  },
);
