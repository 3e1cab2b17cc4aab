/** The smallest catalogs and baskets for tests. */
import type { ProductCatalogData, ProductDiscount, ProductGroupRecord, ProductRecord } from '@/domain/records/catalog';
import type { DiscountType } from '@/domain/records/rules';
import type { GroupSelection, ProductSelectionData } from '@/domain/records/selection';
import { ProductCatalog } from './productCatalog';

/**
 * `fields` come last, so a test can override each default, even the id or the price.
 */
export const product = (id: string, price: number, fields: Partial<ProductRecord> = {}): ProductRecord => ({
  id,
  name: id,
  price,
  unit: 'stk.',
  isActive: true,
  canBeInRootOfProductSelection: true,
  ...fields,
});

/**
 * The type serves as the id too, so two discounts of one type share an id unless a test changes
 * it.
 */
export const discount = (
  discountType: DiscountType,
  discountValue: number,
  options: Record<string, unknown> = {},
  voucherPattern?: string[],
): ProductDiscount => ({ discountId: discountType, discountType, discountValue, options, voucherPattern });

/** A group of products that the catalog holds. */
export const group = (
  id: string,
  productIds: string[],
  options: ProductGroupRecord['options'] = {},
): ProductGroupRecord => ({
  id,
  name: id,
  appearance: 'checklist',
  options,
  products: productIds.map((id_ref) => ({ id_ref })),
});

/**
 * Takes whole records, in which groups name their products by `id_ref`; those products must be in
 * the same list for a group to offer them.
 */
export const catalog = (products: ProductRecord[], fields: Partial<ProductCatalogData> = {}): ProductCatalog =>
  new ProductCatalog({ products, categories: [], ...fields });

/**
 * The selection's id is made of product and quantity, such as "egg × 1", so equal choices get
 * equal ids and compare as equal.
 */
export const choose = (
  productId: string,
  quantity = 1,
  fields: Partial<ProductSelectionData> = {},
): ProductSelectionData => ({ productSelectionId: `${productId} × ${quantity}`, productId, quantity, ...fields });

/**
 * Takes plain product ids or, for a dish with groups of its own, a nested selection. With no
 * products the group is there but empty.
 */
export const from = (groupId: string, ...selectedProducts: GroupSelection['selectedProducts']): GroupSelection => ({
  groupId,
  selectedProducts,
});
