/*
 * Follows a staff selection from its first unit through changes of size, dips and pieces until
 * nothing is left of it. The products are built once and shared by most tests, which works because
 * each change returns a new selection and leaves product and predecessor alone. They cover a menu
 * with groups tied to its size, a product counted by the piece, and one where nothing is chosen
 * beforehand.
 */
import { expect, it } from 'vitest';
import { isOffered } from '@/domain/catalog/questions';
import { catalog, group, product } from '@/domain/catalog/testCatalog';
import { lacksForStaff } from '@/domain/selections/lacksForStaff';
import { amountIn, beginsInGroups, choose, chosenIn, configure, createUnit, isGone } from './staffSelection';

/**
 * Ties a group to one option of the size: 0 is S and 1 is L.
 */
const ofSize = (optionIndex: number, defaultSelected?: string) => ({
  showIfConfigurationOptionSelected: { configurationId: 'size', optionIndex },
  defaultSelected,
});
/**
 * Has no default on purpose, so that `createUnit` has to pick the first option itself.
 */
const size = { id: 'size', name: 'Size', appearance: 'switches', options: { options: [{ name: 'S' }, { name: 'L' }] } };
/**
 * With this appearance a choice is kept as a product with a quantity, not as a bare id.
 */
const amounts = (id: string, ids: string[], options = {}) => ({ ...group(id, ids, options), appearance: 'amount' });

const built = catalog([
  product('menu', 0, {
    options: { noMainProduct: true },
    groups: [
      group('main', ['burger'], { minQuantity: 1 }),
      group('small drinks', ['cola'], ofSize(0, 'cola')),
      group('large drinks', ['beer'], ofSize(1, 'beer')),
      amounts('dips', ['mayo', 'chili']),
    ],
    configurations: [
      size,
      {
        id: 'salad',
        name: 'Salad',
        appearance: 'checklist',
        options: { options: [{ name: 'Tomato' }, { name: 'Onion' }], defaultSelectedArray: [0, 1] },
      },
    ],
  }),
  product('by the piece', 0, {
    options: { noMainProduct: true, useProductsInGroup: true },
    groups: [amounts('pieces', ['mayo', 'chili'], { minQuantity: 2, maxQuantity: 8 })],
  }),
  product('free choice', 0, { options: { noMainProduct: true }, groups: [amounts('extras', ['mayo', 'chili'])] }),
  ...['burger', 'cola', 'beer', 'mayo', 'chili'].map((id) => product(id, 10)),
]);
const menu = built.getProduct('menu');
const pieces = built.getProduct('by the piece');
const groupOf = (name: string) => [...menu.groups!, ...pieces.groups!].find(({ id }) => id === name)!;

it('begins with one unit as it is usually sold, and leaves the menu as it was', () => {
  const selection = createUnit(menu);
  // The group of large drinks has no entry, since S is chosen. The burger comes from `minQuantity`
  // 1, the cola from the group's default, and dips are neither needed nor usual.
  expect(selection).toMatchObject({
    quantity: 1,
    groups: [{ selectedProducts: ['burger'] }, { selectedProducts: ['cola'] }, { selectedProducts: [] }],
    configurations: [{ selectedValue: 0 }, { selectedValue: [0, 1] }],
  });
  // The default of 0 is set on a copy of the configuration; written into the menu, it would show
  // up in every later selection.
  expect(menu.configurations![0]!.options.defaultSelected).toBeUndefined();
});

it('brings the drinks of the chosen size, and takes those of the other away', () => {
  const large = configure(createUnit(menu), menu, { id: 'size' }, 1);
  expect(chosenIn(large, groupOf('large drinks'))).toEqual(['beer']);
  expect(menu.groups!.filter((one) => isOffered(one, large)).map(({ id }) => id)).toEqual([
    'main',
    'large drinks',
    'dips',
  ]);
  expect(chosenIn(large, groupOf('small drinks'))).toEqual([]);
});

it('leaves nothing out of a menu of which all drinks are sold out', () => {
  // `minQuantity` makes the group needed. As nothing in it is for sale, `createUnit` falls back to
  // the default drink instead of leaving the group empty.
  const drinks = (id: string, size: number) => group(id, [id], { ...ofSize(size, id), minQuantity: 1 });
  const soldOut = catalog([
    product('menu', 0, { groups: [drinks('cola', 0), drinks('beer', 1)], configurations: [size] }),
    ...['cola', 'beer'].map((id) => product(id, 10, { isActive: false })),
  ]);
  const menu = soldOut.getProduct('menu', { includeDisabled: true });
  const medium = createUnit(menu);
  // Each list has exactly one group: the cola must go when the beer comes.
  expect([medium, configure(medium, menu, size, 1)].map(({ groups }) => groups)).toEqual([
    [expect.objectContaining({ selectedProducts: ['cola'] })],
    [expect.objectContaining({ selectedProducts: ['beer'] })],
  ]);
});

it('takes the last dip off a menu without taking the menu', () => {
  const dips = groupOf('dips');
  const dipped = choose(createUnit(menu), menu, dips, 'chili', 2);
  expect(amountIn(dipped, dips, 'chili')).toBe(2);
  // An amount below zero is raised to 0, so -1 removes the dip.
  const plain = choose(dipped, menu, dips, 'chili', -1);
  expect(amountIn(plain, dips, 'chili')).toBe(0);
  // The menu has no main product, so it lasts as long as some group has a choice; burger and cola
  // remain here. A quantity of 0 ends it whatever is chosen.
  expect([isGone(menu, plain), isGone(menu, { ...plain, quantity: 0 })]).toEqual([false, true]);
});

it('counts what is sold by the piece in its group, until no piece is left', () => {
  const group = groupOf('pieces');
  const none = createUnit(pieces);
  // The number of pieces lies in the group, so a quantity for the whole product would be a second
  // count.
  expect(none.quantity).toBeUndefined();
  const three = choose(none, pieces, group, 'mayo', 3);
  // An amount of 0 is passed on as a number and empties the group; leaving the amount out would
  // mean something else.
  expect([isGone(pieces, three), isGone(pieces, choose(three, pieces, group, 'mayo', 0))]).toEqual([false, true]);
});

// The group asks for 2 to 8 pieces: 1 is let through, and 9 is one too many.
it('finds fault with too much, and not with few pieces', () => {
  const few = choose(createUnit(pieces), pieces, groupOf('pieces'), 'mayo', 1);
  const many = choose(few, pieces, groupOf('pieces'), 'mayo', 9);
  expect([few, many].map((selection) => lacksForStaff(pieces, selection).map(({ id }) => id))).toEqual([
    [],
    ['pieces'],
  ]);
});

it('begins with a choice where nothing is usual: a number alone would order nothing', () => {
  const free = built.getProduct('free choice');
  // The menu has a needed group and the burger is a main product itself, so both begin as a unit.
  // Pieces are counted in their group, and the free choice has neither a needed group nor a
  // default.
  expect([menu, pieces, free, built.getProduct('burger')].map(beginsInGroups)).toEqual([false, true, true, false]);
  const chosen = choose(createUnit(free), free, free.groups![0]!, 'chili', 1);
  // The unit of the free choice has quantity 1 and yet counts as gone until a group holds
  // something.
  expect([isGone(free, createUnit(free)), isGone(free, chosen), chosen.quantity]).toEqual([true, false, 1]);
});
