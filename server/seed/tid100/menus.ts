/** Vorlen's menus. They have no price of their own: each part brings its share, and what is dearer costs the difference. */
import { cook, group, inSize, sizes } from '../dish';
import type { Dish } from '../dish';
import { department, dips } from './products';

/**
 * Holds what the menus share. The children's menu at the end brings options of its own, since it
 * has no size to ask for.
 */
const menu = cook(100, {
  departmentId: department.menus,
  unit: 'menu',
  options: {
    noMainProduct: true,
    useExtraIcons: true,
    configurationSteps: ['SIZE', 'GROUPS_CONFIGS', 'DRINKS', 'EXTRAS'],
  },
});

/**
 * Coffee 3015 and the beer 3017 stay out; neither has a price for use inside a group. Most of
 * these bring 20, a shake 34, so a shake makes the menu 14 dearer than the default drink.
 */
const cold = [3001, 3003, 3005, 3007, 3009, 3011, 3013, 3019];
const exactlyOne = { minQuantity: 1, maxQuantity: 1 };

/**
 * Builds the size and the seven groups of a menu that comes in two sizes. The three helpers inside
 * take a place within the menu's ids and the index of the size they belong to.
 */
const partsOf = (number: number, burger: number) => {
  const own = number - 100;
  // Groups and sizes count in separate ranges, ten ids to a menu. Menu 107 has groups 6790 to 6796
  // and size 2690; menu 109 starts at 6810 and 2710. A step below seven would let the groups of
  // neighbouring menus overlap.
  const [at, size] = [6720 + own * 10, 2620 + own * 10];
  // The type asks for at least one side, so there is a first one to be the default.
  const side = (position: number, optionIndex: number, [first, ...others]: [number, ...number[]]) =>
    group(at + position, 'checklist', [first, ...others], {
      name: 'Tilbehør',
      groupType: 'fries',
      byDefault: first,
      includedInMenuPrice: true,
      position: 2,
      ...exactlyOne,
      ...inSize(size, optionIndex),
    });
  const drink = (position: number, optionIndex: number) =>
    group(at + position, 'checklist', cold, {
      name: 'Drik',
      groupType: 'drinks',
      byDefault: 3001,
      includedInMenuPrice: true,
      position: 3,
      ...exactlyOne,
      ...inSize(size, optionIndex),
    });
  // No minimum, and none for free: each dip in a menu adds its price. The burger's own dip group,
  // in products.ts, gives the first one free.
  const dip = (position: number, optionIndex: number) =>
    group(at + position, 'amount', dips, {
      name: 'Dip',
      staticText: 'Dip',
      staticImage: 'dip1.png',
      freeQuantity: 0,
      position: 4,
      ...inSize(size, optionIndex),
    });
  // The 7 must agree with the sides, whose prices inside a group are 20 and 27 for the plain
  // potatoes and 26 and 33 for the sweet ones. It is also written out in the text for the medium
  // size. Menu 107 thus comes to 79 + 20 + 20 = 119, and 126 when large.
  return {
    configurations: [
      sizes(size, 'Menu Size', [
        { name: 'Mellem', description: 'Kartofler og en drik på 33 cl. Stor koster 7 kr. mere.' },
        {
          name: 'Stor',
          description: 'Flere kartofler og en drik på 33 cl.',
          // Tells the difference; the larger portion brings it.
          priceModifier: { value: 7 },
        },
      ]),
    ],
    groups: [
      group(at, 'single', [burger], {
        name: 'Burger',
        groupType: 'main',
        byDefault: burger,
        includedInMenuPrice: true,
        position: 1,
        ...exactlyOne,
      }),
      side(1, 0, [4001, 4002]),
      side(2, 1, [4003, 4004]),
      drink(3, 0),
      drink(4, 1),
      dip(5, 0),
      dip(6, 1),
    ],
  };
};

/**
 * A menu's burger has the menu's number plus 100. The children's menu writes its groups by hand
 * because it has one size and no choice, but its ids keep to the same reckoning: 17 gives 6890 and
 * 2790. Number 6892 stays free, since that place is for the side of a large size.
 */
export const menus: Dish[] = [
  menu(107, 'Frokosttallerken', 0, {
    description: 'Burger, kartofler og en drik.',
    picture: 'oste-menu.png',
    ...partsOf(107, 207),
  }),
  menu(103, 'Kyllingetallerken', 0, {
    description: 'Sprød kylling, kartofler og en drik.',
    picture: 'kylling-menu.png',
    ...partsOf(103, 203),
  }),
  menu(101, 'Bacontallerken', 0, {
    description: 'Røget bacon, kartofler og en drik.',
    picture: 'bacon-menu.png',
    ...partsOf(101, 201),
  }),
  menu(109, 'Grøn tallerken', 0, {
    description: 'Gulerod og falafel, kartofler og en drik.',
    picture: 'vegetar-menu.png',
    ...partsOf(109, 209),
  }),
  menu(117, 'Børnetallerken', 0, {
    description: 'Lille cheeseburger, kartofler og æblemost.',
    picture: 'cheese-menu.png',
    options: { isFixedMenu: true, useExtraIcons: false, configurationSteps: ['GROUPS_CONFIGS'] },
    configurations: [sizes(2790, 'Menu Size', [{ name: 'Lille' }])],
    groups: [
      group(6890, 'single', [217], {
        name: 'Burger',
        groupType: 'main',
        byDefault: 217,
        includedInMenuPrice: true,
        position: 1,
        ...exactlyOne,
      }),
      group(6891, 'checklist', [4001], {
        name: 'Tilbehør',
        groupType: 'fries',
        byDefault: 4001,
        includedInMenuPrice: true,
        position: 2,
        ...exactlyOne,
        ...inSize(2790, 0),
      }),
      group(6893, 'checklist', [3013], {
        name: 'Drik',
        groupType: 'drinks',
        byDefault: 3013,
        includedInMenuPrice: true,
        position: 3,
        ...exactlyOne,
        ...inSize(2790, 0),
      }),
    ],
  }),
];
