/*
 * Checks which categories are shown, in which order, and where the menu begins, using small
 * catalogs made of plain objects.
 */
import { expect, it, vi } from 'vitest';
import type { Category } from '@/domain/catalog/productCatalog';
import { channelCategories, menuAddress, shownCategories } from './shownCategories';

vi.hoisted(() => Object.assign(window, { TENANT_ID: 1, CHANNEL_ALIAS: 'kiosk' }));

/**
 * Each category gets its index as `extId`, so the expected numbers are positions in the list.
 * Given fields override the defaults.
 */
const catalogOf = (...categories: object[]) => ({
  getCategories: () =>
    categories.map((fields, index) => ({
      ...{ extId: index, isActive: true, channels: ['kiosk'], menuPosition: 1, elements: [] },
      ...fields,
    })) as unknown as Category[],
});
const idsOf = (categories: Category[]) => categories.map(({ extId }) => extId);
const harbour = { id: 'harbour' };

// Positions are compared as numbers, so "2" precedes "10". Categories 2 and 3 share position 1 and
// keep their order. An empty shop list hides a category from the shop, while a missing one
// doesn't, and "yes" doesn't count as active.
it('shows what is switched on for the channel and the shop, by its number in the menu', () => {
  const catalog = catalogOf(
    { menuPosition: '10' },
    { menuPosition: '2', isSpecificForShops: ['harbour'] },
    { isSpecificForShops: ['station'] },
    { isSpecificForShops: [] },
    { isActive: false },
    { isActive: 'yes' },
    { channels: ['browser'] },
  );
  expect(idsOf(shownCategories(catalog, harbour))).toEqual([1, 0]);
  expect(idsOf(channelCategories(catalog))).toEqual([2, 3, 1, 0]);
});

it('begins with the first category that the menu shows, or stays at home', () => {
  const catalog = catalogOf({ isActive: false }, { channels: ['browser'] }, {});
  expect(menuAddress(catalog, harbour)).toBe('/category/2');
  // No shop, no catalog and an empty catalog all end at home.
  expect([menuAddress(catalog, null), menuAddress(undefined, harbour), menuAddress(catalogOf(), harbour)]).toEqual(
    Array(3).fill('/'),
  );
});
