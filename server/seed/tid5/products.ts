/** What Kestrup's delicatessen has for a Friday evening, beside the party food that all retail brands have. */
import { group, ingredients, oneOf, uid } from '../dish';
import type { Dish } from '../dish';
import { atTheTill, bakery, cooksOf, deli, included, kitchen, made, soon, wine } from '../retail/kitchen';
import { partyFood } from '../retail/partyFood';

/**
 * Tenant 5 is bound here, and must agree with the number given to partyFood at the end and with
 * the tenantId inside the sushi rule.
 */
const { dish, piece, part, partsOf } = cooksOf(5);

/**
 * The weekend menu numbers its groups 7411 to 7414, and their positions set the courses out as
 * starter, main, extras and dessert. Starter, main and dessert each include one choice, while the
 * extras show prices of their own. In 742 the cooking degree needs exactly one answer, as minimum
 * and maximum are both 1, and its UIHint stands after the spread so that it takes effect.
 */
const dinners: Dish[] = [
  dish(741, 'Weekendmenu til to', 399, {
    unit: 'menu',
    descriptionTitle: 'Tre retter, og I tænder selv lyset',
    description: 'Vælg en forret, en hovedret og en dessert. Hent fredag, lørdag eller søndag.',
    picture: 'festmenu.jpg',
    groups: [
      group(7411, 'radiobuttons', [4741, 4742, 4743], { name: 'Forret', ...included(1), position: 1 }),
      group(7412, 'radiobuttons', [4744, 4745, 4746], { name: 'Hovedret', ...included(1), position: 2 }),
      group(7413, 'checklist', [4751, 4752], { name: 'Mere på bordet', displayPrices: true, position: 3 }),
      group(7414, 'checklist', [4747, 4748], { name: 'Dessert', ...included(1), position: 4, UIHint: {} }),
    ],
  }),
  dish(742, 'Bøf med pebersauce', 169, {
    description: 'Højreb med sprøde kartofler og en skarp sauce.',
    picture: 'bøf.jpg',
    configurations: [
      {
        ...oneOf(7421, 'Stegning', 'switches', ['Rød', 'Rosa', 'Gennemstegt'], { minQuantity: 1, maxQuantity: 1 }),
        UIHint: { gridSize: 'double' },
      },
      ingredients(7422, ['Pebersauce', 'Bløde løg', 'Haricots verts'], 'På tallerkenen'),
    ],
    options: soon,
    ...made(kitchen, '220 g Højreb', '1 dl Pebersauce', '200 g Kartofler'),
  }),
  dish(743, 'Andebryst med kirsebær', 159, {
    description: 'Sprødt skind, kirsebærsauce og pastinakpuré.',
    picture: 'andebryst.jpg',
    options: soon,
    ...made(kitchen, '180 g Andebryst', '80 g Kirsebær'),
  }),
  dish(744, 'Risotto med svampe', 119, {
    description: 'Skovens svampe, parmesan og et drys timian.',
    picture: 'risret.jpg',
    options: soon,
    ...made(kitchen, '120 g Ris', '90 g Svampe', '30 g Parmesan'),
  }),
];

/**
 * The sushi in 752 has to repeat its own number in productId, since the rule is a full record by
 * itself. The sushi of your own choice, 753, costs 0 and has no main product, so its price lies in
 * the rolls 4761 to 4764. They cost 65, 75, 65 and 79, and the label "fra 65,-" is fixed text that
 * must be edited by hand when the cheapest roll changes. In its options, soon is spread last, so
 * its keys win over the ones before it.
 */
const deliFood: Dish[] = [
  piece(751, 'Tapas til to', 259, {
    departmentId: deli,
    unit: 'fad',
    descriptionTitle: 'Fra disken til bordet',
    description:
      'Vi skærer skinken, når du har bestilt, og lægger fadet samme dag. Tag det ud af køleskabet en halv time før, I spiser.',
    descriptionShort: 'Lufttørret skinke, oliven, fast ost og grissini.',
    details: '- Lufttørret skinke og salami\n- Fast ost, oliven og tomater\n- Grissini',
    picture: 'tapas.jpg',
    groups: [
      group(7511, 'radiobuttons', [4753, 4754, 4755, 4756], {
        name: 'Vin til fadet',
        details: 'Vælg den, I har lyst til. Prisen er med i fadet.',
        ...included(1),
        position: 1,
      }),
      group(7512, 'checklist', [4751, 4752, 4757], {
        name: 'Mere på bordet',
        maxQuantity: 2,
        displayPrices: true,
        position: 2,
      }),
    ],
    options: soon,
    ...made(deli, '120 g Skinke', '80 g Ost', '60 g Oliven'),
  }),
  piece(752, 'Sushi, 24 stykker', 279, {
    // There is no sushi cook in Svendborg.
    assortmentRules: [{ shopId: uid(4), tenantId: 5, productId: uid(752) }],
    departmentId: deli,
    unit: 'fad',
    description: 'Rullet samme eftermiddag. Med soja, wasabi og ingefær.',
    picture: 'sushi.jpg',
    options: soon,
    ...made(deli, '24 stk. Sushi'),
  }),
  piece(753, 'Sushi efter eget valg', 0, {
    departmentId: deli,
    description: 'Seks stykker af hver. Vælg mindst to slags.',
    picture: 'sushi-fad.jpg',
    options: { useProductsInGroup: true, noMainProduct: true, priceLabel: 'fra 65,-', ...soon },
    groups: [
      group(7531, 'amount', [4761, 4762, 4763, 4764], {
        name: 'Vælg dine ruller',
        minQuantity: 2,
        maxQuantity: 12,
        countPerAmount: true,
        displayPrices: true,
        position: 1,
      }),
    ],
  }),
  piece(754, 'Gavekurv fra delikatessen', 399, {
    departmentId: deli,
    unit: 'kurv',
    description: 'Olie, chokolade, ost, kiks og en flaske vin.',
    picture: 'gavekort.jpg',
    configurations: [
      { id: uid(7541), name: 'Pak den ind med sløjfe', appearance: 'checkbox', options: {}, UIHint: {} },
      {
        id: uid(7542),
        name: 'Hilsen på kortet',
        appearance: 'textarea',
        options: { description: 'Kære Ellen. Tak for sidst!' },
        UIHint: {},
      },
    ],
    options: soon,
  }),
  piece(755, 'Vinaften i Kestrup', 249, {
    departmentId: wine,
    unit: 'billet',
    description: 'Seks glas, et fad ost og en, der ved besked.',
    picture: 'vinmenu.jpg',
    // Sold on a page of its own.
    options: { advertisement: 'https://kestrup.example/vinaften' },
  }),
];

/**
 * Each row is read by position: number, name, price, description and picture without its ending,
 * so 'rødvin' becomes rødvin.jpg. The const assertion keeps each row a tuple; without it,
 * TypeScript would widen the cells to a mix of string and number, and piece could not be given a
 * typed number and name.
 */
const bottles = (
  [
    [761, 'Ugens rødvin', 119, 'Rund, mørk og lige kølig nok.', 'rødvin'],
    [762, 'Ugens hvidvin', 109, 'Sprød, med æble og en anelse salt.', 'hvidvin'],
    [763, 'Ugens rosé', 99, 'Tør og bleg, til solen går ned.', 'rosévin'],
    [764, 'Bobler til aperitif', 149, 'Fine perler, grønne æbler.', 'bobler'],
    [765, 'Dansk kildevand', 22, 'Med eller uden brus, fra en kilde på Fyn.', 'vand'],
  ] as const
).map(([number, name, price, description, picture]) =>
  piece(number, name, price, {
    departmentId: wine,
    unit: 'flaske',
    description,
    picture: `${picture}.jpg`,
    options: soon,
  }),
);

/**
 * These rows have one more column than the bottles, because the unit differs: 771 costs 48 for a
 * 'pose', 773 costs 189 for a 'kage'. It sits between price and description, and as unit and
 * description are both text, swapping them would not be caught by the compiler.
 */
const breads = (
  [
    [771, 'Croissanter, fire stk.', 48, 'pose', 'Rullet i smør, tre dage undervejs.', 'croissant'],
    [772, 'Focaccia med rosmarin', 35, 'stk.', 'Blød indeni, salt ovenpå.', 'brød'],
    [773, 'Citrontærte', 189, 'kage', 'Til otte. Syrlig, med brændt marengs.', 'tærte'],
  ] as const
).map(([number, name, price, unit, description, picture]) =>
  piece(number, name, price, { departmentId: bakery, unit, description, picture: `${picture}.jpg`, options: soon }),
);

/**
 * The groups above refer to these by number, so a part may be removed only when no group names it.
 * Parts made by partsOf have no price in the table and serve the groups with one included choice;
 * those made by part have a price and serve the groups that display prices. Bread 4751 and cheese
 * 4752 are offered both by the weekend menu and by the tapas, so a new price reaches both. The
 * croissants in 4757 repeat the price 48 of product 771 by hand.
 */
const parts: Dish[] = [
  ...partsOf(kitchen, {
    4741: 'Røget laks med dild',
    4742: 'Tomatsuppe',
    4743: 'Oksecarpaccio',
    4744: 'Andebryst',
    4745: 'Bagt torsk',
    4746: 'Svampelasagne',
  }),
  ...partsOf(bakery, { 4747: 'Chokoladekage', 4748: 'Citronis' }),
  part(4751, 'Surdejsbrød', 35, { departmentId: bakery, picture: 'brød.jpg' }),
  part(4752, 'Ekstra ost', 60, { departmentId: deli, picture: 'ost.jpg' }),
  ...partsOf(wine, { 4753: 'Rødvin', 4754: 'Hvidvin', 4755: 'Rosévin', 4756: 'Kildevand' }),
  part(4757, 'Croissanter til i morgen', 48, { departmentId: bakery, unit: 'pose', picture: 'croissant.jpg' }),
  part(4761, 'Laks og avocado', 65, { departmentId: deli, picture: 'sushi-laks.jpg' }),
  part(4762, 'Tun med sesam', 75, { departmentId: deli, picture: 'sushi-tun.jpg' }),
  part(4763, 'Agurk og mynte', 65, { departmentId: deli, picture: 'sushi-agurk.jpg' }),
  part(4764, 'Reje i sprød dej', 79, { departmentId: deli, picture: 'sushi-maki.jpg' }),
];

/**
 * Party food stands first and the parts last. As atTheTill is handed straight to map, it is also
 * called with the index and the array, so a second parameter added to it would be filled with the
 * index.
 */
export const products: Dish[] = [...partyFood(5), ...dinners, ...deliFood, ...bottles, ...breads, ...parts].map(
  atTheTill,
);
