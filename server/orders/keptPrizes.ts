/** Prizes that signed-in customers won, kept until an order brings them. */
import type { ProductSelectionData } from '@/domain/records/selection';
import type { StoredOrder } from '../data';
import type { Storage } from '../storage';

type Selections = readonly ProductSelectionData[];

const others = (selections: Selections, than: Selections): ProductSelectionData[] => {
  const ids = new Set(than.map(({ productSelectionId }) => productSelectionId));
  return selections.filter(({ productSelectionId }) => !ids.has(productSelectionId));
};

/** Those that were kept before stay; one that is sent again is kept once. */
export const addPrizes = (kept: Selections = [], added: Selections): ProductSelectionData[] => [
  ...others(kept, added),
  ...added,
];

export function forgetOrderedPrizes(storage: Storage, { tenantId, customer, productSelections }: StoredOrder): void {
  const tempOrders = storage.records('tempOrders', tenantId);
  const kept = customer && tempOrders.get(customer.id);
  if (!kept) return;
  tempOrders.patch(kept.id, { auxiliaryProductSelection: others(kept.auxiliaryProductSelection, productSelections) });
}
