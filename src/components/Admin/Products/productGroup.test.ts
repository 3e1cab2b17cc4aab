/*
 * Takes a group of drinks from the catalog into a draft and back into a record. In between the
 * tests change which products it has, and check that order, prices, marks and the usual choice
 * follow.
 */
import { expect, it } from 'vitest';
import { ProductCatalog } from '@/domain/catalog/productCatalog';
import type { ProductGroupRecord } from '@/domain/records/catalog';
import { placeProducts, toGroupDraft, toGroupRecord } from './productGroup';

const drinks = {
  id: 'g1',
  name: 'Drikke',
  appearance: 'radiobuttons',
  options: { defaultSelected: 'cola', subProductPositions: [{ Vand: 1 }, { Cola: 2 }] },
  products: [
    { id_ref: 'cola', productPriceInGroup: 15, additionalDetails: { upsellProduct: true } },
    { id_ref: 'vand', productPriceInGroup: 18 },
    { id_ref: 'is', productPriceInGroup: 12 },
  ],
} as unknown as ProductGroupRecord;
/**
 * The ice cream is not active, and Vand costs 18 both here and in the group; the expectations
 * below rest on both.
 */
const catalog = new ProductCatalog({
  products: [
    { id: 'menu', name: 'Menu', isActive: true, groups: [drinks] },
    { id: 'cola', name: 'Cola', price: 20, isActive: true },
    { id: 'vand', name: 'Vand', price: 18, isActive: true },
    { id: 'saft', name: 'Saft', price: 16, isActive: true },
    { id: 'is', name: 'Is', price: 25, isActive: false },
  ],
  categories: [],
});
const draft = () => toGroupDraft(catalog.getProduct('menu', { includeDisabled: true }).groups![0], catalog);

it('reads order, prices and marks as they were stored, and writes them back', () => {
  // Vand comes first by its stored position. The inactive product is not in the order, but stays
  // among the group's ids when written back.
  expect(draft().order).toEqual(['vand', 'cola']);
  expect(toGroupRecord(draft(), 'menu')).toMatchObject({
    subProductIds: ['cola', 'vand', 'is'],
    options: { defaultSelected: 'cola', subProductPositions: { Vand: 1, Cola: 2 } },
    subProductData: {
      cola: { productPriceInGroup: 15, additionalDetails: { upsellProduct: true } },
      // Its own price holds.
      vand: { productPriceInGroup: null },
      is: { productPriceInGroup: 12 },
    },
  });
});

// Cola was the default and is no longer in the group, so the only product left takes its place.
it('begins a menu with its new main product', () => {
  const edited = { ...draft(), appearance: 'single' };
  edited.subProductIds = ['vand'];
  expect(toGroupRecord(edited, 'menu').options.defaultSelected).toBe('vand');
});

// The first id belongs to an inactive product, which is passed over for Vand.
it('keeps a usual choice where one must be made, the first that customers see', () => {
  const edited = draft();
  edited.options.minQuantity = 1;
  edited.subProductIds = ['is', 'vand'];
  expect(toGroupRecord(edited, 'menu').options.defaultSelected).toBe('vand');
});

it('lets a product go with its default, and takes it back with what it had', () => {
  // A second draft, left unedited, because placeProducts changes the one it is given and needs the
  // loaded state to look things up in.
  const loaded = draft();
  const edited = draft();
  edited.subProductIds = ['vand', 'saft'];
  placeProducts(edited, catalog, loaded);
  const record = toGroupRecord(edited, 'menu');
  // Cola takes its default and its position along, and Saft moves up to 2.
  expect(record.options).toMatchObject({ defaultSelected: undefined, subProductPositions: { Vand: 1, Saft: 2 } });
  expect(record.subProductData['saft']).toEqual({ additionalDetails: { upsellProduct: false } });

  edited.subProductIds = ['vand', 'saft', 'cola'];
  placeProducts(edited, catalog, loaded);
  // Cola comes back at the end, not at its old place, but its price of 15 and its mark are those
  // that were loaded.
  expect(edited.order).toEqual(['vand', 'saft', 'cola']);
  expect(toGroupRecord(edited, 'menu').subProductData['cola']).toEqual({
    productPriceInGroup: 15,
    additionalDetails: { upsellProduct: true },
  });
});
