/*
 * Pins the edge cases of the plain value helpers, the table helpers, telephone formatting and the
 * QR drawing: empty input, exact boundaries, and input that is refused or handed back unchanged.
 * Each check builds its own data and shares no state with the others.
 */
import { expect, it } from 'vitest';
import { md5HashEncode } from './md5';
import { qrCode } from './qrCode';
import {
  deepClone,
  forEachAsync,
  generateTraceId,
  getPersonIdFromSub,
  isObjectOrArray,
  mapObject,
  msToHours,
  msToMinutes,
  slugify,
  uid,
} from './values';
import { compareByOrderMap, partialString, traverseObject } from './tables';
import { formatTelephone } from './phoneDigits';

// Only white space, letter case and the Danish letters change, so "&" stays; a number is no text
// and comes back as it is.
it.each([
  ['  Rød Pølse ', 'roed-poelse'],
  ['Æble & Co', 'aeble-&-co'],
  ['Å\t2\n3', 'aa-2-3'],
  [7, 7],
])('makes %j an address: %j', (text, slug) => expect(slugify(text)).toBe(slug));

// An odd last digit stands alone, and spaces typed by hand are dropped before new ones are set.
it.each([
  ['12345678', '12 34 56 78'],
  [' 1234567 ', '12 34 56 7'],
  ['+4512345678', '+45 12 34 56 78'],
  ['12 34 56 78', '12 34 56 78'],
  ['', ''],
  [undefined, ''],
])('writes the telephone %j in pairs', (text, pairs) => expect(formatTelephone(text)).toBe(pairs));

it('draws trace ids', () => {
  expect(generateTraceId()).toMatch(/^ERR-[0-9A-F]{12}$/);
  expect(generateTraceId('RT', 4)).toMatch(/^RT-[0-9A-F]{4}$/);
});

it('finds the person in the subject of a token', () => {
  expect(getPersonIdFromSub('auth0|x|y', 'Auth0')).toBe('x');
  expect(getPersonIdFromSub('a|b', 'Gigya')).toBe('a|b');
  expect(() => getPersonIdFromSub('google|x', 'Auth0')).toThrow('Sub is not in correct format!');
  expect(() => getPersonIdFromSub('x', 'Other')).toThrow('provider not supported');
});

// "a" has position 1 and the item with `id_ref` "2" gets position 2 through its product's name.
// "c" and "d" are both at infinity, where the comparison must answer 0: a stable sort then keeps
// their order.
it('orders a list by hand, and leaves the rest as it stands', () => {
  const items = [{ name: 'c' }, { id_ref: '2' }, { name: 'a' }, { name: 'd' }];
  const order = compareByOrderMap({ a: 1, b: 2 }, [{ id: '2', name: 'b' }]);
  expect([...items].sort(order)).toEqual([{ name: 'a' }, { id_ref: '2' }, { name: 'c' }, { name: 'd' }]);
  expect([...items].sort(compareByOrderMap({}, []))).toEqual(items);
});

it('copies plain data only', () =>
  expect(deepClone({ a: undefined, b: new Date(0) })).toEqual({ b: '1970-01-01T00:00:00.000Z' }));

// The test is whether the JSON text starts with a brace or bracket. A loop can't be written at
// all, and null is written as "null", so both fail; an Error is written as "{}" and passes.
it('knows a record that can be written', () => {
  const loop: Record<string, unknown> = {};
  loop['self'] = loop;
  expect([loop, 'text', 3, null, undefined].map(isObjectOrArray)).not.toContain(true);
  expect([[], {}, new Error('x')].map(isObjectOrArray)).not.toContain(false);
});

it('lists a nested record as rows', () =>
  expect(traverseObject({ a: 1, b: { c: 2 }, d: [3, { e: 4 }, null] })).toEqual([
    { option: 'a', value: 1 },
    { option: 'c', value: 2 },
    { option: 'd', value: [3, { option: 'e', value: 4 }, null] },
  ]));

it('visits one after the other and stops at the first failure', async () => {
  const seen: number[] = [];
  const walk = forEachAsync([1, 2, 3], async (one) => {
    seen.push(one);
    if (one === 2) throw new Error('æv');
  });
  await expect(walk).rejects.toThrow('æv');
  expect(seen).toEqual([1, 2]);
});

it('does the small things', () => {
  expect([msToMinutes(59_999), msToHours(7_200_000)]).toEqual([0, 2]);
  expect([partialString('0123456789'), partialString('01234567890')]).toEqual(['0123456789', '0123456789...']);
  expect(uid(201)).toBe('00000000-0000-0000-0000-000000000201');
  expect([md5HashEncode('å'), md5HashEncode('')]).toEqual(['e726cc85f77337c9816323749b573281', '']);
  expect(mapObject({ a: 0, b: 2 }, { a: 1, b: 1 }, ['a', 'b'])).toEqual({ a: 1, b: 2 });
});

// The first size holds "a", the second the address, where "æ" takes two bytes. With the two bytes
// of overhead, 106 letters fill the largest capacity of 108 exactly; 107 give no drawing, hence
// the empty hash.
it.each([
  ['a', '8296d6e4092b9ab496622d13805d5975'],
  ['https://vorlen.example/æble', '9bb4aeca461b31b7331ff66579b6685c'],
  ['y'.repeat(106), '5d35a46c8a6ea93578406620ae169d4d'],
  ['y'.repeat(107), ''],
])('draws the QR code of %s as other programs do', (text, hash) => {
  const rows = qrCode(text)?.map((row) => row.map(Number).join(''));
  expect(md5HashEncode(rows?.join('\n'))).toBe(hash);
});
