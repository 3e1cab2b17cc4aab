/*
 * Pins the Danish words that follow a question's name, and the way long texts are cut.
 */
import { expect, it } from 'vitest';
import { fitText } from './fitText';
import { configurationTerms } from './productChoices';

it.each([
  [{ minQuantity: 1, maxQuantity: 1 }, '- vælg én slags'],
  [{ maxQuantity: 3, groupPrice: 25 }, '- vælg op til 3 slags - pr. fad 25'],
  [{ minQuantity: 2, maxQuantity: 3 }, ''],
])('says how many kinds: %o', (options, expected) => {
  expect(configurationTerms({ options }, { unit: 'fad' }, String)).toBe(expected);
});

// Lines hold 10 letters, at most 3 lines. The first text keeps its four lines because its 7
// characters return before lines are counted; the third has 16 and loses its fourth.
it.each([
  ['short lines', 'a\nb\nc\nd', 'a\nb\nc\nd'],
  ['a long line', 'x'.repeat(11), 'x'.repeat(10)],
  ['a fourth line', 'aaaa\nbbbb\ncccc\nd', 'aaaa\nbbbb\ncccc'],
  ['two full lines', 'x'.repeat(20), 'x'.repeat(20)],
])('fits %s', (_, text, expected) => {
  expect(fitText(text, 10, 3)).toBe(expected);
});
