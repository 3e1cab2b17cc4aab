/** What comes out of Lundo's kitchens and ovens, beside the party food that all retail brands have. */
import { group, ingredients, oneOf, uid } from '../dish';
import type { Dish } from '../dish';
import { atTheTill, bakery, cooksOf, deli, included, kitchen, made, plainList, soon } from '../retail/kitchen';
import { partyFood } from '../retail/partyFood';

/**
 * The tenant number 3 is bound once here for every dish below. The same 3 is handed to partyFood
 * at the end, so the two calls must change together.
 */
const { dish, piece, part, partsOf } = cooksOf(3);

/**
 * Configuration numbers grow out of the dish number: 721 gives 7211, and 725 gives 7251 and 7252.
 * Spread order matters in each dish, because made(...) comes last and its keys win over those
 * written above it. In 725 the allergen list is built as radio buttons, and the appearance written
 * after the spread turns it into checkboxes; placed before the spread, it could be overwritten.
 */
const dinners: Dish[] = [
  dish(721, 'Hakkebøf med bløde løg', 89, {
    minQuantity: 2,
    description: 'Som hos mormor, med brun sauce og syltet agurk.',
    picture: 'hakkebøf.jpg',
    configurations: [ingredients(7211, ['Bløde løg', 'Brun sauce', 'Syltede agurker', 'Rødbeder'], 'På tallerkenen')],
    options: soon,
    ...made(kitchen, '180 g Hakkebøf', '60 g Løg', '1 dl Brun sauce', '200 g Kartofler'),
  }),
  dish(722, 'Tarteletter med høns i asparges', 29, {
    unit: 'stk.',
    minQuantity: 6,
    description: 'Sprøde skaller for sig, fyldet i en gryde for sig.',
    picture: 'tarteletter.jpg',
    options: soon,
    ...made(kitchen, '1 stk. Tarteletskal', '90 g Høns i asparges'),
  }),
  dish(723, 'Stegt flæsk med persillesovs', 99, {
    minQuantity: 2,
    description: 'Sprødt flæsk, nye kartofler og masser af persille.',
    picture: 'stegt-flæskesteg.jpg',
    options: soon,
    ...made(kitchen, '200 g Flæsk', '2 dl Persillesovs', '250 g Kartofler'),
  }),
  dish(724, 'Boller i karry', 79, {
    minQuantity: 2,
    description: 'Med løse ris og mangochutney.',
    picture: 'karry.jpg',
    configurations: [oneOf(7241, 'Styrke', 'radiobuttons', ['Mild', 'Mellem', 'Stærk'])],
    options: soon,
    ...made(kitchen, '6 stk. Kødboller', '2 dl Karrysauce', '120 g Ris'),
  }),
  piece(725, 'Madpakker til skoleturen', 39, {
    departmentId: deli,
    minQuantity: 10,
    description: 'Rugbrød, frugt, grønt og en lille overraskelse.',
    picture: 'frokost-sandwich.jpg',
    configurations: [
      { id: uid(7251), name: 'Skriv navne på poserne', appearance: 'checkbox', options: {}, UIHint: {} },
      { ...plainList(oneOf(7252, 'Pas på med', 'radiobuttons', ['Nødder', 'Mælk', 'Æg'])), appearance: 'checkbox' },
    ],
    options: soon,
    ...made(deli, '2 stk. Rugbrød', '1 stk. Frugt'),
  }),
];

/**
 * Cake 731 numbers its two groups and its greeting in one run, 7311 to 7313, so a new group or
 * configuration needs the next free number. Its fillings 4731 to 4733 and its extras 4734 to 4736
 * must exist in parts below. For the muffins in 732, the appearance after the spread replaces the
 * radio buttons with a dropdown.
 */
const fromTheOven: Dish[] = [
  piece(731, 'Lagkage med hilsen', 249, {
    departmentId: bakery,
    unit: 'kage',
    descriptionTitle: 'Bagt samme morgen',
    description: 'Tre bunde, creme og bær. Du vælger fyldet, og vi skriver på kagen.',
    details: '- 12 personer\n- Tre bunde med vaniljecreme',
    imageLinks: ['lagkage.jpg', 'kage.jpg', 'muffins.jpg'],
    groups: [
      group(7311, 'radiobuttons', [4731, 4732, 4733], {
        name: 'Fyld',
        ...included(1),
        position: 1,
        UIHint: { gridSize: 'double' },
      }),
      group(7312, 'checklist', [4734, 4735, 4736], {
        name: 'Til resten af dagen',
        displayPrices: true,
        position: 2,
        UIHint: { optional: 'yes' },
      }),
    ],
    configurations: [
      {
        id: uid(7313),
        name: 'Hilsen på kagen',
        appearance: 'textarea',
        options: { isTextField: true, maxLength: 45, description: 'Tillykke, Alma! 8 år i dag', position: 1 },
        UIHint: {},
      },
    ],
    ...made(bakery, '3 stk. Lagkagebunde', '5 dl Creme', '200 g Bær'),
  }),
  piece(732, 'Muffins med glasur', 18, {
    departmentId: bakery,
    minQuantity: 6,
    description: 'Bløde, høje og med krymmel på toppen.',
    picture: 'muffins.jpg',
    configurations: [
      { ...oneOf(7321, 'Glasur', 'radiobuttons', ['Lyserød', 'Chokolade', 'Citron']), appearance: 'dropdown' },
    ],
    options: soon,
    ...made(bakery, '1 stk. Muffin'),
  }),
  piece(733, 'Kanelsnegle', 22, {
    departmentId: bakery,
    minQuantity: 4,
    description: 'Store, seje i midten og lune, hvis du kommer tidligt.',
    picture: 'kanelsnegle.jpg',
    options: soon,
    ...made(bakery, '1 stk. Kanelsnegl'),
  }),
  piece(734, 'Æblekage i glas', 35, {
    departmentId: bakery,
    minQuantity: 4,
    description: 'Æbler fra Lilleø, makroner og flødeskum.',
    picture: 'æblekage.jpg',
    options: soon,
    ...made(bakery, '120 g Æblemos', '30 g Makroner'),
  }),
  piece(735, 'Småkager i dåse', 45, {
    departmentId: bakery,
    unit: 'dåse',
    description: 'Vaniljekranse, jødekager og brunkager.',
    picture: 'småkager.jpg',
    options: soon,
    ...made(bakery, '300 g Småkager'),
  }),
  piece(736, 'Rundstykker til morgenbordet', 8, {
    departmentId: bakery,
    minQuantity: 6,
    description: 'Med birkes eller uden. Klar fra klokken syv.',
    picture: 'rundstykker.jpg',
    configurations: [oneOf(7361, 'På toppen', 'switches', ['Birkes', 'Sesam', 'Ingenting'])],
    options: soon,
    ...made(bakery, '1 stk. Rundstykke'),
  }),
];

/**
 * These are the choices that the groups of cake 731 point to. The fillings go through partsOf,
 * which takes names and no prices, since one filling is included in the cake. The extras carry
 * their own prices: muffins at 18 and biscuits at 45 repeat the prices of 732 and 735, and no code
 * keeps the pairs equal.
 */
const parts: Dish[] = [
  ...partsOf(bakery, { 4731: 'Jordbær', 4732: 'Solbær', 4733: 'Chokolade' }),
  part(4734, 'Boller, 12 stk.', 72, { departmentId: bakery, unit: 'pose', picture: 'boller.jpg' }),
  part(4735, 'Muffins', 18, { departmentId: bakery, picture: 'muffins.jpg' }),
  part(4736, 'Småkager', 45, { departmentId: bakery, unit: 'dåse', picture: 'småkager.jpg' }),
];

/** Head office follows what sells out before a feast. */
const counted = [202, 503, 731].map(uid);
/**
 * Returns a new dish with the counter switched on when its id is in counted, and otherwise the
 * very same object. Both levels are copied, so the options that are already there survive and an
 * options object shared between dishes is not changed for the others. The ids 202 and 503 are not
 * made in this module, so they can match only dishes from partyFood(3); a number that matches
 * nothing is passed over without an error.
 */
const follow = (dish: Dish): Dish =>
  counted.includes(dish.id) ? { ...dish, options: { ...dish.options, productCounterEnabled: true } } : dish;

/**
 * The counter is added after atTheTill has run, so follow works on the options as that step leaves
 * them. Party food comes first and the parts of the cake last.
 */
export const products: Dish[] = [...partyFood(3), ...dinners, ...fromTheOven, ...parts].map(atTheTill).map(follow);
