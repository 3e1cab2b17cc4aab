import type { ProductNode } from '@/domain/catalog/productCatalog';
import type { ProductSelectionData } from '@/domain/records/selection';
import { copyObject } from '@/domain/values/values';
import type { Store } from '@/store/core';

/**
 * Makes the basket's lines of a product exactly these selections, each a line of its own. A selection of no unit gets
 * no line. Lines that the basket has already stay where they stand. The selections themselves stay as they are.
 *
 * All changes happen in the same moment, so of several calls the last one wins, and the basket is never seen without
 * the product in between.
 */
export async function replaceProductLines(
  { dispatch, getters }: Pick<Store, 'dispatch' | 'getters'>,
  product: ProductNode,
  selections: readonly ProductSelectionData[],
): Promise<void> {
  const lines = selections
    .filter(({ quantity }) => quantity !== 0)
    .map((selection) => ({ ...copyObject(sortGroups(selection, product)), forceNewInCart: true }));
  const kept = new Set(lines.map(({ productSelectionId }) => productSelectionId));
  const removed = getters.selections
    .filter(({ productId, productSelectionId: id }) => productId === product.id && !(id && kept.has(id)))
    .map(({ productSelectionId }) => dispatch('REMOVE_FROM_CART_BY_PRODUCT_SELECTION_ID', productSelectionId));
  const added = lines.length ? dispatch('ADD_PRODUCT_SELECTION_TO_CART', lines) : undefined;
  await Promise.all([...removed, added]);
}

/** Basket and receipt list the choices as the product does. A group without a position stays where it stands. */
function sortGroups(selection: ProductSelectionData, { groups = [] }: ProductNode): ProductSelectionData {
  const positions = new Map(groups.map(({ id, options }) => [id, options?.position]));
  const position = ({ groupId }: { groupId: string }) => positions.get(groupId) || NaN;
  const sorted = selection.groups && [...selection.groups].sort((one, two) => position(one) - position(two) || 0);
  return { ...selection, ...(sorted && { groups: sorted }) };
}
