/** What the demonstration shop cooks: something from every kitchen, so that each owner finds their own. */
import { cook, group, ingredients, onlyInGroups } from '../dish';
import type { Dish } from '../dish';

/**
 * These ids point at the list of departments in index.ts, which numbers them by position. The
 * menus take theirs from here as well.
 */
export const department = { mains: 1, menus: 2, sides: 3, drinks: 4 };
/**
 * The menus offer these as their dip group. Each number needs its dish among the sides below.
 */
export const dips = [501, 502, 503];

/**
 * `cook` takes the tenant and the shared defaults and gives back a function that wants number,
 * name, price and the rest. Every group of dishes below has such a function of its own.
 */
const main = cook(1, { departmentId: department.mains, unit: 'pcs.' });
/** Counted on the tile. */
const side = cook(1, { departmentId: department.sides, unit: 'single' });
const drink = cook(1, { departmentId: department.drinks, unit: 'single' });
/**
 * Buns and additions belong to the department of the mains, and `onlyInGroups` sets them apart
 * from the dishes that stand on their own.
 */
const extra = cook(1, { departmentId: department.mains, unit: 'pcs.', ...onlyInGroups });

/**
 * Gives a burger its bun, its additions and its list of ingredients, to be spread into the dish.
 * The ids grow from the burger's number: 203 gets groups 10203 and 11203 and ingredients 50203,
 * well away from the menus' ids, which start at 21010. Exactly one bun is required, with 601
 * chosen beforehand, while the additions have no lower or upper limit. Only the filling differs
 * from burger to burger.
 */
const burgerChoices = (number: number, filling: string[]) => ({
  options: { canHaveMultipleProductSelections: true, configurationSteps: ['GROUPS_CONFIGS'] },
  displayName: 'YOUR BURGER',
  groups: [
    group(10_000 + number, 'radiobuttons', [601, 602, 603], {
      name: 'Bun',
      description: 'Choose your bread',
      groupType: 'breads',
      byDefault: 601,
      minQuantity: 1,
      maxQuantity: 1,
      position: 1,
    }),
    group(11_000 + number, 'checklist', [611, 612, 613], {
      name: 'Extras',
      groupType: 'additions',
      allowMultipleSelection: true,
      position: 2,
    }),
  ],
  configurations: [ingredients(50_000 + number, filling, 'In your burger')],
});

/**
 * Other files know some of these by number: 203 and 204 are the mains of the two menus, 202 and
 * 208 have price rules, 207 has a pickup rule, and the seeded orders wish for several. A new
 * number here has to be carried over there. None has an `inGroup` price, so a burger has just the
 * one price to bring to its menu.
 */
const mains: Dish[] = [
  main(201, 'Margherita', 89, {
    description: 'Tomato, mozzarella and basil from our own pots.',
    picture: 'pizza.png',
  }),
  main(202, 'Mild red curry', 98, { description: 'Coconut, meatballs and jasmine rice.', picture: 'curry.png' }),
  main(203, 'Cheeseburger', 79, {
    description: 'Beef, aged cheddar and lettuce in a bun that we bake ourselves.',
    picture: 'cheeseburger.png',
    ...burgerChoices(203, ['Lettuce', 'Tomato', 'Cheddar', 'Pickles', 'Mustard mayonnaise']),
  }),
  main(204, 'Chicken burger with homemade remoulade', 85, {
    description: 'Crisp chicken, cucumber and dill.',
    picture: 'chicken-burger.png',
    ...burgerChoices(204, ['Lettuce', 'Cucumber', 'Dill', 'Remoulade']),
  }),
  main(205, 'Garden wraps', 69, { description: 'Falafel, tomato and herb dressing.', picture: 'wrap.png' }),
  main(206, 'Baked salmon', 119, {
    description: 'With potatoes, green beans and lemon.',
    picture: 'salmon.png',
  }),
  main(207, 'Steak of the day', 139, { description: 'From Thursday to Sunday.', picture: 'steak.png' }),
  main(208, 'Tomato soup', 59, { description: 'With basil and a slice of bread.', picture: 'soup.png' }),
  main(209, 'Brunch', 129, {
    description: 'Eggs, sausages, fruit and bread from our oven.',
    picture: 'brunch.png',
  }),
  main(211, 'Summer salad', 75, { description: 'Tomato, cucumber, feta and mint.', picture: 'salad.png' }),
  main(212, 'Chicken salad', 85, {
    description: 'Grilled chicken, romaine lettuce and parmesan.',
    picture: 'salad-caesar.png',
  }),
  main(213, 'Sushi for one', 109, { description: 'Ten pieces, made when you order.', picture: 'sushi.png' }),
  main(221, 'Kids’ pasta', 55, { description: 'Tomato sauce and a little cheese.', picture: 'pasta.png' }),
];

/**
 * `inGroup` is the price inside a menu, beside the one for the dish alone: fries cost 32 alone and
 * bring 25, a dip costs 10 and brings 8. Large fries bring 32, and the 7 between the two is what
 * the large menu announces. The nuggets and the desserts have no such price, and no group offers
 * them. Number 410 is also part of the game's address in index.ts.
 */
const sides: Dish[] = [
  side(401, 'Fries', 32, { inGroup: 25, description: 'With sea salt.', picture: 'fries.png' }),
  side(402, 'Large fries', 39, { inGroup: 32, description: 'Enough for two.', picture: 'fries-large.png' }),
  side(403, 'Onion rings', 36, { inGroup: 30, description: 'Six, crisp and hot.', picture: 'onion-ring.png' }),
  side(404, 'Chicken nuggets', 45, { description: 'Six pieces.', picture: 'nuggets.png' }),
  side(421, 'Vanilla ice cream', 35, { description: 'Made with real vanilla.', picture: 'ice-cream.png' }),
  side(422, 'Chocolate cake', 42, { description: 'Baked this morning.', picture: 'cake.png' }),
  side(423, 'Cinnamon bun', 29, { description: 'Still warm before noon.', picture: 'pastry.png' }),
  // Won in the game.
  side(410, 'Free muffin', 0, {
    picture: 'muffin.png',
    options: { isPrize: { fromGame: true }, type: 'gameGift' },
  }),
  side(501, 'Garlic dip', 10, { inGroup: 8, picture: 'dip-garlic.png' }),
  side(502, 'Smoky ketchup', 10, { inGroup: 8, picture: 'dip-ketchup.png' }),
  side(503, 'Remoulade', 10, { inGroup: 8, picture: 'dip-remoulade.png' }),
];

/**
 * The five drinks that a menu offers all bring 22, though alone they cost from 22 to 32, so
 * changing the drink leaves the menu's price as it is. Coffee has no price for a group and is not
 * in the menu's list; to offer it there, give it one.
 */
const drinks: Dish[] = [
  drink(301, 'Lemonade', 32, { inGroup: 22, description: 'Pressed today.', picture: 'lemonade.png' }),
  drink(302, 'Cola', 28, { inGroup: 22, description: '33 cl.', picture: 'cola.png' }),
  drink(303, 'Orange soda', 28, { inGroup: 22, description: '33 cl.', picture: 'orange-soda.png' }),
  drink(304, 'Sparkling water', 22, { inGroup: 22, description: '50 cl.', picture: 'water.png' }),
  drink(305, 'Apple juice', 26, { inGroup: 22, description: 'From an orchard nearby.', picture: 'juice.png' }),
  drink(306, 'Coffee', 25, { description: 'Freshly ground.', picture: 'coffee.png' }),
];

/**
 * The first three are the buns, the others the additions, and `burgerChoices` names them by
 * number. The default bun costs 0, so a burger starts at its own price; with the gluten-free bun
 * the cheeseburger goes from 79 to 87.
 */
const extras: Dish[] = [
  extra(601, 'Brioche', 0, { picture: 'bun-brioche.png' }),
  extra(602, 'Wholemeal bun', 0, { picture: 'bun-wholemeal.png' }),
  extra(603, 'Gluten-free bun', 8, { picture: 'bun-gluten-free.png' }),
  extra(611, 'Bacon', 12, { picture: 'bacon.png' }),
  extra(612, 'Extra cheddar', 8, { picture: 'cheese.png' }),
  extra(613, 'Fried egg', 10, { picture: 'egg.png' }),
];

/**
 * The menus are not in here, because menus.ts itself imports from this file and an import back
 * would close a circle. The two lists are joined in index.ts.
 */
export const products: Dish[] = [...mains, ...sides, ...drinks, ...extras];
