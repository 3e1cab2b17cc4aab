/*
 * Taps 'b' in groups with different choices and maximums, and compares both the answer and the
 * list left behind: a refused tap must leave the list as it was.
 */
import { expect, it } from 'vitest';
import type { GroupSelection } from '@/domain/records/selection';
import { toggleChoice } from './changeChoices';

it.each([
  ['adds', ['a'], 3, ['a', 'b'], true],
  ['takes away', ['a', 'b'], 2, ['a'], true],
  ['replaces the only one', ['a'], 1, ['b'], true],
  ['takes away the only one', ['b'], 1, [], true],
  ['refuses one too many', ['a', 'c'], 2, ['a', 'c'], false],
])('a tap %s', (_, before, maximum, after, isTaken) => {
  const group: GroupSelection = { groupId: 'g', selectedProducts: before };
  expect([toggleChoice(group, 'b', maximum), group.selectedProducts]).toEqual([isTaken, after]);
});
