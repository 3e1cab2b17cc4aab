import type { ProductGroupRecord, ProductRecord } from '@/domain/records/catalog';
import type { ProductSelectionData } from '@/domain/records/selection';
import { lacksOf } from './lacks';
import type { Lack } from './lacks';

/** The units of some products are those chosen in their groups: such a product has no quantity of its own. */
export const countsInGroups = ({ options }: Pick<ProductRecord, 'options'>): boolean => !!options?.useProductsInGroup;

/** How few pieces are sold is for staff to say. */
export const groupForStaff = <Group extends ProductGroupRecord>(group: Group, product: ProductRecord): Group =>
  group.appearance === 'amount' && countsInGroups(product)
    ? { ...group, options: { ...group.options, minQuantity: undefined } }
    : group;

/** Choices that the kitchen couldn't make it with. How few units are sold is for staff to say, too. */
export function lacksForStaff(product: ProductRecord, selection: ProductSelectionData): Lack[] {
  const groups = product.groups?.map((group) => groupForStaff(group, product));
  return lacksOf({ ...product, groups }, selection).filter(({ id }) => id);
}
