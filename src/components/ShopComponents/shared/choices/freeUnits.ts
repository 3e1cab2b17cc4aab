/** Of some extras, a few units are free. */
import type { GroupNode } from '@/domain/catalog/productCatalog';
import type { ProductSelectionData } from '@/domain/records/selection';
import { chosenAmounts } from './chosen';

const gap = '\u00a0'.repeat(3);

/** "DIP   -   Vælg 1 gratis" */
export const titleWithFreeUnits = (
  { name, options }: GroupNode,
  offer = (quantity: number) => `Vælg ${quantity} gratis`,
): string => name && name.toUpperCase() + (options.freeQuantity ? `${gap}-${gap} ${offer(options.freeQuantity)}` : '');

/** From then on, each further unit costs something. */
export const areFreeUnitsUsed = (selection: ProductSelectionData, { id, options }: GroupNode): boolean => {
  const amounts = Object.values(chosenAmounts(selection, id));
  return amounts.reduce((sum, amount) => sum + amount, 0) >= (options.freeQuantity ?? Infinity);
};
