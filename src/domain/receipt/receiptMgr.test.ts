/*
 * Checks generation 1 receipts through the manager that bundles them: mapping order lines to
 * receipt lines, adding up totals, printing, and naming orders and pickup times. The main rule
 * under test is that the receipt lines add up to the order's total however its lines are nested.
 * Most order lines come from a small catalog, while the section and print tests build theirs by
 * hand to control names and layout.
 */
import { beforeAll, describe, expect, it } from 'vitest';
import { OrderLine } from '@/domain/orderLines/orderLine';
import { useGeneration1 } from '@/domain/pricing/generation1';
import type { ProductSelectionData } from '@/domain/records/selection';
import { ProductSelection } from '@/domain/order/productSelection';
import { catalog, choose, from, group, product } from '@/domain/catalog/testCatalog';
import { ReceiptMgr } from './receiptMgr';

beforeAll(useGeneration1);

const receipts = ReceiptMgr();
const sauce = {
  id: 'sauce',
  name: 'Sauce',
  appearance: 'switches',
  options: { options: [{ id: 0, name: 'Truffle', priceModifier: { value: 5 } as never }] },
};
/**
 * Picks the option at position 0, which adds 5.
 */
const truffle = [{ configurationId: 'sauce', selectedValue: 0 }];
/**
 * Both cost less inside a group, 20 instead of 25 and 4 instead of 6, so a sum that used the
 * ordinary price would stand out.
 */
const parts = [
  product('fries', 25, { priceStructure: { priceInGroup: 20 } }),
  product('dip', 6, { priceStructure: { priceInGroup: 4 } }),
];

describe('receipts of generation 1', () => {
  // The same products are offered in both groups, but only "Dips" sets useInGroupOnly. That gives
  // the two ways of nesting which the cases below compare.
  const burger = (dips: object) => ({
    ...product('burger', 90),
    configurations: [sauce],
    groups: [group('Side', ['fries', 'dip']), group('Dips', ['dip', 'fries'], { useInGroupOnly: true, ...dips })],
  });

  it.each<[why: string, Partial<ProductSelectionData>, total: number]>([
    [
      'an option counts once, however the order lines are nested: 90 + 5 + 20',
      { groups: [from('Side', 'fries')] },
      115,
    ],
    ['a choice inside the product: 90 + 5 + 4', { groups: [from('Dips', 'dip')] }, 99],
    ['several: 90 + 5 + 4 + 20', { groups: [from('Dips', 'dip', 'fries')] }, 119],
    ['both kinds: 90 + 5 + 4 + 20 + 4', { groups: [from('Side', 'fries', 'dip'), from('Dips', 'dip')] }, 123],
  ])('add up to the total: %s', (_why, choices, total) => {
    const menu = catalog([burger({}), ...parts]);
    const lines = ProductSelection.mapToOrderLines(menu, [
      choose('burger', 1, { ...choices, configurations: truffle }),
    ]);
    const sum = receipts.mapToReceiptLinesG1(lines).reduce((kroner, { totalPrice = 0 }) => kroner + totalPrice, 0);
    // Both figures are compared with the expected one, so an error shared by receipt and total
    // would show as well.
    expect({ sum, total: receipts.getTotalPrice(lines) }).toEqual({ sum: total, total });
  });

  it('begin a section for a menu, unless it is named like its first product', () => {
    const line = (name: string, subLines: object[] = []) =>
      new OrderLine({ type: 'Aggregation', name, rootProductId: 'x', subLines: subLines as never });
    const cola = { type: 'Product', name: 'Cola', price: 10, quantity: 1, unitType: 'stk.' };
    const titles = (name: string) =>
      receipts.mapToReceiptLinesG1([line(name, [cola])]).map((entry) => [entry.type, entry.name, entry.groupStart]);
    // The heading takes the start of the group and the product below it loses it. Without a
    // heading the product itself starts the group.
    expect(titles('Menu')).toEqual([
      ['Section', 'Menu', true],
      ['Product', 'Cola', false],
    ]);
    expect(titles('Cola')).toEqual([['Product', 'Cola', true]]);
  });

  it('count the deposit of heat boxes only where it is asked for', () => {
    const menu = catalog([{ ...product('stew', 12.5), heatable: true, configurations: [sauce] }]);
    const selection = choose('stew', 3, { configurations: truffle });
    const lines = ProductSelection.mapToOrderLines(menu, [selection], { heatBoxes: true });
    // 3 * 12.5 + 5 = 42.5: the sauce is charged once, not for each unit.
    expect(receipts.getTotalPrice(lines)).toBe(42.5);
    expect(receipts.getTotalPrice(lines, { withReturnables: true })).toBe(242.5);
    // With perLine the amounts come apart: 42.5 for the dish and 200 for the deposit, together the
    // 242.5 above.
    expect(receipts.getTotalPrice(lines, { withReturnables: true, withDiscount: false, perLine: true })).toEqual([
      42.5, 200,
    ]);
    expect(receipts.getTotalPriceCents(lines)).toBe(4250);
    expect(receipts.mapOrderLinesToOrderSummaryLines(lines).map(({ name }) => name)).toEqual([
      'stew',
      'Depositum for termokasser',
    ]);
  });

  it('print as text', () => {
    const line = { type: 'Product', quantity: 2, name: 'Burger', price: 45, unitType: 'stk.', totalPrice: 90 };
    // The unit text has 15 characters, so 35 blanks fill it up to 50, and the total row reaches
    // the same column. The last entry is empty because the text ends with a line break.
    expect(receipts.printReceipt([line] as never).split('\n')).toEqual([
      '2    Burger',
      `     á 45,- pr. stk.${' '.repeat(35)}90,-`,
      `     i alt${' '.repeat(45)}90,-`,
      '',
    ]);
  });
});

it('names an order and its pickup time', () => {
  const order = { pickupDate: '2021-12-24', pickupTime: '12:30:00' };
  // The last four digits remain.
  expect(receipts.shortOrderNumber(1234567)).toBe('4567');
  expect(receipts.getVerbosePickupDateTime(order)).toBe('24-12-2021 kl. 12:30');
  expect(receipts.getLocaleDate(order, 'da', 'd. MMMM yyyy', 'dateOnly')).toBe('24. december 2021');
  // Without a format of its own the date begins with the weekday and ends with the time, seconds
  // left out.
  expect(receipts.getLocaleDate(order, 'da')).toMatch(/^Fredag .*24\. december.* kl\. 12:30$/);
});
