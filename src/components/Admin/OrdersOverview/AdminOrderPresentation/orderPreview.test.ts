/*
 * Checks how `previewOf` adds up an order, with and without a price from the order manager, and
 * how it shows a deal.
 */
import { expect, it } from 'vitest';
import { previewOf } from './orderPreview';

const line = { type: 'Product', name: 'Burger', quantity: 2, price: 40, totalPrice: 80 };
/**
 * Two at 40 instead of 50: 80 to pay, 100 before, so 20 comes off.
 */
const discounted = { ...line, oldPrice: 50, oldTotalPrice: 100 };
const heatBox = { type: 'ReturnableItem', name: 'Varmekasse', quantity: 1, price: 200, totalPrice: 200 };

// Columns are lines, asked price, total and discount. With the voucher, the lines make 80 + 200 =
// 280 against 250 asked, hence -30.
it.each([
  ['nothing yet', [], undefined, 0, 0],
  ['a discounted dish', [discounted], undefined, 80, -20],
  ['a price lowered without a trace', [line], undefined, 80, 0],
  ['a dish that became free', [{ ...discounted, price: 0, totalPrice: 0 }], undefined, 0, -100],
  ['an unset old price', [{ ...line, oldPrice: 0 }, heatBox], undefined, 280, 0],
  ['extras, which only the order manager counts', [{ ...line, totalPrice: 95 }], 95, 95, 0],
  ['a voucher, which no line knows', [line, heatBox], 250, 250, -30],
])('sums up %s', (_name, lines, price, total, discount) => {
  expect(previewOf(lines, price)).toMatchObject({ total, discount });
});

// The amount has to come from `totalPriceAccum`, as `totalPrice` is 0.
it('shows quantity and price of a deal once, and the whole price, whatever the receipt calls them', () => {
  const deal = {
    type: 'CombinatorLine',
    name: '2 x Menu & Cola (+95,00)',
    quantity: 2,
    totalPrice: 0,
    totalPriceAccum: 190,
  };
  expect(previewOf([deal], 190).lines).toMatchObject([
    { type: 'Product', name: 'Menu & Cola', quantity: 2, totalPrice: 190 },
  ]);
});
