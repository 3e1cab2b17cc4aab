/**
 * Party food that all retail brands make in the shops' own kitchens. Screens of the back office and the information
 * pages know some of these dishes by their numbers: 201 to 204, 301, 405, 409 to 411, 415 and 501, with their choices.
 */
import { group, oneOf, uid } from '../dish';
import type { Dish } from '../dish';
import { bakery, cooksOf, deli, included, kitchen, made, plainList, soon, wine } from './kitchen';

/**
 * Dishes refer to their choices by number alone: `group` turns 3012 into an id and doesn't look
 * whether such a product exists. A number added to a group therefore needs an entry in `parts`
 * too. Group numbers count within their dish only: group 301 has the same id as product 301, and
 * both the buffet and the tapas have a group 305, so a group has to be looked up through its
 * product.
 */
export function partyFood(tenantId: number): Dish[] {
  // The makers differ in what they fill in. A `dish` is sold by the "kuvert" and is heatable, a
  // `piece` by the "stk." and is not, and a `part` can't be chosen on its own. All start in the
  // kitchen's department. Facts given below replace these, except `options`, which are merged:
  // dish 205 gets the lead time of `soon` and keeps its heatingInstructions.
  const { dish, piece, part, partsOf } = cooksOf(tenantId);

  // The buffet's first five groups each ask for an exact number of kinds, 2 + 1 + 4 + 1 + 1, so
  // nine choices come with the price; group 306 shows prices and adds to it. The texts repeat such
  // numbers ("To slags kød", "Fra 10 kuverter") and have to change along with included(2) and
  // minQuantity. guestOf raises a smaller quantity to minQuantity, so a guest who wants one buffet
  // orders ten. Dish 208 stays in the list though inactive. The department given to `made` is that
  // of the ingredients: dish 202 itself remains the kitchen's.
  const buffets = [
    dish(201, 'Konfirmationsbuffet', 189, {
      minQuantity: 10,
      descriptionTitle: 'To slags kød og alt det, der hører til',
      description: 'To slags kød, salater, kartofler og hjemmebagt brød. Fra 10 kuverter.',
      descriptionShort: 'Fra 10 kuverter',
      details: '- 200 g kød pr. kuvert\n- Salater, kartofler og brød\n- Anrettet på fade, lige til bordet',
      picture: 'buffet.jpg',
      options: {
        productVideoShow: true,
        productVideoText: 'Se, hvordan vi anretter',
        productVideoAvailable: 'buffet',
        extraInfoBoxes: ['Fadene låner I. Kom med dem, når I alligevel skal handle.'],
      },
      groups: [
        group(301, 'checklist', [3003, 3004, 3005, 3006], { name: 'Kød', ...included(2), position: 1 }),
        group(302, 'radiobuttons', [3012, 3013, 3014], {
          name: 'Sauce',
          ...included(1),
          byDefault: 3013,
          position: 2,
        }),
        group(303, 'checklist', [3020, 3021, 3022, 3023, 3024], { name: 'Salater', ...included(4), position: 3 }),
        group(304, 'radiobuttons', [3030, 3031], { name: 'Kartofler', ...included(1), byDefault: 3030, position: 4 }),
        group(305, 'radiobuttons', [3040, 3041], { name: 'Brød', ...included(1), byDefault: 3040, position: 5 }),
        group(306, 'checklist', [450, 451], {
          name: 'Lidt ekstra',
          displayPrices: true,
          position: 6,
          UIHint: { optional: 'yes' },
        }),
      ],
    }),
    dish(202, 'Flæskesteg med det hele', 99, {
      minQuantity: 4,
      description: 'Sprød svær, rødkål, brune kartofler og skysauce.',
      picture: 'flæskesteg.jpg',
      ...made(deli, '220 g Flæskesteg', '120 g Rødkål', '200 g Kartofler', '1 dl Skysauce'),
    }),
    dish(203, 'Oksemørbrad med små kartofler', 149, {
      minQuantity: 4,
      description: 'Rosastegt og skåret for, med bearnaisesauce og sæsonens grønt.',
      picture: 'oksesteg.jpg',
      ...made(deli, '180 g Oksemørbrad', '180 g Småkartofler', '1 dl Bearnaisesauce'),
    }),
    dish(204, 'Lasagne i fad', 299, {
      unit: 'fad',
      description: 'Til otte. Skal bare i ovnen.',
      picture: 'lasagne.jpg',
      ...made(kitchen, '1 stk. Lasagnefad', '80 g Parmesan'),
    }),
    dish(205, 'Bagt laks med citron', 139, {
      minQuantity: 2,
      description: 'Med asparges, nye kartofler og en kold urtesauce.',
      picture: 'laks.jpg',
      options: soon,
      ...made(deli, '170 g Laks', '90 g Asparges', '150 g Kartofler'),
    }),
    dish(206, 'Brunch til mange', 119, {
      minQuantity: 6,
      description: 'Æg, pølser, frugt, ost og nybagt brød.',
      picture: 'brunch.jpg',
      ...made(kitchen, '2 stk. Æg', '60 g Brunchpølser', '100 g Frugt'),
    }),
    dish(207, 'Suppe med boller', 59, {
      minQuantity: 4,
      description: 'Klar suppe med kødboller, melboller og urter.',
      picture: 'suppe.jpg',
      ...made(kitchen, '3 dl Suppe', '4 stk. Kødboller', '4 stk. Melboller'),
    }),
    dish(208, 'Andesteg til juleaften', 179, {
      isActive: false,
      description: 'Kan bestilles fra den 1. november.',
      picture: 'juleand.jpg',
    }),
  ];

  // Each names its department, since `piece` would otherwise put it in the kitchen. 411 costs
  // nothing itself: the pieces in its group carry the prices, and "fra 24,-" repeats the cheapest,
  // 462, so the two change together. Its useProductsInGroup also makes guestOf pass over the
  // quantity it is given. With a least of five pieces, a guest there takes two to four kinds and
  // rounds up: two kinds become three of each, six in all, and four kinds become two of each,
  // eight in all.
  const cold = [
    piece(301, 'Hønsesalat med bacon', 45, {
      departmentId: deli,
      unit: 'pose',
      description: 'Rørt i dag, rækker til fire.',
      picture: 'salat.jpg',
      options: soon,
      ...made(deli, '400 g Hønsesalat', '40 g Bacon'),
    }),
    piece(405, 'Hjemmebagt surdejsbrød', 35, {
      departmentId: bakery,
      description: 'Lige til ovnen.',
      picture: 'brød.jpg',
      options: soon,
      ...made(bakery, '1 stk. Surdejsbrød'),
    }),
    piece(409, 'Tapas til frokosten', 129, {
      departmentId: deli,
      unit: 'kuvert',
      minQuantity: 2,
      description: 'Ost, skinke og oliven på ét fad. Vælg tre slags.',
      picture: 'tapas.jpg',
      groups: [
        group(305, 'checklist', [3070, 3071, 3072, 3073, 3074], { name: 'På fadet', ...included(3), position: 1 }),
      ],
    }),
    piece(410, 'Ostefad', 229, {
      departmentId: deli,
      unit: 'fad',
      description: 'Seks danske oste, druer og kiks.',
      picture: 'ostefad.jpg',
      ...made(deli, '600 g Ost', '200 g Druer', '1 stk. Kiks'),
    }),
    piece(411, 'Smørrebrød', 0, {
      departmentId: deli,
      description: 'Smurt samme morgen. Vælg mindst fem stykker.',
      picture: 'smørrebrød.jpg',
      options: { useProductsInGroup: true, noMainProduct: true, priceLabel: 'fra 24,-', ...soon },
      groups: [
        group(1, 'amount', [460, 461, 462, 463, 464, 465], {
          name: 'Vælg dine stykker',
          minQuantity: 5,
          countPerAmount: true,
          displayPrices: true,
          position: 1,
        }),
      ],
    }),
    piece(412, 'Håndmadder', 24.5, {
      departmentId: deli,
      minQuantity: 6,
      description: 'Seks slags på groft rugbrød.',
      picture: 'smørrebrød-håndmad.jpg',
      options: soon,
      ...made(deli, '1 stk. Rugbrød', '30 g Pålæg'),
    }),
    piece(413, 'Rejer og laks på is', 249, {
      departmentId: deli,
      unit: 'fad',
      description: 'Med dild, citron og en skarp dressing.',
      picture: 'skaldyr.jpg',
      ...made(deli, '500 g Rejer', '300 g Røget laks'),
    }),
    piece(415, 'Rugbrødschips med dip', 39, {
      departmentId: deli,
      unit: 'pose',
      description: 'Sprøde og saltede, med en skål urtedip.',
      picture: 'chips.jpg',
      options: soon,
    }),
  ];

  // The greeting on 501 may have 30 characters; the longest that orders.ts writes has 26, so a
  // lower limit than that would leave seeded orders with a text too long for the cake. The figure
  // starts as the first choice, "Kagemand", because oneOf selects position 0. For 502, plainList
  // keeps the bare list of choices and drops that default, so whatever reads its options must cope
  // with an array. The wine stands among the cakes without effect, as the lists are joined in the
  // end and its department is its own.
  const cakes = [
    piece(501, 'Kagemand eller kagekone', 249, {
      departmentId: bakery,
      unit: 'kage',
      description: 'Til 12 børn. Med slik, flag og en hilsen efter eget ønske.',
      picture: 'fødselsdag-kage.jpg',
      options: { configBeforeGroup: true },
      configurations: [
        oneOf(1, 'Vælg figur', 'switches', ['Kagemand', 'Kagekone'], { position: 1 }),
        {
          id: uid(2),
          name: 'Hilsen på kagen',
          appearance: 'textarea',
          options: { maxLength: 30, description: 'Tillykke, Alma! 8 år i dag', position: 2 },
          UIHint: {},
        },
      ],
      groups: [
        group(10, 'radiobuttons', [5012, 5013, 5014], {
          name: 'Pynt',
          ...included(1),
          byDefault: 5012,
          position: 1,
        }),
      ],
      ...made(bakery, '1 stk. Kagebund', '150 g Slik', '1 stk. Lakrids'),
    }),
    piece(502, 'Lagkage med jordbær', 279, {
      departmentId: bakery,
      unit: 'kage',
      description: 'Tre bunde, creme og bær. Til 12 personer.',
      picture: 'lagkage.jpg',
      configurations: [
        plainList(oneOf(3, 'Hvornår skal den på bordet?', 'radiobuttons', ['Samme dag', 'Dagen efter'])),
      ],
      ...made(bakery, '3 stk. Lagkagebunde', '300 g Jordbær', '5 dl Creme'),
    }),
    piece(503, 'Kransekage, 18 ringe', 499, {
      departmentId: bakery,
      unit: 'kage',
      description: 'Med flag og navn på toppen.',
      picture: 'kransekage.jpg',
      ...made(bakery, '1200 g Kransekagemasse', '18 stk. Flag'),
    }),
    piece(504, 'Fødselsdagsboller', 72, {
      departmentId: bakery,
      unit: 'pose',
      description: 'Bagt samme morgen. 12 stk.',
      picture: 'boller.jpg',
      options: soon,
      ...made(bakery, '12 stk. Boller'),
    }),
    piece(505, 'Wienerbrød til kaffen', 129, {
      departmentId: bakery,
      unit: 'kasse',
      description: 'Ti stykker, fem slags.',
      picture: 'wienerbrød.jpg',
      options: soon,
    }),
    piece(601, 'Husets rødvin, seks flasker', 449, {
      departmentId: wine,
      unit: 'kasse',
      description: 'Rund, mørk og god til det meste.',
      picture: 'rødvin.jpg',
      options: soon,
    }),
  ];

  // For choices with a price of their own, which also counts within a group because no `inGroup`
  // is given: 460 costs 32 in both places. The picture is named separately, since it doesn't
  // follow from the name as it does in partsOf.
  const priced = (number: number, name: string, price: number, picture: string, ...parts: string[]) =>
    part(number, name, price, { picture, departmentId: deli, ...made(deli, ...parts) });
  // What partsOf makes is free, and its name does three jobs: 3012 is called "Skysauce", shows
  // "Skysauce.jpg" and consists of 100 g Skysauce. A new name therefore changes the picture and
  // the ingredient as well. It is called once for each set of choices, so the bakery comes twice,
  // for bread and for decorations. 450 and 451 are made with `part` directly because they cost
  // extra; they list no ingredients, and 451 keeps the kitchen as its department.
  const parts = [
    ...partsOf(kitchen, {
      3003: 'Flæskesteg med sprød svær',
      3004: 'Oksemørbrad',
      3005: 'Kalkunbryst med urter',
      3006: 'Glaseret skinke',
      3012: 'Skysauce',
      3013: 'Bearnaisesauce',
      3014: 'Pebersauce',
      3020: 'Sommersalat med feta',
      3021: 'Broccolisalat',
      3022: 'Tomat og rødløg',
      3023: 'Pastasalat',
      3024: 'Råkost med æble',
      3030: 'Flødekartofler',
      3031: 'Nye kartofler',
    }),
    ...partsOf(bakery, { 3040: 'Hjemmebagt brød', 3041: 'Glutenfrit brød' }),
    ...partsOf(deli, {
      3070: 'Lufttørret skinke',
      3071: 'Fast ost',
      3072: 'Oliven',
      3073: 'Soltørrede tomater',
      3074: 'Røget laks',
    }),
    ...partsOf(bakery, { 5012: 'Slik og flag', 5013: 'Lakrids og flag', 5014: 'Frugt og flag' }),
    part(450, 'Ost og kiks', 25, { departmentId: deli, picture: 'ost.jpg' }),
    part(451, 'Natmad: suppe', 35, { picture: 'suppe.jpg' }),
    priced(460, 'Æg og rejer', 32, 'smørrebrød-rejer.jpg', '1 stk. Æg', '40 g Rejer'),
    priced(461, 'Roastbeef', 32, 'smørrebrød-roastbeef.jpg', '50 g Roastbeef', '10 g Peberrod'),
    priced(462, 'Kartoffel', 24, 'smørrebrød-kartoffel.jpg', '80 g Kartoffel', '5 g Purløg'),
    priced(463, 'Dyrlægens natmad', 29, 'smørrebrød-leverpostej.jpg', '40 g Leverpostej', '30 g Saltkød'),
    priced(464, 'Sild med løg', 27, 'sild.jpg', '60 g Sild', '10 g Løg'),
    priced(465, 'Stjerneskud', 49, 'stjerneskud.jpg', '90 g Rødspætte', '40 g Rejer'),
  ];
  // The choices are products like the rest and must be returned with the dishes, or the ids in the
  // groups would lead nowhere. Nothing here looks for duplicates: a number used for two products
  // would give both the same id, article number and barcode.
  return [...buffets, ...cold, ...cakes, ...parts];
}
