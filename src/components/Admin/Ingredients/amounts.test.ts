/*
 * Checks how typed amounts are read, and that shown ones read back unchanged.
 */
import { expect, it } from 'vitest';
import { readAmount, showAmount } from './amounts';

// A point before three digits groups thousands, yet 0.250 is a fraction.
it.each([
  ['1.234,5', 1234.5],
  ['1.234', 1234],
  ['12.345.678', 12345678],
  ['2,5', 2.5],
  ['2.5', 2.5],
  ['0.250', 0.25],
  ['0,333', 0.333],
  ['lidt', 'lidt'],
  ['', null],
])('reads an amount typed as "%s"', (text, amount) => expect(readAmount(text)).toBe(amount));

it.each([1234.5, 1234, 1000000, 2, 0.25, 0.125])('reads %d as it is shown', (amount) =>
  expect(readAmount(showAmount(amount))).toBe(amount),
);
