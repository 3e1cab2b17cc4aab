/*
 * Checks how a served catalog becomes the one that a shop sells: which price rule counts for a
 * product, how overrides change it, how tags fill categories, and what prices and names come out.
 * Most rule tests go through enrich, which builds a whole catalog from small defaults, so that a
 * case spells out just what differs. Override tests call applyProductOverrides directly, and tile
 * prices are read from a catalog built without rules. The clock is faked for each test because
 * weekday rules depend on the current day.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import type { CatalogRecord, ProductOverride, ProductRecord } from '@/domain/records/catalog';
import type { DiscountType, PriceRule } from '@/domain/records/rules';
import { catalog, discount, group, product } from './testCatalog';
import { applyProductOverrides, getProductPrice, ProductMgr } from './productMgr';

// A Thursday evening: in the time zone of the shop, the date is another already for who reads it as New York time.
beforeEach(() => void vi.useFakeTimers({ toFake: ['Date'], now: new Date(2027, 2, 4, 20) }));
// Puts the real clock back, so that the faked date does not outlive a test.
afterEach(() => void vi.useRealTimers());

/**
 * A rule that counts as it stands: 10 off the burger, on any date. Each case changes only the
 * fields it is about.
 */
const rule = (id: string, fields: Partial<PriceRule> = {}): PriceRule => ({
  id,
  tenantId: 6,
  orderingDatePattern: ['*-*-*'],
  productPattern: ['burger'],
  discountType: 'simpleDiscountFixedAmount',
  discountValue: '10',
  options: {},
  ...fields,
});

/**
 * What a case may vary; whatever it leaves out gets a default in enrich.
 */
interface Sale {
  rules?: PriceRule[] | null;
  shopId?: string | null;
  products?: ProductRecord[];
  categories?: CatalogRecord[];
  currentDate?: string;
}
/**
 * Defaults replace undefined but not null. That is why a case can pass null for "no shop chosen"
 * or "no price rules", while a table row without a fourth entry sells in "north".
 */
const enrich = ({ rules = [], shopId = 'north', currentDate = '2027-03-04', ...data }: Sale) =>
  ProductMgr.createEnrichedProductCatalog(
    { products: [product('burger', 50)], categories: [], ...data },
    rules,
    shopId,
    'Europe/Copenhagen',
    'America/New_York',
    currentDate,
  );

// Each row holds a title, the fields that differ from the default rule, whether the rule should
// count, and optionally the shop. A date pattern may list days, so "*-03-01,04" fits the 4th of
// March. The weekday has a say only where the date pattern is null: the row for the 5th fails
// although weekday 4, the Thursday of the faked clock, fits.
describe('the price rule of a product', () => {
  const today = ['2027-3-4'];
  it.each<[string, Partial<PriceRule>, boolean, (string | null)?]>([
    ['for this shop', { shopPattern: ['south', 'north'] }, true],
    ['for every shop', { shopPattern: ['*-*-*'] }, true],
    ['for another shop', { shopPattern: ['south'] }, false],
    ['for another shop, when none is chosen', { shopPattern: ['south'] }, true, null],
    ['for no shop', { shopPattern: [] }, false],
    ['for the date in the shop', { orderingDatePattern: ['2026-*-*', '*-03-01,04'] }, true],
    ['for another date, in spite of the weekday', { orderingDatePattern: ['*-*-05'], weekDay: [4] }, false],
    ['for no date', { orderingDatePattern: [] }, false],
    ['for the weekday of the device', { orderingDatePattern: null, weekDay: [4] }, true],
    ['for another weekday', { orderingDatePattern: null, weekDay: [5, 6, 7] }, false],
    ['without any day', { orderingDatePattern: null }, false],
    ['for another product', { productPattern: ['cola'], orderingDatePattern: today }, false],
    ['of a kind that the tenant has a price for', { discountType: 'twoForOne' }, true],
    ['of a kind that the tenant has no price for', { discountType: 'twoForOne', tenantId: 100 }, false],
    ['of a kind that only a newer server knows', { discountType: 'happyHour' as DiscountType }, false],
  ])('%s', (_, fields, counts, shopId) => {
    // Keeps whatever these cases log as an error out of the test output.
    vi.spyOn(console, 'error').mockImplementation(() => undefined);
    const built = enrich({ rules: [rule('r', fields)], shopId });
    // A rule that does not count leaves the product without a discount, so the id is undefined.
    expect(built.getProduct('burger').discount?.discountId).toBe(counts ? 'r' : undefined);
  });

  // Order in the list decides, not the voucher: with "first" ahead of "second" the burger gets the
  // voucher rule and no deal tag, and with "open" ahead it gets the tag. A gift discount brings no
  // tag either. The rule's value "10" arrives as the number 10.
  it('is the first that names it; without a voucher it makes the product a deal', () => {
    const withVoucher = rule('first', { voucherPattern: ['v1'] });
    const first = enrich({ rules: [withVoucher, rule('second')] }).getProduct('burger');
    expect(first.discount).toMatchObject({ discountId: 'first', discountValue: 10, voucherPattern: ['v1'] });
    expect(first.tags).toBeUndefined();
    expect(
      enrich({ rules: [rule('gift', { options: { giftDiscount: true } })] }).getProduct('burger').tags,
    ).toBeUndefined();
    expect(enrich({ rules: [rule('open'), withVoucher] }).getProduct('burger').tags).toEqual(['deal']);
  });
});

// The tag does not come from the products here but from the discount: the rule names the burger,
// which thereby becomes a deal, while the cola stays untagged. Without rules nothing matches and
// the category keeps its InfoSection.
it('fills categories from tags, and leaves them when nothing has the tag', () => {
  const deals: CatalogRecord = {
    id: 1,
    extId: 1,
    name: 'Deals',
    fillWithProductsFromTags: ['deal'],
    elements: [{ objType: 'InfoSection' }],
  };
  const products = [product('burger', 50), product('cola', 20)];
  const elements = (rules: PriceRule[]) => enrich({ rules, products, categories: [deals] }).getCategory(1).elements;
  expect(elements([rule('r')])).toEqual([{ objType: 'ProductCatalogList', props: { products: ['burger'] } }]);
  expect(elements([])).toEqual(deals.elements);
});

// Null and an empty list differ: null skips the enrichment, overrides included, so the burger
// keeps its name, whereas an empty list still applies the override for "north". An object fails
// the array check, and a list with a hole in it fails later, with another message.
it('gives the plain catalog without price rules and refuses what is no list of rules', () => {
  const overrides = [{ type: 'nameOverride', shopIds: ['north'], valuesToOverride: { name: 'Big burger' } }];
  const products = [product('burger', 50, { overrides })];
  expect(enrich({ rules: null, products }).getProduct('burger').name).toBe('burger');
  expect(enrich({ products }).getProduct('burger').name).toBe('Big burger');
  expect(() => enrich({ rules: {} as PriceRule[] })).toThrow('Expected an array');
  expect(() => enrich({ rules: [undefined as unknown as PriceRule] })).toThrow('undefined filter');
});

// Nodes take over the fields of their record by reference, so without the copy made during
// enrichment this write would land in the served options.
it('is a catalog of its own: a change of its products reaches no record of the server', () => {
  const served = product('burger', 50, { options: { type: 'hot' } });
  enrich({ products: [served] }).getProduct('burger').options!.type = 'cold';
  expect(served.options).toEqual({ type: 'hot' });
});

// Each override is aimed at "north" unless a case says otherwise. Expected values are compared
// with toMatchObject, so a row lists only the fields it cares about.
describe('overrides of a shop', () => {
  const override = (type: string, valuesToOverride: object | null, fields: Partial<ProductOverride> = {}) => ({
    type,
    valuesToOverride: valuesToOverride as Record<string, unknown>,
    shopIds: ['north'],
    ...fields,
  });
  // The product's own values, which show whether an override replaced a field or left it alone.
  const own = { price: 50, priceStructure: { priceInGroup: 30, defaultPrice: 45 }, options: { type: 'hot' } };

  // Zero is treated in two ways. As the plain price it counts as empty, so 50 stays; inside the
  // price structure any number counts, so priceInGroup goes from 30 to 0 while the null leaves
  // defaultPrice at 45. Priorities are applied in ascending order, so "B" with 2 overwrites "A"
  // with 1 although it is listed first.
  it.each<[string, ProductOverride[], Partial<ProductRecord>]>([
    ['of another shop do nothing', [override('priceOverride', { price: 1 }, { shopIds: ['south'] })], own],
    [
      'take a new price and keep the price in groups',
      [override('priceOverride', { price: 60, priceStructure: { priceInGroup: null, defaultPrice: null } })],
      { ...own, price: 60 },
    ],
    [
      'take single prices of the structure',
      [override('priceOverride', { price: 0, priceStructure: { priceInGroup: 0, defaultPrice: null } })],
      { price: 50, priceStructure: { priceInGroup: 0, defaultPrice: 45 } },
    ],
    [
      'win by priority, not by place',
      [
        override('nameOverride', { name: 'B' }, { priority: 2 }),
        override('nameOverride', { name: 'A' }, { priority: 1 }),
      ],
      { name: 'B' },
    ],
    [
      'left empty replace nothing',
      [override('nameOverride', { name: '' }), override('isActiveOverride', null), override('priceOverride', null)],
      { ...own, name: 'burger', isActive: true },
    ],
    ['switch a product off', [override('isActiveOverride', { isActive: false })], { isActive: false }],
    [
      'reach the options of the point of sale',
      [override('foreignValuesOverride', { foreignIds: { pos: 7 } })],
      { foreignIds: { pos: 7 }, options: { type: 'hot', foreignIds: { pos: 7 } } },
    ],
  ])('%s', (_, overrides, expected) => {
    expect(applyProductOverrides(product('burger', 50, { ...own, overrides }), { shopId: 'north' })).toMatchObject(
      expected,
    );
  });

  // With no shop and no shop ids, the tag alone makes the override apply. Active tags are appended
  // after the product's own, and product "b" gets them without having any override.
  it('apply by active tags too, which every product then carries', () => {
    const overrides = [override('nameOverride', { name: 'Festive' }, { shopIds: [], tags: ['xmas'] })];
    const context = { shopId: null, activeTags: ['xmas'] };
    expect(applyProductOverrides(product('a', 1, { overrides, tags: ['new'] }), context)).toMatchObject({
      name: 'Festive',
      tags: ['new', 'xmas'],
    });
    expect(applyProductOverrides(product('b', 1), context).tags).toEqual(['xmas']);
  });
});

// 20 percent of 45 is 9, which leaves 36. A fixed 50 exceeds the price and is dropped entirely
// instead of being cut down to 45.
describe('the price that a tile shows', () => {
  const fixed = (value: number) => discount('simpleDiscountFixedAmount', value);
  it.each([
    ['a fixed amount off', 45, fixed(10), 35],
    ['nothing off for an amount above the price', 45, fixed(50), 45],
    ['a percentage off', 45, discount('percentDiscount', 20), 36],
    ['nothing off for a type that the basket works out', 45, discount('twoForOne', 10), 45],
    ['nothing off for a rule without a value', 45, fixed(NaN), 45],
  ])('has %s', (_, price, given, discountPrice) => {
    const built = catalog([product('a', price, { discount: given })]);
    expect(getProductPrice(built.getProduct('a'), built)).toEqual({ basePrice: price, discountPrice });
  });

  // The burger counts with its group price 40 and the cola with 15, since the price in the group
  // entry beats the 18 of its own structure: 55, or 49.5 after 10 percent. Size 1 also shows the
  // dessert, which adds 5 for 60 and 54; that the cake is inactive does not matter. The dips have
  // no default choice and add nothing.
  it('is the sum of the default choices for a menu, as far as the chosen size shows them', () => {
    const large = { showIfConfigurationOptionSelected: { configurationId: 'size', optionIndex: 1 } };
    const built = catalog([
      product('menu', 0, {
        discount: discount('percentDiscount', 10),
        groups: [
          group('main', ['burger'], { defaultSelected: 'burger' }),
          {
            ...group('drink', [], { defaultSelected: 'cola' }),
            products: [{ id_ref: 'cola', productPriceInGroup: 15 }],
          },
          group('dessert', ['cake'], { defaultSelected: 'cake', ...large }),
          group('dips', ['dip']),
        ],
        configurations: [{ id: 'size', name: 'Size', appearance: 'switches', options: { defaultSelected: 0 } }],
      }),
      product('burger', 60, { priceStructure: { priceInGroup: 40 } }),
      product('cola', 20, { priceStructure: { priceInGroup: 18 } }),
      product('cake', 25, { isActive: false, priceStructure: { priceInGroup: 5 } }),
      product('dip', 3),
    ]);
    const menu = built.getProduct('menu');
    expect(getProductPrice(menu, built)).toEqual({ basePrice: 55, discountPrice: 49.5 });
    expect(getProductPrice(menu, built, 1)).toEqual({ basePrice: 60, discountPrice: 54 });
  });
});

// The checklist is left out although it has a selection, and the text "undefined" is printed as an
// empty note.
it('names a configured product in full', () => {
  const configurations = [
    { name: 'Size', appearance: 'radiobuttons', selected: 2, options: { options: [{ id: 2, name: 'Large' }] } },
    { name: 'Extras', appearance: 'checklist', selected: 2, options: { options: [{ id: 2, name: 'Bacon' }] } },
    { name: 'Note', appearance: 'textarea', value: 'no onions' },
    { name: 'Greeting', appearance: 'textarea', value: 'undefined' },
  ];
  expect(ProductMgr.getProductName({ configurations }, 'Burger')).toBe(
    "Burger - Size: Large, Note: 'no onions', Greeting: ''",
  );
  expect(ProductMgr.getProductName({}, 'Burger')).toBe('Burger');
});

// Only the choice of 5 is added to 50: the one of 7 has amount 0, and the group with the 100 is
// skipped as a whole.
it('adds up a product with the choices that carry an amount', () => {
  const choice = (price: number, amount: number) => ({ price, options: { amount } });
  const groups = [
    { products: [choice(5, 1), choice(7, 0)] },
    { options: { useInGroupOnly: true }, products: [choice(100, 1)] },
  ];
  expect(ProductMgr.getFullPrice({ price: 50, groups })).toBe(55);
});
