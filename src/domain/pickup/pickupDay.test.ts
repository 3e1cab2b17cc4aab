/*
 * Checks the pickup day that the order manager gives for a question: the offered times, the day's
 * hours and whether a given moment is possible. The tests share one small catalog, while shop
 * hours, rules and tenant vary. The helper that asks sets the app clock first, because now is read
 * once while the answer is made and kept in it. The clock is reset after each test, so no set date
 * reaches the next.
 */
import { afterEach, expect, it } from 'vitest';
import { tenantDataFactory } from '@/config/tenants';
import { catalog, choose, from, group, product } from '@/domain/catalog/testCatalog';
import { OrderMgr } from '@/domain/order/orderMgr';
import type { PickupDateTimeRule } from '@/domain/records/rules';
import { appClock } from '@/domain/time/appClock';
import { TimeBox } from '@/domain/time/timeBox';
import type { PickupQuestion, ShopHours } from './pickupArguments';

const zone = 'Europe/Copenhagen';
const [grill, menus] = [1, 2];
const manager = OrderMgr(
  catalog([
    product('soup', 40),
    product('old', 40, { isActive: false }),
    product('bun', 0),
    product('burger', 60, { departmentId: grill, groups: [group('buns', ['bun'])] }),
    product('menu', 0, { departmentId: menus, groups: [group('main', ['burger'])] }),
  ]),
);
const at = (moment: string) => TimeBox.fromDateTimeString(...(moment.split(' ') as [string, string]), zone);
afterEach(() => appClock.resetDate());

/** 2027-03-01 is a Monday. */
function ask(
  now: string,
  shop: ShopHours = {},
  { tenant = 6, ...question }: Partial<PickupQuestion> & { tenant?: number } = {},
) {
  appClock.setDate(at(now).unix().exec());
  return manager.getPickupDay({
    shop: { id: 'shop', shopTimeZone: zone, ...shop },
    productSelections: [choose('soup')],
    tenantData: tenantDataFactory(tenant).getTenantData(),
    pickupDateTimeRules: [],
    ...question,
  });
}
const ends = (times: string[]) => [times[0], times.at(-1)];
const hours = (opens: string | null, closes: string | null) => ({
  openingHoursByWeekDay: [{ Monday: { opens, closes } }],
});
/**
 * Without changes it closes whatever its filters name, since both ends of the range are null; one
 * end is enough to make it limit the hours instead.
 */
const rule = (fields: Partial<PickupDateTimeRule>): PickupDateTimeRule => ({
  ...{ id: 1, tenantId: 6, dateFilter: null, weekDayFilter: null, pickupRangeFrom: null, pickupRangeTo: null },
  ...fields,
});

// Rows without times expect none: 18:00 to 02:00 becomes 1080 to 120, which is no range, and empty
// or unreadable texts become NaN, which fails the same comparison. Where the shop's week counts,
// steps start at its own opening, so 10:03 leads to 20:53 in steps of five minutes.
it.each<[why: string, now: string, shop: ShopHours, tenant: number, first?: string, last?: string]>([
  ['the kitchen needs its time before a pickup', '12:03', {}, 6, '12:20', '21:40'],
  ['and before the first one', '08:00', {}, 6, '10:15', '21:40'],
  ['a brand may go by the shop’s week', '08:00', hours('10:03', '21:00'), 100, '10:03', '20:53'],
  ['an unknown week leaves the brand’s hours', '12:03', {}, 100, '12:15', '23:50'],
  ['a shop may be closed', '08:00', hours('', ''), 100],
  ['or have no times at all', '08:00', hours(null, null), 100],
  ['hours that end before they start are none', '08:00', hours('18:00', '02:00'), 100],
  ['hours may be no times at all', '08:00', hours('10:00', 'late'), 100],
  [
    'a shop that says why is closed for a while',
    '08:00',
    { shopOptions: { temporarilyClosedOptions: { closed: true, message: 'Vi maler.' } } },
    6,
  ],
])('%s', (_why, now, shop, tenant, first, last) => {
  const day = ask(`2027-03-01 ${now}`, shop, { tenant });
  expect(ends(day.times())).toEqual([first, last]);
  for (const time of day.times()) expect(day.isPossibleAt(at(`2027-03-01 ${time}`))).toBe(true);
});

it('joins day and time in one answer', () => {
  const now = '2027-03-01 12:00';
  // The moment asked for equals now, which still counts as possible; the kitchen's lead time
  // limits the offered list instead.
  const noon = at(now);
  const possible = (question: Partial<PickupQuestion>) => ask(now, {}, question).isPossibleAt(noon);
  expect(possible({})).toBe(true);
  const closedOnMondays = [rule({ weekDayFilter: '1' })];
  expect(possible({ pickupDateTimeRules: closedOnMondays })).toBe(false);
  expect(possible({ pickupDateTimeRules: closedOnMondays, isAnyDayOpen: true })).toBe(true);
  expect(possible({ date: '2027-03-02' })).toBe(false);
});

const [day, tomorrow] = ['2027-03-01', '2027-03-02'];
// Rows without hours expect the day to have none. Where usual hours and a rule both apply, the
// latest start and the earliest end win. The last row goes beyond 10:00 to 22:00 because its rule
// covers the whole basket, so the usual hours drop out.
it.each<[what: string, fields: Partial<PickupDateTimeRule>, opens?: string, closes?: string]>([
  ['has stopped its burger', { dateFilter: day, productFilter: ['burger'] }],
  ['has stopped its burger’s bun', { weekDayFilter: '1', productFilter: ['bun'] }],
  ['has no grill', { dateFilter: day, departmentFilter: [grill] }],
  [
    'makes its burger for lunch',
    { dateFilter: day, productFilter: ['burger'], pickupRangeFrom: '11:00:00', pickupRangeTo: '14:00:00' },
    ...(['11:00', '14:00'] as const),
  ],
  // Nothing of that concerns it.
  ['has no burger tomorrow', { dateFilter: tomorrow, productFilter: ['burger'] }, '10:00', '22:00'],
  [
    'has no burger in another shop',
    { dateFilter: day, productFilter: ['burger'], shopFilter: ['harbour'] },
    ...(['10:00', '22:00'] as const),
  ],
  [
    'has stopped those burgers that are menus',
    { dateFilter: day, productFilter: ['burger'], departmentFilter: [menus] },
    ...(['10:00', '22:00'] as const),
  ],
  [
    'makes menus all day, whatever its other hours',
    { dateFilter: day, departmentFilter: [menus], pickupRangeFrom: '06:00:00', pickupRangeTo: '23:00:00' },
    ...(['06:00', '23:00'] as const),
  ],
])('of a menu counts what the kitchen makes of its parts: it %s', (_what, fields, opens, closes) => {
  const burger = { productId: 'burger', groups: [from('buns', 'bun')] };
  const productSelections = [choose('menu', 1, { groups: [from('main', burger)] })];
  const question = { productSelections, pickupDateTimeRules: [rule(fields)] };
  expect(ask(`${day} 09:00`, {}, question).hours()).toEqual(opens && { opens, closes });
  // Staff have agreed on it with the customer.
  const stays = ask(`${day} 09:00`, {}, { ...question, isAnyDayOpen: true });
  // 15:00 lies outside the lunch row's 11:00 to 14:00. That rule closes nothing, so it isn't
  // dropped with the closing ones; the moment passes because rules for parts are ignored here.
  expect(stays.isPossibleAt(at(`${day} 15:00`))).toBe(true);
});

it('has an answer for a basket with a dish that is not sold any more', () => {
  expect(ask('2027-03-01 12:00', {}, { productSelections: [choose('old')] }).isOpen).toBe(true);
});

it('offers all that is possible where food is ordered days ahead, by the shop’s own dates if the brand says so', () => {
  // Read as written, without converting from UTC: 08:00 stays 08:00, though clocks in Copenhagen
  // show 09:00 then.
  const hours = { open: '2027-03-08T08:00:00Z', close: '2027-03-08T12:00:00Z' };
  const shop = { shopWorkingHours: [{ date: '2027-03-08', type: 'store', ...hours }] };
  const offered = (featureToggles: { useShopApiInCheckout: boolean }) =>
    ends(
      ask('2027-03-01 12:00', shop, {
        tenant: 3,
        date: '2027-03-08',
        featureToggles,
      }).times(),
    );
  expect([offered({ useShopApiInCheckout: false }), offered({ useShopApiInCheckout: true })]).toEqual([
    ['07:00', '21:00'],
    ['08:00', '12:00'],
  ]);
});

it.each([
  [{ pickupRangeTo: '14:00:00' }, ['07:00', '14:00']],
  [{ pickupRangeFrom: '10:00:00' }, ['10:00', '21:00']],
])('keeps the usual hours at the end that a rule says nothing of: %j', (range, offered) => {
  // With no product or department filter the rule covers the whole basket, and the day's own hours
  // just fill the missing end: "until 14:00" keeps the 07:00 start.
  const pickupDateTimeRules = [rule({ dateFilter: '*-03-08', ...range })];
  expect(ends(ask('2027-03-01 12:00', {}, { tenant: 3, date: '2027-03-08', pickupDateTimeRules }).times())).toEqual(
    offered,
  );
});

it('follows the clock of the shop on the days when it changes', () => {
  const night = { dateFilter: '*-*-*', pickupRangeFrom: '00:00:00', pickupRangeTo: '23:59:00' };
  const week = { openingHoursByWeekDay: [{ Sunday: { opens: '01:50', closes: '03:15' } }] };
  const spring = ask('2027-03-28 00:00', week, { tenant: 100, pickupDateTimeRules: [rule(night)] });
  // The clock jumps from 02:00 to 03:00, so 02:00 to 02:55 have no instant and drop out.
  expect(spring.times()).toEqual(['01:50', '01:55', '03:00', '03:05', '03:10']);
  // This day has 25 hours: midnight plus 740 minutes would be 11:20 on the clock, so 12:20 has to
  // be set as a wall time.
  expect(ask('2027-10-31 12:03').times()[0]).toBe('12:20');
});
