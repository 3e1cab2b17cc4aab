/*
 * Holds what a shop list says of a shop against what the order manager accepts. The helper look()
 * sets the clock, asks the shared manager for the pickup day and derives the list's state from it.
 * Two tables fix the hours and phases at chosen moments. The last test draws 300 situations and
 * sends the times they offer through validateOrderOrFail.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { tenantDataFactory } from '@/config/tenants';
import { catalog, choose, product } from '@/domain/catalog/testCatalog';
import { OrderMgr } from '@/domain/order/orderMgr';
import type { ShopHours } from '@/domain/pickup/pickupArguments';
import { canOrder } from '@/domain/pickup/orderTaking';
import type { PickupDateTimeRule } from '@/domain/records/rules';
import { TimeBox } from '@/domain/time/timeBox';
import { openingState } from './openingState';

// vi.hoisted runs this before the imports, so the imported modules find both values on window as
// they load.
vi.hoisted(() => Object.assign(window, { TENANT_ID: 6, CHANNEL_ALIAS: 'browser' }));

const zone = 'Europe/Copenhagen';
/**
 * The two products differ in department too, so the rules drawn below can hit one of them by
 * product or by department.
 */
const manager = OrderMgr(catalog([product('soup', 40, { departmentId: 1 }), product('cake', 20, { departmentId: 2 })]));
const asap = { ref: 'EAT_IN' as const, ASAP: true, ASAPmessage: 'Hurtigst muligt', title: '', description: '' };
/**
 * With 'shop' the state repeats the day's full hours, with 'pickupRules' it tells what is left of
 * them. The keys are also the tenants that a situation may name.
 */
const hoursFrom = { 1: 'shop', 6: 'pickupRules', 100: 'shop' } as const;

interface Situation {
  tenant: keyof typeof hoursFrom;
  now: TimeBox;
  shop: ShopHours;
  rules?: PickupDateTimeRule[];
  basket?: string[];
}

/** What a shop list says of the shop, and what the checkout offers, at one moment. */
function look({ tenant, now, shop, rules: pickupDateTimeRules = [], basket = [] }: Situation) {
  // The question below carries no moment of its own, so the clock must be set before the day is
  // asked for.
  vi.setSystemTime(now.unix().exec());
  const question = {
    shop: { id: 'shop', shopTimeZone: zone, ...shop },
    productSelections: basket.map((id) => choose(id)),
    tenantData: tenantDataFactory(tenant).getTenantData(),
    pickupDateTimeRules,
  };
  const day = manager.getPickupDay(question);
  const { shop: asked, tenantData } = question;
  const attempt = { now: now.exec(), shop: asked, tenantData, isAtKiosk: false };
  const state = openingState(day, attempt, hoursFrom[tenant]);
  return { question, day, state };
}
afterEach(() => void vi.useRealTimers());

/** A Friday. */
const friday = (time: string) => TimeBox.fromDateTimeString('2027-01-08', time, zone);
const shop = {
  openingHoursByWeekDay: [{ Friday: { opens: '10:00', closes: '21:00' } }],
  shopOptions: { deliveryMethods: [asap] },
};

// Order taking and phase are separate answers. At 20:50 it is minute 1250 of a day that closes at
// 1260, so the phase is still 'open' while order taking is 'ending'.
it.each([
  ['09:30', 'ahead', 'before'],
  ['10:01', 'open', 'open'],
  ['20:50', 'ending', 'open'],
  ['21:30', 'over', 'after'],
])('tells at %s of a shop with hours from 10 to 21 that it is %s', (time, orderTaking, phase) => {
  const hours = { openingTime: '10:00', closingTime: '21:00' };
  expect(look({ tenant: 100, now: friday(time), shop }).state).toEqual({ ...hours, orderTaking, phase });
});

// Before opening the day's start counts, afterwards the next step of five minutes. Seconds matter:
// 12:05:30 is minute 725.5, which is rounded up to 730, or 12:10.
it.each([
  ['08:00', '10:00'],
  ['12:02', '12:05'],
  ['12:05:30', '12:10'],
  ['21:40', null],
])('shows at %s what is left of the day', (time, openingTime) => {
  const { state } = look({ tenant: 6, now: friday(time), shop: {} });
  expect([state.openingTime, canOrder(state.orderTaking)]).toEqual([openingTime, openingTime !== null]);
});

/** The same numbers in every run. */
function chance(seed: number) {
  let state = seed;
  // The mask keeps the state within 31 bits, so dividing by 2^31 gives at least 0 and less than 1.
  // Math.imul multiplies in 32 bits; a plain product could exceed what a number holds exactly.
  const next = () => (state = (Math.imul(state, 1_103_515_245) + 12_345) & 0x7fffffff) / 0x80000000;
  return {
    // The index stays below the length because next() never reaches 1. A choice that is given
    // twice is drawn about twice as often.
    oneOf: <T>(...choices: T[]): T => choices[Math.floor(next() * choices.length)]!,
    time: () =>
      `${String(1 + Math.floor(next() * 23)).padStart(2, '0')}:${String(Math.floor(next() * 60)).padStart(2, '0')}`,
  };
}

it('promises nothing in a list that the order is then refused for', () => {
  // All draws advance one state. Adding, removing or moving a call changes every situation drawn
  // after it.
  const { oneOf, time } = chance(14);
  const dates = () => oneOf(null, '*-*-*', '2027-01-08', '*-01-09', '2027-*-08,10');
  const rule = (id: number): PickupDateTimeRule => {
    // One draw decides both ends of the range: a closing rule has neither, any other has at least
    // a start.
    const closes = oneOf(true, false, false);
    return {
      ...{ id, tenantId: 6, dateFilter: dates(), weekDayFilter: oneOf(null, null, '5', '1,2', '6,7') },
      ...{ shopFilter: oneOf(null, ['shop'], ['other']), productFilter: oneOf(null, null, ['soup'], ['cake']) },
      departmentFilter: oneOf(null, null, [1], [2]),
      pickupRangeFrom: closes ? null : oneOf('06:00:00', '11:00:00', '16:30:00'),
      pickupRangeTo: closes ? null : oneOf(null, '10:30:00', '20:00:00', '23:30:00'),
    };
  };
  // Among the weeks are empty hours and a range that runs past midnight, from 17:00 to 01:00.
  const week = () => oneOf(['10:00', '21:00'], ['06:03', '23:59'], ['', ''], ['17:00', '01:00']);
  const seen = { open: 0, closed: 0, atOnce: 0 };

  for (let round = 0; round < 300; round++) {
    const [opens, closes] = week() as [string, string];
    // Hours are given for Friday or not at all, while the moment may also fall on Saturday. The
    // slice leaves three, two, one or no rules.
    const situation: Situation = {
      tenant: oneOf(1, 6, 100),
      now: TimeBox.fromDateTimeString(oneOf('2027-01-08', '2027-01-09'), time(), zone),
      shop: {
        openingHoursByWeekDay: oneOf('Friday', 'Saturday') === 'Friday' ? [{ Friday: { opens, closes } }] : null,
        shopWorkingHours: oneOf(null, null, [
          { date: '2027-01-08', type: 'store', open: null, close: null, closed: true },
        ]),
        shopOptions: {
          deliveryMethods: oneOf([asap], []),
          temporarilyClosedOptions: { closed: oneOf(true, false, false, false), message: oneOf('Vi maler.', '') },
        },
      },
      rules: [1, 2, 3].slice(oneOf(0, 1, 2, 3)).map(rule),
      basket: oneOf(['soup'], ['cake'], ['soup', 'cake']),
    };
    const { question, day, state } = look(situation);
    // Returns a function instead of validating at once, because toThrow has to make the call
    // itself.
    const order = (moment: TimeBox, format: string) => () =>
      manager.validateOrderOrFail({
        ...question,
        order: {
          tenantId: situation.tenant,
          shopId: 'shop',
          pickupDate: moment.format('yyyy-MM-dd').exec(),
          pickupTime: moment.format(format).exec(),
          pickupTimeZone: zone,
          productSelections: question.productSelections,
          customerDetails: { email: 'ida@example.com' },
        },
        shopData: { ...question.shop, id: 'shop' },
        assortmentRules: [],
        asapWaitingTime: { minutes: 12 },
      });

    const takesOrders = canOrder(state.orderTaking);
    const times = day.times();
    const today = situation.now.format('yyyy-MM-dd').exec();
    // The two ends stand for the whole range. A single time is tried twice, and without times the
    // loop doesn't run.
    for (const offered of [...times.slice(0, 1), ...times.slice(-1)]) {
      expect(order(TimeBox.fromDateTimeString(today, offered, zone), 'HH:mm')).not.toThrow();
    }
    const isAtOnce = takesOrders && (situation.tenant === 1 || !times.length);
    // The moment lies as far ahead as asapWaitingTime says, 12 minutes, and keeps its seconds.
    if (isAtOnce) expect(order(situation.now.add({ minutes: 12 }), 'HH:mm:ss')).not.toThrow();
    // The opposite direction: a list that refuses orders must not hide times that could be had.
    // The state 'early' is exempt.
    if (!takesOrders && state.orderTaking !== 'early') expect(times).toEqual([]);
    // An immediate order is counted first, so a round of tenant 1 that takes orders adds to atOnce
    // even when it has times.
    seen[isAtOnce ? 'atOnce' : times.length ? 'open' : 'closed']++;
  }
  // Guards against a loop that passes because hardly any round offered times, or hardly any
  // offered nothing.
  expect(Math.min(seen.open, seen.closed)).toBeGreaterThan(50);
}, 30_000);
