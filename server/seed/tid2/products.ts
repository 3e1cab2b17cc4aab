/** What Marvik makes for the long table, beside the party food that all retail brands have. */
import { group, ingredients, oneOf } from '../dish';
import type { Dish } from '../dish';
import { atTheTill, bakery, cooksOf, deli, included, kitchen, made, soon, wine } from '../retail/kitchen';
import { partyFood } from '../retail/partyFood';

/**
 * These makers are bound to tenant 2. Whole menus go through dish, single items through piece, and
 * the choices inside a menu through part or partsOf.
 */
const { dish, piece, part, partsOf } = cooksOf(2);

/**
 * The groups of 701 name their choices by number, and each of those needs an entry in parts below.
 * Two side dishes are the least and also what the price covers, so three at 12 each add 12 for the
 * third; four is the most. The keys of subProductPositions are the names of parts, so renaming one
 * there means renaming it here. In 705 the options after the spread replace those from
 * ingredients: ids 0, 1 and 2 follow the order of the list, nothing is selected beforehand, and
 * the three labels must match the ones above. In 706 the appearance set last wins over
 * 'radiobuttons'.
 */
const menus: Dish[] = [
  dish(701, 'Festmenu fra disken', 239, {
    minQuantity: 8,
    descriptionTitle: 'En menu, hvor alle får det, de kan lide',
    description: '<p>Fordel kuverterne på hovedretterne, som I vil. <b>Kødet er skåret for.</b></p>',
    details: '- Tre retter, klar til bordet\n- Anrettet på fade',
    descriptionShort: 'Fra 8 kuverter',
    picture: 'festmenu.jpg',
    // How many of each main course is asked on its page.
    options: { editableOnCheckout: false },
    groups: [
      group(7011, 'amount', [4701, 4702, 4703, 4704, 4705], {
        name: 'Hovedretter',
        minQuantity: 1,
        maxQuantity: 1,
        countPerAmount: true,
        groupQuantityPerProductQuantity: true,
        subproductCountPerGroup: true,
        useInGroupOnly: true,
        position: 1,
      }),
      group(7012, 'checklist', [4711, 4712, 4713, 4714, 4715], {
        name: 'Tilbehør',
        details: 'To slags er med i prisen.',
        minQuantity: 2,
        maxQuantity: 4,
        freeQuantity: 2,
        freeQuantityInfo: 'Resten koster lidt ekstra',
        subProductPositions: { 'Nye kartofler i smør': 1, 'Sommersalat med ærter': 2 },
        position: 2,
      }),
      group(7013, 'radiobuttons', [4721, 4722, 4723], {
        name: 'Dessert',
        ...included(1),
        position: 3,
        UIHint: { gridSize: 'double' },
      }),
    ],
  }),
  dish(702, 'Julefrokost på fade', 219, {
    minQuantity: 6,
    description: 'Sild, ribbensteg, medister, and og ris à la mande.',
    picture: 'julefrokost.jpg',
    configurations: [ingredients(7021, ['Sild', 'Ribbensteg', 'Medister', 'And', 'Ris à la mande'], 'Det får I')],
    ...made(kitchen, '60 g Sild', '120 g Ribbensteg', '90 g Medister', '90 g And', '1 dl Ris à la mande'),
  }),
  dish(703, 'Receptionsfad', 89, {
    minQuantity: 10,
    description: 'Otte små bidder til hver gæst, kolde og lune.',
    picture: 'receptionsfad.jpg',
    groups: [
      group(7031, 'checklist', [3070, 3071, 3072, 3073, 3074], { name: 'Mest af', maxQuantity: 2, position: 1 }),
    ],
    ...made(deli, '8 stk. Bidder'),
  }),
  dish(704, 'Salatbord', 49, {
    minQuantity: 10,
    heatable: false,
    description: 'Fire salater og to slags dressing.',
    picture: 'salatbord.jpg',
    groups: [
      group(7041, 'checklist', [3020, 3021, 3022, 3023, 3024], { name: 'Salater', ...included(4), position: 1 }),
    ],
  }),
  dish(705, 'Frikadeller med kold kartoffelsalat', 79, {
    minQuantity: 4,
    description: 'Stegt i smør. Kartoffelsalaten er rørt med purløg og radiser.',
    picture: 'frikadeller.jpg',
    configurations: [
      {
        ...ingredients(7051, ['Uden løg', 'Uden radiser', 'Ekstra agurkesalat'], 'Særlige ønsker'),
        options: {
          options: ['Uden løg', 'Uden radiser', 'Ekstra agurkesalat'].map((name, id) => ({ id, name })),
          defaultSelectedArray: [],
        },
      },
    ],
    ...made(kitchen, '3 stk. Frikadeller', '200 g Kartoffelsalat'),
  }),
  dish(706, 'Langtidsstegt kalvebov', 129, {
    minQuantity: 6,
    description: 'Stegt natten over med rodfrugter. Skåret, som I vil have den.',
    picture: 'kalvesteg.jpg',
    configurations: [
      {
        ...oneOf(7061, 'Udskæring', 'radiobuttons', ['Hel', 'I tykke skiver', 'I tynde skiver']),
        appearance: 'dropdown',
      },
    ],
    ...made(kitchen, '200 g Kalvebov', '150 g Rodfrugter'),
  }),
];

/**
 * The price is for one unit, so minQuantity sets the smallest order: ten Kransekagestænger at 15
 * come to 150, four portions of potatoes at 29 to 116. What is listed in made should add up to the
 * description, as the three times four pieces of 711 do to its twelve. Here soon takes the whole
 * options field, so a piece that needs another option has to combine the two in one object.
 */
const cold: Dish[] = [
  piece(711, 'Smørrebrød på fad', 349, {
    departmentId: deli,
    unit: 'fad',
    description: '12 stykker med rejer, roastbeef og kartoffel.',
    picture: 'smørrebrød-fad.jpg',
    options: soon,
    ...made(deli, '4 stk. Æg og rejer', '4 stk. Roastbeef', '4 stk. Kartoffel'),
  }),
  piece(712, 'Nye kartofler', 29, {
    unit: 'kuvert',
    minQuantity: 4,
    description: 'Vendt i smør og purløg.',
    picture: 'kartofler.jpg',
    options: soon,
    ...made(kitchen, '200 g Kartofler'),
  }),
  piece(713, 'Landgang', 89, {
    departmentId: deli,
    minQuantity: 2,
    description: 'Fem slags pålæg på et langt brød.',
    picture: 'landgang.jpg',
    options: soon,
    ...made(deli, '1 stk. Flûte', '150 g Pålæg'),
  }),
  piece(714, 'Hjemmelavet is', 79, {
    departmentId: bakery,
    unit: 'bøtte',
    description: 'En liter. Rørt på fløde fra egnen.',
    picture: 'softice.jpg',
    configurations: [oneOf(7141, 'Smag', 'radiobuttons', ['Vanilje', 'Jordbær', 'Lakrids'])],
    options: soon,
  }),
  piece(715, 'Kransekagestænger', 15, {
    departmentId: bakery,
    minQuantity: 10,
    description: 'Med chokolade i begge ender. Til champagnen.',
    picture: 'kransekage.jpg',
    options: soon,
    ...made(bakery, '40 g Kransekagemasse'),
  }),
  piece(716, 'Husets hvidvin, seks flasker', 449, {
    departmentId: wine,
    unit: 'kasse',
    description: 'Frisk og let, til fisk og forret.',
    picture: 'hvidvin.jpg',
    options: soon,
  }),
  piece(717, 'Alkoholfri bobler', 69, {
    departmentId: wine,
    unit: 'flaske',
    description: 'Af æbler fra Fyn.',
    picture: 'bobler.jpg',
    options: soon,
  }),
];

/**
 * The numbers answer to the groups of dish 701: 4701 to 4705 are main courses, 4711 to 4715 side
 * dishes and 4721 to 4723 desserts. Main courses and desserts are listed by name alone, whereas
 * side dishes carry a price because a guest may take more than the two that are included.
 * Number-like keys of an object are walked in ascending order in JavaScript, so moving a line
 * within one of these maps does not change the order of the parts.
 */
const parts: Dish[] = [
  ...partsOf(kitchen, {
    4701: 'Ribbensteg med svær',
    4702: 'Rosastegt oksemørbrad',
    4703: 'Bagt laks med dild',
    4704: 'Helstegt and',
    4705: 'Lasagne med grønt',
  }),
  part(4711, 'Nye kartofler i smør', 12, { unit: 'kuvert', picture: 'kartofler.jpg' }),
  part(4712, 'Sommersalat med ærter', 12, { unit: 'kuvert', picture: 'salat.jpg' }),
  part(4713, 'Brød med smør', 12, { unit: 'kuvert', departmentId: bakery, picture: 'brød.jpg' }),
  part(4714, 'Ostebord', 39, { unit: 'kuvert', departmentId: deli, picture: 'ostebord.jpg' }),
  part(4715, 'Lune håndmadder', 28, { unit: 'kuvert', departmentId: deli, picture: 'smørrebrød.jpg' }),
  ...partsOf(bakery, { 4721: 'Lagkage', 4722: 'Kransekage', 4723: 'Isdessert' }),
];

/**
 * The till step runs after the lists are joined, so the shared party food goes through it as well.
 * The lists are joined as they stand, and a new dish needs a number that none of them uses. As map
 * also hands over the index and the array, atTheTill must not gain a second parameter with another
 * meaning unless it is wrapped here.
 */
export const products: Dish[] = [...partyFood(2), ...menus, ...cold, ...parts].map(atTheTill);
