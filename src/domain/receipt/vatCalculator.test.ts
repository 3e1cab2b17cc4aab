/*
 * Checks the rate lookup and the VAT sum in both directions.
 */
import { expect, it } from 'vitest';
import { vatCalculator } from './vatCalculator';

const { getVatRate, calculateTotalVat } = vatCalculator();

it('takes the rate of the country, and 25 % for every other one', () => {
  // "dk" gets its 25 from the fallback entry: codes match by exact case.
  expect(['DK', 'GL', 'dk', 'SE', undefined].map((code) => getVatRate(code).vatRate)).toEqual([25, 0, 25, 25, 25]);
});

it('finds the VAT in a price or adds it', () => {
  expect(calculateTotalVat(100, 25, { included: true })).toBeCloseTo(20);
  // 89 - 89 / 1.25 = 17.8; a bare `true` works like the object.
  expect(calculateTotalVat(89, 25, true)).toBeCloseTo(17.8);
  expect(calculateTotalVat(100, 25)).toBe(25);
});
