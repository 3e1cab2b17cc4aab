/*
 * Checks how the basket texts tell free choices of a group from those that cost extra, on a small
 * catalog of a burger with drinks and a menu around that burger. Each row of the table is run
 * twice on the same receipt line, first with the burger sold alone and then inside the menu. Two
 * shorter tests follow a menu's groups to its main product and compare base and discounted prices.
 */
import { expect, it } from 'vitest';
import { ReceiptLine } from '@/domain/orderLines/receiptLine';
import type { ProductGroupRecord } from '@/domain/records/catalog';
import type { Choice } from '@/domain/records/selection';
import { catalog, choose, discount, from, group, product } from './testCatalog';
import { describeFreeQuantityGroups, getBaseAndDiscountPrice, mapGroupsDeep } from './groupTexts';

const amount = (productId: string, quantity: number) => ({ productId, quantity });
/**
 * The 99 outside the group occurs in no expected text, so a price taken from the wrong place fails
 * the test.
 */
const priced = (id: string, priceInGroup: number, fields = {}) =>
  product(id, 99, { priceStructure: { priceInGroup }, ...fields });
/**
 * `mapGroupsDeep` looks up the owner by `productId` to see whether it is a menu.
 */
const single = (id: string, productId: string): ProductGroupRecord => ({
  ...group(id, [productId]),
  appearance: 'single',
  productId: 'menu',
});

const drinks = (options: ProductGroupRecord['options']) =>
  group('drinks', ['Water', 'Cola', 'Cola Zero', 'Juice'], options);
/**
 * Water is the usual choice at 5, so without free units a Cola costs 10 - 5 = 5 more and a Cola
 * Zero 12 - 5 = 7 more.
 */
const build = (options: ProductGroupRecord['options']) =>
  catalog([
    product('burger', 50, { groups: [drinks({ defaultSelected: 'Water', ...options })] }),
    product('menu', 0, {
      groups: [single('main', 'burger'), { ...group('sides', ['Cola', 'Water']), productId: 'menu' }],
    }),
    priced('Water', 5),
    priced('Cola', 10),
    priced('Cola Zero', 12),
    priced('Juice', 5, { foreignIds: { onlinePosRules: { cart: [{ name: 'Pant', inclPrice: 1.5 }] } } }),
  ]);
const receiptLine = (...texts: string[]) =>
  new ReceiptLine({
    type: 'Section',
    orderIndex: 0,
    description: texts.map((text) => ({
      text,
      amount: '',
      depth: 0,
      productId: /(Cola|Water|Juice)( Zero)?/.exec(text)![0],
    })),
  });

// With one free choice, both units of the first are free and the second is charged in full, 2 x 12
// = 24. The next row has its texts in another order than its choices, since they are matched by
// product id.
it.each<[string, ProductGroupRecord['options'], Choice[], string[], string[]]>([
  [
    'tells the free choices, which are the first ones, from the others',
    { freeQuantity: 1 },
    [amount('Cola', 2), amount('Cola Zero', 2)],
    ['2 x Cola', '2 x Cola Zero'],
    ['2 x Cola (inkluderet)', '2 x Cola Zero (+24,00)'],
  ],
  [
    'adds to each product what it costs more than the usual one',
    {},
    [amount('Cola', 3), amount('Cola Zero', 1)],
    ['1 x Cola Zero', '3 x Cola'],
    ['1 x Cola Zero (+7,00)', '3 x Cola (+15,00)'],
  ],
  ['leaves what costs no more than the default', {}, [amount('Water', 1)], ['1 x Water'], ['1 x Water']],
  ['names what the point of sale adds', {}, ['Juice'], ['Juice'], ['Juice\n+1,50 (Pant)']],
  ['leaves what was taken out', {}, [amount('Cola', 1)], ['1 x Cola fravalgt'], ['1 x Cola fravalgt']],
])('the basket text of a group %s', (_, options, choices, texts, expected) => {
  const built = build(options);
  const line = receiptLine(...texts);
  const textsOf = (selection: ReturnType<typeof choose>, { ofMenu }: { ofMenu: boolean }) => {
    const { description } = describeFreeQuantityGroups(built, selection, line, undefined, ofMenu);
    return description && description.map(({ text }) => text);
  };
  const groups = [from('drinks', ...choices)];
  expect(textsOf(choose('burger', 1, { groups }), { ofMenu: false })).toEqual(expected);
  // In a menu, the main product's groups with free units are meant.
  const menu = choose('menu', 1, { groups: [from('main', { productId: 'burger', groups })] });
  // Without free units the main product's groups are passed over, and the texts come back
  // unchanged.
  expect(textsOf(menu, { ofMenu: true })).toEqual(options.freeQuantity ? expected : texts);
  // The texts are changed in copies, so one line can serve both calls.
  expect(line.description).toMatchObject(texts.map((text) => ({ text })));
});

it('visits the groups of a menu through its main product', () => {
  const visited: string[] = [];
  const built = build({});
  mapGroupsDeep(built, built.getProduct('menu'), ({ id }) => visited.push(id));
  expect(visited).toEqual(['drinks']);
});

// A fixed 10 turns 50 into 40, while 10 percent leaves the 50 as it is here.
it('takes only fixed amounts off the price that receipts start from', () => {
  const priceOf = (type: Parameters<typeof discount>[0]) => {
    const built = catalog([product('a', 50, { discount: discount(type, 10) })]);
    return getBaseAndDiscountPrice(built.getProduct('a'), built);
  };
  expect(priceOf('simpleDiscountFixedAmount')).toEqual({ basePrice: 50, discountPrice: 40 });
  expect(priceOf('percentDiscount')).toEqual({ basePrice: 50, discountPrice: 50 });
});
