/*
 * Checks `findObstacles` in two ways. A small table sets one older rule against a new one and
 * expects the right reason and partiality. Then, for each tenant, seeded dishes are priced in a
 * real order with and without a rule, and the outcome must agree with what `missingOptions` and
 * `findObstacles` predict. Both parts share a fixed day, shop and voucher code.
 */
import { afterAll, beforeAll, describe, expect, it, vi } from 'vitest';
import { tenantIds } from '@/config/tenants/tenantIds';
import { ProductMgr } from '@/domain/catalog/productMgr';
import { catalog, product } from '@/domain/catalog/testCatalog';
import { getBaseAndDiscountPrice } from '@/domain/catalog/productPrice';
import { OrderMgr } from '@/domain/order/orderMgr';
import { Generations } from '@/domain/orderLines/generations';
import { useGeneration1 } from '@/domain/pricing/generation1';
import { useGeneration5 } from '@/domain/pricing/generation5';
import type { PriceRule } from '@/domain/records/rules';
import { seed } from '../../../../server/seed';
import { diceFor, guestOf } from '../../../../server/seed/orders';
import { findObstacles } from './obstacles';
import { missingOptions, toDraft } from './priceRule';

/**
 * The weekday matters: `weekDay: [3]` below has to hold on this day, or that condition would make
 * no dish cheaper.
 */
const today = '2027-01-13'; // a Wednesday
const [shop, voucher] = ['here', 'code'];
useGeneration1();
useGeneration5();
// Only `Date` is faked, so timers and promises go on as usual.
beforeAll(() => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(`${today}T12:00:00+01:00`) });
  // Rules that no brand of the kind can price are reported.
  vi.spyOn(console, 'error').mockReturnValue();
});
afterAll(() => void vi.useRealTimers());

type Terms = Partial<PriceRule>;
const discounts: Terms[] = [
  { discountType: 'simpleDiscountFixedAmount', discountValue: 10 },
  { discountType: 'simpleDiscountFixedAmount', discountValue: 999 },
  { discountType: 'percentDiscount', discountValue: 10 },
  { discountType: 'percentDiscount', discountValue: 10, options: { discountBasePriceOnly: true } },
  { discountType: 'bulkDiscount', options: { minQuantityToApply: 2, newUnitPrice: 5 } },
  { discountType: 'bulkDiscount', options: { minQuantityToApply: 2, newUnitPrice: 999 } },
  { discountType: 'twoForOne' },
];
/**
 * Each of these holds in the order priced below: the day is a Wednesday, the catalog is opened for
 * `shop`, and the voucher is handed in. Whether a dish gets cheaper thus depends on the discount
 * alone.
 */
const conditions: Terms[] = [
  { orderingDatePattern: ['*-*-*'] },
  { orderingDatePattern: ['*-*-*'], voucherPattern: [voucher] },
  { weekDay: [3] },
  { orderingDatePattern: ['*-*-*'], shopPattern: [shop] },
];

// The new rule holds on weekdays 1, 6 and 7 in two shops. An older one on days 1 and 2 shares only
// day 1, so it is in the way partially; one on all three days but in a single shop is partial too.
// Days are counted from `today` on, so a date in 2026 never collides.
it.each<[what: string, earlier: Terms, expected: object[]]>([
  ['every day', { orderingDatePattern: ['*-*-*'] }, [{ reason: 'first', isPartial: false }]],
  [
    'with a code that the new rule doesn’t ask for',
    { orderingDatePattern: ['*-*-*'], voucherPattern: [voucher] },
    [{ reason: 'firstWithCode', isPartial: false }],
  ],
  ['on one of its days', { weekDay: [1, 2] }, [{ reason: 'first', isPartial: true }]],
  ['on other days', { weekDay: [3, 4, 5] }, []],
  ['on a day that is over', { orderingDatePattern: ['2026-12-24'] }, []],
  ['in one of its shops', { weekDay: [1, 6, 7], shopPattern: [shop] }, [{ reason: 'first', isPartial: true }]],
  ['in other shops', { weekDay: [1, 6, 7], shopPattern: ['elsewhere'] }, []],
  ['for other dishes', { weekDay: [1, 6, 7], productPattern: ['soup'] }, []],
])('names an older rule that goes first %s', (_what, terms, expected) => {
  const menu = catalog([product('burger', 50)]);
  // Both rules start from this. A percentage has no obstacle of its own, so whatever is found
  // comes from the older rule. The row's terms are spread last and may replace the products, as
  // the one with "soup" does.
  const percent = { discountType: 'percentDiscount' as const, discountValue: 10, productPattern: ['burger'] };
  const found = findObstacles(
    { ...percent, weekDay: [1, 6, 7], shopPattern: [shop, 'there'] },
    [menu.getProduct('burger')],
    {
      earlier: [{ ...percent, id: 1, tenantId: 6, ...terms }],
      priceOf: ({ price = 0 }) => price,
      today,
    },
  );
  expect(found).toMatchObject(expected);
  expect(found).toHaveLength(expected.length);
});

describe.each(tenantIds)('tenant %i', (tenantId) => {
  const products = seed(new Date(`${today}T12:00:00+01:00`)).products.filter((dish) => dish.tenantId === tenantId);
  // Dishes count as one kind if they agree on having a price, having groups and the names of their
  // options; the options' values are ignored. A dish at 50 with neither groups nor options gives
  // "false,true".
  const kindOf = ({ price, groups, options }: (typeof products)[number]) =>
    [!price, !groups?.length, ...Object.keys(options ?? {}).sort()].join();
  // Keeps the first dish of each kind. Every dish kept is priced under 28 combinations of discount
  // and condition, so the whole menu would multiply the work.
  const sold = products
    .filter(({ canBeInRootOfProductSelection, isActive }) => canBeInRootOfProductSelection && isActive)
    .filter((dish, index, all) => all.findIndex((one) => kindOf(one) === kindOf(dish)) === index);
  const generation = Generations.getGenerationByTenant(tenantId);
  const open = (rules: PriceRule[]) =>
    ProductMgr.createEnrichedProductCatalog(
      { products, categories: [], departments: [] },
      rules,
      shop,
      'Europe/Copenhagen',
      'Europe/Copenhagen',
      today,
    );
  // The menu without rules: the yardstick for the order's total and the source of the base prices.
  const usual = open([]);
  const guest = guestOf(products);

  it('says of each kind of dish that a rule makes no cheaper why that is, and of no other', () => {
    for (const terms of discounts) {
      for (const condition of conditions) {
        const rule = { id: 1, tenantId, productSpecific: true, options: {}, ...terms, ...condition } as PriceRule;
        const offered = open([{ ...rule, productPattern: sold.map(({ id }) => id) }]);
        for (const { id, name, options } of sold) {
          const draft = toDraft({ ...rule, productPattern: [id] });
          const canBeStored = missingOptions(draft, generation === 5)?.length === 0;
          const priceOf = (catalog: typeof usual) => {
            const two = guest(Number(id.slice(-12)), 2, diceFor(name));
            return OrderMgr(catalog, { generation }).getTotalPrice([two], { vouchers: [voucher] });
          };
          // Two of the dish are ordered, since the bulk discounts start at two and two for one
          // needs a pair.
          const isCheaper = priceOf(offered) < priceOf(usual);
          // Without earlier rules only the dish's own reasons are left, and one dish gives one
          // obstacle at most.
          const [obstacle] = findObstacles(rule, [usual.getProduct(id)], {
            earlier: [],
            priceOf: (dish) => getBaseAndDiscountPrice(dish, usual).basePrice,
            today,
          });
          const isOfPieces = options?.useProductsInGroup;
          // What it costs nobody knows before it is chosen.
          if (isOfPieces && rule.discountValue === 999) continue;
          // Nobody can take two of it.
          const isSound = isCheaper && !(isOfPieces && rule.discountType === 'twoForOne');
          // Name, terms and condition stand on both sides only so that a failure shows which
          // combination broke. With 999 off a dish at 50 the obstacle is "dear", so the order must
          // not be cheaper. In generation 5 two for one has no terms at all, so `canBeStored` is
          // false there.
          expect([name, terms, condition, canBeStored && !obstacle]).toEqual([name, terms, condition, isSound]);
        }
      }
    }
  });
});
