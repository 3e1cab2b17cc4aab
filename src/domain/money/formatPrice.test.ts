/*
 * Pins the printed form of prices: decimal comma, dash for whole amounts, empty text for a missing
 * price.
 */
import { expect, it } from 'vitest';
import {
  formatCurrency,
  formatPrice,
  formatPriceAlwaysDash,
  formatPriceDash,
  formatPriceZero,
  formatPriceZeroWithTotalPriceAndQuantity,
} from './formatPrice';

it('writes prices as the shops print them', () => {
  // The sum 0.1 + 0.2 lies just above 0.3 and must still print as 0,30; the text '12,5' has to be
  // read with its comma.
  const amounts = [0, 99, 99.99, 0.1 + 0.2, 12.004, -3.5, '12,5'] as const;
  expect(amounts.map((amount) => formatPriceDash(amount))).toEqual([
    '0,-',
    '99,-',
    '99,99',
    '0,30',
    '12,00',
    '-3,50',
    '12,50',
  ]);
  expect(amounts.slice(0, 3).map((amount) => formatPriceZero(amount))).toEqual(['0,00', '99,00', '99,99']);
  expect(amounts.slice(0, 3).map((amount) => formatPriceAlwaysDash(amount))).toEqual(['0,-', '99,-', '99,99,-']);
});

it('shows nothing for a missing price, and more decimals on demand', () => {
  // The text '25' is no integer to Number.isInteger, so it gets decimals and not the dash.
  expect([formatPrice(), formatPrice(null), formatPrice(12.5, 3), formatPrice('25')]).toEqual([
    '',
    '',
    '12,500',
    '25,00',
  ]);
});

it('divides a total only when there is one', () => {
  expect(formatPriceZeroWithTotalPriceAndQuantity(10, 30, 4)).toBe('7,50');
  // A total of 0 counts as none, so the unit price is printed.
  expect(formatPriceZeroWithTotalPriceAndQuantity('5', 0, 3)).toBe('5,00');
});

it('adds VAT', () =>
  expect([formatCurrency(100, 25), formatCurrency(10, 25), formatCurrency(99.5)]).toEqual([
    '125,00',
    '12,50',
    '99,50',
  ]));
