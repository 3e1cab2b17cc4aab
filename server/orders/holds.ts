/** What baskets hold that are being paid: a place among the shop's orders, gifts, prizes and codes. */
import type { StoredOrder } from '../data';
import type { Storage } from '../storage';

/** How long the payment page waits for its customer. */
export const patienceSeconds = 300;

export const holdFromNow = (): string => new Date(Date.now() + 1000 * patienceSeconds).toISOString();

/** Orders that wait for their payment, each until its customer gives up. Nobody stands in the way of their own. */
export function ordersBeingPaid(storage: Storage, tenantId: number, own?: Pick<StoredOrder, 'id'>): StoredOrder[] {
  const now = new Date().toISOString();
  const ids = new Set(
    storage
      .records('payments', 0)
      .all()
      .filter(({ state, heldUntil = '' }) => state === 'open' && heldUntil > now)
      .map(({ orderExtId }) => orderExtId),
  );
  if (!ids.size) return [];
  return storage
    .records('orders', tenantId)
    .all()
    .filter(({ extId, id, pendingAt }) => ids.has(extId) && !pendingAt && id !== own?.id);
}

/** Wherever a line of a basket comes again, it is the same basket. */
export function isSameBasket(
  { productSelections }: Pick<StoredOrder, 'productSelections'>,
  others: StoredOrder['productSelections'],
): boolean {
  const ids = new Set(productSelections.map(({ productSelectionId }) => productSelectionId));
  return others.some(({ productSelectionId }) => productSelectionId && ids.has(productSelectionId));
}
