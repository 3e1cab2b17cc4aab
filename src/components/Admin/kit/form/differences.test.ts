/*
 * Runs `findDifferences` over a table of edited record, stored record and expected differences,
 * each written as path, old value and new value. The rows cover nested values, lists and values
 * that are missing on one side.
 */
import { expect, it } from 'vitest';
import { findDifferences } from './differences';

/**
 * As a new record, its empty list and its `undefined` member yield no difference, but the empty
 * object does.
 */
const added = { price: 5, options: { size: 'L', empty: {} }, tags: [], groups: [{ id: 1 }], none: undefined };

it.each([
  ['a value inside', { options: { min: 6 } }, { options: { min: 5 } }, [['options > min', 5, 6]]],
  ['a list in another order', { tags: ['a', 'b'] }, { tags: ['b', 'a'] }, []],
  ['a longer list of texts', { tags: ['a', 'b'] }, { tags: ['a'] }, [['tags', ['a'], ['a', 'b']]]],
  ['what the edited record lacks', {}, { name: 'Burger' }, []],
  ['a value that was switched off', { name: undefined }, { name: 'Burger' }, [['name', 'Burger', undefined]]],
  ['an emptied value', { name: null }, { name: 'Burger' }, [['name', 'Burger', null]]],
  ['the same records', { groups: [{ id: 1 }] }, { groups: [{ id: 1 }] }, []],
  [
    'a record less',
    { groups: [{ id: 1 }] },
    { groups: [{ id: 1 }, { id: 2 }] },
    [['groups > 1', { id: 2 }, undefined]],
  ],
  [
    'a new record',
    added,
    {},
    [
      ['price', undefined, 5],
      ['options > size', undefined, 'L'],
      ['options > empty', undefined, {}],
      ['groups > 0', undefined, { id: 1 }],
    ],
  ],
])('finds %s', (_name, edited, stored, expected) => {
  // The order counts too: differences come in the order of the record's keys.
  const found = findDifferences(edited, stored).map(({ path, oldValue, newValue }) => [path, oldValue, newValue]);
  expect(found).toEqual(expected);
});
