import { replaceWith } from '@/platform/navigation';
import type { Store } from '@/store/core';

/** After the sign-in: to the page that staff had asked for, or to the orders. */
export function enterBackOffice(store: Store, goal = store.getters.redirectUrl): Promise<void> {
  if (store.getters.redirectUrl) store.commit('ADMIN_SET_REDIRECT_URL', null);
  return replaceWith(goal ?? '/admin');
}
