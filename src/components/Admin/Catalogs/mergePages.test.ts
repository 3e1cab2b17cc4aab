/*
 * Merges two edits of one stored page and checks what comes out. Each row of the first table gives
 * both edits and the page expected from them, without conflicts; each row of the second must end
 * in exactly one conflict.
 */
import { expect, it } from 'vitest';
import type { CatalogElement } from '@/domain/records/catalog';
import { mergePages } from './mergePages';

const header = (name: string): CatalogElement => ({ objType: 'SectionHeaderElement', name });
const block = (...ids: string[]): CatalogElement => ({
  objType: 'GridBlockElement',
  items: ids.map((id_ref) => ({ id_ref })),
});
const page = (...elements: CatalogElement[]) => ({ id: 'page', record: { name: 'Grill', elements } });
const stored = page(header('Burgere'), block('a', 'b'), block('c', 'd'));

// In the third row theirs lacks b, so b also leaves the block to which ours has moved it.
it.each([
  [
    'a new section beside a dish that is taken off',
    page(header('Nyt'), block('x'), ...stored.record.elements),
    page(header('Burgere'), block('a'), block('c', 'd')),
    ['Nyt', 'x', 'Burgere', 'a', 'c d'],
  ],
  [
    'two dishes in one block',
    page(header('Burgere'), block('a', 'b', 'x'), block('c', 'd')),
    page(header('Burgere'), block('y', 'a', 'b'), block('c', 'd')),
    ['Burgere', 'y a b x', 'c d'],
  ],
  [
    'a dish that one moves and the other takes off',
    page(header('Burgere'), block('a'), block('c', 'd', 'b')),
    page(header('Burgere'), block('a'), block('c', 'd')),
    ['Burgere', 'a', 'c d'],
  ],
])('keeps %s', (_what, ours, theirs, expected) => {
  const { value, conflicts } = mergePages(stored, ours, theirs);
  // A header shows as its name, a block as its product ids: the one with c and d reads "c d".
  const shown = value.record.elements!.map(({ name, items }) => name ?? items!.map(({ id_ref }) => id_ref).join(' '));
  expect([shown, conflicts]).toEqual([expected, []]);
});

// In the second row ours drops the very block to which theirs adds x.
it.each([
  [
    'a section has two new names',
    page(header('Bøffer'), ...stored.record.elements.slice(1)),
    page(header('Grill'), ...stored.record.elements.slice(1)),
  ],
  [
    'a block is deleted that has a new dish',
    page(header('Burgere'), block('a', 'b')),
    page(header('Burgere'), block('a', 'b'), block('c', 'd', 'x')),
  ],
])('asks when %s', (_what, ours, theirs) => expect(mergePages(stored, ours, theirs).conflicts).toHaveLength(1));
