import { expect, it, vi } from 'vitest';
import type { ProductRecord } from '@/domain/records/catalog';
import { getPayload, toDraft } from './productRecord';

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
  expect(getPayload({ ...stored, priceInGroup: null }, { stored })).toMatchObject({ price: 65, priceInGroup: 65 });
});

it('keeps a lead time that this brand cannot see', () => {
  expect(getPayload(toDraft(burger)).options).toEqual(burger.options);
});
