/*
 * Checks the functions that turn orders into the contents of printed sheets: portions of a day,
 * amounts, messages, delivery rows and totals. No page is opened; the functions get partial orders
 * and their results are compared as plain values. Expected texts have Danish decimal commas,
 * except the totals at the end, which have a point.
 */
import { describe, expect, it, vi } from 'vitest';
import type { ProductCatalog } from '@/domain/catalog/productCatalog';
import { createOrderMgrObject } from '@/domain/order/orderMgrObject';
import { useGeneration1 } from '@/domain/pricing/generation1';
import type { Order } from '@/domain/records/order';
import { totalsOf } from '../orderContent';
import { deliveryRows } from './deliveryRows';
import { distributionOf, portionsOf } from './portions';
import { formatAmount, notesOf } from './printTexts';

vi.hoisted(() => Object.assign(window, { TENANT_ID: 3 }));
useGeneration1();

/**
 * Holds just what the tested functions read, hence the cast. `fields` comes last and replaces the
 * defaults.
 */
const order = (fields: object) =>
  ({ productSelections: [], customerDetails: {}, createdAt: '2027-03-09T06:05:00Z', ...fields }) as unknown as Order;

describe('the portions of a day', () => {
  // Throws for "gone" as for a product that has left the catalog; `findProduct` catches it, and
  // the name then comes from the receipt.
  const catalog = {
    getProduct(productId: string) {
      if (productId === 'gone') throw new Error('ProductIsUndefinedError');
      return { name: productId, heatable: productId === 'lasagne' };
    },
  } as unknown as ProductCatalog;
  // Without a quantity `portionsOf` adds up the choices in the groups, for the buffet 2 + 1 + 3 =
  // 6.
  const chosen = (productId: string, quantity?: number, groups: object[] = []) => ({
    productSelections: [{ productSelectionId: productId, productId, quantity, groups }],
  });
  const heated = { orderOptions: { mustBeHeated: true } };

  // Lasagne is met in two orders, 2 warm and 1 not, which makes "(2 V, 1)". Kage has a single
  // entry that is not warm, so its sum is enough. Laks is expected warm with an empty
  // `warmDishes`, though the catalog doesn't call it heatable.
  it('are summed by product, with what each order needs', () => {
    const orders = [
      order({
        productSelections: [...chosen('lasagne', 2).productSelections, ...chosen('kage', 4).productSelections],
        ...heated,
      }),
      order({ ...chosen('laks', 2), ...heated, warmDishes: [] }),
      order(chosen('lasagne', 1)),
      order(
        chosen('buffet', undefined, [
          { selectedProducts: [{ quantity: 2 }, { quantity: 1 }] },
          { selectedProducts: [{ quantity: 3 }] },
        ]),
      ),
      order({ ...chosen('gryde', 3), ...heated, warmDishes: ['gryde'] }),
      order({ ...chosen('gone', 5), receiptLines: [{ productId: 'gone', name: 'Gammel ret' }] }),
    ];
    // A map keeps the order of insertion, so the second lasagne joins the first row instead of
    // adding one at the end.
    const rows = [...portionsOf(orders, catalog).values()].map((row) => [
      row.sumQuantity,
      distributionOf(row),
      row.productName,
    ]);
    expect(rows).toEqual([
      [3, '(2 V, 1)', 'lasagne'],
      [4, '', 'kage'],
      [2, '(2 V)', 'laks'],
      [6, '', 'buffet'],
      [3, '(3 V)', 'gryde'],
      [5, '', 'Gammel ret'],
    ]);
  });
});

// An amount for 0 portions counts as for one, so 0.333 gives 0,33.
it.each([
  [0.125, 2, '0,25'],
  ['7.5', 1, '7,5'],
  [0.335, 1, '0,34'],
  [0.333, 0, '0,33'],
  [180, 2, '360'],
])('%s for %i portions is %s', (amount, portions, text) => expect(formatAmount(amount, portions)).toBe(text));

// The order was created a day before the manager's message, yet its note stands last: the place is
// fixed, not sorted by time. The customer's empty name shows as N/A.
it('names who wrote each message, and puts what came with the order last', () => {
  const messages = [{ sentBy: 'manager', createdAt: '2027-03-10T11:00:00Z', message: 'Ja' }];
  const notes = notesOf(
    order({ customerDetails: { name: '' }, orderCorrespondence: messages, specialNotes: 'Nødder?' }),
    'Lundo',
  );
  expect(notes.map(({ sender, text }) => [sender, text])).toEqual([
    ['Lundo', 'Ja'],
    ['N/A', 'Nødder?'],
  ]);
});

describe('a delivery note', () => {
  const ean = '5710405560867';
  // "Pynt" has neither product nor type and is left out of the rows. The section and the deposit
  // get no number but use up 1 and 3, so the products are 2 and 4.
  const receiptLines = [
    { type: 'Section', name: 'Frokost' },
    {
      type: 'Product',
      name: 'Smørrebrød',
      quantity: 3,
      price: 32,
      totalPrice: 96,
      unitType: 'stk.',
      ean,
      description: [
        { text: 'Pynt' },
        { text: 'Rejer', productId: 'a', pricePerSubline: 5, totalSublinePrice: 15, quantity: 3, ean: '12345678' },
        { text: 'Dild', productId: 'b', totalSublinePrice: 0, ean },
      ],
    },
    { type: 'ReturnableItem', name: 'Depositum', quantity: 1, totalPrice: 200, ean },
    { type: 'Product', name: 'Kage', quantity: 1, price: 12.5, totalPrice: 12.5, plu: '47', ean },
  ];
  const rows = (paymentStatus: string) =>
    deliveryRows(order({ receiptLines, paymentStatus })).map(({ position, quantity, name, unitPrice, total, till }) =>
      [position, quantity, name, unitPrice, total, till.plu ?? till.ean ?? ''].join('|'),
    );

  // The code of "Rejer" has eight digits and turns into thirteen zeros. "Dild" costs nothing, so
  // its code is dropped, but it is still counted as 2.2. Kage has both codes, and the typed one
  // wins.
  it('gives the till what it needs where the customer pays in the shop', () => {
    expect(rows('postpaid')).toEqual([
      `2.|3 x|Smørrebrød|32,- / stk.|96,-|${ean}`,
      '2.1||Rejer|5,-|15,-|0000000000000',
      '2.2||Dild|||',
      '4.|1 x|Kage|12,50|12,50|47',
      `||Depositum||200,-|${ean}`,
    ]);
  });

  // Positions, the "x" and scanned codes all hang on payment in the shop; a `plu` is kept either
  // way.
  it('shows only typed codes where the order is paid', () => {
    expect(rows('prepaid')).toEqual([
      '|3|Smørrebrød|32,- / stk.|96,-|',
      '||Rejer|5,-|15,-|',
      '||Dild|||',
      '|1|Kage|12,50|12,50|47',
      '||Depositum||200,-|',
    ]);
  });

  // Two cakes at 12.50 make 25, and half of that comes off. Without order lines the total is the
  // receipt's 25 and no discount is known.
  it('asks for what is left to pay, and says what came off the lines', () => {
    const discount = { discountType: 'percentDiscount', discountValue: 50, options: {} };
    const orderLines = [
      { type: 'Product', name: 'Kage', quantity: 2, price: 12.5, unitType: 'stk.', discount, subLines: [] },
    ];
    const cakes = { receiptLines: [{ type: 'Product', name: 'Kage', quantity: 2, totalPrice: 25 }] };
    const orderMgr = createOrderMgrObject();
    expect(totalsOf(order({ ...cakes, orderLines }), orderMgr)).toEqual({ total: '12.50', discount: 12.5 });
    // Lists of orders come without their order lines.
    expect(totalsOf(order(cakes), orderMgr)).toEqual({ total: '25.00', discount: 0 });
  });
});
