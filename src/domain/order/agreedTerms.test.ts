/*
 * Checks that an order keeps its agreed terms when the menu has changed since. Most price tests go
 * through `change`, which sells a basket by the old menu, then hands the resulting lines and
 * selections to `agreedTerms` for each later basket, priced by the new one. The old cake costs 50
 * and the new one 60, so a total shows which units kept their price. The last tests ask
 * `agreedTerms` directly about warm dishes and deposits, and `offersOn` about weekdays.
 */
import { expect, it } from 'vitest';
import { catalog, choose, discount, from, group, product } from '@/domain/catalog/testCatalog';
import { useGeneration1 } from '@/domain/pricing/generation1';
import { allLines } from '@/domain/orderLines/orderLineTree';
import type { ProductRecord } from '@/domain/records/catalog';
import type { Order } from '@/domain/records/order';
import type { ProductSelectionData } from '@/domain/records/selection';
import { copyObject } from '@/domain/values/values';
import { agreedTerms, offersOn } from './agreedTerms';
import { mapToOrderLines } from './orderLineMapping';
import { createOrderMgrObject } from './orderMgrObject';

useGeneration1();

/**
 * The selection id equals the product id, so the same dish in a later basket is recognised as the
 * one that was ordered. The fields come last and can override it.
 */
const line = (productId: string, quantity: number, fields: Partial<ProductSelectionData> = {}): ProductSelectionData =>
  choose(productId, quantity, { productSelectionId: productId, ...fields });

/** Sold by one menu, changed once for each basket, by another. Answers the lines of the last one, and what it costs. */
function change(
  then: ProductRecord[],
  ordered: ProductSelectionData[],
  now: ProductRecord[],
  ...baskets: ProductSelectionData[][]
) {
  // The first sale has no order before it and so no terms; everything in it is priced by its menu.
  const sold = (
    menu: ProductRecord[],
    selections: ProductSelectionData[],
    before?: Pick<Order, 'orderLines' | 'productSelections'>,
  ) => ({
    productSelections: selections,
    orderLines: copyObject(
      mapToOrderLines(catalog(menu), selections, { heatBoxes: false }, before && agreedTerms(before)),
    ) as never[],
  });
  // Each result is the order that the next basket changes, so a second change is judged by the
  // lines of the first, not by the original sale.
  const { orderLines } = baskets.reduce((before, basket) => sold(now, basket, before), sold(then, ordered));
  // `lines` holds the dishes on top, `parts` the names of everything below them, and `total` is
  // worked out from the lines, not from the selections.
  return {
    lines: orderLines.map(({ quantity = 1, name }) => `${quantity} ${name}`),
    parts: allLines(orderLines.flatMap(({ subLines }) => subLines)).map(({ name }) => name),
    total: createOrderMgrObject(catalog(now)).getTotalPrice(orderLines, { inputIsLines: true }),
  };
}

const cake = product('cake', 50);
const dearCake = product('cake', 60);
const cola = product('cola', 20);
/**
 * From two units on, each costs 10 instead of 20.
 */
const offer = { discount: discount('bulkDiscount', 0, { minQuantityToApply: 2, newUnitPrice: 10 }) };
const dips = { groups: [group('dips', ['dip'])] };
const dip = product('dip', 5, { priceStructure: { priceInGroup: 5 } });
/**
 * The dips have a number of their own, so they are served once with all cakes: two dips add 10,
 * whether there is one cake or three.
 */
const withDips = (quantity: number) =>
  line('cake', quantity, { groups: [from('dips', { productId: 'dip', quantity: 2 })] });
const dearDip = product('dip', 5, { priceStructure: { priceInGroup: 8 } });
const plate = product('plate', 0, { ...dips, options: { useProductsInGroup: true, noMainProduct: true } });
/**
 * The dish itself has no number here; the count stands on the dip, and the plate costs nothing.
 */
const pieces = (quantity: number) =>
  line('plate', 1, { quantity: undefined, groups: [from('dips', { productId: 'dip', quantity })] });
const greeting = { configurations: [{ id: 'text', name: 'Text', appearance: 'textarea', options: {} }] };
const greets = (selectedValue: string) =>
  line('cake', 1, { configurations: [{ configurationId: 'text', selectedValue }] });

// Units that stay keep the old price and added ones get today's: two cakes and a third make 2 * 50
// + 60 = 160, a fourth makes 220. Going from four to one leaves a single old unit, 50. With dips
// added to the three, the units merge into one line: 160 + 2 * 5 = 170. Pieces follow the same
// rule: three at 5 and two at 8 make 31, and cutting back to two leaves 10. When today's menu
// can't make the dish as ordered, the extra unit takes the agreed price, so two greeted cakes cost
// 100.
it.each([
  {
    why: 'two of three stay',
    then: [cake],
    ordered: [line('cake', 3)],
    now: [dearCake],
    baskets: [[line('cake', 2)]],
    lines: ['2 cake'],
    total: 100,
  },
  {
    why: 'a third one has the price of today',
    then: [cake],
    ordered: [line('cake', 2)],
    now: [dearCake],
    baskets: [[line('cake', 3)]],
    lines: ['2 cake', '1 cake'],
    total: 160,
  },
  {
    why: 'and so has a fourth one, beside it',
    then: [cake],
    ordered: [line('cake', 2)],
    now: [dearCake],
    baskets: [[line('cake', 3)], [line('cake', 4)]],
    lines: ['2 cake', '2 cake'],
    total: 220,
  },
  {
    why: 'of those the last one leaves first',
    then: [cake],
    ordered: [line('cake', 2)],
    now: [dearCake],
    baskets: [[line('cake', 4)], [line('cake', 3)], [line('cake', 1)]],
    lines: ['1 cake'],
    total: 50,
  },
  {
    why: 'a dish that was deleted stays beside a new one',
    then: [cake],
    ordered: [line('cake', 2)],
    now: [cola],
    baskets: [[line('cake', 2), line('cola', 1)]],
    lines: ['2 cake', '1 cola'],
    total: 120,
  },
  {
    why: 'an offer that is over holds for what was ordered',
    then: [product('cola', 20, offer)],
    ordered: [line('cola', 3)],
    now: [cola],
    baskets: [[line('cola', 2)]],
    lines: ['2 cola'],
    total: 20,
  },
  {
    why: 'while the offer stands, all count together',
    then: [product('cola', 20, offer)],
    ordered: [line('cola', 1)],
    now: [product('cola', 20, offer)],
    baskets: [[line('cola', 2)]],
    lines: ['2 cola'],
    total: 20,
  },
  {
    why: 'only what is chosen besides has the price of today',
    then: [{ ...cake, ...dips }, dip],
    ordered: [line('cake', 1)],
    now: [{ ...dearCake, ...dips }, dip],
    baskets: [[withDips(1)]],
    lines: ['1 cake'],
    total: 60,
  },
  {
    why: 'also beside units of two prices',
    then: [{ ...cake, ...dips }, dip],
    ordered: [line('cake', 2)],
    now: [{ ...dearCake, ...dips }, dip],
    baskets: [[line('cake', 3)], [withDips(3)]],
    lines: ['3 cake'],
    total: 170,
  },
  {
    why: 'of food that is ordered by the piece, only the pieces that are added',
    then: [plate, dip],
    ordered: [pieces(3)],
    now: [plate, dearDip],
    baskets: [[pieces(4)], [pieces(5)]],
    lines: ['1 plate'],
    total: 31,
  },
  {
    why: 'and of those the last one leaves first',
    then: [plate, dip],
    ordered: [pieces(3)],
    now: [plate, dearDip],
    baskets: [[pieces(5)], [pieces(2)]],
    lines: ['1 plate'],
    total: 10,
  },
  {
    why: 'a dish that has lost its choices can still be had once more',
    then: [{ ...cake, ...greeting }],
    ordered: [greets('Alma')],
    now: [dearCake],
    baskets: [[{ ...greets('Alma'), quantity: 2 }]],
    lines: ['2 cake'],
    total: 100,
  },
  {
    why: 'another text costs nothing',
    then: [{ ...cake, ...greeting }],
    ordered: [greets('Alma')],
    now: [{ ...dearCake, ...greeting }],
    baskets: [[greets('Anna')]],
    lines: ['1 cake'],
    total: 50,
  },
  {
    why: 'what is served once with all stays once',
    then: [{ ...cake, ...dips }, dip],
    ordered: [withDips(1)],
    now: [{ ...dearCake, ...dips }, dip],
    baskets: [[withDips(2)]],
    lines: ['2 cake'],
    total: 110,
  },
])('$why', ({ then, ordered, now, baskets, lines, total }) => {
  // Only names and total are compared; `parts` is returned too but ignored here.
  expect(change(then, ordered, now, ...baskets)).toMatchObject({ lines, total });
});

/**
 * Two free text questions, with the size first; the tests below drop the second one from the menu.
 */
const size = {
  configurations: [{ ...greeting.configurations[0]!, id: 'size', name: 'Size' }, ...greeting.configurations],
};
/**
 * An unanswered text question stays in the selection without a value. The extras have no number of
 * their own, so they are paid for with each of the two cakes.
 */
const party = (selectedSize: string, extras: ProductSelectionData['groups'], text?: string) =>
  line('cake', 2, {
    groups: extras,
    configurations: [
      { configurationId: 'size', selectedValue: selectedSize },
      { configurationId: 'text', ...(text && { selectedValue: text }) },
    ],
  });
const tea = product('tea', 9, { priceStructure: { priceInGroup: 9 } });
const extras = { groups: [group('extras', ['dip', 'tea'])] };

// Totals are for two cakes at the old price with extras: 2 * (50 + 5 + 9) = 128, with the dip
// alone 2 * 55 = 110, without extras 100. A single answer is printed on one line with its
// question, several stand below a line that names it.
it.each([
  ['a question', [dearCake, dip, tea], ['dip', 'tea'], ['extras', 'dip', 'tea'], 128],
  ['a question and its dishes', [dearCake], ['dip', 'tea'], ['extras', 'dip', 'tea'], 128],
  ['one of its dishes', [{ ...dearCake, ...extras }, tea], ['dip', 'tea'], ['extras', 'dip', 'tea'], 128],
  ['a question with one answer', [dearCake], ['dip'], ['extras - dip'], 110],
  ['a question that nobody has answered', [dearCake], [], [], 100],
])('a dish that is changed keeps what the menu has lost: %s', (_, now, chosen, names, total) => {
  const groups = [from('extras', ...chosen)];
  const then = [{ ...cake, ...extras, ...size }, dip, tea];
  // The cake loses its text question in every row, besides what the row itself takes away.
  const menu = now.map((one) =>
    one.id === 'cake' ? { ...one, configurations: size.configurations.slice(0, 1) } : one,
  );
  // Only the size differs, which is enough to make the dish count as changed: it is made anew, and
  // what the menu lacks has to come from the stored lines.
  const changed = change(then, [party('small', groups, 'Alma')], menu, [party('large', groups, 'Alma')]);
  expect(changed.total).toBe(total);
  // Order and further names don't matter here.
  expect(changed.parts).toEqual(expect.arrayContaining(['Size: large', 'Text: Alma', ...names]));
  // What staff take out is gone.
  const without = change(then, [party('small', groups, 'Alma')], menu, [party('large', [from('extras')])]);
  // An exact list, so a lost answer that was taken out must not come back from the stored lines.
  expect([without.total, without.parts]).toEqual([100, ['Size: large']]);
});

// The filling is free and the tea costs 9, so 50 + 9 = 59 remains once the cola is gone. The dish
// stands among its own parts here; the exact list of names shows that it appears there once.
it('sells a dish once whose only answer inside its price the menu has lost', () => {
  const filling = group('filling', ['dip'], { useInGroupOnly: true, freeQuantity: 1 });
  const asked = { groups: [filling, group('extras', ['tea', 'cola'])] };
  const parts = [dip, tea, { ...cola, priceStructure: { priceInGroup: 20 } }];
  const chosen = (...extras: string[]) =>
    line('cake', 1, {
      groups: [{ ...from('filling', 'dip'), options: filling.options }, from('extras', ...extras)],
    });
  // Drops the filling question and keeps the extras; the dip itself is still on the menu.
  const now = [{ ...cake, groups: asked.groups.slice(1) }, ...parts];
  const { total, parts: names } = change([{ ...cake, ...asked }, ...parts], [chosen('tea', 'cola')], now, [
    chosen('tea'),
  ]);
  expect([total, names]).toEqual([59, ['cake', 'dip', 'extras - tea']]);
});

// Ids are places in the list, so they shift when the menu loses an entry. The order has strength
// 2, hot, and ingredients 0 and 1, rice and onion, which leaves out nuts. In the new menu 2
// doesn't exist, and 0 and 1 mean onion and nuts. A third cake made from those ids would be
// another dish, so all three must keep the stored lines: hot, and nuts as the ingredient that
// differs from the default.
it('makes what is added as it was ordered, also by a menu that has lost an answer', () => {
  const named = (...names: string[]) => names.map((name, id) => ({ id, name }));
  const asking = (strengths: string[], ingredients: string[]) => ({
    ...cake,
    configurations: [
      { id: 'strength', name: 'Strength', appearance: 'radiobuttons', options: { options: named(...strengths) } },
      {
        ...{ id: 'with', name: 'With', appearance: 'checklist' },
        options: { options: named(...ingredients), defaultSelectedArray: ingredients.map((_, place) => place) },
      },
    ],
  });
  const ordered = (quantity: number) =>
    line('cake', quantity, {
      configurations: [
        { configurationId: 'strength', selectedValue: 2 },
        { configurationId: 'with', selectedValue: [0, 1] },
      ],
    });
  const then = asking(['mild', 'medium', 'hot'], ['rice', 'onion', 'nuts']);
  const now = asking(['mild', 'medium'], ['onion', 'nuts']);
  const { lines, parts } = change([then], [ordered(2)], [now], [ordered(3)]);
  expect([lines, parts]).toEqual([['3 cake'], ['Strength: hot', 'With', 'nuts']]);
});

const stew = product('stew', 60, { heatable: true });
// The last value of each row is the added stew, warm because the menu offers it so. The others
// depend on `warmDishes`: with soup named, soup stays warm though the menu has it cold, and juice
// stays cold though it is deleted. Without names, the ordered dishes that the menu has warm count
// as named; if there are none, everything ordered is warm.
it.each([
  ['what it was agreed for, whatever the menu says', { warmDishes: ['soup'] }, ['soup', 'cola'], [true, false, true]],
  ['nothing that was deleted and never warm', { warmDishes: ['soup'] }, ['soup', 'juice'], [true, false, true]],
  [
    'anything, where an older order doesn’t tell and the menu has nothing warm',
    {},
    ['soup', 'cola'],
    [true, true, true],
  ],
  ['what the menu still has warm, where an older order doesn’t tell', {}, ['stew', 'cola'], [true, false, true]],
])('an order stays warm for %s', (_, fields, ordered, warm) => {
  const now = catalog([product('soup', 40), cola, stew]);
  const productSelections = ordered.map((id) => line(id, 1));
  const orderLines = [{ type: 'ReturnableItem' }];
  const { isWarm } = agreedTerms({ productSelections, orderOptions: { mustBeHeated: true }, orderLines, ...fields });
  const left = [...productSelections, choose('stew', 1)];
  // Each dish is asked about alone, since one warm dish in a list would hide the cold ones.
  expect(left.map((one) => createOrderMgrObject(now).hasHeatableProduct([one], isWarm))).toEqual(warm);
});

// The stored lines hold no returnable item, so the order was agreed warm without a deposit. An
// empty list of warm dishes works like a missing one here: the menu has soup cold, so in both
// cases all that was ordered counts as warm.
it.each([
  ['an order', { warmDishes: [] }],
  ['an order that was corrected since', { warmDishes: ['soup'] }],
  ['an older order', {}],
])('staff promise %s warm that the shop sells cold: a deposit comes with what is added warm', (_, fields) => {
  const { hasHeatableProduct } = createOrderMgrObject(catalog([product('soup', 40), stew]));
  const soup = line('soup', 1);
  const { isWarm, needsHeatBox } = agreedTerms({
    ...{ productSelections: [soup], orderOptions: { mustBeHeated: true }, orderLines: [{ type: 'Product' }] },
    ...fields,
  });
  // The same soup is warm but needs no heat box; the two answers must stay apart.
  expect([isWarm, needsHeatBox].map((asked) => hasHeatableProduct([soup], asked))).toEqual([true, false]);
  // Stew was not in the order, so the missing deposit doesn't excuse it.
  expect(hasHeatableProduct([soup, line('stew', 1)], needsHeatBox)).toBe(true);
});

it('knows the offers of a past weekday', () => {
  const rule = (weekDay: number[] | null, orderingDatePattern: string[] | null) =>
    ({ weekDay, orderingDatePattern }) as never;
  // The day is a Wednesday, weekday 3. The first rule becomes valid on every date and the second
  // on none; the third keeps its own pattern, although its weekday is another.
  const holds = offersOn('2027-01-13', [rule([3], null), rule([4], null), rule([4], ['2027-01-*'])]);
  expect(holds.map(({ orderingDatePattern }) => orderingDatePattern)).toEqual([['*-*-*'], [], ['2027-01-*']]);
});
