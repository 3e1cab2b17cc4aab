/*
 * Checks that a choice of departments becomes undefined once it is empty or complete, and that
 * manager entries are matched by address.
 */
import { expect, it } from 'vitest';
import { isTaken, storeEntry, tickDepartment } from './managerEmail';

it.each([
  ['the first tick leaves only that department', undefined, 2, [2]],
  ['a further tick joins it', [2], 3, [2, 3]],
  ['the last tick taken away means all', [2], 2, undefined],
  ['every department ticked means all', [1, 2], 3, undefined],
])('%s', (_name, chosen, ticked, expected) => {
  expect(tickDepartment(chosen, ticked, [1, 2, 3])).toEqual(expected);
});

it('finds the edited address after a colleague has removed another one', () => {
  const [anna, bo] = [{ email: 'anna@example.com' }, { email: 'bo@example.com', departments: [1] }];
  const changed = { email: 'bo@example.org' };
  // With bo still listed, the change takes his place; in the next case he is gone, so it goes to
  // the end.
  expect(storeEntry([bo], changed, bo)).toEqual([changed]);
  expect(storeEntry([anna], changed, bo)).toEqual([anna, changed]);
  // The spread makes another object with the same address, like a list read anew.
  expect(isTaken([{ ...bo }], bo.email, bo)).toBe(false);
  expect([isTaken([anna, bo], anna.email, bo), isTaken([anna], anna.email)]).toEqual([true, true]);
});
