/**
 * What Vorlen puts on its plates. A burger's number is odd, and its choices and its menu carry the same last digits;
 * a page of the back office knows menu 107, its burger 207 and their choices by heart.
 */
import { cook, group, ingredients, onlyInGroups, uid } from '../dish';
import type { Dish } from '../dish';

/**
 * The menus take their department from here too. The greens are divided: 209 and 225 are made as
 * burgers and belong to 1, the salads are sides and belong to 3.
 */
export const department = { burgers: 1, menus: 2, sides: 3, drinks: 4 };
/**
 * Used twice, for the dip that goes with a burger and for the dips of a menu, so a number added
 * here shows up in both. Each needs its dish in `toTheSide`.
 */
export const dips = [4011, 4012, 4013, 4014];

/**
 * Also makes the two meatless burgers among the greens, so a change to these defaults reaches them
 * as well.
 */
const burger = cook(100, {
  departmentId: department.burgers,
  displayName: 'DIN BURGER',
  options: { canHaveMultipleProductSelections: true },
});
const side = cook(100, { departmentId: department.sides });
/**
 * For what can be had only as a choice within another dish: the buns and additions at the end.
 */
const extra = cook(100, { departmentId: department.burgers, ...onlyInGroups });

/**
 * Marks an entry of a group, not the dish itself, so the same dish could stand unmarked in another
 * group.
 */
const offer = { additionalDetails: { upsellProduct: true } };

/**
 * Gives a burger its bun, additions, dips and ingredients. Exactly one bun is required, with 1008
 * chosen beforehand; the additions have no limits, and the first dip is free. A plain number is
 * enough for an entry without extras, but one that carries `offer` has to be written as an object
 * with its own `id_ref`.
 */
const choicesOf = (number: number, filling: string[]) => {
  // Burger 207 leaves 7, hence groups 10007, 10008 and 20007 and ingredients 50007. The additions
  // take the id right after the bun's, and that one is free only because burger numbers are odd: a
  // burger 208 would claim 10008 for its bun, which 207 already uses for its additions.
  const own = number - 200;
  return {
    groups: [
      group(10_000 + own, 'radiobuttons', [1008, 1006, 1004], {
        name: 'Bolle',
        description: 'Vælg bolle',
        groupType: 'breads',
        byDefault: 1008,
        minQuantity: 1,
        maxQuantity: 1,
        position: 1,
      }),
      group(10_001 + own, 'checklist', [{ id_ref: uid(1012), ...offer }, { id_ref: uid(1014), ...offer }, 1010, 1017], {
        name: 'Tilvalg',
        groupType: 'additions',
        allowMultipleSelection: true,
        position: 2,
      }),
      group(20_000 + own, 'amount', dips, { name: 'Dip', groupType: 'dips', freeQuantity: 1, position: 3 }),
    ],
    configurations: [ingredients(50_000 + own, filling, 'Det er i din burger')],
  };
};

/**
 * `inGroup` is what the burger brings to a menu: 207 costs 89 alone and 79 there. In this list
 * 201, 203, 207 and 217 are the main of a menu, and the others have the price ready without being
 * in one. The number passed to `choicesOf` has to be the burger's own, or two burgers would share
 * the ids of their choices. Burger 223 is switched off but keeps its place on the category page,
 * so turning it on again takes one change here.
 */
const burgers: Dish[] = [
  burger(207, 'Klassisk med cheddar', 89, {
    inGroup: 79,
    description: 'Okse fra Sønderjylland, tomat, hjertesalat og lagret cheddar.',
    picture: 'cheeseburger.png',
    ...choicesOf(207, ['Tomat', 'Hjertesalat', 'Cheddar', 'Sennepsmayonnaise']),
  }),
  burger(201, 'Røget bacon & løg', 99, {
    inGroup: 89,
    description: 'Tørsaltet bacon, brunede løg og sennepsmayonnaise.',
    picture: 'bacon-burger.png',
    ...choicesOf(201, ['Hjertesalat', 'Bacon', 'Brunede løg', 'Sennepsmayonnaise']),
  }),
  burger(203, 'Sprød kylling', 92, {
    inGroup: 84,
    description: 'Kærnemælksmarineret kylling med agurk og dild.',
    picture: 'kylling-burger.png',
    ...choicesOf(203, ['Agurk', 'Dild', 'Hjertesalat']),
  }),
  burger(205, 'Dobbelt okse', 119, {
    inGroup: 109,
    description: 'To bøffer, to skiver cheddar og syltede agurker.',
    picture: 'dobbelt-burger.png',
    ...choicesOf(205, ['Cheddar', 'Syltede agurker', 'Rødløg']),
  }),
  burger(211, 'Torsk i sprød dej', 95, {
    inGroup: 85,
    description: 'Med remoulade og agurk.',
    picture: 'fisk-burger.png',
    ...choicesOf(211, ['Remoulade', 'Agurk', 'Salat']),
  }),
  burger(213, 'Bacon & blå ost', 105, {
    inGroup: 95,
    description: 'Med røget bacon, blå ost og syltet pære.',
    picture: 'bacon-burger-ost.png',
    ...choicesOf(213, ['Bacon', 'Blå ost', 'Syltet pære']),
  }),
  burger(215, 'Kylling i karry', 94, {
    inGroup: 84,
    description: 'Sprød kylling med æble og karrydressing.',
    picture: 'kylling-burger-karry.png',
    ...choicesOf(215, ['Æble', 'Karrydressing', 'Hjertesalat']),
  }),
  burger(217, 'Lille cheeseburger', 59, {
    inGroup: 39,
    description: 'Samme bøf, mindre format. Tag to for 99 kr.',
    picture: 'cheeseburger-lille.png',
    ...choicesOf(217, ['Cheddar', 'Ketchup']),
  }),
  burger(219, 'Lille kylling', 59, {
    inGroup: 39,
    description: 'Sprød kylling i lille bolle. Tag to for 99 kr.',
    picture: 'kylling-burger-lille.png',
    ...choicesOf(219, ['Salat', 'Mayonnaise']),
  }),
  burger(221, 'Fredagsburger', 109, {
    inGroup: 99,
    description: 'Kokkens egen. Kun om fredagen, og aldrig den samme to gange.',
    picture: 'burger-fredag.png',
    ...choicesOf(221, ['Ugens sauce', 'Ugens grønt']),
  }),
  burger(223, 'Jordbær & gedeost', 105, {
    inGroup: 95,
    isActive: false,
    description: 'Tilbage, når bærrene er danske.',
    picture: 'burger-sommer.png',
    ...choicesOf(223, ['Jordbær', 'Gedeost']),
  }),
];

/**
 * Listed apart because they share a category page, though they come from two makers. Burger 209 is
 * the main of menu 109 and so has to keep its number; 225 is in no menu. The rule on 4022 repeats
 * the dish's own number and ties it to shop 5, so a renumbered dish needs its rule changed as
 * well.
 */
const greens: Dish[] = [
  burger(209, 'Gulerod & falafel', 85, {
    inGroup: 75,
    description: 'Med syltet rødløg og urtecreme.',
    picture: 'falafel-burger.png',
    ...choicesOf(209, ['Syltet rødløg', 'Urtecreme', 'Spinat']),
  }),
  burger(225, 'Svampe & timian', 98, {
    inGroup: 88,
    description: 'Stegte champignoner, timian og lagret cheddar.',
    picture: 'vegetar-burger.png',
    ...choicesOf(225, ['Champignon', 'Timian', 'Lagret cheddar']),
  }),
  side(4021, 'Spidskål & æble', 62, { description: 'Med ristede hasselnødder og sennep.', picture: 'salat.png' }),
  side(4022, 'Bagte rødbeder', 58, {
    description: 'Med fetaost, rucola og valnød.',
    picture: 'salat-rødbede.png',
    // Too many plates for the smallest kitchen.
    assortmentRules: [{ shopId: uid(5), tenantId: 100, productId: uid(4022) }],
  }),
];

/**
 * The four kinds of potato go in pairs. A medium menu offers 4001 and 4002, a large one 4003 and
 * 4004, and inside a group each large portion is 7 dearer than its small one: 27 to 20, and 33 to
 * 26. That 7 is what the menus announce for the large size, so these four prices move together.
 * The onion rings, nuggets and snacks have no price for a group, and no group offers them. A dip
 * costs 12 alone and 8 as a choice.
 */
const toTheSide: Dish[] = [
  side(4001, 'Kartoffelstave', 35, {
    inGroup: 20,
    description: 'Friteret to gange, med havsalt.',
    picture: 'pommes-frites.png',
  }),
  side(4003, 'Store kartoffelstave', 45, {
    inGroup: 27,
    description: 'Friteret to gange, til to.',
    picture: 'pommes-frites-store.png',
  }),
  side(4002, 'Søde kartofler', 39, {
    inGroup: 26,
    description: 'Bagt og siden stegt.',
    picture: 'kartoffel-fritter.png',
  }),
  side(4004, 'Store søde kartofler', 49, {
    inGroup: 33,
    description: 'Samme, til to.',
    picture: 'kartoffel-fritter-to.png',
  }),
  side(4005, 'Løgringe', 38, { description: 'I øldej, med salt og malteddike.', picture: 'løgringe.png' }),
  side(4006, 'Nuggets, 6 stk.', 45, { description: 'Af hel kyllingebryst.', picture: 'nuggets.png' }),
  side(4007, 'Små snacks til bordet', 24, {
    description: 'Ristede mandler, oliven eller popcorn. Sælges fra to.',
    picture: 'snack.png',
    minQuantity: 2,
  }),
  side(4011, 'Hvidløgsdip', 12, { inGroup: 8, description: 'Med persille.', picture: 'dip-hvidløg.png' }),
  side(4012, 'Chilidip', 12, { inGroup: 8, description: 'Med røget chili.', picture: 'dip-chili.png' }),
  side(4013, 'Sennepsmayonnaise', 12, { inGroup: 8, description: 'Grov og lidt sød.', picture: 'dip-mayo.png' }),
  side(4014, 'Urtecreme', 12, { inGroup: 8, description: 'Helt uden dyr.', picture: 'dip-dressing.png' }),
];

/** Bottles and cans carry a deposit; it comes on top of every price. */
const deposit = (inclPrice: number) => ({
  foreignIds: { onlinePosRules: { cart: [{ id: 90_000 + inclPrice * 10, name: 'Pant', inclPrice }] } },
});
/**
 * Unlike the burgers and sides of this shop, the drinks state a unit.
 */
const drink = cook(100, { departmentId: department.drinks, unit: 'single' });

/**
 * Menus offer these by number and start with 3001, which brings 20 in place of 32. The id of a
 * deposit comes from its amount, 90030 for 3 and 90015 for 1.5, so drinks with the same deposit
 * share one id and one rule. The shakes, the juices, the coffee and the beer have none. Number
 * 3019 is switched off here but still listed among the menus' drinks and on the category page.
 */
const toDrink: Dish[] = [
  drink(3001, 'Hyldeblomst', 32, {
    inGroup: 20,
    description: 'Økologisk, 33 cl.',
    picture: 'hyldeblomst.png',
    ...deposit(3),
  }),
  drink(3003, 'Cola', 32, { inGroup: 20, description: 'Med rørsukker, 33 cl.', picture: 'cola.png', ...deposit(3) }),
  drink(3005, 'Danskvand', 28, {
    inGroup: 20,
    description: 'Med citron, 50 cl.',
    picture: 'danskvand.png',
    ...deposit(1.5),
  }),
  drink(3007, 'Appelsin', 32, {
    inGroup: 20,
    description: 'Med rørsukker, 33 cl.',
    picture: 'fanta.png',
    ...deposit(3),
  }),
  drink(3009, 'Hindbærshake', 46, { inGroup: 34, description: 'Rørt på kærnemælk.', picture: 'milkshake-hindbær.png' }),
  drink(3011, 'Vaniljeshake', 46, { inGroup: 34, description: 'Rørt på kærnemælk.', picture: 'milkshake-vanilje.png' }),
  drink(3013, 'Æblemost', 34, { inGroup: 22, description: 'Fra Fyn, 25 cl.', picture: 'æblemost.png' }),
  drink(3015, 'Filterkaffe', 25, { description: 'Brygget i dette øjeblik.', picture: 'kaffe.png' }),
  drink(3017, 'Pilsner fra hanen', 52, {
    description: '40 cl. Nydes her hos os.',
    picture: 'fadøl.png',
    options: { deliveryMethodIndex: [0] },
  }),
  drink(3019, 'Rabarbersaft', 34, {
    inGroup: 22,
    isActive: false,
    description: 'Sæsonen er forbi.',
    picture: 'saft.png',
  }),
];

/**
 * The numbers are those that `choicesOf` names, and a dish removed here would leave every burger's
 * group pointing at nothing. All three buns cost 0, so the bun doesn't change the price of a
 * burger, whereas an addition does: with 1010 the classic goes from 89 to 99.
 */
const toChoose: Dish[] = [
  extra(1008, 'Brioche', 0, { picture: 'bolle-brioche.png' }),
  extra(1006, 'Grov', 0, { picture: 'bolle-grov.png' }),
  extra(1004, 'Glutenfri', 0, { picture: 'bolle-glutenfri.png' }),
  extra(1010, 'Ekstra cheddar', 10, { picture: 'ost.png' }),
  extra(1017, 'Brunede løg', 8, { picture: 'løgringe-brunede.png' }),
  extra(1012, 'Fire løgringe', 18, { picture: 'løgringe.png' }),
  extra(1014, 'Tre nuggets', 22, { picture: 'nuggets.png' }),
];

/**
 * Leaves out the menus, which are built in menus.ts from `department` and `dips` above; to import
 * them here would make the two files wait for each other.
 */
export const products: Dish[] = [...burgers, ...greens, ...toTheSide, ...toDrink, ...toChoose];
