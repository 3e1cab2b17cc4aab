/*
 * Checks how a menu page is divided into sections, how many products a block takes, how tiles are
 * written as references, and whether a draft may replace its page in the catalog. The small
 * builders make just enough of an element or page for each case. The last cases share one catalog
 * of two pages, which the tests only read.
 */
import { expect, it } from 'vitest';
import type { CatalogElement, CatalogRecord, ProductCatalogData } from '@/domain/records/catalog';
import { canBeServed, withReferences } from './catalogRecord';
import type { EditedRecord } from './catalogRecord';
import { limitByTemplate, newHeader, sectionsOf } from './catalogSections';

const header = (name: string): CatalogElement => ({ objType: 'SectionHeaderElement', name });
const block = (template?: string): CatalogElement => ({ objType: 'GridBlockElement', template, items: [] });

// Both headers come from `newHeader()`, so only their place tells the sections apart. The block
// before the first header is in neither expected section.
it('keeps sections of the same name apart', () => {
  const [first, second] = [block('T2c'), block('T3c')];
  const sections = sectionsOf([block(), newHeader(), first, newHeader(), second]);
  expect(sections.map(({ blocks }) => blocks)).toEqual([[first], [second]]);
});

it('shows everything in one section where a page has no headers', () => {
  const blocks = [block('T2c'), { objType: 'StaticInfoBlock' }];
  expect(sectionsOf(blocks)).toEqual([{ blocks }]);
});

it.each([
  ['T1c', 2],
  ['T4c', 8],
  ['T6c', Infinity],
  [undefined, 100],
])('takes as many products as template %s has room for', (template, limit) => {
  expect(limitByTemplate(block(template))).toBe(limit);
});

// The first tile loses its name and price and the second its `disabled`, since only `id_ref` is
// kept. The information tile comes back whole.
it('writes tiles as references, and leaves all other tiles as they are', () => {
  const info = { objType: 'InfoBlock', id: 'info', name: 'Bestil i god tid' };
  const items = [{ id: 'p1', name: 'Burger', price: 80 }, { id_ref: 'p2', disabled: true }, info];
  const { elements } = withReferences({ elements: [{ objType: 'GridBlockElement', items }] });
  expect(elements![0]!.items).toEqual([{ id_ref: 'p1' }, { id_ref: 'p2' }, info]);
});

/**
 * Each page gets its own `extId`, which the case with the key of another page relies on.
 */
const page = (id: string, extId: number): CatalogRecord => ({ id, extId, name: id, elements: [header(id)] });
const data: ProductCatalogData = { products: [], categories: [page('a', 1), page('b', 2)] };

// Each record takes the place of page a, while page b stays. The case without a key is refused
// before a catalog is built; the others depend on what `ProductCatalog` makes of the pages.
it.each<[string, EditedRecord, boolean]>([
  ['a changed name', { extId: 1, name: 'Ny', elements: [header('a')] }, true],
  ['the key of another page', { extId: 2, name: 'a' }, false],
  ['no key', { name: 'a' }, false],
  ['an unknown element', { extId: 1, name: 'a', elements: [{ objType: 'SectionHeader' }] }, false],
  ['elements that are no list', { extId: 1, name: 'a', elements: 'none' as never }, false],
])('knows whether the menu can be built with %s', (_what, record, isFine) => {
  expect(canBeServed(data, { id: 'a', record })).toBe(isFine);
});
