/*
 * Holds date patterns to two answers that must agree: the list of dates a pattern expands to, and
 * the compiled test that accepts a date. The application's clock is pinned to 15 June 2023, so "*"
 * as year starts there unless a test moves it. The last table drives the rule filter, where a
 * single filter that matches nothing drops the rule.
 */
import { afterEach, beforeEach, describe, expect, it } from 'vitest';
import { appClock } from './appClock';
import { expandWildcardDates, getFilteredRules, matchesDatePattern, parseWildcardDates } from './datePatterns';

// Noon in mid-June falls in 2023 in whatever zone the device has, so "*" means 2023 to 2025.
beforeEach(() => appClock.setDate(Date.UTC(2023, 5, 15, 12)));
afterEach(() => appClock.resetDate());

describe('a date pattern', () => {
  it.each<[pattern: string, count: number, first: string, last: string]>([
    ['2021-12-24,31', 2, '2021-12-24', '2021-12-31'],
    ['2021-7-5', 1, '2021-07-05', '2021-07-05'],
    ['2024-02-*', 29, '2024-02-01', '2024-02-29'],
    ['2023-02-*', 28, '2023-02-01', '2023-02-28'],
    ['*-12-24', 3, '2023-12-24', '2025-12-24'],
    ['*-*-*', 365 + 366 + 365, '2023-01-01', '2025-12-31'],
  ])('%s stands for %i dates, which its compiled test accepts', (pattern, count, first, last) => {
    const dates = expandWildcardDates(pattern);
    expect([dates.length, dates[0], dates.at(-1)]).toEqual([count, first, last]);
    const matches = matchesDatePattern(pattern);
    expect(dates.every(matches)).toBe(true);
    // The first two lie a year outside what "*" covers; the empty text has NaN as its year, which
    // no list includes.
    expect(['2022-12-24', '2026-12-24', ''].some(matches)).toBe(false);
  });

  it('begins "*" with the year that the shop has', () => {
    // 23:30 UTC is already 00:30 on 1 January 2024 in Copenhagen, but still 18:30 on 31 December
    // 2023 in New York.
    appClock.setDate(Date.UTC(2023, 11, 31, 23, 30));
    expect(parseWildcardDates('*-01-01', 'Europe/Copenhagen')[0]).toBe('2024-01-01');
    expect(parseWildcardDates('*-01-01', 'America/New_York')[0]).toBe('2023-01-01');
  });
});

it.each<[why: string, filters: object, shopId: string | null, concerns: boolean]>([
  ['no filters', {}, 'a', true],
  ['one of the products', { productFilter: ['cake', 'tea'] }, 'a', true],
  ['other products', { productFilter: ['tea'] }, 'a', false],
  ['an empty list', { productFilter: [] }, 'a', false],
  ['another department', { departmentFilter: [2] }, 'a', false],
  ['another shop', { shopFilter: ['b'] }, 'a', false],
  ['a shop, while none is chosen', { shopFilter: ['a'] }, null, false],
])('a rule with %s', (_why, filters, shopId, concerns) => {
  // Without a chosen shop the filter is compared with an empty list, so a rule bound to any shop
  // is dropped.
  expect(getFilteredRules({ rules: [filters], productIds: ['cake'], departmentIds: [1], shopId })).toHaveLength(
    concerns ? 1 : 0,
  );
});
