/** Changes of the units in the basket. */
import type { PlainOrderLine } from '@/domain/records/orderLine';
import type { ProductSelectionData } from '@/domain/records/selection';
import { ProductSelection } from '@/domain/order/productSelection';
import type { Store } from '@/store/core';
import { findProduct } from '../punchCard/prizes';

/** Adds units to a line, or with a number below zero takes them away. A line with fewer than the shop sells goes. */
export function addToLine(store: Store, productSelectionId: string, units: number): Promise<void> {
  const line = store.getters.cartProducts.find((one) => one.productSelectionId === productSelectionId);
  const { quantity = 0 } = ProductSelection.changeQuantity(
    { quantity: line?.quantity },
    { minQuantity: line && findProduct(store, line.productId)?.minQuantity },
    (line?.quantity ?? 0) + units,
  );
  return quantity > 0
    ? store.dispatch('UPDATE_CART_QUANTITY_BY_ID', { productSelectionId, quantity })
    : store.dispatch('REMOVE_FROM_CART_BY_PRODUCT_SELECTION_ID', productSelectionId);
}

/** `unit` is one of the same product, and gets the same choices in a line of its own. */
export const addCopy = (
  { dispatch }: Store,
  unit: ProductSelectionData,
  { groups, configurations }: ProductSelectionData,
): Promise<void> =>
  dispatch('ADD_PRODUCT_SELECTION_TO_CART', { ...unit, groups, configurations, forceNewInCart: true });

/** How many extras were chosen counts for the whole line: with more units, some would go without. */
export const hasAmounts = ({ groups }: Pick<ProductSelectionData, 'groups'>): boolean =>
  groups?.some(({ selectedProducts }) =>
    selectedProducts.some((choice) => typeof choice === 'object' && (choice.quantity || hasAmounts(choice))),
  ) ?? false;

/**
 * Takes away what an order line shows. A deal may hold some units of a selection while the others stand in a line of their
 * own.
 */
export async function removeOrderLine(store: Store, line: PlainOrderLine): Promise<void> {
  const units = new Map<string, number>();
  for (const { productSelectionId = '', quantity = 1 } of line.type === 'CombinatorLine' ? line.subLines : [line]) {
    units.set(productSelectionId, (units.get(productSelectionId) ?? 0) + quantity);
  }
  await Promise.all([...units].map(([id, count]) => addToLine(store, id, -count)));
}
