/** What baskets hold that are being paid: a place among the shop's orders, gifts, prizes and codes. */
import type { Caller } from '../caller';
import type { Payment, StoredOrder } from '../data';
import type { Storage } from '../storage';

/** How long the payment page waits for its customer. */
export const patienceSeconds = 300;

export const holdFromNow = (): string => new Date(Date.now() + 1000 * patienceSeconds).toISOString();

export const isHeld = ({ state, heldUntil = '' }: Payment): boolean =>
  state === 'open' && heldUntil > new Date().toISOString();

/** By which an order that waits for its payment is known to be the asker's own. */
export interface Asker extends Pick<Caller, 'browser' | 'customer'> {
  /** The one that they change. */
  order?: Pick<StoredOrder, 'id'> | undefined;
  selections?: StoredOrder['productSelections'];
}

/** Orders that wait for their payment, each until its customer gives up. Nobody stands in the way of their own. */
export function ordersBeingPaid(storage: Storage, tenantId: number, asker: Asker = {}): StoredOrder[] {
  const held = storage.records('payments', 0).all().filter(isHeld);
  const ids = new Set(held.map(({ orderExtId }) => orderExtId));
  if (!ids.size) return [];
  return storage
    .records('orders', tenantId)
    .all()
    .filter((order) => ids.has(order.extId) && !order.pendingAt && !isOwn(order, asker));
}

const isOwn = (order: StoredOrder, { browser, customer, order: changed, selections = [] }: Asker): boolean =>
  order.id === changed?.id ||
  Boolean(browser && order.browser === browser) ||
  Boolean(customer && order.customer?.id === customer.id) ||
  isSameBasket(order, selections);

/** Wherever a line of a basket comes again, it is the same basket. */
export function isSameBasket(
  { productSelections }: Pick<StoredOrder, 'productSelections'>,
  others: StoredOrder['productSelections'],
): boolean {
  const ids = new Set(productSelections.map(({ productSelectionId }) => productSelectionId));
  return others.some(({ productSelectionId }) => productSelectionId && ids.has(productSelectionId));
}
