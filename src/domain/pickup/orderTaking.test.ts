/*
 * Asks for a shop's answer at single minutes of a day and compares whole rows of answers. One
 * helper pins the app's clock, builds the pickup day through the order manager and passes it on
 * with the same moment, so that both halves agree on what now is. The tenant number picks the
 * brand, whose settings shift the borders between the answers.
 */
import { afterEach, expect, it } from 'vitest';
import { tenantDataFactory } from '@/config/tenants';
import { catalog } from '@/domain/catalog/testCatalog';
import { OrderMgr } from '@/domain/order/orderMgr';
import { appClock } from '@/domain/time/appClock';
import { TimeBox } from '@/domain/time/timeBox';
import { orderTaking } from './orderTaking';
import type { ShopHours } from './pickupArguments';

const zone = 'Europe/Copenhagen';
const manager = OrderMgr(catalog([]));
afterEach(() => appClock.resetDate());

const asap = { ref: 'EAT_IN' as const, ASAP: true, ASAPmessage: 'Straks', title: '', description: '' };
const closed = (message: string) => ({ shopOptions: { temporarilyClosedOptions: { closed: true, message } } });
const hours = (weekday: string, opens: string, closes: string) => ({
  openingHoursByWeekDay: [{ [weekday]: { opens, closes } }],
});

function ask(date: string, time: string, fields: ShopHours, tenant: number, isAtKiosk = false) {
  const moment = TimeBox.fromDateTimeString(date, time, zone);
  // The clock must be set before the pickup day is asked for: the question names no date, so it is
  // about today.
  appClock.setDate(moment.unix().exec());
  // The fields come last: a case with its own shop options loses the delivery method for food at
  // once.
  const shop = { id: 'shop', shopTimeZone: zone, shopOptions: { deliveryMethods: [asap] }, ...fields };
  const tenantData = tenantDataFactory(tenant).getTenantData();
  const today = manager.getPickupDay({ shop, productSelections: [], tenantData, pickupDateTimeRules: [] });
  return orderTaking(today, { now: moment.exec(), shop, tenantData, isAtKiosk });
}

/** An ordinary day, and those on which a clock or a calendar may go wrong. */
it.each([
  ['2027-03-01', 'Monday'],
  ['2027-03-28', 'Sunday'],
  ['2027-10-31', 'Sunday'],
  ['2028-02-29', 'Tuesday'],
  ['2027-12-31', 'Friday'],
])('has one answer on %s to who wants to order, in every brand', (date, weekday) => {
  const times = ['09:59', '10:00', '21:45', '21:46', '21:50', '21:55', '21:56', '22:09', '22:10'];
  const answers = (tenant: number, { isAtKiosk } = { isAtKiosk: false }) =>
    times.map((time) => ask(date, time, hours(weekday, '10:00', '22:00'), tenant, isAtKiosk)).join(' ');
  // Demo makes all food at once, Vorlen offers it, and at its kiosks a guest may finish.
  expect(answers(1)).toBe('early open open ending ending ending over over over');
  // Open needs more than 10 minutes left here: 14 at 21:46 are enough, 10 at 21:50 are not.
  expect(answers(100)).toBe('ahead open open open ending ending over over over');
  // At a kiosk the same 10 minutes count past closing, too: 22:09 is within them, 22:10 is not.
  expect(answers(100, { isAtKiosk: true })).toBe('early open open open ending ending ending ending over');
  // Brixo goes by the times that can be chosen.
  const brixo = ['08:00', '21:25', '21:27'].map((time) => ask(date, time, { shopOptions: {} }, 6));
  // With no delivery method for food at once, the day is over as soon as no time is left to
  // choose.
  expect(brixo).toEqual(['ahead', 'open', 'over']);
});

it('tells a shop that is closed for a while, if it says why, from one that is closed for the day', () => {
  const today = (fields: ShopHours) => ask('2027-03-01', '12:00', fields, 100);
  expect([today(closed('Vi maler.')), today(hours('Monday', '', '')), today(closed(''))]).toEqual([
    'paused',
    'closed',
    'open',
  ]);
});
