/*
 * Runs the same typed texts through the whole-number and the decimal reader side by side, so that
 * their differences show, and checks digit texts and prices apart.
 */
import { expect, it } from 'vitest';
import { isReadable, readDecimal, readDigits, readPrice, readWhole } from './numbers';

it.each([
  ['1.000', 1000, 1],
  ['1 000', 1000, 1000],
  ['12,5', 12, 12.5],
  ['12.5', 12, 12.5],
  ['1.125', 1125, 1.125],
  ['1.234,50', 1234, 1234.5],
  ['1.234.567', 1234567, 1234567],
  ['7 kr', 7, 7],
  ['-5', -5, -5],
  ['0', 0, 0],
  ['', null, null],
  ['kr. 7', 'kr. 7', 'kr. 7'],
])('reads "%s" as the whole number %s and as the decimal %s', (text, whole, decimal) => {
  expect([readWhole(text), readDecimal(text)]).toEqual([whole, decimal]);
});

it('keeps the zeros of what is no amount, and sends no text in place of a number', () => {
  expect(readDigits(' 0457 ')).toBe('0457');
  expect([isReadable('digits', '0457'), isReadable('digits', 'abc'), isReadable('decimal', 'kr. 7')]).toEqual([
    true,
    false,
    false,
  ]);
});

// "1.000" loses its point and gives 1000, while "0.125" keeps it: digits before a thousands point
// must begin with 1 to 9.
it('reads a point in a price as Danes mean it', () => {
  expect(['1.000', '12.500,50', '1.250.000', '12.5', '0.125'].map(readPrice)).toEqual([
    1000, 12500.5, 1250000, 12.5, 0.125,
  ]);
});
