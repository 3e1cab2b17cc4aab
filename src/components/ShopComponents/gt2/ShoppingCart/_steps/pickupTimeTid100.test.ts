/*
 * Tests the pickup time step of tenant 100: which times it offers, where an order leads, and how
 * it follows changes to the shop, the rules and the kitchen's capacity. open fixes the clock, sets
 * up shop, basket and delivery choice, and mounts the step. order then picks a time if one is
 * given, accepts the terms and presses the button. Several tests mount the step twice on one
 * store, or change the fake answers in between, to see what is kept.
 */
import { config } from '@vue/test-utils';
import { beforeEach, expect, it, vi } from 'vitest';
import type { Shop } from '@/domain/records/shop';
import { refused } from '@/services/fakeServer';
import { choose, openStore, shopRecord, startupData } from '@/store/testStore';
import { settled, showScreen } from '../../../shared/pages/testScreen';
import PickupStep from './ShoppingCartStepPickupTime-gt2.vue';

vi.hoisted(() => Object.assign(window, { TENANT_ID: 100, CHANNEL_ALIAS: 'mobileBrowser' }));
vi.mock('../../../shared/pages/leavePage', () => ({ leavePage: async () => undefined }));

// Takes the errors Vue passes on, such as that of a refused order, so they do not end the test.
config.global.config = { errorHandler: vi.fn() };
beforeEach(() => {
  localStorage.clear();
  vi.spyOn(console, 'log').mockImplementation(() => undefined);
  vi.spyOn(window, 'scrollTo').mockImplementation(() => undefined);
});

const step = { next: 'Til betaling', shopClosed: 'Lukket for i dag', restaurantIsClosed: 'Vi har lukket' };
const asap = { ref: 'EAT_IN' as const, ASAP: true, ASAPmessage: 'Hurtigst muligt', title: '', description: '' };

/**
 * time is the Danish clock time on Friday 8 January 2027. given comes last among the answers and
 * so replaces the defaults.
 */
async function open(time: string, shopOptions: Shop['shopOptions'] = {}, props: object = {}, given: object = {}) {
  vi.setSystemTime(new Date(`2027-01-08T${time}:00+01:00`));
  // Open from 10:00 to 21:00 on Fridays. A test that passes its own deliveryMethods in shopOptions
  // would replace the "as soon as possible" entry.
  const shop = shopRecord('Odense', {
    openingHoursByWeekDay: [{ Friday: { opens: '10:00', closes: '21:00' } }],
    shopOptions: { deliveryMethods: [asap], ...shopOptions },
  });
  const data = startupData();
  for (const product of data.productCatalogData.products) product.tenantId = 100;
  const answers = {
    'GET /api/localization/da': {
      common: { ordering: { full: 'Køkkenet kan ikke nå mere i dag', over: 'Restauranten tager ikke flere i dag' } },
      shopComponents: { gt2: { shoppingCart_steps: { shoppingCartStepPickupTime: step } } },
    },
    'GET /api/shops/Odense': shop,
    'POST /api/orders': { extId: '1', orderNumber: 'A1', payment: { redirectUrl: 'https://pay.example/1' } },
    ...given,
  };
  const { store, sent } = await openStore(answers, data);
  store.commit('SET_GLOBAL_SELECTED_SHOP', shop);
  store.commit('ADD_TO_CART', { productSelection: [choose('burger'), choose('cola')] });
  // The value 0 stands for eating in, the way for which the shop offers "as soon as possible".
  store.commit('SET_TENANT_SPECIFIC_DATA', { key: 'deliveryChoice', value: 0 });
  const screen = await showScreen(PickupStep, store, { props: { decreaseStep: vi.fn(), ...props } });
  const times = () => screen.page.findAll('option').map((option) => option.text());
  const chosen = () => screen.page.find('select').element.value;
  // Without a time the selection on the screen is left as it is, which shows what the step orders
  // of its own accord.
  async function order(at?: string) {
    if (at) await screen.page.get('select').setValue(at);
    await screen.page.get('input[type=checkbox]').setValue(true);
    await screen.press('Til betaling');
  }
  return { store, sent, ...screen, times, chosen, order };
}

it('offers the hours of the shop and "as soon as possible", and chooses the first time that says when', async () => {
  const { times, chosen, page } = await open('15:02');
  // At 15:02 the first clock time is 15:15 and the last 20:55, shortly before closing. "Hurtigst
  // muligt" heads the list but is not chosen for the guest.
  expect([times().slice(0, 2), times().at(-1), chosen()]).toEqual([['Hurtigst muligt', '15:15'], '20:55', '15:15']);
  expect(page.text()).not.toContain('Skift restaurant');
});

// Before opening, the list starts at 10:00 without "as soon as possible". At 20:50 that entry
// comes first, and at 20:57 nothing is left, so the footer says that the shop is closed.
it.each([
  ['08:00', ['10:00'], 'Skift restaurant'],
  ['20:50', ['Hurtigst muligt'], 'Skift restaurant'],
  ['20:57', [], 'Lukket for i dag'],
])('knows at %s what is still possible today', async (time, first, text) => {
  const { times, page } = await open(time);
  expect([times().slice(0, 1), page.text().includes(text)]).toEqual([first, true]);
  if (!first.length) expect(page.get('footer').text()).toBe('Vi har lukket');
});

// Just the first case, ASAP with tables served, goes on to ask for the table, and so no order is
// sent yet. The other two order at once.
it.each([
  ['ASAP', true, '/table-serving', 0],
  ['15:30', true, '/', 1],
  ['ASAP', false, '/', 1],
])('sends a guest who eats in at %s, tables served: %s, to %s', async (time, tableServing, to, orders) => {
  const { order, address, sent, store } = await open('15:02', { tableServing });
  await order(time);
  expect([address(), sent.filter(({ line }) => line === 'POST /api/orders').length]).toEqual([to, orders]);
  expect(store.getters.isAsapPickup).toBe(time === 'ASAP');
});

it('keeps the time on the screen when another tab has changed the shop, and with it emptied the time', async () => {
  const { order, page, sent, store } = await open('15:02');
  await page.get('select').setValue('15:30');
  // The store loses its time while the select still shows 15:30; the order has to follow what the
  // guest sees.
  store.commit('CART_SET_PICKUP_DATA', {});
  await order();
  expect(sent.find(({ line }) => line === 'POST /api/orders')?.body).toMatchObject({ pickupTime: '15:30' });
});

it('asks anew how the food is to be had once the restaurant has given that way up', async () => {
  const { address, store } = await open('15:02');
  // The new shop still offers EAT_IN, so the guest stays here. The next one has TAKE_OUT alone,
  // and the stored choice no longer fits.
  store.commit('SET_GLOBAL_SELECTED_SHOP', shopRecord('Odense', { deliveryMethods: ['EAT_IN', 'TAKE_OUT'] }));
  await settled();
  expect(address()).toBe('/');
  store.commit('SET_GLOBAL_SELECTED_SHOP', shopRecord('Odense', { deliveryMethods: ['TAKE_OUT'] }));
  await settled();
  expect(address()).toBe('/delivery-method');
});

it('still wants the food at once after a payment that was given up', async () => {
  const { store, page, order } = await open('15:02');
  await order('ASAP');
  // ASAP is stored as a clock time, 20 minutes after 15:02. Mounted again, the step has to show
  // ASAP and not that time.
  expect(store.getters.getPickupData.pickupTime).toBe('15:22:00');
  page.unmount();
  const again = await showScreen(PickupStep, store, { props: { decreaseStep: vi.fn() } });
  expect(again.page.get('select').element.value).toBe('ASAP');
});

it('chooses no time of the last order, which was for another day', async () => {
  const { store, page, chosen } = await open('12:03');
  const first = chosen();
  page.unmount();
  // The stored time 18:00 lies within today's opening hours, so it is the date of the day before
  // that must rule it out.
  store.commit('CART_SET_PICKUP_DATA', { pickupDate: '2027-01-07', pickupTime: '18:00' });
  const again = await showScreen(PickupStep, store, { props: { decreaseStep: vi.fn() } });
  // Compared with the choice of the first mount, so the test does not depend on a fixed clock
  // time.
  expect(again.page.get('select').element.value).toBe(first);
});

// closed is true in both rows. With a reason the step shows it and has no footer; with an empty
// message it asks for a time as usual.
it.each([
  ['Vi maler.', 'Skift restaurantVi maler. Vælg venligst en anden restaurant.Jeg accepterer', false],
  ['', 'Hvornår vil du have din mad?', true],
])('takes a shop for closed only if it says why: "%s"', async (message, text, hasFooter) => {
  const { page } = await open('15:02', { temporarilyClosedOptions: { closed: true, message } });
  expect(page.text().replace(/\s+/g, ' ')).toContain(text);
  expect(page.find('footer').exists()).toBe(hasFooter);
});

it('shows what the shop offers now when it refuses the order, and the way to another one', async () => {
  // The fake answer reads this variable at each request, so new rules take effect the next time
  // the step asks.
  let rules: object[] = [];
  const { page, store, order } = await open(
    '15:02',
    {},
    {},
    {
      'GET /api/pickup-date-time-rules': () => ({ data: rules }),
      'GET /api/shops': [],
      'POST /api/orders': () => refused(400, { errorCode: 'OrderPickupTimeInvalidError' }),
    },
  );
  expect(page.text()).not.toContain('Skift restaurant');
  const closing = { id: 1, tenantId: 100, isActive: true, dateFilter: '*-*-*', weekDayFilter: null };
  // From 17:00 on the shop still takes orders, so the refused 15:30 gives way to 17:10, both on
  // the screen and in the store.
  rules = [{ ...closing, pickupRangeFrom: '17:00:00', pickupRangeTo: null }];
  await order('15:30');
  await settled();
  expect([page.get('select').element.value, store.getters.getPickupData.pickupTime]).toEqual(['17:10', '17:10']);
  expect(page.text()).toContain('Skift restaurant');

  // With neither a start nor an end the rule leaves no time today, and the next refusal ends with
  // the closed message.
  rules = [{ ...closing, pickupRangeFrom: null, pickupRangeTo: null }];
  await order();
  await settled();
  expect(page.get('footer').text()).toBe('Vi har lukket');
});

it.each([
  ['with such dishes together', [true, false, false, false], 'Køkkenet kan ikke nå mere i dag'],
  ['of any kind', [true, true], 'Restauranten tager ikke flere i dag'],
])('offers no time while the kitchen has all the orders %s that it can make', async (_of, said, told) => {
  // Each question takes the next answer off the list. Once the list is used up, shift gives
  // undefined, so the limit no longer counts as reached.
  const answer = () => [{ shopId: 'Odense', isLimitReached: said.shift() }];
  const { store, times, page } = await open('15:02', {}, {}, { 'GET /api/capacity-limit': answer });
  expect(times()).toEqual([]);
  expect(page.text()).toContain(told);
  expect(page.text()).toContain('Skift restaurant');
  // A minute goes by before the step asks again; the later answers report room, and the times come
  // back without a new mount.
  vi.setSystemTime(Date.now() + 60_000);
  await store.dispatch('ASK_FULL_AGAIN');
  await settled();
  expect(times().length).toBeGreaterThan(0);
});
