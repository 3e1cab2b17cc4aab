import { expect, it, vi } from 'vitest';
import { ProductCatalog } from '@/domain/catalog/productCatalog';
import type { CatalogRecord, ProductRecord } from '@/domain/records/catalog';
import type { ProductSelectionData } from '@/domain/records/selection';
import {
  filterAndSelect,
  getCategoriesByShopId,
  getCategoriesByTemplate,
  getCategory,
  refreshProducts,
  transformProductsToItems,
} from './catalog';

const product = (id: string, changes: Partial<ProductRecord> = {}): ProductRecord => ({
  id,
  name: id,
  isActive: true,
  price: 10,
  ...changes,
});
const category = (extId: number, changes: Partial<CatalogRecord> = {}): CatalogRecord => ({
  id: extId,
  extId,
  name: `${extId}`,
  isActive: true,
  globalTemplate: 'defaultGlobalTemplate',
  elements: [],
  ...changes,
});
const chosen = (productId: string, quantity: number): ProductSelectionData => ({
  productSelectionId: `${productId}-${quantity}`,
  productId,
  quantity,
});
const single = (defaultSelected: string) => [
  { id: 'g', name: 'g', appearance: 'single', options: { defaultSelected }, products: [{ id_ref: defaultSelected }] },
];

it('makes tiles of what the chosen shop sells in the chosen way, with what the basket holds', () => {
  vi.useFakeTimers();
  const products = [
    product('burger'),
    product('off', { isActive: false }),
    product('elsewhere', { assortmentRules: [{ shopId: 's1', tenantId: 2, productId: 'elsewhere' }] }),
    product('parked', { options: { deliveryMethodIndex: [1] } }),
    product('never', { options: { deliveryMethodIndex: [] } }),
    product('menu', { departmentId: 2, groups: single('burger') }),
    product('broken menu', { departmentId: 2, groups: single('off') }),
  ];
  const catalog = new ProductCatalog({ products, categories: [] });
  const tiles = (shopId: string | null, delivery: number) =>
    transformProductsToItems(
      catalog.getAllProducts(true),
      catalog,
      { selections: [chosen('burger', 2), chosen('burger', 1)], globalSelectedShop: shopId ? { id: shopId } : null },
      delivery,
    );
  const names = (shopId: string | null, delivery: number) => tiles(shopId, delivery).map((tile) => tile.product.id);
  expect(names('s1', 0)).toEqual(['burger', 'menu']);
  expect(names(null, 1)).toEqual(['burger', 'elsewhere', 'parked', 'menu']);

  const [burger, menu] = tiles('s1', 0);
  expect(burger).toMatchObject({ quantity: 3, hasGroupsOrConfigurations: false, productPrice: { basePrice: 10 } });
  burger!.productSelections[0]!.quantity = 99;
  expect(tiles('s1', 0)[0]!.quantity).toBe(3);
  // The burger in the menu has no choices of its own.
  expect(menu!.hasGroupsOrConfigurations).toBe(false);

  const listed = { elements: [{ objType: 'ProductCatalogList', props: { products: ['elsewhere', 'off'] } }] };
  const basket = { selections: [] };
  expect(refreshProducts(listed as never, catalog, basket)?.map((tile) => tile.product.id)).toEqual(['elsewhere']);
  vi.useRealTimers();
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
  expect(ids(getCategoriesByTemplate({ productCatalog: catalog }))).toEqual([8, 9, 10]);
  expect(ids(getCategoriesByTemplate({ productCatalog: catalog, onlyActive: false }))).toEqual([7]);
  expect(ids(getCategoriesByShopId('s1', catalog))).toEqual([10]);
  expect(getCategory('9', catalog)?.name).toBe('9');
  expect(getCategory(6, catalog)).toBeUndefined();
});

it.each([
  { search: undefined, chosenIds: [3], expected: ['C', 'a', 'aXb', 'b', 'Xa.bY'] },
  { search: 'A.B', chosenIds: [], expected: ['Xa.bY', 'b', 'a', 'C', 'aXb'] },
  { search: '(', chosenIds: [1, 3], expected: ['C', 'b', 'a', 'aXb', 'Xa.bY'] },
])('lists chosen entries first, then what "$search" finds', ({ search, chosenIds, expected }) => {
  const list = ['b', 'a', 'C', 'aXb', 'Xa.bY'].map((name, index) => ({ id: index + 1, name }));
  filterAndSelect(chosenIds, list, 'name', search);
  expect(list.map(({ name }) => name)).toEqual(expected);
});
