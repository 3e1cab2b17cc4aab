/*
 * Merges two people's changes to one record and checks both the merged value and the paths of the
 * conflicts. Lists are written as short strings where only their order and members matter, one
 * letter for each entry.
 */
import { expect, it } from 'vitest';
import { mergeChanges } from './mergeChanges';

const entries = (...ids: string[]) => ids.map((id) => ({ id, name: id }));
const idsOf = (list: unknown) => (list as { id: string }[]).map(({ id }) => id).join('');

it('keeps what either has changed, in records and in lists of named entries', () => {
  const before = { name: 'Burger', price: 59, options: { tag: 'summer', gift: true }, groups: entries('a', 'b', 'c') };
  // Ours drops `gift` and entry b, which theirs leaves as they were, so both must vanish from the
  // result.
  const ours = { ...before, name: 'Ostburger', options: { tag: 'summer' }, groups: entries('a', 'c', 'x') };
  const groups = [{ id: 'a', name: 'Brød' }, ...entries('b', 'c', 'y')];
  const theirs = { ...before, price: 65, options: { ...before.options, badge: 'new' }, groups };
  expect(mergeChanges(before, ours, theirs)).toEqual({
    value: {
      name: 'Ostburger',
      price: 65,
      options: { tag: 'summer', badge: 'new' },
      groups: [{ id: 'a', name: 'Brød' }, ...entries('c', 'x', 'y')],
    },
    conflicts: [],
  });
});

// An empty path among the conflicts means the list itself, as it is the whole value here. In the
// last row each side's removal would leave nothing, so ours stays and a conflict is noted.
it.each<[what: string, before: string, ours: string, theirs: string, merged: string, conflicts: string[]]>([
  ['one moves, the other adds', 'abc', 'cab', 'abxc', 'cabx', []],
  ['the other moves, one adds at the beginning', 'abc', 'xabc', 'bca', 'xbca', []],
  ['both remove the same', 'abc', 'ac', 'ac', 'ac', []],
  ['each removes something', 'abc', 'ab', 'bc', 'b', []],
  ['both move, each otherwise', 'abc', 'bac', 'acb', 'bac', ['']],
  ['each leaves another one', 'ab', 'a', 'b', 'a', ['']],
])('of a list: %s', (_, before, ours, theirs, merged, conflicts) => {
  const [had, mine, other] = [before, ours, theirs].map((ids) => entries(...ids));
  const result = mergeChanges(had, mine, other);
  expect([idsOf(result.value), result.conflicts]).toEqual([merged, conflicts]);
});

it('names what both have changed, each to something else', () => {
  const before = { name: 'Cola', hours: ['10', '22'], groups: entries('a', 'b', 'c') };
  const ours = { name: 'Cola Zero', hours: ['09', '22'], groups: [{ id: 'a', name: 'Is' }, ...entries('c')] };
  const theirs = { name: 'Fanta', hours: ['10', '23'], groups: [{ id: 'b', name: 'Sugerør' }, ...entries('c')] };
  // The hours have no ids and conflict as a whole. Entry a, changed by us and removed by them,
  // stays at index 0; b, removed by us and changed by them, has no place left, so the list is
  // named.
  expect(mergeChanges(before, ours, theirs)).toEqual({
    value: ours,
    conflicts: ['name', 'hours', 'groups.0', 'groups'],
  });
});
