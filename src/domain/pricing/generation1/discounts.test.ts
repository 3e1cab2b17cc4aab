/*
 * Prices small baskets in two ways that have to agree: the total that OrderMgr works out, and the
 * sum of the receipt lines made from the same basket. The helper buy sends a purchase down both
 * paths, and the tests compare the results with amounts worked out by hand. The tables hold plain
 * records, because they are built before the beforeAll hook registers generation 1; the mapping to
 * lines waits until a test runs. One test skips buy and hands ready-made lines to ReceiptMgr.
 */
import { beforeAll, describe, expect, it } from 'vitest';
import { OrderMgr } from '@/domain/order/orderMgr';
import type { ProductRecord } from '@/domain/records/catalog';
import type { ProductSelectionData } from '@/domain/records/selection';
import { ProductSelection } from '@/domain/order/productSelection';
import { ReceiptMgr } from '@/domain/receipt/receiptMgr';
import { catalog, choose, discount, from, group, product } from '@/domain/catalog/testCatalog';
import { useGeneration1 } from '.';

beforeAll(useGeneration1);

interface Purchase {
  products: ProductRecord[];
  basket: ProductSelectionData[];
  vouchers?: string[];
}

/** What the customer pays, and the lines of the receipt. */
const buy = ({ products, basket, vouchers = [] }: Purchase) => {
  // Both paths get the same catalog and vouchers, so a difference between total and sum can only
  // come from how they calculate.
  const menu = catalog(products);
  const total = OrderMgr(menu).getTotalPrice(basket, { vouchers });
  const receipts = ReceiptMgr();
  const lines = receipts.mapToReceiptLinesG1(ProductSelection.mapToOrderLines(menu, basket));
  const receipt = receipts.calculateDiscountsForReceiptLines(lines, { vouchers, productCatalog: menu });
  // Lines without a total of their own count as 0, else the sum would become NaN.
  const sum = receipt.reduce((kroner, { totalPrice = 0 }) => kroner + totalPrice, 0);
  // The sum is rounded to whole øre, since adding fractions can leave tiny remainders and the
  // tests compare exactly. The total is passed on as it came.
  return { total, sum: Math.round(100 * sum) / 100, receipt };
};

const pizza = (...[type, value, options, vouchers]: Parameters<typeof discount>) =>
  product('pizza', 50, { discount: discount(type, value, options, vouchers) });
const sizes = {
  id: 'size',
  name: 'Size',
  appearance: 'switches',
  options: { options: [{ id: 0, name: 'Large', priceModifier: { value: 10 } as never }] },
};
/**
 * The chosen id is 0, so this also shows that a falsy id counts as a choice.
 */
const large = { configurations: [{ configurationId: 'size', selectedValue: 0 }] };

describe('discounts of single products', () => {
  it.each<[why: string, ProductRecord, ProductSelectionData, total: number]>([
    [
      'a fixed amount is taken off each unit: 3 × (50 − 10)',
      pizza('simpleDiscountFixedAmount', 10),
      choose('pizza', 3),
      120,
    ],
    ['an amount above the price takes nothing off', pizza('simpleDiscountFixedAmount', 60), choose('pizza', 2), 100],
    ['a missing amount takes nothing off', pizza('simpleDiscountFixedAmount', NaN), choose('pizza', 2), 100],
    ['a percentage: 100 − 20 %', pizza('percentDiscount', 20), choose('pizza', 2), 80],
    ['half an øre goes up: 1,13 − 50 %', { ...pizza('percentDiscount', 50), price: 1.13 }, choose('pizza'), 0.57],
    ['above 100 % the price is 0, not below', pizza('percentDiscount', 150), choose('pizza', 2), 0],
    [
      'a bulk price from 3 units on: 3 × 40',
      pizza('bulkDiscount', 0, { minQuantityToApply: 3, newUnitPrice: 40 }),
      choose('pizza', 3),
      120,
    ],
    [
      'a bulk price is cut to whole kroner: 3 × 40',
      pizza('bulkDiscount', 0, { minQuantityToApply: '3', newUnitPrice: '40.95' }),
      choose('pizza', 3),
      120,
    ],
    [
      'no bulk price for 2 units',
      pizza('bulkDiscount', 0, { minQuantityToApply: 3, newUnitPrice: 40 }),
      choose('pizza', 2),
      100,
    ],
    ['two for one: 2 × 50 / 2', pizza('twoForOne', NaN), choose('pizza', 2), 50],
    ['a discount that nobody knows', pizza('familyDiscount', 10), choose('pizza', 2), 100],
  ])('%s', (_why, sold, selection, total) => {
    expect(buy({ products: [sold], basket: [selection] })).toMatchObject({ total, sum: total });
  });

  // The surcharge is paid once for the line, not for each unit: 2 × 50 + 10 = 110 before the
  // discount. For the bulk price the 10 above the base price of 100 is kept and added to 2 × 30,
  // which gives 70.
  it.each<[why: string, Parameters<typeof discount>, total: number]>([
    ['stay when an amount is taken off: 2 × 40 + 10', ['simpleDiscountFixedAmount', 10], 90],
    ['stay beside a bulk price: 2 × 30 + 10', ['bulkDiscount', 0, { minQuantityToApply: 2, newUnitPrice: 30 }], 70],
    ['shrink with a percentage: 110 − 10 %', ['percentDiscount', 10], 99],
    [
      'stay when the percentage is of the base price: 110 − 10',
      ['percentDiscount', 10, { discountBasePriceOnly: true }],
      100,
    ],
  ])('surcharges of options %s', (_why, terms, total) => {
    const products = [{ ...pizza(...terms), configurations: [sizes] }];
    expect(buy({ products, basket: [choose('pizza', 2, large)] })).toMatchObject({ total, sum: total });
  });

  it('shows the old prices beside the new ones', () => {
    // The old prices are those before the discount, per unit and for the line: 50 and 3 × 50.
    const { receipt } = buy({ products: [pizza('simpleDiscountFixedAmount', 10)], basket: [choose('pizza', 3)] });
    expect(receipt).toMatchObject([{ price: 40, oldPrice: 50, totalPrice: 120, oldTotalPrice: 150 }]);
  });

  it('asks for one of the vouchers of the discount', () => {
    // Either voucher is enough. Without one, or with an unrelated one, the pizza keeps its full
    // price of 50.
    const products = [pizza('simpleDiscountFixedAmount', 10, {}, ['v1', 'v2'])];
    const basket = [choose('pizza')];
    expect(buy({ products, basket })).toMatchObject({ total: 50, sum: 50 });
    expect(buy({ products, basket, vouchers: ['v3'] })).toMatchObject({ total: 50, sum: 50 });
    expect(buy({ products, basket, vouchers: ['v2'] })).toMatchObject({ total: 40, sum: 40 });
  });

  it('gives the prize of a game only to who won it', () => {
    // Three things have to come together: giftDiscount in the discount, isPrize.fromGame in the
    // product and addedByGame in the basket line. The first purchase lacks only the last of them
    // and pays 50.
    const prize = {
      ...pizza('percentDiscount', 100, { giftDiscount: true }),
      options: { isPrize: { fromGame: true } },
    };
    expect(buy({ products: [prize], basket: [choose('pizza')] })).toMatchObject({ total: 50, sum: 50 });
    expect(buy({ products: [prize], basket: [choose('pizza', 1, { addedByGame: true })] })).toMatchObject({
      total: 0,
      sum: 0,
    });
  });
});

it.each<[why: string, Parameters<typeof discount>, total: number]>([
  ['an amount', ['simpleDiscountFixedAmount', 10], 120],
  ['a percentage', ['percentDiscount', 10, { discountBasePriceOnly: true }], 117],
])('takes %s off a dish that is sold in pieces, and has no units of its own', (_why, terms, total) => {
  // With noMainProduct the line consists of its parts alone, and useProductsInGroup marks the
  // discount as one of parts. The amount then comes off once, instead of times a quantity that is
  // missing, and discountBasePriceOnly has no effect: 130 − 10 = 120 and 130 − 13 = 117.
  const options = { noMainProduct: true, useProductsInGroup: true };
  const products = [
    { ...product('sushi', 0, { discount: discount(...terms), options }), groups: [group('rolls', ['salmon'])] },
    product('salmon', 65, { priceStructure: { priceInGroup: 65 } }),
  ];
  const groups = [from('rolls', { productId: 'salmon', quantity: 2 })];
  const basket = [choose('sushi', 1, { quantity: undefined, groups })];
  expect(buy({ products, basket })).toMatchObject({ total, sum: total });
});

describe('products that have a basket line for each unit', () => {
  // This option switches two-for-one from halving a line to counting pairs over the basket lines
  // of the same product.
  const separate = { options: { canHaveMultipleProductSelections: true } };
  const offered = { ...pizza('twoForOne', NaN), ...separate };

  // Pairs run on from line to line. For 1 and 3 units the first line completes none and costs 50;
  // the second brings the count from 1 to 4 and completes two, so two of its three units are free:
  // 150 − 100 = 50.
  it.each<[units: number[], total: number]>([
    [[1, 1, 1, 1, 1], 150],
    // The basket can raise the units of a line.
    [[2], 50],
    [[1, 3], 100],
    [[3, 1, 2], 150],
  ])('have every second unit free in a two-for-one deal: lines of %j', (units, total) => {
    const basket = units.map((quantity) => choose('pizza', quantity));
    expect(buy({ products: [offered], basket })).toMatchObject({ total, sum: total });
  });

  it('have a fixed amount taken off each unit of a line', () => {
    // Pairs matter to two-for-one only; a fixed amount goes by the quantity of the line: 150 − 3 ×
    // 10.
    const products = [{ ...pizza('simpleDiscountFixedAmount', 10), ...separate }];
    expect(buy({ products, basket: [choose('pizza', 3)] })).toMatchObject({ total: 120, sum: 120 });
  });

  it('are no part of their deal inside a menu', () => {
    const products = [
      product('menu', 0, { options: { noMainProduct: true }, groups: [group('main', ['pizza'])] }),
      { ...offered, priceStructure: { priceInGroup: 40 }, groups: [group('extras', ['cheese', 'ham'])] },
      product('cheese', 5, { priceStructure: { priceInGroup: 5 } }),
      product('ham', 5, { priceStructure: { priceInGroup: 5 } }),
    ];
    // Inside the menu the pizza costs 40 + 5 + 5 = 50, the same as the one sold alone.
    const pizzaWithExtras = { productId: 'pizza', groups: [from('extras', 'cheese', 'ham')] };
    // Only top-level lines are counted, and the menu counts under its own id. If its pizza counted
    // as well, the second one would complete a pair and be free, for a total of 50.
    const basket = [choose('menu', 1, { groups: [from('main', pizzaWithExtras)] }), choose('pizza')];
    expect(buy({ products, basket })).toMatchObject({ total: 100, sum: 100 });
  });

  it('halves every line where the receipt asks for that', () => {
    // The product's fields are spread into the line, so id is cleared after the spread. The clone
    // gives the second line objects of its own. With halveTwoForOne each line drops to 25, where
    // counting pairs would leave one at 50 and make the other free.
    const lines = [
      { type: 'Product', rootProductId: 'pizza', price: 50, quantity: 1, totalPrice: 50, ...offered, id: undefined },
    ];
    expect(
      ReceiptMgr().calculateDiscountsForReceiptLines([...lines, ...structuredClone(lines)], { halveTwoForOne: true }),
    ).toMatchObject([
      { price: 25, totalPrice: 25 },
      { price: 25, totalPrice: 25 },
    ]);
  });
});

describe('menus', () => {
  const menu = (terms?: ReturnType<typeof discount>) => ({
    ...product('menu', 0, { discount: terms, options: { noMainProduct: true } }),
    groups: [group('main', ['burger']), group('side', ['fries'])],
  });
  const products = (terms?: ReturnType<typeof discount>) => [
    menu(terms),
    product('burger', 0, { priceStructure: { priceInGroup: 20 } }),
    product('fries', 0, { priceStructure: { priceInGroup: 15 } }),
  ];
  // The choices have no quantity of their own and take that of the menu: two menus cost 2 × (20 +
  // 15) = 70.
  const basket = (quantity: number) => [
    choose('menu', quantity, { groups: [from('main', 'burger'), from('side', 'fries')] }),
  ];

  it.each<[why: string, Parameters<typeof discount>, total: number]>([
    ['an amount: 2 × (50 − 10) + 2 × 20', ['simpleDiscountFixedAmount', 10], 120],
    ['a percentage of all: 140 − 10 %', ['percentDiscount', 10], 126],
    ['a percentage of the base price: 140 − 10', ['percentDiscount', 10, { discountBasePriceOnly: true }], 130],
    ['a bulk price: 2 × 30 + 2 × 20', ['bulkDiscount', 0, { minQuantityToApply: 2, newUnitPrice: 30 }], 100],
    ['two for one: 140 / 2', ['twoForOne', NaN], 70],
  ])('adds up with a side dish and %s', (_why, terms, total) => {
    const sold = [{ ...pizza(...terms), groups: [group('side', ['fries'])] }, product('fries', 20)];
    // A choice is priced by priceInGroup, not by the product's own price, so the fries need it to
    // cost 20 here.
    sold[1]!.priceStructure = { priceInGroup: 20 };
    const chosen = [choose('pizza', 2, { groups: [from('side', 'fries')] })];
    expect(buy({ products: sold, basket: chosen })).toMatchObject({ total, sum: total });
  });

  it('takes no more off than what the customer chose costs, where the usual choice is dearer', () => {
    // The base price counts the shake at 20, but the water costs 12. The percentage is therefore
    // taken of the smaller figure, 12; taken of 20 it would bring the line down to −8.
    const terms = discount('percentDiscount', 100, { discountBasePriceOnly: true });
    const drinks = group('drink', ['shake', 'water'], { defaultSelected: 'shake' });
    const sold = [
      { ...menu(terms), groups: [drinks] },
      product('shake', 0, { priceStructure: { priceInGroup: 20 } }),
      product('water', 0, { priceStructure: { priceInGroup: 12 } }),
    ];
    const chosen = [choose('menu', 1, { groups: [from('drink', 'water')] })];
    expect(buy({ products: sold, basket: chosen })).toMatchObject({ total: 0, sum: 0 });
  });

  it('takes nothing off when the amount is above the price of the menu', () => {
    // One menu costs 35, so 36 is just too much: 2 × 36 = 72 is above 70, and the price stays
    // whole instead of falling to 0.
    const terms = discount('simpleDiscountFixedAmount', 36);
    expect(buy({ products: products(terms), basket: basket(2) })).toMatchObject({ total: 70, sum: 70 });
  });

  it('takes a fixed amount off the products of the menu in turn, for each unit', () => {
    // For each menu the burger takes up 20 of the 30 and the fries the remaining 10, which leaves
    // 5. Two menus cost 2 × 5 = 10.
    const terms = discount('simpleDiscountFixedAmount', 30);
    const { total, sum, receipt } = buy({ products: products(terms), basket: basket(2) });
    expect({ total, sum }).toEqual({ total: 10, sum: 10 });
    // Lines of other types are left out; the order of the products matters, as the amount is used
    // up from the first one on.
    expect(receipt.filter(({ type }) => type === 'Product')).toMatchObject([
      { name: 'burger', price: 0, totalPrice: 0 },
      { name: 'fries', price: 5, totalPrice: 10 },
    ]);
  });
});
