/*
 * Checks what a save or a copy sends for a product, how two people's changes to its overrides are
 * merged, and when two overrides clash in a shop. Most cases start from one stored burger, which
 * toDraft turns into the draft that getPayload and mergeProducts take. The clash cases hand bare
 * overrides to shopWithTwoValues and need no product.
 */
import { expect, it, vi } from 'vitest';
import type { ProductOverride, ProductRecord } from '@/domain/records/catalog';
import { shopWithTwoValues } from './productOverride';
import { getPayload, mergeProducts, toDraft } from './productRecord';

// vi.hoisted lifts this above the imports, so a module that reads the tenant while it loads
// already finds 100.
vi.hoisted(() => Object.assign(window, { TENANT_ID: 100 }));

const till = { onlinePosRules: { cart: [{ id: 12, inclPrice: 1.5 }] } };
const burger: ProductRecord = {
  id: '201',
  name: 'Burger',
  isActive: true,
  price: 65,
  priceStructure: { priceInGroup: 40 },
  articleNumber: '7',
  imageLinks: ['1T1/burger.jpg'],
  options: { leadTime: 2, deliveryMethodIndex: [0] },
  foreignNames: { onlinePosName: 'BURGER' },
  foreignIds: till,
};

it('sends what a product had at the till also when the last of it was taken away', () => {
  const stored = toDraft(burger);
  // The draft has nothing left, so only the stored side can tell getPayload that the empty values
  // must still be sent.
  const emptied = { ...stored, foreignNames: { onlinePosName: '' }, foreignIds: { onlinePosRules: { cart: [] } } };
  expect(getPayload(emptied, { stored })).toMatchObject({
    id: '201',
    articleNumber: '7',
    priceInGroup: 40,
    foreignNames: { onlinePosName: '' },
    foreignIds: { onlinePosRules: { cart: [] } },
  });
  const plain = toDraft({ ...burger, foreignNames: null, foreignIds: null });
  expect(Object.keys(getPayload(plain, { stored: plain }))).not.toContain('foreignIds');
});

it('copies a product with its pictures, and leaves the numbers to the server', () => {
  const copy = getPayload(toDraft(burger), { copyOf: burger });
  expect(copy).toMatchObject({ name: 'Burger copy', imageLinks: ['1T1/burger.jpg'], foreignIds: till });
  expect(copy).not.toHaveProperty('id');
  expect(copy).not.toHaveProperty('articleNumber');
});

it('takes the price itself for an emptied price in groups', () => {
  const stored = toDraft(burger);
  // The stored 40 is emptied, so the draft's own price of 65 is sent in its place.
  expect(getPayload({ ...stored, priceInGroup: null }, { stored })).toMatchObject({ price: 65, priceInGroup: 65 });
});

it('keeps a lead time that this brand cannot see', () => {
  // Were the feature on, toDraft would add an empty leadTimeThreshold and the options would no
  // longer be equal.
  expect(getPayload(toDraft(burger)).options).toEqual(burger.options);
});

it('keeps one override where two give it to further shops, and asks where both add the same', () => {
  const price = (shopIds: string[], value: number) => ({
    type: 'priceOverride',
    shopIds,
    valuesToOverride: { price: value },
  });
  const withOverrides = (...overrides: ProductOverride[]) => ({ ...toDraft(burger), overrides });
  const before = withOverrides(price(['a'], 60));
  // Both changed overrides share shop a with the old one, so they count as the same entry. Only
  // one side touched the price: 55 holds.
  const { value, conflicts } = mergeProducts(
    before,
    withOverrides(price(['a', 'b'], 60)),
    withOverrides(price(['a', 'c'], 55)),
  );
  expect(conflicts).toEqual([]);
  expect(value.overrides).toHaveLength(1);
  expect(value.overrides![0]).toMatchObject({ valuesToOverride: { price: 55 } });
  expect(value.overrides![0]!.shopIds!.toSorted()).toEqual(['a', 'b', 'c']);

  // Shop d is new on both sides with 50 and 52, and nothing older decides between them.
  const added = [50, 52].map((one) => withOverrides(price(['a'], 60), price(['d'], one)));
  expect(mergeProducts(before, added[0]!, added[1]!).conflicts).toEqual(['overrides.1.valuesToOverride.price']);
});

it.each<[string, Partial<ProductOverride>, string | undefined]>([
  ['another price', {}, 'b'],
  ['the same price', { valuesToOverride: { price: 60 } }, undefined],
  ['a higher priority', { priority: 1 }, undefined],
  ['other shops', { shopIds: ['c'] }, undefined],
  ['only a price in menus', { valuesToOverride: { price: null, priceStructure: { priceInGroup: 5 } } }, undefined],
])('tells of a shop that would have two prices: %s', (_name, change, shop) => {
  const stored: ProductOverride = { type: 'priceOverride', shopIds: ['a', 'b'], valuesToOverride: { price: 60 } };
  // The stored override has no priority, which counts as 0, so these two are equals in shop b.
  const added: ProductOverride = { ...stored, shopIds: ['b'], priority: 0, valuesToOverride: { price: 55 }, ...change };
  expect(shopWithTwoValues(added, [stored])).toBe(shop);
});
