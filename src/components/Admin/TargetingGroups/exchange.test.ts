/*
 * Checks that `exchange` swaps only the two ends of a drag, and leaves an untouched order alone.
 */
import { expect, it } from 'vitest';
import { exchange } from './exchange';

it.each([
  ['abcd', 'bcda', 'dbca'],
  ['abcd', 'dabc', 'dbca'],
  ['abcd', 'acbd', 'acbd'],
  ['abcd', 'abcd', 'abcd'],
])('makes of %s, dragged to %s, %s', (before, moved, after) =>
  expect(exchange([...before], [...moved]).join('')).toBe(after),
);
