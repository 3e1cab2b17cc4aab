import type { ProductNode } from '@/domain/catalog/productCatalog';
import type { ProductSelectionData } from '@/domain/records/selection';
import { findChoices } from '../../shared/choices/chosen';
import { dishOf } from '../../shared/choices/productGroupHelper';

/** Whether some unit still lacks its bread. Most products have none to choose. */
export function isBreadMissing(product: ProductNode, selections: readonly ProductSelectionData[]): boolean {
  const { groups } = dishOf(product);
  const breads = groups?.find(({ options }) => options?.['description'] === 'Vælg brødtype');
  return breads !== undefined && selections.some((selection) => !findChoices(selection, breads.id)?.length);
}
