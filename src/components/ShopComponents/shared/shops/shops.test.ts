/*
 * Tries the shop search and the distances on four shops whose cities are spelled both "Århus" and
 * "Aarhus", so the folding of "å" decides who is found. Searching by post code sorts the shops,
 * while searching by text keeps the order of the list.
 */
import { expect, it } from 'vitest';
import type { Shop } from '@/domain/records/shop';
import { distanceText, kilometresTo, nearestFirst } from './distances';
import { isPostCodeSearch, searchByPostCode, searchByText } from './shopSearch';

/**
 * The name is also the id, so the map of distances below can be keyed by name.
 */
const shop = (shopName: string, zip: string, city: string, fields: Partial<Shop> = {}): Shop => ({
  id: shopName,
  tenantId: 6,
  shopName,
  shopNumber: '1',
  shopAddress: { street: 'Åboulevarden 1 (havn)', zip, city, country: 'DK' },
  shopIsActive: true,
  ...fields,
});
const names = (shops: readonly Shop[]) => shops.map(({ shopName }) => shopName);

const shops = [
  shop('Viby', '8260', 'Viby J'),
  shop('Trøjborg', '8200', 'Århus N', { shopNameAlias: 'Nørre Ågade' }),
  shop('Aarhus C', '8000', 'Aarhus C', { shopNameAlias: null }),
  shop('Skejby', '8200', 'Århus N'),
];

// "825" is filled up to 8250: Viby is 10 away, the two shops in 8200 are 50 away and come by name,
// Aarhus C is 250 away.
it.each([
  ['8', ['Aarhus C', 'Skejby', 'Trøjborg', 'Viby']],
  ['825', ['Viby', 'Skejby', 'Trøjborg', 'Aarhus C']],
  ['82a', []],
])('orders all shops by post code for "%s"', (text, found) => {
  expect(isPostCodeSearch(text)).toBe(true);
  expect(names(searchByPostCode(shops, text))).toEqual(found);
});

// "(havn" shows that the text is matched literally, not as a pattern. "82600" has five characters,
// one too many for a post code.
it.each([
  ['ÅRHUS', 'first', ['Trøjborg', 'Aarhus C', 'Skejby']],
  ['(havn', 'first', ['Viby', 'Trøjborg', 'Aarhus C', 'Skejby']],
  ['århus', 'none', ['Trøjborg', 'Skejby']],
  ['århus', 'atStart', ['Trøjborg', 'Aarhus C', 'Skejby']],
  ['aarhus', 'atStart', ['Aarhus C']],
  ['n århus', 'atStart', []],
  ['82600', 'first', []],
] as const)('finds "%s" in name, street and city (folding %s "å")', (text, foldsLetters, found) => {
  expect(isPostCodeSearch(text)).toBe(false);
  expect(names(searchByText(shops, text, { searchIn: ['shopName', 'street', 'city'], foldsLetters }))).toEqual(found);
});

it('leaves out shops without the name that is searched', () => {
  // An empty text is part of every name, so just the shops whose alias is null or absent drop out.
  expect(names(searchByText(shops, '', { searchIn: ['shopNameAlias'] }))).toEqual(['Trøjborg']);
});

// In metres 0.349 gives ceil(2.99), or 300 m, and 0.351 gives ceil(3.01), or 400 m. In kilometres
// 1.99 is rounded to 2,0 but 2.99 is cut to 2.
it.each([
  ['metres', [0, 0.349, 0.351, 1.25, 1.75, 2.49, 2.5, 50.1, Infinity, null]],
  ['kilometres', [0.04, 1.25, 1.99, 2.99, 50, 50.1, null]],
] as const)('writes distances in %s', (unit, distances) => {
  expect(distances.map((km) => distanceText(km, unit))).toEqual(
    unit === 'metres'
      ? ['0 m', '300 m', '400 m', '1200 m', '1700 m', '2 km', '3 km', 'Mere end 50 km', 'Mere end 50 km', '']
      : ['0,0 km', '1,3 km', '2,0 km', '2 km', '50 km', 'Mere end 50 km', ''],
  );
});

it('measures from Copenhagen to Aarhus and lists the nearest shops first', () => {
  expect(kilometresTo([10.2107, 56.1559], { latitude: 55.6761, longitude: 12.5683 })).toBeCloseTo(156.6, 0);
  const distances = new Map([
    ['Viby', 3],
    ['Skejby', 2],
    ['Trøjborg', Infinity],
  ]);
  // Aarhus C has no distance and Trøjborg an infinite one; both count as not near and follow by
  // name.
  expect(names(nearestFirst(shops, distances))).toEqual(['Skejby', 'Viby', 'Aarhus C', 'Trøjborg']);
});
