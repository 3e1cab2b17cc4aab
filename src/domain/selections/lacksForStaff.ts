import type { ProductRecord } from '@/domain/records/catalog';
import type { ProductSelectionData } from '@/domain/records/selection';
import { faultOfGroup, lacksOf } from './lacks';
import type { Lack } from './lacks';

/** The units of some products are those chosen in their groups: such a product has no quantity of its own. */
export const countsInGroups = ({ options }: Pick<ProductRecord, 'options'>): boolean => !!options?.useProductsInGroup;

/** Choices that the kitchen couldn't make it with. How few units or pieces are sold is for staff to say. */
export function lacksForStaff(product: ProductRecord, productSelection: ProductSelectionData): Lack[] {
  const hasTooFewPieces = ({ id }: Lack): boolean => {
    const group = product.groups?.find((one) => one.id === id && one.appearance === 'amount');
    return !!group && countsInGroups(product) && faultOfGroup({ group, product, productSelection }) === 'minQuantity';
  };
  return lacksOf(product, productSelection).filter((lack) => lack.id && !hasTooFewPieces(lack));
}
