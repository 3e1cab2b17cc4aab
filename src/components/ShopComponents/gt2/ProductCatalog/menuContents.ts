import type { ProductNode } from '@/domain/catalog/productCatalog';
import type { ProductSelectionData } from '@/domain/records/selection';
import { listOtherGroups } from '../../shared/choices/productGroupHelper';

/** Which kinds of food a menu brings along. */
export interface MenuContents {
  drinks: boolean;
  fries: boolean;
}

/** What comes with the chosen size of a menu. */
export function menuContents(product: ProductNode, selection: ProductSelectionData): MenuContents {
  const groups = product.options?.['useExtraIcons'] ? listOtherGroups(product, selection) : [];
  const brings = (kind: keyof MenuContents): boolean =>
    groups.some(({ options, products }) => options?.groupType === kind && products.length > 0);
  return { drinks: brings('drinks'), fries: brings('fries') };
}
