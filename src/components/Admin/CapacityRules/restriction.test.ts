/*
 * Follows a restriction from the stored rule into the dialog's draft and back to what is stored.
 * `toDraft` opens a rule, the step checks and `mergeRestrictions` work on drafts, `toStopRules`
 * and `toCapacityRule` write them, and `storeStops` sends stops to a fake server. Much of this
 * runs as plain functions; the ticks of shops and the copying of a limit are tried in mounted
 * components. The two kinds write days differently: a stop as text with commas, a limit as lists.
 */
import { expect, it, vi } from 'vitest';
import { h, ref } from 'vue';
import type { Department } from '@/domain/records/catalog';
import { fakeServer, refused } from '@/services/fakeServer';
import type { SentRequest } from '@/services/fakeServer';
import { session } from '@/services/session';
import type { Store } from '@/store/core';
import { openBackOffice } from '../testBackOffice';
import CapacityRulesAddLimit from './CapacityRulesAddLimit.vue';
import { daysOf, isInForce, sortedFor } from './restriction';
import type { Restriction } from './restriction';
import { chooseMode, mergeRestrictions, toCapacityRule, toDraft, toStopRules } from './restrictionDraft';
import type { RestrictionDraft } from './restrictionDraft';
import { faultsOfDays, faultsOfTimes, isDone } from './restrictionSteps';
import ShopTicks from './steps/ShopTicks.vue';
import { storeStops } from './storeStops';
import { tickAll, tickDepartments, tickProducts } from './ticks';

/**
 * The expected ticks and filters below count on these two departments with two dishes each.
 */
const departments = [
  { id: 1, name: 'Kød', productIds: ['beef', 'pork'] },
  { id: 2, name: 'Fisk', productIds: ['cod', 'plaice'] },
] as Department[];

const stop = (rule: object) =>
  ({ type: 'StopProduction', id: 7, dateFilter: null, weekDayFilter: null, ...rule }) as Restriction;
const limit = (rule: object) =>
  ({ type: 'Capacity', id: 7, dateFilter: null, weekDayFilter: null, ...rule }) as Restriction;

/** Opens the dialog, changes something, and gives what would be stored. */
function edit(rule: Restriction | null, changes: Partial<RestrictionDraft> = {}) {
  // The draft is a copy, and `opened` stays as it was. The writers get both, and so can tell what
  // was changed from what was merely opened.
  const opened = toDraft(rule, departments);
  const draft = { ...opened, ...changes };
  const source = { departments, ownShop: 'own', rule, opened };
  const daysIn = ({ dateFilter, weekDayFilter }: { dateFilter: unknown; weekDayFilter: unknown }) => [
    dateFilter,
    weekDayFilter,
  ];
  return {
    stops: toStopRules(draft, source),
    stopDays: toStopRules(draft, source).map(daysIn),
    limitDays: daysIn(toCapacityRule(draft, source)),
  };
}
const range = (firstDay: string, lastDay: string) => ({ mode: 'range', firstDay, lastDay }) as const;

// One pattern lists days of a single month, as in `2027-05-01,02,03`. A range over New Year
// therefore becomes two stops, one for 30 and 31 December and one for 1 January. Weekdays keep the
// order in which they were ticked.
it.each([
  [range('2027-05-01', '2027-05-03'), [['2027-05-01,02,03', null]]],
  [
    range('2027-12-30', '2028-01-01'),
    [
      ['2027-12-30,31', null],
      ['2028-01-01', null],
    ],
  ],
  [{ mode: 'weekdays' as const, weekdays: [3, 1] }, [[null, '3,1']]],
  [{ mode: 'always' } as const, [['*-*-*', null]]],
])('stops on the days of %j and on no other', (changes, stored) => {
  expect(edit(null, changes).stopDays).toEqual(stored);
});

// Today is 2 May 2027 and the stored day is 30 April. A day in the past is a fault, 1 May for
// example, unless the rule already had it. The longest range here runs two years and a day. An
// open end of the time window is fine, but an end before the start is not.
it.each([
  [{ mode: 'day', day: '2027-05-02' }, {}],
  [{ mode: 'day', day: '2027-05-01' }, { day: 'invalidDate' }],
  // It was stored so.
  [{ mode: 'day', day: '2027-04-30' }, {}],
  [range('2027-05-01', '2027-05-03'), { firstDay: 'invalidDate' }],
  [range('2027-05-03', '2027-05-02'), { lastDay: 'invalidRange' }],
  [range('2027-05-03', '2029-05-04'), { lastDay: 'longRange' }],
  [{ timeFrom: '10:00:00' }, {}],
  [{ timeFrom: '10:00:00', timeTo: '09:00:00' }, { timeTo: 'invalidWindow' }],
  [
    { timeFrom: 'ti', timeTo: '25:00:00' },
    { timeFrom: 'invalidTime', timeTo: 'invalidTime' },
  ],
] as const)('finds what is wrong with %j', (changes, faults) => {
  const stored = toDraft(stop({ dateFilter: '2027-04-30' }), departments);
  const draft: RestrictionDraft = { ...stored, ...changes };
  // Today is handed in, so the outcome does not hang on the clock.
  expect({ ...faultsOfDays(draft, stored, '2027-05-02'), ...faultsOfTimes(draft) }).toEqual(faults);
});

// A limit of 0 is complete, as it is a number like others, while null and a word are not. A name
// needs its creator beside it.
it.each([
  ['date', { day: null }, false],
  ['date', { mode: 'weekdays', weekdays: [1] }, true],
  ['restriction', { products: [] }, false],
  ['restriction', { type: 'Capacity', capacityLimit: null }, false],
  ['restriction', { type: 'Capacity', capacityLimit: 'ti' }, false],
  ['restriction', { type: 'Capacity', capacityLimit: 0 }, true],
  ['restriction', { type: 'StopProduction' }, true],
  ['name', { name: 'Jul' }, false],
  ['name', { name: 'Jul', createdByName: 'Anna', createdById: '7' }, true],
] as const)('knows whether the step "%s" is done with %j', (step, changes, isComplete) => {
  // One dish is ticked beforehand, so that the restriction step depends on the limit alone, except
  // where a case empties the list.
  const draft = { ...toDraft(null, departments), products: ['cod'], ...changes } as RestrictionDraft;
  expect(isDone[step](draft, {})).toBe(isComplete);
});

// We moved the start to the 15th, they moved the end to the 10th. Merged field by field, the range
// would run from the 15th back to the 10th. The days are therefore merged as one group, `when`:
// ours win whole and the conflict is named, while the new name, which only they changed, is taken
// over.
it('makes no stop of every day out of two ranges', () => {
  const before = { ...toDraft(null, departments), ...range('2027-05-01', '2027-05-20') };
  const ours = { ...before, firstDay: '2027-05-15' };
  const theirs = { ...before, lastDay: '2027-05-10', name: 'Ferie' };
  const { value, conflicts } = mergeRestrictions(before, ours, theirs);
  expect([value, conflicts]).toEqual([{ ...ours, name: 'Ferie' }, ['when']]);
});

// 27 October 2024 has 25 hours in Central Europe. Steps of 24 hours from its midnight would land
// on the same date again and miss the 28th.
it('limits each day of a range, also where summer time ends', () => {
  expect(edit(null, range('2024-10-26', '2024-10-28')).limitDays).toEqual([
    ['2024-10-26', '2024-10-27', '2024-10-28'],
    null,
  ]);
});

it('keeps days and shops that the dialog cannot show until somebody changes them', () => {
  // 24 December of any year, together with Sundays, fits none of the dialog's modes. Changing the
  // dishes leaves both filters alone; choosing a day replaces both, or Sundays would still be
  // stopped.
  const christmas = stop({ dateFilter: '*-12-24', weekDayFilter: '7' });
  expect(edit(christmas, { products: ['cod'] }).stopDays).toEqual([['*-12-24', '7']]);
  expect(edit(christmas, { mode: 'day', day: '2027-12-23' }).stopDays).toEqual([['2027-12-23', null]]);

  const shopsOf = (shopFilter: string[] | null) => edit(stop({ shopFilter })).stops[0]!.shopFilter;
  // No shop filter and another shop's filter both come back as stored. Only a new stop is given
  // the own shop.
  expect([shopsOf(null), shopsOf(['other']), edit(null).stops[0]!.shopFilter]).toEqual([null, ['other'], ['own']]);

  // Three days with gaps are no range, and a weekday comes on top, so the draft has to hand the
  // stored lists through.
  const threeDays = limit({ dateFilter: ['2027-05-01', '2027-05-05', '2027-06-09'], weekDayFilter: [6] });
  expect(edit(threeDays).limitDays).toEqual([['2027-05-01', '2027-05-05', '2027-06-09'], [6]]);
  // A copy of the other kind writes the same days in its own way.
  expect(edit(threeDays).stopDays).toEqual([
    ['2027-05-01,05', '6'],
    ['2027-06-09', '6'],
  ]);
});

it('begins anew with another way to choose the days', () => {
  const draft = toDraft(stop({ dateFilter: '2027-05-01,02', pickupRangeFrom: '10:00:00' }), departments);
  expect(draft).toMatchObject({ ...range('2027-05-01', '2027-05-02'), timeFrom: '10:00:00' });
  // Changes the draft in place. Days and times go together, so nothing chosen under the old mode
  // is stored unseen.
  chooseMode(draft, 'day');
  expect(draft).toMatchObject({ mode: 'day', day: null, firstDay: null, timeFrom: '' });
});

it('names no departments beside a dish of another one, which would escape the rule', () => {
  // Department 1 is ticked in both cases. With cod, which belongs to department 2, the department
  // filter has to go and the dishes alone name what is stopped.
  const filters = (products: string[]) =>
    edit(null, { departments: [1], products }).stops.map(({ departmentFilter, productFilter }) => [
      departmentFilter,
      productFilter,
    ]);
  expect(filters(['beef', 'pork'])).toEqual([[[1], ['beef', 'pork']]]);
  expect(filters(['beef', 'pork', 'cod'])).toEqual([[null, ['beef', 'pork', 'cod']]]);
});

it('keeps a department ticked only while all of its dishes are', () => {
  const all = tickAll({ isAll: false, departments: [], products: [] }, true, departments);
  expect(all).toEqual({ isAll: true, departments: [1, 2], products: ['beef', 'pork', 'cod', 'plaice'] });
  // Without pork, department 1 is no longer whole and loses its tick, and "all" goes with it. Beef
  // stays ticked by itself.
  const less = tickProducts(all, ['beef', 'cod', 'plaice'], departments);
  expect(less).toEqual({ isAll: false, departments: [2], products: ['beef', 'cod', 'plaice'] });
  expect(tickDepartments(less, [], departments).products).toEqual(['beef']);
  // Ticking department 1 again adds only the missing pork, at the end; beef is not doubled.
  expect(tickDepartments(less, [2, 1], departments).products).toEqual(['beef', 'cod', 'plaice', 'pork']);
  // Unticking "all" clears the ticks only if "all" was set. Otherwise the single choices stay as
  // they are.
  expect(tickAll(less, false, departments)).toEqual(less);
  expect(tickAll(all, false, departments)).toEqual({ isAll: false, departments: [], products: [] });
});

it('takes "all shops" back with the first shop that is unticked', async () => {
  const chosen = ref<string[]>([]);
  const shops = ['Viby', 'Horsens', 'Odense'].map((name) => ({ id: name, name }));
  const { page } = await openBackOffice(
    () => h(ShopTicks, { shops, modelValue: chosen.value, 'onUpdate:modelValue': (ids) => (chosen.value = ids) }),
    {},
  );
  // The first box is "all shops", and the shops follow in their order.
  const boxes = page.findAll<HTMLInputElement>('input');
  await boxes[0]!.setValue(true);
  expect(chosen.value).toEqual(['Viby', 'Horsens', 'Odense']);
  await boxes[1]!.setValue(false);
  // Unticking Viby leaves the other two, and the first box clears by itself because the choice no
  // longer holds all three shops.
  expect(chosen.value).toEqual(['Horsens', 'Odense']);
  expect(boxes.map(({ element }) => element.checked)).toEqual([false, false, true, true]);
});

it('copies a limit without the dishes that were deleted since', async () => {
  // Only `burger` is still among the dishes. The rule brings an id of its own, but as a copy it
  // must go out as a POST and leave rule 7 alone.
  const restriction = {
    ...{ type: 'Capacity', id: 7, tenantId: 2, name: 'Jul', dateFilter: ['2026-12-24'], weekDayFilter: null },
    ...{ capacityLimit: 20, capacityType: 'perDay', departmentFilter: null, productFilter: ['burger', 'deleted'] },
  };
  const { page, sent } = await openBackOffice(CapacityRulesAddLimit, {
    answers: { 'POST /api/capacity-rules': {} },
    props: { restriction, isCopy: true, shops: [] },
  });
  // Searches the whole document, not just the wrapper, and ignores case and outer blanks. The
  // pause lets the dialog draw its next step or send its request.
  const press = async (text: string) => {
    [...document.querySelectorAll('button')].find((one) => one.textContent.trim().toLowerCase() === text)!.click();
    await new Promise((done) => setTimeout(done, 50));
  };
  await press('næste');
  await press('færdig');
  expect(sent.at(-1)).toMatchObject({ line: 'POST /api/capacity-rules', body: { productFilter: ['burger'] } });
  page.unmount();
});

it('sends only the rest after a stop was stored half', async () => {
  // The services need a started session; a token and an idle `dispatch` are enough for it here.
  session.start({ getters: { jwtToken: 'admin' }, dispatch: vi.fn() } as unknown as Store);
  const rules: object[] = [];
  const sent = fakeServer({
    'PUT /api/pickup-date-time-rules/7': {},
    // The rule is stored, and the answer gets lost.
    'POST /api/pickup-date-time-rules': ({ body }: SentRequest) => {
      // Kept before the refusal, so that the later GET finds the rule although its sender saw a
      // failure.
      rules.push({ ...(body as object), id: 8 });
      return refused(502);
    },
    'GET /api/pickup-date-time-rules': () => ({ data: rules }),
    'PUT /api/pickup-date-time-rules/8': {},
    'DELETE /api/pickup-date-time-rules/8': {},
  });
  // The same array goes into all three calls. It carries the unfinished insert over to the next
  // try; with a fresh one, the January stop could be made twice.
  const inserts: Parameters<typeof storeStops>[2] = [];
  const stored = [{ id: 7, tenantId: 6 }];
  const overNewYear = edit(null, range('2027-12-30', '2028-01-01')).stops;
  await expect(storeStops(stored, overNewYear, inserts)).rejects.toThrow();
  // One day more: the stop that was stored without an answer becomes that.
  const longer = edit(null, range('2027-12-30', '2028-01-02')).stops;
  // Looks for the lost January stop, finds it as rule 8 and updates it to 1 and 2 January. Rule 7
  // already has its December days and is not sent again.
  await storeStops(stored, longer, inserts);
  // Only the December stop is wanted now, so rule 8 is deleted.
  await storeStops(stored, longer.slice(0, 1), inserts);
  // PUT and POST come from the first call, GET and PUT from the second, DELETE from the third.
  expect(sent.map(({ line }) => line.split(' ')[0])).toEqual(['PUT', 'POST', 'GET', 'PUT', 'DELETE']);
});

it('tells whether a rule holds today, and lists the newest of the own shop first', () => {
  // One match is enough: the second rule names Christmas Eve, but its weekday 7 covers this
  // Sunday. The last names Mondays only.
  const holds = (rule: Restriction) => isInForce(daysOf(rule), '2027-05-02'); // a Sunday
  expect(holds(stop({ dateFilter: '2027-05-01,02,03' }))).toBe(true);
  expect(holds(stop({ dateFilter: '2027-12-24', weekDayFilter: '6,7' }))).toBe(true);
  expect(holds(limit({ dateFilter: ['*-*-*'] }))).toBe(true);
  expect(holds(limit({ weekDayFilter: [1] }))).toBe(false);

  const rules = [
    limit({ id: 1, shopId: 'own', createdAt: '2027-01-01' }),
    stop({ id: 2, shopFilter: ['other', 'own'], createdAt: '2027-01-02' }),
    stop({ id: 3, shopFilter: null, createdAt: '2027-01-03' }),
  ];
  // Rule 3 holds in all shops without naming this one, so it appears only in the full list.
  expect(sortedFor('own', rules).map(({ id }) => id)).toEqual([2, 1]);
  expect(sortedFor(null, rules).map(({ id }) => id)).toEqual([3, 2, 1]);
});
