/** Menus have no price of their own: each part brings its share, and what is dearer costs the difference. */
import { cook, group, inSize, sizes } from '../dish';
import type { Dish } from '../dish';
import { department, dips } from './products';

/**
 * Fixes the tenant and what the menus share; each call below adds number, name, a price of 0 and
 * its own parts.
 */
const menu = cook(1, {
  departmentId: department.menus,
  unit: 'menu',
  options: {
    noMainProduct: true,
    useExtraIcons: true,
    configurationSteps: ['SIZE', 'GROUPS_CONFIGS', 'DRINKS', 'EXTRAS'],
  },
});

/**
 * Main, side and drink spread this in. The dips leave it out, so they are neither required nor
 * part of the menu price.
 */
const exactlyOne = { minQuantity: 1, maxQuantity: 1, includedInMenuPrice: true };

/** What comes with a dish; the large size has the larger side. */
function partsOf(number: number, dish: number): Pick<Dish, 'configurations' | 'groups'> {
  // Every menu has ten ids to itself. Menu 101 starts at 21010: main 21010, sides 21011 and 21012,
  // drinks 21013 and 21014, dips 21015 and 21016, size 21019. Menu 102 starts at 21020.
  const at = 20_000 + number * 10;
  const size = at + 9;
  // `optionIndex` is the place in the list of sizes below, 0 for Medium and 1 for Large, and it
  // also shifts the ids so that the two sizes don't meet. The first side is the default, so
  // `sides` must not be empty.
  const inEachSize = (sides: number[], optionIndex: number) => [
    group(at + 1 + optionIndex, sides.length > 1 ? 'radiobuttons' : 'checklist', sides, {
      name: 'Side',
      description: 'Choose your side',
      groupType: 'fries',
      byDefault: sides[0]!,
      position: 2,
      ...exactlyOne,
      ...inSize(size, optionIndex),
    }),
    group(at + 3 + optionIndex, 'checklist', [301, 302, 303, 304, 305], {
      name: 'Drink',
      groupType: 'drinks',
      byDefault: 301,
      position: 3,
      ...exactlyOne,
      ...inSize(size, optionIndex),
    }),
    group(at + 5 + optionIndex, 'amount', dips, {
      name: 'Dip',
      staticText: 'Dip',
      staticImage: 'dip1.png',
      freeQuantity: 0,
      position: 4,
      ...inSize(size, optionIndex),
    }),
  ];
  // The main has no size and so serves both. The 7 for Large has to equal the step between the
  // default sides inside a group: fries bring 25, large fries 32. Change one of these prices and
  // the modifier must follow.
  return {
    configurations: [
      sizes(size, 'Menu Size', [
        { name: 'Medium', description: 'Fries and a drink.' },
        // Tells the difference; the larger portion brings it.
        { name: 'Large', description: 'More fries and a drink.', priceModifier: { value: 7 } },
      ]),
    ],
    groups: [
      group(at, 'single', [dish], {
        name: 'Main',
        groupType: 'main',
        byDefault: dish,
        position: 1,
        ...exactlyOne,
      }),
      ...inEachSize([401], 0),
      ...inEachSize([402, 403], 1),
    ],
  };
}

export const menus: Dish[] = [
  menu(101, 'Burger menu', 0, {
    description: 'Cheeseburger, fries and a drink.',
    picture: 'cheese-menu.png',
    ...partsOf(101, 203),
  }),
  menu(102, 'Chicken menu', 0, {
    description: 'Chicken burger, fries and a drink.',
    picture: 'chicken-menu.png',
    ...partsOf(102, 204),
  }),
];
