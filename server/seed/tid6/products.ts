/** What Brixo sells one by one. Burgers are named after the people who build with bricks. */
import { cook, group, ingredients, onlyInGroups, uid } from '../dish';
import type { Dish } from '../dish';

/**
 * The menus import these numbers too. Dips and desserts have no department of their own and are
 * made with side below, so they fall under sides.
 */
export const department = { burgers: 1, menus: 2, sides: 3, drinks: 4 };
/**
 * The large rings are 412 and do not follow 405 directly, so a large number cannot be worked out
 * by adding one.
 */
export const sides = { fries: 401, largeFries: 402, sweet: 403, largeSweet: 404, rings: 405, largeRings: 412 };
/**
 * Just the drinks that menus offer by name. Juice 308 and iced tea 309 also appear in menus, but
 * are written there as numbers.
 */
export const drinks = { cola: 301, zero: 302, lemon: 303, orange: 304, water: 305, strawberry: 306, vanilla: 307 };
/**
 * Shared by the dip group of the menus and by freeDip, so a number added here shows up in both and
 * needs a product of its own.
 */
export const dips = [501, 502, 503, 504, 505];

/**
 * Holds what burgers have in common, and the gift burger 901 is made with it as well. That gift
 * sets canHaveMultipleProductSelections to false for itself.
 */
const burger = cook(6, { departmentId: department.burgers, options: { canHaveMultipleProductSelections: true } });
const side = cook(6, { departmentId: department.sides });
const drink = cook(6, { departmentId: department.drinks });
/**
 * Buns and fillings belong to the burger department, but onlyInGroups marks them as choices within
 * another product.
 */
const extra = cook(6, { departmentId: department.burgers, ...onlyInGroups });

/** Each burger has its own groups and ingredients; their numbers follow from its own. */
const built = (number: number, filling: string[], free = 0) => ({
  groups: [
    group(number + 1000, 'radiobuttons', [701, 702, 703], {
      description: 'Vælg brødtype',
      groupType: 'breads',
      byDefault: 701,
      minQuantity: 1,
      maxQuantity: 1,
      position: 1,
    }),
    group(number + 2000, 'amount', [711, 712, 713, 714, 715], {
      name: 'Ekstra fyld',
      groupType: 'additions',
      freeQuantity: free,
      position: 2,
    }),
    group(number + 3000, 'checklist', [721, 722], {
      name: 'Ved siden af',
      groupType: 'additions',
      allowMultipleSelection: true,
      position: 3,
    }),
  ],
  configurations: [ingredients(number + 4000, filling)],
});

/**
 * The number is written twice, first for the burger and again for built, and the two must match:
 * 201 gives the groups 1201, 2201 and 3201 and the ingredients 4201. A copied burger with the old
 * number in built would share those ids. 201 is the one burger that passes a third argument, which
 * makes one extra filling free. Inside a menu, inGroup is the price: usually 12 below the single
 * price, as with 79 and 67, but 9.5 below for 203 and 6 below for 205.
 */
const burgers: Dish[] = [
  burger(201, 'Murermesteren', 79, {
    inGroup: 67,
    description: 'Oksekød, sprød bacon, syltede rødløg, cheddar og røget mayonnaise.',
    picture: 'bacon-burger.png',
    ...built(201, ['Sprød bacon', 'Cheddar', 'Hjertesalat', 'Syltede rødløg', 'Røget mayonnaise'], 1),
  }),
  burger(202, 'Svenden', 69, {
    inGroup: 57,
    description: 'To bøffer, dobbelt cheddar, salat og husets burgersauce.',
    picture: 'dobbelt-burger.png',
    ...built(202, ['Dobbelt cheddar', 'Salat', 'Rå løg', 'Burgersauce']),
  }),
  burger(203, 'Kyllingeburger med hjemmerørt remoulade', 72.5, {
    inGroup: 63,
    displayName: 'Kyllingeburger',
    description: 'Sprød kylling, iceberg og agurkesalat.',
    picture: 'kylling-burger.png',
    ...built(203, ['Iceberg', 'Agurkesalat', 'Remoulade']),
  }),
  burger(204, 'Den Grønne Polier', 69, {
    inGroup: 57,
    description: 'Bøf af kikærter og rødbeder.',
    picture: 'vegetar-burger.png',
    ...built(204, ['Hjertesalat', 'Tomat', 'Urtecreme']),
  }),
  burger(205, 'Lærlingen', 39, {
    inGroup: 33,
    description: 'Den lille: oksekød, cheddar og ketchup.',
    picture: 'cheeseburger.png',
    ...built(205, ['Cheddar', 'Ketchup']),
  }),
  burger(206, 'Teglbrænderen', 84, {
    inGroup: 72,
    description: 'Oksekød, jalapeños, chilimayonnaise og lagret ost. Brænder lidt.',
    picture: 'burger-chili.png',
    ...built(206, ['Jalapeños', 'Lagret ost', 'Hjertesalat', 'Chilimayonnaise']),
  }),
  burger(207, 'Tømreren', 82, {
    inGroup: 70,
    description: 'Oksekød, brunede løg, champignon og grov sennep.',
    picture: 'burger-champignon.png',
    ...built(207, ['Brunede løg', 'Champignon', 'Grov sennep']),
  }),
  burger(208, 'Håndlangeren', 59, {
    inGroup: 47,
    description: 'Oksekød, cheddar, syltede agurker og ketchup. Ikke mere.',
    picture: 'cheeseburger-agurk.png',
    ...built(208, ['Cheddar', 'Syltede agurker', 'Ketchup']),
  }),
  burger(209, 'Stilladset', 99, {
    inGroup: 87,
    description: 'Tre bøffer, tre skiver cheddar og to hænder.',
    picture: 'triple-burger.png',
    ...built(209, ['Cheddar i tre lag', 'Salat', 'Syltede rødløg', 'Burgersauce']),
  }),
  burger(210, 'Kajmanden', 74, {
    inGroup: 62,
    description: 'Sprød rødspætte, remoulade og citron.',
    picture: 'fisk-burger.png',
    // Only the towns by the sea fry fish.
    assortmentRules: [3, 4].map((shop) => ({ shopId: uid(shop), tenantId: 6, productId: uid(210) })),
    ...built(210, ['Salat', 'Remoulade', 'Citron']),
  }),
  burger(211, 'Julemesteren', 89, {
    inGroup: 77,
    isActive: false,
    description: 'And, rødkål og brun sovs. Kommer igen til december.',
    picture: 'and-burger.png',
    ...built(211, ['Rødkål', 'Syltede agurker', 'Brun sovs']),
  }),
];

/**
 * Dips normally cost 5 or 9, so each entry is an object that sets the price in this group to 0,
 * where other groups pass bare numbers. Exactly one must be chosen, and 501 is picked beforehand,
 * so it has to remain in dips. Product 406 gets group 1406. The function runs while the list below
 * is being built and therefore has to be defined above it.
 */
const freeDip = (number: number) =>
  group(
    number + 1000,
    'radiobuttons',
    dips.map((dip) => ({ id_ref: uid(dip), productPriceInGroup: 0 })),
    { description: 'Vælg din dip', groupType: 'dips', byDefault: 501, minQuantity: 1, maxQuantity: 1, position: 1 },
  );

/**
 * The large sides are priced in menus to lie 15 above the normal ones: 37 against 22 for fries, 45
 * against 30 for the sweet ones and the rings. That is why 404 and 412 cost 45 both alone and in a
 * menu. The small burgers in 409 start at three, so the least one can buy comes to 3 × 22 = 66.
 */
const toTheSide: Dish[] = [
  side(401, 'Pommes Frites', 29, { inGroup: 22, description: 'Med havsalt.', picture: 'pommes-frites.png' }),
  side(402, 'Store Pommes Frites', 39, {
    inGroup: 37,
    description: 'Til to, eller til én, der har båret sten hele dagen.',
    picture: 'pommes-frites-store.png',
  }),
  side(403, 'Søde Kartoffelfritter', 35, {
    inGroup: 30,
    description: 'Sprøde udenpå, bløde indeni.',
    picture: 'kartoffel-fritter.png',
  }),
  side(404, 'Store Søde Kartoffelfritter', 45, {
    inGroup: 45,
    description: 'Samme fritter, større bæger.',
    picture: 'kartoffel-fritter-store.png',
  }),
  side(405, 'Løgringe', 35, { inGroup: 30, description: 'Otte stk. i øldej.', picture: 'løgringe.png' }),
  side(412, 'Store Løgringe', 45, { inGroup: 45, description: '14 stk. i øldej.', picture: 'løgringe-store.png' }),
  side(406, '10 Kyllingestykker', 65, {
    description: 'Sprødstegte og hjemmepanerede, med en valgfri dip.',
    picture: 'nuggets.png',
    groups: [freeDip(406)],
  }),
  side(407, 'Chilitoppe', 42, { description: 'Seks stk. med flydende ost.', picture: 'chili-cheese.png' }),
  side(408, 'Coleslaw', 22, { description: 'Kål, gulerod og æble, rørt i dag.', picture: 'råkost.png' }),
  side(409, 'Småsten', 22, {
    description: 'Små burgere til at dele. Sælges fra tre stk.',
    picture: 'slider.png',
    minQuantity: 3,
  }),
  side(411, 'Byggepladsens Salat', 49, {
    description: 'Grønkål, æble, ristede kerner og en mild vinaigrette.',
    picture: 'salat.png',
  }),
  side(501, 'Hvidløgsdip', 9, { description: 'Rørt i køkkenet hver morgen.', picture: 'dip-hvidløg.png' }),
  side(502, 'Chilidip', 9, { description: 'Varm, men venlig.', picture: 'dip-chili.png' }),
  side(503, 'Husets Burgersauce', 9, { description: 'Den fra Svenden.', picture: 'dip-sauce.png' }),
  side(504, 'Røget Mayonnaise', 9, { description: 'Den fra Murermesteren.', picture: 'dip-mayo.png' }),
  side(505, 'Ketchup', 5, { description: 'Af rigtige tomater.', picture: 'dip-ketchup.png' }),
  side(601, 'Softice', 15, { description: 'Med eller uden krymmel. Bare sig til.', picture: 'softice.png' }),
  side(602, 'Brownie', 29, { description: 'Lun, med saltet karamel.', picture: 'brownie.png' }),
  side(603, 'Æblemuffin', 25, { description: 'Bagt om morgenen, væk til aften.', picture: 'muffin.png' }),
];

/**
 * The drinks from the tap cost 25 alone and 20 in a menu, and sparkling water also comes to 20
 * there. A shake at 32 therefore makes a menu 12 dearer than a cola does, and iced tea at 24 makes
 * it 4 dearer. Iced tea is kept out of the root of the product selection, in line with its being
 * sold in menus only. Coffee and beer have no inGroup price, and no menu offers them.
 */
const toDrink: Dish[] = [
  drink(301, 'Cola', 25, { inGroup: 20, description: 'Fra hanen, 40 cl.', picture: 'cola.png' }),
  drink(302, 'Cola uden Sukker', 25, { inGroup: 20, description: 'Fra hanen, 40 cl.', picture: 'cola-sukkerfri.png' }),
  drink(303, 'Citronvand', 25, { inGroup: 20, description: 'Fra hanen, 40 cl.', picture: 'citronvand.png' }),
  drink(304, 'Appelsinvand', 25, { inGroup: 20, description: 'Fra hanen, 40 cl.', picture: 'appelsinvand.png' }),
  drink(305, 'Danskvand', 22, { inGroup: 20, description: 'Med en skive citron, 50 cl.', picture: 'danskvand.png' }),
  drink(306, 'Jordbærshake', 39, {
    inGroup: 32,
    description: 'Rørt på rigtige bær.',
    picture: 'milkshake-jordbær.png',
  }),
  drink(307, 'Vaniljeshake', 39, {
    inGroup: 32,
    description: 'Med korn af vanilje.',
    picture: 'milkshake-vanilje.png',
  }),
  drink(308, 'Æblesaft', 15, { inGroup: 10, description: 'En lille brik, 20 cl.', picture: 'saft.png' }),
  drink(309, 'Iste med Hyldeblomst', 28, {
    inGroup: 24,
    canBeInRootOfProductSelection: false,
    description: 'Kun i menuerne.',
    picture: 'iste.png',
  }),
  drink(310, 'Filterkaffe', 18, { description: 'Sort som tagpap.', picture: 'kaffe.png' }),
  drink(311, 'Murerbajer', 38, {
    description: 'Pilsner fra et lille bryggeri, 33 cl.',
    picture: 'pilsner.png',
    assortmentRules: [2, 5].map((shop) => ({ shopId: uid(shop), tenantId: 6, productId: uid(311) })),
  }),
];

/**
 * The three number ranges match the three groups in built: 701 to 703 are buns, 711 to 715
 * fillings and 721 to 722 things beside the burger. A new extra is not offered until its number is
 * added there as well. Bun 701 is the default and costs nothing, while the gluten-free one costs
 * 6.
 */
const toChoose: Dish[] = [
  extra(701, 'Briochebolle', 0),
  extra(702, 'Grovbolle', 0),
  extra(703, 'Glutenfri bolle', 6),
  extra(711, 'Sprød bacon', 8),
  extra(712, 'Syltede agurker', 4),
  extra(713, 'Jalapeños', 4),
  extra(714, 'Ekstra cheddar', 8),
  extra(715, 'Ekstra bøf', 22),
  extra(721, 'Stegt spejlæg', 10),
  extra(722, 'Bagt hvidløg', 6),
];

/** Nobody buys these: a full card of stars and the game give them away. */
const gifts: Dish[] = [
  burger(901, 'Gratis Svenden', 0, {
    description: 'Din gave for seks stjerner.',
    picture: 'dobbelt-burger.png',
    options: {
      type: 'punchCardGift',
      isPrize: { fromPunchCard: true },
      canBeRemovedFromBasket: true,
      editableOnCheckout: false,
      canHaveMultipleProductSelections: false,
    },
  }),
  side(902, 'Vundne Pommes Frites', 29, {
    description: 'Din præmie fra lykkehjulet.',
    picture: 'pommes-frites.png',
    options: {
      type: 'gameGift',
      isPrize: { fromGame: true },
      canBeRemovedFromBasket: true,
      editableOnCheckout: false,
    },
  }),
];

/**
 * The extras and gifts have to be in this list although no category shows them, because groups
 * refer to the extras by id and the gifts are products like the others.
 */
export const products: Dish[] = [...burgers, ...toTheSide, ...toDrink, ...toChoose, ...gifts];
