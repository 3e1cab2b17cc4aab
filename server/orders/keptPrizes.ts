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

/** Whether a basket has a game's prize that others have, too: it was won once. */
export function sharesPrize(
  storage: Storage,
  tenantId: number,
  selections: Selections,
  others: readonly Selections[],
): boolean {
  const products = storage.records('products', tenantId);
  const prizes = selections.filter(({ productId }) => products.get(productId)?.options?.isPrize?.fromGame);
  const isPrize = (other: ProductSelectionData) =>
    prizes.some(({ productSelectionId }) => productSelectionId === other.productSelectionId);
  return prizes.length > 0 && others.some((selections) => selections.some(isPrize));
}

/** Whether an order takes a prize that another customer won, or that an order has brought or is about to bring. */
export function takesLostPrize(
  storage: Storage,
  tenantId: number,
  selections: Selections,
  { customer, beingPaid = [] }: { customer?: string | undefined; beingPaid?: readonly StoredOrder[] } = {},
): boolean {
  const kept = storage.records('tempOrders', tenantId).all();
  const orders = storage.records('orders', tenantId).all();
  const accepted = orders.filter(
    ({ pendingAt, deletedAt, status }) => pendingAt && !deletedAt && status !== 'rejected',
  );
  return sharesPrize(storage, tenantId, selections, [
    ...kept.filter(({ id }) => id !== customer).map(({ auxiliaryProductSelection }) => auxiliaryProductSelection),
    ...[...beingPaid, ...accepted].map(({ productSelections }) => productSelections),
  ]);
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
