/*
 * Checks what customers pay in generation 5, from a small hand-made catalogue and basket to the
 * final total. Nearly all cases go through buy, which maps the basket to lines and lets OrderMgr
 * add them up, so a wrong total can come from either step. Generation 5 has to be registered
 * before the first case, as OrderMgr is asked for it by number. The sums in the case names are the
 * expected calculation. The last case calls the generation-4 mapper directly and reads the totals
 * on its line.
 */
import { beforeAll, describe, expect, it, vi } from 'vitest';
import { OrderMgr } from '@/domain/order/orderMgr';
import { catalog, choose, discount, from, group, product } from '@/domain/catalog/testCatalog';
import type { ProductCatalogData, ProductRecord } from '@/domain/records/catalog';
import type { PlainOrderLine } from '@/domain/records/orderLine';
import type { PriceRule } from '@/domain/records/rules';
import type { ProductSelectionData } from '@/domain/records/selection';
import { mapToOrderLinesG4 } from '@/domain/pricing/generation4/orderLineMapper';
import { useGeneration5 } from '.';
import { mapToOrderLinesG5 } from './orderLineMapper';

beforeAll(useGeneration5);

/**
 * What a case needs to set up an order. Rules, tags and vouchers may be left out; data replaces
 * fields of the catalogue itself, such as the date or the chosen shop.
 */
interface Purchase {
  products: ProductRecord[];
  basket: ProductSelectionData[];
  rules?: PriceRule[];
  tags?: string[];
  vouchers?: string[];
  data?: Partial<ProductCatalogData>;
}

const buy = ({ products, basket, rules = [], tags = [], vouchers, data }: Purchase) => {
  // The case's own data comes last, so it wins over the fixed date and even over the rules.
  const menu = catalog(products, { priceRules: rules, currentDate: '2024-03-04', ...data });
  const lines = mapToOrderLinesG5(menu, basket, { vouchers }, tags);
  // The lines are mapped already; inputIsLines tells the manager to add them up instead of taking
  // them for selections.
  return { total: OrderMgr(menu, { generation: 5 }).getTotalPrice(lines, { inputIsLines: true }), lines };
};

const burger = (...terms: Parameters<typeof discount>) => product('burger', 50, { discount: discount(...terms) });

describe('discounts of single products', () => {
  // The two kinds differ at the limit: a fixed amount of 60 on a price of 50 is ignored, so two
  // units cost 100, while 150 % is cut so that the price ends at 0. One unit is too few for a
  // family discount of two and keeps its price of 50.
  it.each<[why: string, ProductRecord, ProductSelectionData, total: number]>([
    [
      'a fixed amount is taken off each unit: 3 × (50 − 10)',
      burger('simpleDiscountFixedAmount', 10),
      choose('burger', 3),
      120,
    ],
    ['an amount above the price takes nothing off', burger('simpleDiscountFixedAmount', 60), choose('burger', 2), 100],
    ['a percentage: 2 × (50 − 25 %)', burger('percentDiscount', 25), choose('burger', 2), 75],
    ['above 100 % the price is 0, not below', burger('percentDiscount', 150), choose('burger', 2), 0],
    [
      'a family discount needs several units',
      burger('familyDiscount', 0, { label: 'x', applyQuantity: 2, newCombinedPrice: 80 }),
      choose('burger', 1),
      50,
    ],
  ])('%s', (_why, sold, selection, total) => {
    expect(buy({ products: [sold], basket: [selection] }).total).toBe(total);
  });

  // The parts of one menu cost 40 + 25 = 65. Of its two dips one is free, which leaves 2 for each
  // menu and 4 for both. The dips stay outside the discount: 2 × 15 + 4 = 34, and 65 + 4 = 69 at
  // 50 %. An amount of 66 is above 65, so the full 2 × 67 = 134 is due.
  it.each<[why: string, Parameters<typeof discount>, total: number]>([
    ['an amount for each unit: 2 × (65 − 50) + dip', ['simpleDiscountFixedAmount', 50], 34],
    ['nothing, where the amount is above the price', ['simpleDiscountFixedAmount', 66], 134],
    ['a percentage: 2 × 65 / 2 + dip', ['percentDiscount', 50], 69],
  ])('takes off a menu whose parts make its price %s', (_why, terms, total) => {
    const groups = [group('main', ['burger']), group('side', ['fries']), group('dips', ['dip'], { freeQuantity: 1 })];
    const menu = { ...product('menu', 0, { discount: discount(...terms) }), groups };
    const sold = { products: [menu, product('burger', 40), product('fries', 25), product('dip', 2)] };
    const chosen = [from('main', 'burger'), from('side', 'fries'), from('dips', { productId: 'dip', quantity: 2 })];
    const { lines, ...paid } = buy({ ...sold, basket: [choose('menu', 2, { groups: chosen })] });
    // The total on the menu's line must agree with that of the order, as both are shown to
    // customers or passed on as the price of the same thing.
    expect([paid.total, lines[0]!.totalPriceAccum]).toEqual([total, total]);
  });

  it('charges the full price for a discount that nobody can work out, and tells of it once', () => {
    // Keeps the expected message out of the test output and counts it.
    const report = vi.spyOn(console, 'error').mockImplementation(() => undefined);
    const sold = { products: [burger('twoForOne', NaN)], basket: [choose('burger', 2), choose('burger', 1)] };
    expect([buy(sold).total, buy(sold).total]).toEqual([150, 150]);
    // Two orders with two burger lines each meet the same unknown discount four times, yet it is
    // reported once.
    expect(report).toHaveBeenCalledOnce();
    report.mockRestore();
  });

  it('asks for the voucher of the discount, and names it on the line', () => {
    const sold = { products: [burger('simpleDiscountFixedAmount', 10, {}, ['v1'])], basket: [choose('burger', 2)] };
    const tags = ['(Voucher, COFFEE, v2, Free coffee)', '(Voucher, SUMMER, v1, Summer deal)'];
    // The discount wants v1, so redeeming v2 changes nothing: 2 × 50, and no voucher line below
    // the burger. The two empty objects fix the number of lines at three, since toMatchObject
    // compares the length of arrays.
    expect(buy({ ...sold, vouchers: ['v2'], tags })).toMatchObject({ total: 100, lines: [{ subLines: [] }, {}, {}] });
    const { total, lines } = buy({ ...sold, vouchers: ['v1', 'v2'], tags });
    expect(total).toBe(80);
    const manager = OrderMgr(catalog(sold.products), { generation: 5 });
    // Given selections instead of lines, the manager has to reach the same 80 by itself.
    expect(manager.getTotalPrice(sold.basket, { vouchers: ['v1'] })).toBe(80);
    expect(lines[0]).toMatchObject({
      totalPriceBeforeAccum: 100,
      subLines: [{ name: 'VOUCHER', tags: ['Voucher.SUMMER.v1.Summer deal'] }],
    });
  });
});

describe('family discounts', () => {
  const family = { applyQuantity: 2, newCombinedPrice: 80 };
  // Later spreads win, so a case can replace the size or the price of the deal and keep the rest.
  const terms = (label: string, products: string[], options: object) => ({
    ...discount('familyDiscount', 0, { label, ...family, ...options }),
    productPattern: products,
  });
  const both = terms('both', ['burger', 'wrap'], {});
  const products = [
    product('burger', 50, { discount: both }),
    product('wrap', 45, { discount: both }),
    product('cola', 20),
  ];
  // Reduces the lines to what the cases compare; the meta lines at the end would only get in the
  // way.
  const outline = (lines: PlainOrderLine[]) =>
    lines
      .filter(({ type }) => type !== 'Meta')
      .map(({ name, quantity, totalPriceAccum }) => [name, quantity, totalPriceAccum]);

  // Five units match and a deal takes two, so four go into deals and one wrap is left. The units
  // are taken in basket order, which gives the mixed second deal. The wrap comes before the cola
  // in the result because leftover matching units are put ahead of the others.
  it('join units of different lines; what is left stays one line: 2 × 80 + 45 + 2 × 20', () => {
    const { total, lines } = buy({ products, basket: [choose('burger', 3), choose('cola', 2), choose('wrap', 2)] });
    expect(total).toBe(245);
    expect(outline(lines)).toEqual([
      ['burger & burger', 1, 80],
      ['burger & wrap', 1, 80],
      ['wrap', 1, 45],
      ['cola', 2, 40],
    ]);
  });

  // The triple takes both burgers and the wrap for 99. The colas are still free for the second
  // discount, which pairs them for 30, so the order costs 129.
  it('leave units to the next discount, the highest priority first: 99 + 2 × 20', () => {
    const triple = terms('triple', ['burger', 'wrap'], { applyQuantity: 3, newCombinedPrice: 99, priority: 2 });
    const colas = terms('colas', ['cola'], { newCombinedPrice: 30, priority: 1 });
    const sold = [
      product('burger', 50, { discount: triple }),
      product('wrap', 45, { discount: triple }),
      product('cola', 20, { discount: colas }),
    ];
    expect(buy({ products: sold, basket: [choose('burger', 2), choose('wrap', 1), choose('cola', 2)] }).total).toBe(
      129,
    );
  });

  // The plain burger and the first dipped one form the deal, and the second dipped one is left at
  // 50 + 5. The dip inside the deal costs nothing extra, because the burger has a price of its own
  // and the group has no included amount.
  it('keep lines of one product apart when their choices differ', () => {
    const dips = [group('dips', ['dip'])];
    const sold = [{ ...product('burger', 50, { discount: both }), groups: dips }, product('dip', 5)];
    const dipped = choose('burger', 2, { productSelectionId: 'dipped', groups: [from('dips', 'dip')] });
    const { total, lines } = buy({ products: sold, basket: [choose('burger', 1), dipped] });
    expect(outline(lines)).toEqual([
      ['burger & burger', 1, 80],
      ['burger', 1, 55],
    ]);
    expect(total).toBe(135);
  });

  // The drink group has no default, so its first product, water at 20, sets the included amount
  // and a cola adds 5. The dip is within the free quantity and adds 0. The menu itself has no
  // price, which is why its groups count as surcharge at all.
  it('add what a menu costs above the included choices, but not its free units: 120 + 2 × (25 − 20)', () => {
    const deal = { ...terms('menus', ['menu'], { newCombinedPrice: 120 }) };
    const menu = {
      ...product('menu', 0, { discount: deal }),
      groups: [
        group('drink', ['water', 'cola'], { includedInMenuPrice: true }),
        group('dips', ['dip'], { freeQuantity: 1 }),
      ],
    };
    const sold = [menu, product('water', 20), product('cola', 25), product('dip', 5)];
    const basket = [choose('menu', 2, { groups: [from('drink', 'cola'), from('dips', 'dip')] })];
    expect(buy({ products: sold, basket }).total).toBe(130);
  });

  it('ask for their voucher', () => {
    const members = { ...both, voucherPattern: ['v1'] };
    const sold = { products: [product('burger', 50, { discount: members })], basket: [choose('burger', 2)] };
    expect([buy(sold).total, buy({ ...sold, vouchers: ['v1'] }).total]).toEqual([100, 80]);
  });
});

describe('choices', () => {
  const dips = (options = {}) => ({
    ...product('burger', 40),
    groups: [group('dips', ['mayo', 'aioli', 'truffle'], options)],
  });
  // Mayo has two prices, 5 when bought alone and 6 as a choice in a group, so a case shows which
  // of them was used.
  const sauces = [
    product('mayo', 5, { priceStructure: { priceInGroup: 6 } }),
    product('aioli', 8),
    product('truffle', 10),
  ];

  it('cost what the group asks, for each unit of the product: 2 × (40 + 7)', () => {
    const burgerWithDip = dips();
    // The group's own price beats the 6 that mayo asks in groups. It is given as text, so it must
    // be read as a number too.
    burgerWithDip.groups[0]!.products = [{ id_ref: 'mayo', productPriceInGroup: '7' }];
    const basket = [choose('burger', 2, { groups: [from('dips', 'mayo')] }), choose('mayo', 1)];
    expect(buy({ products: [burgerWithDip, ...sauces], basket }).total).toBe(94 + 5);
  });

  // Both free units go to the mayo at 6, although the truffle was chosen first. Generation 4 does
  // the opposite and gives the dearest for free.
  it('are free up to the number that the group includes, the cheapest first: 40 + 8 + 10', () => {
    const chosen = from('dips', 'truffle', { productId: 'mayo', quantity: 2 }, 'aioli');
    const products = [dips({ freeQuantity: 2 }), ...sauces];
    expect(buy({ products, basket: [choose('burger', 1, { groups: [chosen] })] }).total).toBe(58);
  });

  it('bring the deposit of the point of sale with them', () => {
    // The first entry adds no price and must be passed over. Each cola then costs 20 + 1.5, which
    // makes 43 for two.
    const pant = { onlinePosRules: { cart: [{ name: 'Other' }, { name: 'Pant', inclPrice: 1.5 }] } };
    const cola = product('cola', 20, { foreignIds: pant });
    const { total, lines } = buy({ products: [cola], basket: [choose('cola', 2)] });
    expect(total).toBe(43);
    expect(lines[0]!.subLines).toMatchObject([{ name: 'Pant', price: 1.5 }]);
    // With true as the last argument the deposit gets no line of its own.
    expect(mapToOrderLinesG5(catalog([cola]), [choose('cola', 2)], {}, [], true)[0]!.subLines).toEqual([]);
  });
});

describe('the membership discount', () => {
  // A rule that applies on all days and gives 10 % of at most 50 kroner. The second argument
  // changes single options; the first replaces whole fields of the rule.
  const rule = (fields: Partial<PriceRule>, options: object): PriceRule => ({
    id: 1,
    tenantId: 100,
    productSpecific: false,
    orderingDatePattern: ['*-*-*'],
    discountType: 'percentDiscount',
    discountValue: null,
    options: { label: 'Basic', discountMax: 50, discountPct: 0.1, priority: 1, ...options },
    ...fields,
  });
  const member = '(Membership, Basic)';
  const freeMeal = '(FirstMeal, true)';
  const products = [product('burger', 300, { tenantId: 100 })];
  const basket = [choose('burger')];
  // The two zones are 18 hours apart on this date, so a day converted from one to the other would
  // often be the wrong one.
  const data = {
    currentDate: `${new Date().getFullYear()}-03-04`,
    userTimeZone: 'Pacific/Auckland',
    pickupTimeZone: 'America/New_York',
  };
  // Gives undefined when the order has no discount line, so a case can tell no discount from one
  // with another amount.
  const discountOf = (rules: PriceRule[], tags: string[], more: Partial<Purchase> = {}) => {
    const { lines, total } = buy({ products, basket, rules, tags, data, ...more });
    const line = lines.find(({ type }) => type === 'Discount');
    return line && { total, totalPrice: line.totalPrice, tags: line.tags };
  };

  it('takes a part of the order, up to a maximum, and a free meal', () => {
    // Without a free meal the base of 300 is capped at 50, and 10 % of that is 5. A free meal adds
    // 100 to the cap and is itself given in full: (150 − 100) × 0.1 + 100 = 105.
    const rules = [rule({}, {})];
    expect(discountOf(rules, [])).toBeUndefined();
    expect(discountOf(rules, [member])).toEqual({ total: 295, totalPrice: -5, tags: ['Basic', 'DiscountCapped'] });
    expect(discountOf(rules, [member, freeMeal])).toEqual({
      total: 195,
      totalPrice: -105,
      tags: ['Basic', 'DiscountCapped', 'FreeMeal'],
    });
    // The second rule sets the worth of the meal to 60 instead of 100: (110 − 60) × 0.1 + 60 = 65.
    expect(
      discountOf([...rules, rule({}, { label: 'FreeMeal: May', discountMax: 60 })], [member, freeMeal])?.totalPrice,
    ).toBe(-65);
    // A free meal alone gives nothing; it needs a membership rule to be part of.
    expect(discountOf(rules, [freeMeal])).toBeUndefined();
  });

  it('is the best for the customer; of equal ones the first by priority', () => {
    // The first two both give 10 % of 300. The one with priority 2 wins although it is listed
    // later, so the rules must be sorted before bestDiscount, which keeps the first of equal ones.
    // The third has the highest priority but gives 5.
    const rules = [
      rule({}, { label: 'Basic low', priority: 1, discountMax: 300 }),
      rule({}, { label: 'Basic high', priority: 2, discountMax: 300 }),
      rule({}, { label: 'Basic capped', priority: 3 }),
    ];
    expect(discountOf(rules, [member])).toEqual({ total: 270, totalPrice: -30, tags: ['Basic high'] });
  });

  // Each row changes the basic rule, which applies as it stands, and expects a discount line or
  // none. The chosen shop is 12, so the pattern 123 matches because it contains that id, and 3
  // does not. An empty shop pattern matches no shop, whereas a rule without one isn't limited.
  it.each<[why: string, Partial<PriceRule>, applies: boolean]>([
    ['the day that it is in the shop, whatever the customer’s zone', { orderingDatePattern: ['*-03-04'] }, true],
    ['another day', { orderingDatePattern: ['*-03-05'] }, false],
    ['no day', { orderingDatePattern: null }, false],
    ['every weekday', { orderingDatePattern: null, weekDay: [1, 2, 3, 4, 5, 6, 7] }, true],
    ['a shop whose id holds the chosen one', { shopPattern: ['123'] }, true],
    ['another shop', { shopPattern: ['3'] }, false],
    ['no shop', { shopPattern: [] }, false],
    ['every shop', { shopPattern: ['*-*-*'] }, true],
    ['single products', { productSpecific: true }, false],
    ['a voucher that is not redeemed', { voucherPattern: ['v1'] }, false],
  ])('of a rule for %s', (_why, fields, applies) => {
    expect(Boolean(discountOf([rule(fields, {})], [member], { data: { ...data, selectedShopId: '12' } }))).toBe(
      applies,
    );
  });

  // A menu has no price, so its parts are multiplied: (30 + 20) × 2 = 100. The burger adds 30 and
  // its dip 5, which makes a base of 135. With pant_included the deposits of two colas raise it to
  // 137. The maximum of 500 keeps the cap out of the sum.
  it('is taken of menus for each unit, of extras once, and not of deposits: (2 × 50 + 30 + 5) / 10', () => {
    const pant = { onlinePosRules: { cart: [{ name: 'Pant', inclPrice: 1 }] } };
    const sold = [
      { ...product('menu', 0, { tenantId: 100 }), groups: [group('parts', ['fries', 'cola'])] },
      { ...product('burger', 30), groups: [group('dips', ['dip'])] },
      product('fries', 30),
      product('cola', 20, { foreignIds: pant }),
      product('dip', 5),
    ];
    const chosen = [
      choose('menu', 2, { groups: [from('parts', 'fries', 'cola')] }),
      choose('burger', 1, { groups: [from('dips', 'dip')] }),
    ];
    const rules = (options = {}) => [rule({}, { discountMax: 500, ...options })];
    expect(discountOf(rules(), [member], { products: sold, basket: chosen })?.totalPrice).toBeCloseTo(-13.5);
    expect(
      discountOf(rules({ pant_included: true }), [member], { products: sold, basket: chosen })?.totalPrice,
    ).toBeCloseTo(-13.7);
  });

  // At equal priority the deal is dropped and the discount is taken of all three burgers. With a
  // higher one the deal stays, and its two units no longer count towards the discount.
  it('takes the place of family discounts of no higher priority', () => {
    const deal = (priority: number) => ({
      ...discount('familyDiscount', 0, { label: 'x', applyQuantity: 2, newCombinedPrice: 500, priority }),
      productPattern: ['burger'],
    });
    const total = (priority: number) =>
      buy({
        products: [product('burger', 300, { tenantId: 100, discount: deal(priority) })],
        basket: [choose('burger', 3)],
        rules: [rule({}, { discountMax: 1000, priority: 1 })],
        tags: [member],
        data,
      }).total;
    // 900 − 90, or the deal and 300 − 30
    expect([total(1), total(2)]).toEqual([810, 770]);
  });
});

// Even an empty basket gets them. Without a table in the tags the number is -1.
it('ends with the order’s meta lines', () => {
  const { lines } = buy({ products: [], basket: [], tags: ['(Nps, abc)'] });
  expect(lines).toMatchObject([
    { name: 'NPS', type: 'Meta', values: [{ type: 'Nps', npsHash: 'abc' }] },
    { name: 'TABLE_SERVING', type: 'Meta', values: [{ type: 'TableServing', tableNumber: -1 }] },
  ]);
});

// One truffle and two mayos cost 20, and the free unit is the truffle at 10, so 10 is left to pay
// for each burger. The total before discounts counts the full 20: 2 × 50 + 2 × 20 = 140.
it('prices generation 4 with the dearest additions free: 2 × 50 + 2 × 10', () => {
  const sold = [
    { ...product('burger', 50), groups: [group('dips', ['truffle', 'mayo'], { freeQuantity: 1 })] },
    product('truffle', 10),
    product('mayo', 5),
  ];
  const dips = from('dips', { productId: 'truffle', quantity: 1 }, { productId: 'mayo', quantity: 2 });
  const [line] = mapToOrderLinesG4(catalog(sold), [choose('burger', 2, { groups: [dips] })]);
  expect(line).toMatchObject({ totalPriceAccum: 120, totalPriceBeforeAccum: 140 });
});
