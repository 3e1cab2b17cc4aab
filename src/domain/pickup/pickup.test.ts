/*
 * Puts questions about pickup dates and times to the order manager, with the clock pinned to noon
 * on 2024-03-04 unless a test moves it. A case names only what matters to it, such as the tenant,
 * the rules or the shop's hours, and a builder turns that into a manager and a question that its
 * methods can share. Searches for a date start from today by default; most times are asked for the
 * day after, so that none has passed yet.
 */
import { afterEach, beforeEach, describe, expect, it } from 'vitest';
import { tenantDataFactory } from '@/config/tenants';
import { catalog, choose, product } from '@/domain/catalog/testCatalog';
import type { ProductOptions } from '@/domain/records/catalog';
import type { PickupDateTimeRule } from '@/domain/records/rules';
import { appClock } from '@/domain/time/appClock';
import { TimeBox } from '@/domain/time/timeBox';
import { OrderMgr } from '@/domain/order/orderMgr';

const ZONE = 'Europe/Copenhagen';
const at = (date: string, time = '12:00:00') => TimeBox.fromDateTimeString(date, time, ZONE);
const pinClock = (date: string, time?: string) => appClock.setDate(at(date, time).unix().exec());

/** A Monday. */
beforeEach(() => pinClock('2024-03-04'));
afterEach(() => appClock.resetDate());

/**
 * Filters and hours are null until a case fills them in. A date or weekday without hours closes
 * that day, as the cases below show.
 */
const rule = (fields: Partial<PickupDateTimeRule>): PickupDateTimeRule => ({
  id: 1,
  tenantId: 6,
  dateFilter: null,
  weekDayFilter: null,
  pickupRangeFrom: null,
  pickupRangeTo: null,
  ...fields,
});

interface Situation {
  tenant?: number;
  rules?: Partial<PickupDateTimeRule>[];
  /** Of the first product in the basket. */
  options?: ProductOptions;
  shopHours?: { open: string | null; close: string | null; closed?: boolean };
}

/**
 * The products are of different departments, so that a rule can concern one and not the other. The
 * basket is given under both names, and the shop by id and by data, since questions about dates
 * and about times read different fields.
 */
const situation = ({ tenant = 6, rules = [], options, shopHours }: Situation) => {
  const products = [product('cake', 10, { departmentId: 1, options }), product('tea', 10, { departmentId: 2 })];
  const chosen = [choose('cake'), choose('tea')];
  return {
    manager: OrderMgr(catalog(products, { pickupTimeZone: ZONE })),
    question: {
      productSelections: chosen,
      products: chosen,
      tenantData: tenantDataFactory(tenant).getTenantData(),
      pickupDateTimeRules: rules.map(rule),
      shopId: 'shop',
      shopData: {
        id: 'shop',
        shopWorkingHours: shopHours ? [{ date: '2024-03-05', type: 'store', ...shopHours }] : null,
      },
    },
  };
};

const earliestDate = (given: Situation, from = '2024-03-04') => {
  const { manager, question } = situation(given);
  return (
    manager
      .getEarliestPickupDate({ ...question, boxFromDate: at(from) })
      ?.format('yyyy-MM-dd')
      .exec() ?? null
  );
};

describe('the earliest pickup date', () => {
  // For tenant 2 the 5th, 6th and 7th are lead days, which makes the 8th the first free one.
  // Closing the 5th for everything moves the lead days to the 6th, 7th and 8th, and the result to
  // the 9th.
  it.each<[why: string, Situation, date: string | null]>([
    ['is today where the tenant allows it', {}, '2024-03-04'],
    ['comes after three days by default', { tenant: 2 }, '2024-03-08'],
    ['skips closed weekdays', { rules: [{ weekDayFilter: '1,2' }] }, '2024-03-06'],
    ['skips closed dates', { rules: [{ dateFilter: '2024-03-04,05,06' }] }, '2024-03-07'],
    ['does not count a closed day as a lead day', { tenant: 2, rules: [{ dateFilter: '*-03-05' }] }, '2024-03-09'],
    [
      'counts a day that is closed for some products only',
      { tenant: 2, rules: [{ dateFilter: '*-03-05', productFilter: ['cake'] }] },
      '2024-03-08',
    ],
    ['counts a closed weekday as a lead day', { tenant: 2, rules: [{ weekDayFilter: '2' }] }, '2024-03-08'],
    ['may be today although tomorrow is a lead day', { options: { leadTime: 1 } }, '2024-03-04'],
    ['ignores rules of other shops', { rules: [{ dateFilter: '*-*-*', shopFilter: ['other'] }] }, '2024-03-04'],
    ['is none in a shop that is closed all year', { rules: [{ dateFilter: '*-*-*' }] }, null],
  ])('%s', (_why, given, date) => {
    expect(earliestDate(given)).toBe(date);
  });

  it('is searched for one year ahead', () => {
    // Together these close every day from today to 2025-03-03 and leave just the last day of the
    // search. One more rule, or a start on 2025-03-05, leaves none.
    const given = {
      rules: [{ dateFilter: '2024-*-*' }, { dateFilter: '2025-01,02-*' }, { dateFilter: '2025-03-01,02,03' }],
    };
    expect(earliestDate(given)).toBe('2025-03-04');
    expect(earliestDate({ rules: [...given.rules, { dateFilter: '2025-03-04' }] })).toBeNull();
    expect(earliestDate({}, '2025-03-05')).toBeNull();
  });

  it('leaves out the lead days when the search begins after today', () => {
    // The 5th is the one lead day, so a search that starts on it ends on the 6th.
    expect(earliestDate({ options: { leadTime: 1 } }, '2024-03-05')).toBe('2024-03-06');
  });

  it('keeps the given value when its day is free', () => {
    const { manager, question } = situation({});
    const boxFromDate = at('2024-03-05');
    expect(manager.getEarliestPickupDate({ ...question, boxFromDate })).toBe(boxFromDate);
  });

  it('is a day of the shop, wherever the customer is', () => {
    const { manager, question } = situation({ rules: [{ dateFilter: '2024-03-05' }] });
    // In Copenhagen it is already 02:00 on the 5th, and that day is closed.
    const newYork = TimeBox.fromDateTimeString('2024-03-04', '20:00', 'America/New_York');
    expect(manager.canBePickedUp({ ...question, boxDate: newYork })).toBe(false);
  });

  // Thresholds have no seconds: as texts, 13:59:59 sorts before 14:00 and 14:00:00 after it, so
  // the extra day begins at 14:00 sharp. In the last case the shop's own 2 days replace the
  // product's 1, and its threshold adds another.
  it.each<[time: string, ProductOptions, days: number]>([
    ['13:59:59', { leadTime: 1, leadTimeThreshold: '14:00' }, 1],
    ['14:00:00', { leadTime: '1', leadTimeThreshold: '14:00' }, 2],
    [
      '10:00:00',
      {
        leadTime: 1,
        leadTimesShopSpecificEnabled: true,
        leadTimesShopSpecific: [{ shopId: 'shop', leadTime: 2, leadTimeThreshold: '10:00' }],
      },
      3,
    ],
  ])('at %s counts the lead days of %o as %i', (time, options, days) => {
    pinClock('2024-03-04', time);
    const { manager, question } = situation({ options });
    expect(manager.maxLeadDay(question)).toBe(days);
  });
});

describe('a pickup time', () => {
  const isFree = (
    given: Situation,
    time: string,
    more: { ignoreOffset?: boolean; includePastTimes?: boolean } = {},
  ) => {
    const { manager, question } = situation(given);
    return manager.canBePickedUpAtTime({ ...question, ...more, boxDate: at('2024-03-05', time) });
  };
  // It is for all products, so its hours take the place of the tenant's: 06:00 is free although
  // the tenant begins at 10:00. The end is 09:00 less 16 minutes, 08:44.
  const breakfast = { dateFilter: '*-03-05', pickupRangeFrom: '06:00:00', pickupRangeTo: '09:00:00' };
  // It is for tea only, so the tenant's hours hold beside it; the rule names no end, which leaves
  // 21:44.
  const lateTea = { weekDayFilter: '2', productFilter: ['tea'], pickupRangeFrom: '15:00:00' };
  // The texts end in Z but are read as the shop's own clock: 08:00 means 08:00 in Copenhagen, not
  // 09:00.
  const hours = (open: string | null, close: string | null, { closed } = { closed: false }) => ({
    shopHours: { open: open && `2024-03-05T${open}:00.000Z`, close: close && `2024-03-05T${close}:00.000Z`, closed },
  });

  // Most rows test the minutes on both sides of a border. With two rules for everything, 06:00 to
  // 08:44 and 15:00 onwards share no minute, so nothing is free.
  it.each<[why: string, Situation, free: string[], refused: string[]]>([
    ['the tenant’s hours, less 16 minutes at the end', {}, ['10:00', '21:44'], ['09:59', '21:45']],
    ['the shop’s hours as written', hours('08:00', '12:00'), ['08:00', '11:44'], ['07:59', '11:45']],
    ['the tenant’s hours, where the shop names no end', hours('08:00', null), ['10:00'], ['08:00']],
    ['none in a closed shop', hours(null, null, { closed: true }), [], ['12:00']],
    ['none on a closed date', { rules: [{ dateFilter: '*-03-05' }] }, [], ['12:00']],
    ['the hours of a rule for everything', { rules: [breakfast] }, ['06:00', '08:44'], ['05:59', '08:45', '12:00']],
    ['both hours, where a rule is for one product', { rules: [lateTea] }, ['15:00', '21:44'], ['14:59', '21:45']],
    ['two rules at once', { rules: [breakfast, { ...lateTea, productFilter: null }] }, [], ['08:00', '16:00']],
    ['the rules of the day only', { rules: [{ ...breakfast, dateFilter: '*-11-05' }] }, ['12:00'], ['08:00']],
  ])('keeps to %s', (_why, given, free, refused) => {
    expect(free.filter((time) => !isFree(given, time))).toEqual([]);
    expect(refused.filter((time) => isFree(given, time))).toEqual([]);
  });

  it('may use the last minutes and lie in the past where the caller says so', () => {
    expect(isFree({}, '22:00', { ignoreOffset: true })).toBe(true);
    pinClock('2024-03-05', '12:30:00');
    expect(isFree({}, '12:00')).toBe(false);
    expect(isFree({}, '12:00', { includePastTimes: false })).toBe(true);
  });

  it('is found from both ends of the day', () => {
    const { manager, question } = situation({});
    const day = { ...question, boxDate: at('2024-03-05') };
    expect(manager.getEarliestPickupTime(day)).toBe('10:00');
    expect(manager.getLatestPickupTime(day)).toBe('21:40');
    expect(manager.getEarliestPickupTime({ ...day, time: { hour: '11', minute: '03' } })).toBe('11:03');
    expect(manager.getEarliestPickupTime({ ...day, time: { hour: 0, minute: 30 } })).toBeNull();
    pinClock('2024-03-05', '12:32:10');
    // From 10:00 in steps of 5, 12:30 has passed and 12:35 is next.
    expect(manager.getEarliestPickupTime(day)).toBe('12:35');
  });

  it('is on the clock on the night that skips an hour', () => {
    const { manager, question } = situation({
      rules: [{ dateFilter: '2024-03-31', pickupRangeFrom: '01:00:00', pickupRangeTo: '03:01:00' }],
    });
    const day = { ...question, boxDate: at('2024-03-31') };
    // 03:01 less 16 minutes is 02:45, but the times from 02:00 on don't exist that night, which
    // leaves 01:55. With the offset ignored, 03:00 is on the clock and within the range.
    expect([manager.getLatestPickupTime(day), manager.getLatestPickupTime({ ...day, ignoreOffset: true })]).toEqual([
      '01:55',
      '03:00',
    ]);
  });

  it('is none on the night that has an hour twice, when nothing is free', () => {
    const { manager, question } = situation({ rules: [{ dateFilter: '2024-10-27' }] });
    const day = { ...question, boxDate: at('2024-10-27'), time: { hour: 2, minute: 0 } };
    // Both searches start inside the doubled hour and must still end: the minutes of the day run
    // up to midnight and down to 01:00.
    expect([manager.getEarliestPickupTime(day), manager.getLatestPickupTime(day)]).toEqual([null, null]);
  });
});
