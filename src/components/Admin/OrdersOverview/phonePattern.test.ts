/*
 * Eight digits get a wildcard between each, without +45; shorter numbers only at blanks; other
 * text stays.
 */
import { expect, it } from 'vitest';
import { phonePattern } from './phonePattern';

it.each([
  ['12 34 56 78', '1%2%3%4%5%6%7%8'],
  ['+4512345678', '1%2%3%4%5%6%7%8'],
  ['87 64', '87%64'],
  ['1024', '1024'],
  ['anna@example.com', 'anna@example.com'],
])('looks for %s as %s', (typed, pattern) => expect(phonePattern(typed)).toBe(pattern));
