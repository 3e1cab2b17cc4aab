/** A basket outlives its page, and perhaps what lies in it. */
import { expiredIn } from '@/domain/selections/expiry';
import type { Store } from '@/store/core';
import type { ReportedError } from './failures';

/** The back office draws orders, not the basket. */
const isBasketShown = (): boolean => !location.pathname.startsWith('/admin');

/** Before the first screen is drawn. */
export async function repairBasket(store: Store): Promise<void> {
  await removeExpiredSelections(store);
  if (isBasketShown() && !canShowBasket(store)) await removeLostProducts(store);
}

/** Gifts are reserved for a time. One message tells of all that ran out while the customer was away. */
export async function removeExpiredSelections(store: Store): Promise<void> {
  const expired = expiredIn(store.getters.selections);
  if (!expired.length) return;
  await store.dispatch('ADD_SELECTION_EXPIRED_MESSAGE');
  for (const { productSelectionId } of expired) {
    await store.dispatch('REMOVE_FROM_CART_WITHOUT_CHECKOUT_RESET', productSelectionId);
  }
}

function canShowBasket({ getters }: Store): boolean {
  try {
    return Boolean(getters.orderLines);
  } catch {
    return false;
  }
}

/** Whether a screen failed since the basket holds products that the catalog no longer has: none could show it. */
export const isBasketAtFault = ({ errorCode = '' }: ReportedError): boolean =>
  ['ConfigurationGroupNotFoundError', 'ProductIsUndefinedError'].includes(errorCode) && isBasketShown();

/** Resolves to whether there were any. Without its code, which is loaded for this, there is nothing to be done. */
export const removeLostProducts = (store: Store): Promise<boolean> =>
  store.dispatch('REMOVE_LOST_PRODUCTS').catch(() => false);
