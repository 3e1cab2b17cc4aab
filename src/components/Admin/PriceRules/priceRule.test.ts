import { expect, it } from 'vitest';
import type { PriceRule } from '@/domain/records/rules';
import { missingOptions, toDraft } from './priceRule';

const dish = { productPattern: ['burger'] };
const order = { productSpecific: false };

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
