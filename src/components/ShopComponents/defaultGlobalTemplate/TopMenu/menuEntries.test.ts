/*
 * Checks the menu and the search hits that are computed from small catalogs built here by hand.
 * `category` makes a record with nothing but a number and a name, and a test adds the fields it is
 * about. `menuOf` sends such records through `menuEntries` for the channel `browser`, while the
 * last test gives its own catalog to `searchHits`. Nothing is rendered or fetched, so what is
 * compared is plain names and addresses.
 */
import { expect, it } from 'vitest';
import { catalog, product } from '@/domain/catalog/testCatalog';
import type { CatalogRecord } from '@/domain/records/catalog';
import { menuEntries, searchHits } from './menuEntries';

const category = (extId: number, fields: Partial<CatalogRecord>): CatalogRecord => ({
  id: extId,
  extId,
  name: `${extId}`,
  objType: 'Category',
  elements: [],
  ...fields,
});
/**
 * The second product is inactive, so a menu entry can point to a dish that is in the catalog but
 * no longer sold.
 */
const menuOf = (categories: CatalogRecord[], shopId?: string) =>
  menuEntries(
    catalog([product('Kage & kaffe', 40), product('Gammel kage', 40, { isActive: false })], { categories }),
    shopId,
    'browser',
  );

it('lists what shop and channel have, the home page first among equals', () => {
  // Positions compare as numbers, so '9' comes before '10'. Category 3 has no `menuPosition` and
  // counts as 0, level with the home page, which wins because it is put in front before a stable
  // sort. Number 5 has no position at all, 6 belongs to another channel, and 8 is of a type that
  // the menu leaves out.
  const categories = [
    category(1, { menuPosition: '10' }),
    category(2, { menuPosition: '9' }),
    category(3, { dropDownPosition: 4 }),
    category(4, { menuPosition: 0, isHomeCategory: true }),
    category(5, {}),
    category(6, { menuPosition: 1, isSpecificForChannels: ['kiosk'] }),
    category(7, { menuPosition: 2, isSpecificForShops: ['s1'] }),
    category(8, { menuPosition: 3, objType: 'DropDownMenuElement' }),
  ];
  const names = (shopId?: string) => menuOf(categories, shopId).map(({ name }) => name);
  expect(names()).toEqual(['4', '3', '2', '1']);
  // Position 2 puts category 7 between 3, which counts as 0, and 2, which stands at 9.
  expect(names('s1')).toEqual(['4', '3', '7', '2', '1']);
  expect(names('s2')).not.toContain('7');
});

it.each<[string, Partial<CatalogRecord>, string | undefined]>([
  ['an address of its own', { aliasPath: 'fest/50 år?' }, '/fest/50%20%C3%A5r%3F/'],
  ['another page', { routerLinkOverride: 'shops' }, '/shops/'],
  ['its number', {}, '/category/7/'],
  ['a dish', { objType: 'Product', productId: 'Kage & kaffe' }, '/product/kage-%26-kaffe/'],
  ['a dish that is sold no more', { objType: 'Product', productId: 'Gammel kage' }, undefined],
  ['a dish that is gone', { objType: 'Product', productId: 'Ukendt' }, undefined],
])('leads to %s', (_what, fields, address) => {
  // An entry that leads nowhere is dropped from the list, so `entry` itself is undefined in the
  // last two cases.
  const [entry] = menuOf([category(7, { menuPosition: 1, ...fields })]);
  expect(entry?.address).toBe(address);
});

it('opens lists that lead to parts of pages and outside', () => {
  // The alias wins over the section of the same record, and an outside link leaves `address`
  // undefined.
  const elements = [
    { objType: 'DropDownMenuElementReference', extId: 3, name: 'Vin & ost', section: 'vin & ost' },
    { objType: 'DropDownMenuElementReference', extId: 3, name: 'Alias', section: 'x', aliasPath: 'tilbud' },
    { objType: 'DropDownMenuElementReference', name: 'Ude', link: 'https://marvik.example' },
  ];
  const [group] = menuOf([category(9, { objType: 'DropdownMenu', menuPosition: 1, elements })]);
  expect(group!.entries!.map(({ address, link }) => address ?? link)).toEqual([
    '/category/3?section=vin%20%26%20ost',
    '/tilbud/',
    'https://marvik.example',
  ]);
});

it('finds categories and dishes, each once, also those that cannot be ordered now', () => {
  const items = [{ id_ref: 'Kage 1/2' }, { id_ref: 'Gemt kage' }, { objType: 'InfoBlock', name: 'Hej' }];
  // The grid stands on the page twice, yet its dishes are expected once: hits with the same name
  // and address merge. The info block is no dish and is skipped.
  const grid = { objType: 'GridBlockElement', template: 'T3a', items };
  const found = searchHits(
    catalog([product('Kage 1/2', 40), product('Gemt kage', 40, { isActive: false })], {
      categories: [
        category(1, { menuPosition: 1, name: 'Kager', elements: [grid, grid] }),
        category(2, { name: 'Konfirmation', objType: 'DropDownMenuElement' }),
        category(3, { name: 'Menu', objType: 'DropdownMenu', menuPosition: 1 }),
      ],
    }),
  );
  expect(found.map(({ name, address }) => [name, address])).toEqual([
    ['Kager', '/category/1'],
    ['Konfirmation', '/category/2'],
    ['Kage 1/2', '/product/Kage%201%2F2'],
    ['Gemt kage', '/product/Gemt%20kage'],
  ]);
});
