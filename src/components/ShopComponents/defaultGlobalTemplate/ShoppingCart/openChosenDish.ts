import type { ProductNode } from '@/domain/catalog/productCatalog';
import type { ProductSelectionData } from '@/domain/records/selection';
import { goTo } from '@/platform/navigation';

/** The page of a dish, with what the customer has chosen of it. */
export const openChosenDish = (
  { name }: Pick<ProductNode, 'name'>,
  { productSelectionId }: ProductSelectionData,
): Promise<void> =>
  goTo(`/product/${encodeURIComponent(name)}?productSelectionId=${encodeURIComponent(productSelectionId)}`);
