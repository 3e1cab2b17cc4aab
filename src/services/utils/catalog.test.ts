/*
 * Checks the category lookups and the order of a picker's list against small hand-made data. One
 * catalog serves all the lookups, and the picker cases share one list of five names.
 */
import { expect, it } from 'vitest';
import { ProductCatalog } from '@/domain/catalog/productCatalog';
import type { CatalogRecord } from '@/domain/records/catalog';
import { getCategoriesByShopId, getCategoriesByTemplate, getCategory } from './catalog';
import { filterAndSelect } from './filterAndSelect';

const category = (extId: number, changes: Partial<CatalogRecord> = {}): CatalogRecord => ({
  id: extId,
  extId,
  name: `${extId}`,
  isActive: true,
  globalTemplate: 'defaultGlobalTemplate',
  elements: [],
  ...changes,
});

it('finds the categories of a template, a channel and a shop in menu order', () => {
  const shown = { channels: ['browser'], isSpecificForShops: ['s1'] };
  const catalog = new ProductCatalog({
    products: [],
    categories: [
      category(10, { menuPosition: '10', ...shown }),
      category(9, { menuPosition: '9', ...shown, isSpecificForShops: ['s2'] }),
      category(8, { menuPosition: '8', ...shown, channels: ['kiosk'] }),
      category(7, { menuPosition: '7', isActive: false }),
      category(6, { menuPosition: '11', globalTemplate: 'gt3' }),
    ],
  });
  const ids = (found: { extId: number | string }[]) => found.map(({ extId }) => extId);
  // As text, "10" would come before "8": this order shows that positions are compared as numbers.
  // Category 6 is out because of its template.
  expect(ids(getCategoriesByTemplate({ productCatalog: catalog }))).toEqual([8, 9, 10]);
  expect(ids(getCategoriesByTemplate({ productCatalog: catalog, onlyActive: false }))).toEqual([7]);
  // 9 belongs to another shop, 8 to another channel, 7 is inactive, and 6 settles neither shops
  // nor channels.
  expect(ids(getCategoriesByShopId('s1', catalog))).toEqual([10]);
  expect(getCategory('9', catalog)?.name).toBe('9');
  expect(getCategory(6, catalog)).toBeUndefined();
});

// Ids follow the list: b is 1, a is 2, C is 3. Chosen entries stand in code unit order, capitals
// first. The search is plain text and no pattern, so "A.B" doesn't find aXb and "(" does no harm.
it.each([
  { search: undefined, chosenIds: [3], expected: ['C', 'a', 'aXb', 'b', 'Xa.bY'] },
  { search: 'A.B', chosenIds: [], expected: ['Xa.bY', 'b', 'a', 'C', 'aXb'] },
  { search: '(', chosenIds: [1, 3], expected: ['C', 'b', 'a', 'aXb', 'Xa.bY'] },
])('lists chosen entries first, then what "$search" finds', ({ search, chosenIds, expected }) => {
  const list = ['b', 'a', 'C', 'aXb', 'Xa.bY'].map((name, index) => ({ id: index + 1, name }));
  filterAndSelect(chosenIds, list, 'name', search);
  expect(list.map(({ name }) => name)).toEqual(expected);
});
