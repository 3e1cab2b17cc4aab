/*
 * Builds tiles from a small catalog and a basket, then checks what they show, whether they are
 * sold, and how units are added and removed. The catalog is shared by all the tests, while the
 * tiles are built anew by each call of itemsOf, because updateTileItems changes them in place.
 */
import { expect, it, vi } from 'vitest';
import { catalog, choose, group, product } from '@/domain/catalog/testCatalog';
import { addUnits, buildTileItems, findProducts, removeUnits, sumQuantities, updateTileItems } from './tileItems';

/**
 * Department 2 and a 'single' group with a default make the named product the menu's main dish.
 * The dips group is there to be ignored.
 */
const menu = (main: string) =>
  product(`menu of ${main}`, 0, {
    departmentId: 2,
    groups: [{ ...group('main', [main], { defaultSelected: main }), appearance: 'single' }, group('dips', ['plain'])],
  });
const built = catalog([
  product('plain', 10),
  product('gone', 10, { isActive: false }),
  product('burger', 10, { groups: [group('extras', ['plain'])] }),
  product('elsewhere', 10, { assortmentRules: [{ shopId: 'harbour', tenantId: 6, productId: 'elsewhere' }] }),
  ...['burger', 'plain', 'gone', 'nothing'].map(menu),
]);

const itemsOf = (ids: string[], shopId?: string) =>
  buildTileItems(
    findProducts(built, ids, () => undefined),
    {
      catalog: built,
      selections: [choose('plain', 1), choose('burger', 1), choose('plain', 2)],
      shopId,
      priceOf: ({ price = 0 }) => ({ basePrice: price, discountPrice: price }),
    },
  );

it('passes over an id whose product is gone', () => {
  const report = vi.fn();
  expect(findProducts(built, ['plain', 'left long ago', 'gone'], report).map(({ id }) => id)).toEqual([
    'plain',
    'gone',
  ]);
  expect(report.mock.calls).toEqual([['left long ago']]);
});

it('shows what is in the basket, and whether there is something to choose', () => {
  const items = itemsOf(['plain', 'burger', 'menu of burger', 'menu of plain']);
  expect(items.map(({ quantity, productSelections }) => [quantity, productSelections.length])).toEqual([
    [3, 2],
    [1, 1],
    [0, 0],
    [0, 0],
  ]);
  // A menu answers for its main dish: the burger has extras, the plain dish has none, although
  // both menus have groups.
  expect(items.map((item) => item.hasGroupsOrConfigurations)).toEqual([false, true, true, false]);
  // The plain tile held 3 units and must drop to 0, since the new basket replaces the old one.
  updateTileItems(items, [choose('burger', 4)]);
  expect(items.map(({ quantity }) => quantity)).toEqual([0, 4, 0, 0]);
});

// An inactive main dish is still found in the catalog, so its menu is sold; a missing one disables
// the menu.
it.each([
  ['plain', undefined, true],
  ['gone', undefined, false],
  ['elsewhere', undefined, true],
  ['elsewhere', 'harbour', false],
  ['elsewhere', 'station', true],
  ['menu of burger', 'harbour', true],
  ['menu of gone', undefined, true],
  ['menu of nothing', undefined, false],
])('tells whether %s is sold in shop %s: %s', (id, shopId, isEnabled) => {
  expect(itemsOf([id], shopId)[0]?.isProductEnabled).toBe(isEnabled);
});

// Taking 2 from [2, 1] uses up the last line, then leaves 1 of the first. With a minimum of 5,
// taking 1 from 5 drops the line, and the remaining count of -4 ends the recursion.
it.each([
  ['of the last selection first', [2, 1], undefined, 2, [1]],
  ['until none is left', [1, 1], undefined, 2, []],
  ['but never more than there are', [1], undefined, 2, []],
  ['of a line of several one by one', [3], undefined, 1, [2]],
  ['and with them what falls below the minimum', [5], 5, 1, []],
])('takes units away %s', (_title, quantities, minQuantity, count, left) => {
  const selections = quantities.map((quantity) => choose('plain', quantity));
  const result = removeUnits(selections, { ...built.getProduct('plain'), minQuantity } as never, count);
  expect(result.map(({ quantity }) => quantity)).toEqual(left);
  // The selections passed in must stay as they were.
  expect(selections.map(({ quantity }) => quantity)).toEqual(quantities);
});

it('adds up to the wanted number, however many lines there are', () => {
  const pair = [choose('plain', 1), choose('plain', 1)];
  // Only the first line grows: 3 + 1.
  expect(sumQuantities(addUnits(pair, built.getProduct('plain'), 2))).toBe(4);
});
