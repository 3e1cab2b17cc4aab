/*
 * Pins down the order in which line trees are walked, how their units and generation-5 totals are
 * counted, and how they are pruned. The small `tree` is shared by the walking and pruning tests,
 * so nothing may change it.
 */
import { describe, expect, it } from 'vitest';
import type { PlainOrderLine } from '@/domain/records/orderLine';
import { countUnits, orderLinePruner, orderLineTree } from './orderLineTree';

/**
 * The empty subLines matter: the generation-5 total reads them without a fallback.
 */
const line = (name: string, fields: Partial<PlainOrderLine> = {}): PlainOrderLine => ({
  type: 'Product',
  name,
  subLines: [],
  ...fields,
});
const tree = [line('A', { subLines: [line('A1'), line('A2')] }), line('B')];
const note = (names: string[], { name }: PlainOrderLine, parent?: PlainOrderLine | null) => [
  ...names,
  parent ? `${parent.name}>${name}` : name!,
];

it('walks a tree from its end', () => {
  expect(orderLineTree.reduceOrderLines(tree, note, [] as string[])).toEqual(['B', 'A2', 'A1', 'A']);
  // Only the top level runs backwards; below it, A1 still comes before A2. The walk above reverses
  // the whole flattened list and passes no parent.
  expect(orderLineTree.foldOrderLinesReverse(tree, note, [] as string[])).toEqual(['B', 'A>A1', 'A>A2', 'A']);
});

it('counts the units of a tree, configurations aside', () => {
  const dip = line('Dip', { quantity: 3 });
  // 1 for the menu and 3 for the dip; the configuration counts 0 together with the dip below it.
  expect(
    countUnits(line('Menu', { quantity: 1, subLines: [dip, line('Size', { type: 'Config', subLines: [dip] })] })),
  ).toBe(4);
});

describe('the total of a generation-5 tree', () => {
  const dip = line('Dip', { price: 3, quantity: 1 });
  // One dip gives (10 + 3) x 2 = 26, two in a group (10 + 3 + 3) x 2 = 32. With free units the
  // group's totalPriceAccum of 3 replaces the sum of its dips, so 26 again.
  it.each<[string, PlainOrderLine, number]>([
    ['multiplies the choices by the product', line('Burger', { price: 10, quantity: 2, subLines: [dip] }), 26],
    [
      'looks through groups',
      line('Burger', {
        price: 10,
        quantity: 2,
        subLines: [line('Dips', { type: 'Aggregation', subLines: [dip, dip] })],
      }),
      32,
    ],
    [
      'takes the worked-out total of a group with free units',
      line('Burger', {
        price: 10,
        quantity: 2,
        subLines: [
          line('Dips', { type: 'Aggregation', options: { freeQuantity: 1 }, totalPriceAccum: 3, subLines: [dip, dip] }),
        ],
      }),
      26,
    ],
    [
      'takes the price of a deal as a whole',
      line('Deal', {
        type: 'CombinatorLine',
        totalPriceAccum: 99,
        subLines: [line('Burger', { price: 80, quantity: 1 })],
      }),
      99,
    ],
    ['takes discounts off', line('Member', { type: 'Discount', totalPrice: -5 }), -5],
  ])('%s', (_, top, total) => {
    expect(orderLineTree.getTotalPriceG5([top])).toBe(total);
  });
});

it('prunes a tree into a new one', () => {
  const { INCLUDE, EXCLUDE_AND_FLATTEN_CHILDREN, EXCLUDE_AND_PRUNE_CHILDREN } = orderLinePruner.PrunePredicateEnum;
  const pruned = orderLinePruner.prune(tree, ({ name }) => (name === 'A' ? EXCLUDE_AND_FLATTEN_CHILDREN : INCLUDE));
  // The children of A move up into its place, ahead of B.
  expect(pruned.map(({ name }) => name)).toEqual(['A1', 'A2', 'B']);
  expect(tree[0]!.subLines).toHaveLength(2);
  expect(() => orderLinePruner.prune(tree, () => EXCLUDE_AND_PRUNE_CHILDREN)).toThrow('CodingError');
});
