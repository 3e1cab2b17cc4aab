/*
 * Checks the report links and texts of listed shops, with a translator that returns its key.
 */
import { expect, it } from 'vitest';
import type { Shop } from '@/domain/records/shop';
import { listShops } from './shopList';

/**
 * The cast allows a shop with just the fields this test needs.
 */
const shop = (shopName: string, street: string, smileyAddress?: string): Shop =>
  ({ shopName, shopAddress: { street, zip: '8000', city: 'By', smileyAddress } }) as Shop;
const tenant = { tenantName: 'Demo', smileyReportsSearchUrl: 'https://smiley.test/find' };

it('links each shop to its food inspection reports', () => {
  const shops = [shop('A', 'Storegade 12'), shop('B', 'Torvet'), shop('C', 'Vej 1', 'Gade & Søn')];
  const listed = listShops((key) => key, shops, tenant);
  // House numbers go, `smileyAddress` wins over the street, and its `&` is escaped so that it
  // starts no second parameter.
  expect(listed.map(({ linkUrl }) => linkUrl.split('?')[1])).toEqual([
    'k=Demo%20Storegade',
    'k=Demo%20Torvet',
    'k=Demo%20Gade%20%26%20S%C3%B8n',
  ]);
  expect(listed[0]).toMatchObject({ key: 0, address: 'Storegade 12, 8000 By', linkText: undefined });
});
