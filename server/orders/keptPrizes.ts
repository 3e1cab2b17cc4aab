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

/** Whether an order takes a game's prize that another customer won, or that an order has brought or is about to bring. */
export function takesLostPrize(
  storage: Storage,
  tenantId: number,
  selections: Selections,
  { customer, beingPaid = [] }: { customer?: string | undefined; beingPaid?: readonly StoredOrder[] } = {},
): boolean {
  const products = storage.records('products', tenantId);
  const prizes = selections.filter(({ productId }) => products.get(productId)?.options?.isPrize?.fromGame);
  if (!prizes.length) return false;
  const holds = (others: Selections) =>
    others.some((other) => prizes.some(({ productSelectionId }) => productSelectionId === other.productSelectionId));
  const keptByOthers = storage.records('tempOrders', tenantId).all();
  const accepted = storage.records('orders', tenantId).all();
  return (
    keptByOthers.some(({ id, auxiliaryProductSelection }) => id !== customer && holds(auxiliaryProductSelection)) ||
    beingPaid.some(({ productSelections }) => holds(productSelections)) ||
    accepted.some(({ pendingAt, deletedAt, status, productSelections }) => {
      return pendingAt && !deletedAt && status !== 'rejected' && holds(productSelections);
    })
  );
}

/** Those of an order that the shop has rejected or deleted. */
export function keepPrizesAgain(storage: Storage, { tenantId, customer, productSelections }: StoredOrder): void {
  const tempOrders = storage.records('tempOrders', tenantId);
  const kept = customer && tempOrders.get(customer.id);
  if (!kept) return;
  // The gift of a full card comes back the same way.
  const products = storage.records('products', tenantId);
  const prizes = productSelections.filter(({ productId }) => products.get(productId)?.options?.isPrize);
  tempOrders.patch(kept.id, { auxiliaryProductSelection: addPrizes(kept.auxiliaryProductSelection, prizes) });
}

export function forgetOrderedPrizes(storage: Storage, { tenantId, customer, productSelections }: StoredOrder): void {
  const tempOrders = storage.records('tempOrders', tenantId);
  const kept = customer && tempOrders.get(customer.id);
  if (!kept) return;
  tempOrders.patch(kept.id, { auxiliaryProductSelection: others(kept.auxiliaryProductSelection, productSelections) });
}
