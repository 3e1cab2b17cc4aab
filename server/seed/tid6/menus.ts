/** Brixo's menus: a burger with something beside it and something to drink, in the size that the customer wants. */
import { cook, group, inSize, sizes } from '../dish';
import type { Dish } from '../dish';
import { department, dips, drinks, sides } from './products';

const menu = cook(6, { departmentId: department.menus, unit: 'menu', options: { noMainProduct: true } });

/**
 * The iced tea has no name in drinks, which is why the list below adds it by its number.
 */
const { cola, zero, lemon, orange, water, strawberry, vanilla } = drinks;
/** The iced tea is sold in menus only. */
const cold = [cola, zero, lemon, orange, water, strawberry, vanilla, 309];
/**
 * Spread into a group, this demands exactly one choice.
 */
const one = { minQuantity: 1, maxQuantity: 1 };
/**
 * The 15 kr. are plain text, but the prices bear them out: in a menu, fries cost 22 and large
 * fries 37, and the other two sides go from 30 to 45. Change one of those and this sentence must
 * change too.
 */
const medium = {
  name: 'Mellem',
  description: 'Pommes frites og sodavand i mellem størrelse. Stor koster 15 kr. mere.',
};
const large = { name: 'Stor', description: 'Stor portion ved siden af og 50 cl sodavand.' };

/**
 * A menu costs what its parts cost in a menu. The parts beside the burger belong to a size, so that the basket names
 * them without a price of their own.
 */
const partsOf = (number: number, burger: number) => {
  // Menu 101 gets group numbers from 11010 and size number 5101. The step of ten leaves each menu
  // room for its six groups, 11010 to 11015, before menu 102 starts at 11020.
  const [at, size] = [10_000 + number * 10, 5000 + number];
  // Here position is the offset in the group number; the place on the page is fixed at 2 for both
  // sizes. The first number offered is the default, so the order of the array matters. An
  // optionIndex of 0 means medium and 1 means large, following the order given to sizes.
  const side = (position: number, optionIndex: number, offered: number[]) =>
    group(at + position, 'checklist', offered, {
      groupType: 'fries',
      details: 'Skift dit tilbehør',
      byDefault: offered[0],
      ...one,
      position: 2,
      ...inSize(size, optionIndex),
    });
  // Both sizes offer the same drinks, so the size alone does not change what a drink costs.
  const drink = (position: number, optionIndex: number) =>
    group(at + position, 'checklist', cold, {
      groupType: 'drinks',
      details: 'Skift din sodavand',
      byDefault: cola,
      ...one,
      position: 3,
      ...inSize(size, optionIndex),
    });
  // The burger and the dips are not tied to a size and stay the same when it changes. With menu
  // 101 the medium defaults come to 67 + 22 + 20 = 109, and the large ones to 67 + 37 + 20 = 124.
  return {
    configurations: [sizes(size, 'Størrelse', [medium, large])],
    groups: [
      group(at, 'single', [burger], {
        groupType: 'main',
        details: 'Vælg brød og fyld',
        byDefault: burger,
        ...one,
        position: 1,
      }),
      side(1, 0, [sides.fries, sides.sweet, sides.rings]),
      side(2, 1, [sides.largeFries, sides.largeSweet, sides.largeRings]),
      drink(3, 0),
      drink(4, 1),
      group(at + 5, 'amount', dips, {
        name: 'Dip',
        groupType: 'dips',
        staticText: 'Dip',
        staticImage: 'dip.png',
        details: 'Dyp, hvis du vil',
        freeQuantity: 0,
        position: 4,
      }),
    ],
  };
};

/**
 * The tail of a sentence, so it starts in lower case and brings its own full stop.
 */
const beside = 'pommes frites og sodavand efter eget valg.';

/**
 * The price is 0 because the parts carry it. Menus 105 and 107 write their groups out, having a
 * single size at index 0, but keep to the number scheme of partsOf: 11050 and 5105 belong to 105.
 * The offsets for the large side and drink are left unused.
 */
export const menus: Dish[] = [
  menu(101, 'Murermester Menu', 0, {
    description: `Burger, ${beside}`,
    picture: 'bacon-menu.png',
    ...partsOf(101, 201),
  }),
  menu(102, 'Svende Menu', 0, {
    description: `Svenden, ${beside}`,
    picture: 'dobbelt-menu.png',
    ...partsOf(102, 202),
  }),
  menu(103, 'Kyllinge Menu', 0, {
    description: `Kyllingeburger, ${beside}`,
    picture: 'kylling-menu.png',
    ...partsOf(103, 203),
  }),
  menu(104, 'Grøn Polier Menu', 0, {
    description: `Den Grønne Polier, ${beside}`,
    picture: 'vegetar-menu.png',
    ...partsOf(104, 204),
  }),
  menu(106, 'Stillads Menu', 0, {
    description: `Tre bøffer, ${beside}`,
    picture: 'triple-burger-menu.png',
    ...partsOf(106, 209),
  }),
  menu(105, 'Lærlinge Menu', 0, {
    description: 'Til de mindste: lille burger, pommes frites og saft.',
    picture: 'oste-menu.png',
    configurations: [sizes(5105, 'Størrelse', [{ name: 'Lille' }])],
    groups: [
      group(11_050, 'single', [205], { groupType: 'main', byDefault: 205, ...one, position: 1 }),
      group(11_051, 'checklist', [sides.fries], {
        groupType: 'fries',
        byDefault: sides.fries,
        ...one,
        position: 2,
        ...inSize(5105, 0),
      }),
      group(11_053, 'checklist', [308, water], {
        groupType: 'drinks',
        details: 'Skift til vand',
        byDefault: 308,
        ...one,
        position: 3,
        ...inSize(5105, 0),
      }),
    ],
  }),
  menu(107, 'Fyraftens Menu', 0, {
    description: 'Håndlangeren, pommes frites og en cola. Intet at tage stilling til.',
    picture: 'cheese-menu.png',
    options: { isFixedMenu: true },
    configurations: [sizes(5107, 'Størrelse', [{ name: 'Mellem' }])],
    groups: [
      group(11_070, 'single', [208], { groupType: 'main', byDefault: 208, ...one, position: 1 }),
      group(11_071, 'checklist', [sides.fries], { ...one, byDefault: sides.fries, position: 2, ...inSize(5107, 0) }),
      group(11_073, 'checklist', [cola], { ...one, byDefault: cola, position: 3, ...inSize(5107, 0) }),
    ],
  }),
];
