/*
 * Covers the helpers between a stored price rule and its form: which options are still missing,
 * which numbers would mislead, what is stored for empty settings and which dates are over. Partial
 * rules go through `toDraft` first, so its defaults are tested along with them.
 */
import { expect, it } from 'vitest';
import type { PriceRule } from '@/domain/records/rules';
import { areOver, missingOptions, toDraft, toRule, unfitOption } from './priceRule';

const dish = { productPattern: ['burger'] };
const order = { productSpecific: false };

// An empty list means that nothing is missing, `undefined` that this kind can never work here. The
// last row is for any product yet names one, so it is asked for no order options; a label starting
// with "FreeMeal:" needs no percentage or maximum.
it.each<[string, boolean, Partial<PriceRule>, readonly string[] | undefined]>([
  ['two for one', false, { ...dish, discountType: 'twoForOne' }, []],
  ['two for one, where dishes are not sold in pairs', true, { ...dish, discountType: 'twoForOne' }, undefined],
  [
    'a quantity discount without a price',
    false,
    { ...dish, discountType: 'bulkDiscount' },
    ['minQuantityToApply', 'newUnitPrice'],
  ],
  ['a discount for nobody', true, order, ['label', 'discountPct', 'discountMax']],
  ['a free meal', true, { ...order, options: { label: 'FreeMeal:Første måltid' } }, []],
  ['an old rule for any dish that names one', false, { ...order, ...dish }, []],
])('%s: says what keeps it from making anything cheaper', (_name, hasOrderRules, rule, missing) => {
  expect(missingOptions(toDraft(rule as PriceRule), hasOrderRules)).toEqual(missing);
});

it.each<[string, Partial<PriceRule>, string | undefined]>([
  ['a share of 30 is the whole order', { ...order, options: { discountPct: 30 } }, 'share'],
  ['a share', { ...order, options: { discountPct: 0.3 } }, undefined],
  ['of a price each, the øre are cut off', bulk(12.5), 'whole'],
  ['a price each', bulk(12), undefined],
])('%s', (_name, rule, wrong) => expect(unfitOption(toDraft(rule as PriceRule))).toBe(wrong));

/**
 * A function declaration is hoisted, so the table above can already call it.
 */
function bulk(newUnitPrice: number): Partial<PriceRule> {
  return { ...dish, discountType: 'bulkDiscount', options: { minQuantityToApply: 2, newUnitPrice } };
}

it('stores settings also where staff leave none: else the dish is cheaper on its tile alone', () =>
  expect(toRule({ ...toDraft(), options: undefined }).options).toEqual({}));

// "*-12-24" reaches into the next two years, so it is never wholly over, and one date still ahead
// is enough for `false`.
it('knows dates that are over, and leaves to others what is no date', () => {
  expect([['2020-12-24'], ['2020-12-24', '*-12-24'], ['24/12'], ['']].map(areOver)).toEqual([
    true,
    false,
    false,
    false,
  ]);
});
