/*
 * Runs the menu builder and the selection editor against one small catalog: a menu with a burger
 * as its main product, plus plain products. Selections mostly start from the builder, go through
 * one or two editor calls, and are then read back as a map from group id to choices. Each
 * selection handed to the editor is deeply frozen first, so a write in place throws instead of
 * passing unnoticed. Where nothing should change, the tests compare with `toBe`, which demands the
 * same object back and not merely an equal one.
 */
import { describe, expect, it } from 'vitest';
import { catalog, choose, from, group, product } from '@/domain/catalog/testCatalog';
import type { ProductConfiguration } from '@/domain/records/catalog';
import type { Choice, ProductSelectionData } from '@/domain/records/selection';
import { createCompositeSelectedProducts } from './menuSelection';
import {
  changeConfigSelection,
  changeGroupProductSelection,
  changeMainSelection,
  changeSubGroupProductSelection,
} from './selectionEditor';

/**
 * Without a second argument the default array is undefined, which the menu builder has to turn
 * into an empty list of ticks, as it does for `onions`.
 */
const checklist = (id: string, defaultSelectedArray?: number[]): ProductConfiguration => ({
  id,
  name: id,
  appearance: 'checklist',
  options: { defaultSelectedArray },
});
/**
 * Ties a group to one option of a configuration: the group is offered while the option with that
 * index is selected.
 */
const shownFor = (configurationId: string, optionIndex: number, defaultSelected?: string) => ({
  showIfConfigurationOptionSelected: { configurationId, optionIndex },
  defaultSelected,
});

/**
 * The two drink groups share `fanta` alone, so a change of size can carry that drink over but not
 * `cola`. `toys` hangs on `age` instead of `size` and must survive a resize. The `note`
 * configuration is no checklist, so the builder should leave it out of the main product.
 */
const built = catalog([
  product('menu', 0, {
    departmentId: 2,
    minQuantity: 1,
    groups: [
      group('extras', ['fries'], { defaultSelected: 'fries' }),
      { ...group('main', ['burger'], { defaultSelected: 'burger' }), appearance: 'single' },
      group('small drinks', ['cola', 'fanta'], shownFor('size', 0, 'cola')),
      group('large drinks', ['fanta', 'beer'], shownFor('size', 1, 'beer')),
      group('toys', ['fries'], shownFor('age', 0)),
    ],
    configurations: [
      { id: 'size', name: 'Size', appearance: 'switches', options: { defaultSelected: 0 } },
      { id: 'age', name: 'Age', appearance: 'switches', options: { defaultSelected: 0 } },
    ],
  }),
  product('burger', 50, {
    groups: [
      group('bread', ['bun', 'wrap'], { defaultSelected: 'bun' }),
      { ...group('dips', ['mayo', 'chili']), appearance: 'amount' },
    ],
    configurations: [checklist('salad', [0, 1]), checklist('onions'), { ...checklist('note'), appearance: 'textarea' }],
  }),
  ...['fries', 'cola', 'fanta', 'beer', 'bun', 'wrap', 'mayo', 'chili'].map((id) => product(id, 10)),
]);
const menu = built.getProduct('menu');
const burger = built.getProduct('burger');

/**
 * Freezes the object before it walks its values and returns the same reference, so identity checks
 * still work on the result. A value that contained itself would recurse without end.
 */
const freezeDeep = <T>(value: T): T => {
  if (value && typeof value === 'object') Object.values(Object.freeze(value)).forEach(freezeDeep);
  return value;
};
/**
 * The keys keep the order of the groups, which the resize test relies on when it compares the list
 * of keys.
 */
const choicesOf = ({ groups = [] }: Pick<ProductSelectionData, 'groups'>): Record<string, Choice[]> =>
  Object.fromEntries(groups.map(({ groupId, selectedProducts }) => [groupId, selectedProducts]));
/**
 * The cast holds only once the main product is a nested selection; a bare id would come back as a
 * string.
 */
const mainOf = (selection: ProductSelectionData) => choicesOf(selection)['main']![0] as ProductSelectionData;

const newMenu = () => freezeDeep(createCompositeSelectedProducts(menu, built));

it('starts a menu with one unit and its main product, of which nothing is chosen yet', () => {
  const selection = newMenu();
  expect(selection).toMatchObject({ productId: 'menu', quantity: 1 });
  // `bread` has `bun` as its default, yet the nested entry starts empty, because the builder gives
  // the main product's groups no choices. Only checklists start with their defaults.
  expect(mainOf(selection)).toEqual({
    productId: 'burger',
    groups: [from('bread'), from('dips')],
    configurations: [
      { configurationId: 'salad', selectedValue: [0, 1] },
      { configurationId: 'onions', selectedValue: [] },
    ],
  });
  // Sold on its own, the burger has no group with the appearance `single`, so the builder returns
  // early and the default `bun` stays chosen.
  expect(createCompositeSelectedProducts(burger, built).groups).toMatchObject([from('bread', 'bun'), from('dips')]);
});

describe('choosing a size', () => {
  const resize = (selection: ProductSelectionData) => changeMainSelection(freezeDeep(selection), menu, 'size', 1);
  const withDrink = (drink: string) => changeGroupProductSelection(newMenu(), menu, { id: 'small drinks' }, drink);

  it('swaps the groups that belong to an option and keeps every other choice', () => {
    // `bread` belongs to the burger, so this choice lies inside the main product and shows whether
    // a resize keeps nested choices too.
    const selection = changeGroupProductSelection(newMenu(), menu, { id: 'bread' }, 'wrap');
    const large = resize(selection);
    expect(large.configurations![0]!.selectedValue).toBe(1);
    // The order follows the groups of the product, not that of the old selection. `toys` stays
    // because `age` is still at option 0.
    expect(Object.keys(choicesOf(large))).toEqual(['extras', 'main', 'large drinks', 'toys']);
    expect(mainOf(large)).toEqual(mainOf(selection));
  });

  it('takes the drink along where the new size offers it, else the default', () => {
    // The new group takes the first non-empty list of earlier choices that it offers in full. For
    // `fanta` that is the old drink list; `fries` and `burger` don't fit. No list fits after
    // `cola`, so the default `beer` remains.
    expect(choicesOf(resize(withDrink('fanta')))['large drinks']).toEqual(['fanta']);
    expect(choicesOf(resize(withDrink('cola')))['large drinks']).toEqual(['beer']);
  });

  it('changes nothing for a configuration that the selection lacks', () => {
    const selection = newMenu();
    // `extras` is the id of a group, not of a configuration, so the editor stops before it builds
    // anything.
    expect(changeMainSelection(selection, menu, 'extras', 1)).toBe(selection);
  });
});

describe('choosing in a group', () => {
  const amount = (productId: string, quantity: number) => ({ productId, quantity });
  // Each row holds a test name, the choices before, the choice with an optional quantity, and the
  // choices after. Without a quantity the list is replaced; with one, a single product's units are
  // set, not added: `a` as a bare id counts as 1, and setting 2 gives 2, not 3.
  it.each<[string, Choice[], [string | string[], number?], Choice[]]>([
    ['replaces the choice', ['a'], ['b'], ['b']],
    ['takes a list', ['a'], [['b', 'c']], ['b', 'c']],
    ['adds an amount', [amount('a', 1)], ['b', 1], [amount('a', 1), amount('b', 1)]],
    ['starts with an amount', [], ['a', 1], [amount('a', 1)]],
    ['changes an amount', [amount('a', 1)], ['a', 2], [amount('a', 2)]],
    ['removes an amount of 0', [amount('a', 1), amount('b', 1)], ['a', 0], [amount('b', 1)]],
    ['removes nothing that is not there', [amount('a', 1)], ['b', 0], [amount('a', 1)]],
    ['ignores an amount below 0', [amount('a', 1)], ['a', -1], [amount('a', 1)]],
    ['counts a default choice as one unit', ['a'], ['b', 2], [amount('a', 1), amount('b', 2)]],
    ['does not charge a default choice twice', ['a'], ['a', 2], [amount('a', 2)]],
  ])('%s', (_, before, [choice, quantity], after) => {
    // The menu has no group `g`. That doesn't matter here, since the editor looks for the group in
    // the selection first and finds it there.
    const selection = freezeDeep(choose('x', 1, { groups: [from('g', ...before), from('other', 'z')] }));
    expect(choicesOf(changeGroupProductSelection(selection, menu, { id: 'g' }, choice, quantity))).toEqual({
      g: after,
      other: ['z'],
    });
  });

  it('reaches the groups of a main product, also behind another group with a choice', () => {
    // The search passes `extras` first. Its `fries` is a bare id outside the main group, so it
    // can't be opened and is skipped before the burger is reached.
    const selection = changeGroupProductSelection(newMenu(), menu, { id: 'dips' }, 'mayo', 2);
    expect(choicesOf(mainOf(selection))).toEqual({ bread: [], dips: [amount('mayo', 2)] });
    expect(choicesOf(selection)).toMatchObject({ extras: ['fries'], 'small drinks': ['cola'] });
  });
});

describe('the choices of a menu', () => {
  it('go to its main product where they are about that', () => {
    const withBread = freezeDeep(changeSubGroupProductSelection(newMenu(), menu, { id: 'bread' }, ['wrap']));
    // The second change starts from the result of the first, so it must keep `wrap` while it sets
    // the ticks.
    const selection = changeConfigSelection(withBread, menu, { id: 'onions' }, [2]);
    expect(choicesOf(mainOf(selection))['bread']).toEqual(['wrap']);
    expect(mainOf(selection).configurations![1]).toEqual({ configurationId: 'onions', selectedValue: [2] });
  });

  it('open a main product that is a bare id, which then follows the quantity of the menu', () => {
    // Here `burger` is a bare id. Opening it fills in its defaults, so `bread` comes back with
    // `bun` although only `dips` was changed.
    const selection = freezeDeep(choose('menu', 2, { groups: [from('extras', 'fries'), from('main', 'burger')] }));
    const changed = changeSubGroupProductSelection(selection, menu, { id: 'dips' }, ['mayo']);
    expect(choicesOf(mainOf(changed))).toEqual({ bread: ['bun'], dips: ['mayo'] });
    expect(mainOf(changed).quantity).toBeUndefined();
  });

  it('stay with the menu itself where they are its own', () => {
    // An empty list clears the group but leaves its entry in place.
    const selection = changeSubGroupProductSelection(newMenu(), menu, { id: 'extras' }, []);
    expect(choicesOf(selection)['extras']).toEqual([]);
    expect(mainOf(selection)).toEqual(mainOf(newMenu()));
  });

  it('change nothing for a group that nothing of it has', () => {
    const selection = newMenu();
    expect(changeSubGroupProductSelection(selection, menu, { id: 'sauces' }, ['mayo'])).toBe(selection);
  });
});

it('writes the choices of a simple product into its own groups and configurations', () => {
  // With the burger at the root, its groups are the selection's own and no nested product has to
  // be opened.
  const selection = freezeDeep(createCompositeSelectedProducts(burger, built));
  expect(choicesOf(changeSubGroupProductSelection(selection, burger, { id: 'bread' }, ['wrap']))['bread']).toEqual([
    'wrap',
  ]);
  expect(changeConfigSelection(selection, burger, { id: 'salad' }, [1]).configurations![0]!.selectedValue).toEqual([1]);
});
