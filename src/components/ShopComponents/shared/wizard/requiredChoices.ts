import type { ProductNode } from '@/domain/catalog/productCatalog';
import type { ProductSelectionData } from '@/domain/records/selection';
import { isMenu } from '@/domain/tiles/tileItems';
import { findChoices } from '../choices/chosen';
import { findMainProduct } from '../choices/productGroupHelper';

/** The product whose ingredients, breads and extras are chosen: itself, or the main product of a menu. */
export const dishOf = (product: ProductNode): ProductNode => (isMenu(product) && findMainProduct(product)) || product;

/** A group that asks for one of its products is still empty. One that the selection has no place for asks nothing. */
export const lacksRequiredChoice = (product: ProductNode, selection: ProductSelectionData): boolean =>
  (dishOf(product).groups ?? [])
    .filter(({ appearance, options }) => appearance === 'radiobuttons' && (options?.minQuantity ?? 0) > 0)
    .some(({ id }) => findChoices(selection, id)?.length === 0);
