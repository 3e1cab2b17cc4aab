import { appconfig } from '@/config/appconfig';
import { goTo } from '@/platform/navigation';
import type { Store } from '@/store/core';

/** The customer has gone: the next one finds an empty basket and the home page. How the food is had is asked there. */
export async function startOver({ commit, dispatch }: Store): Promise<void> {
  await dispatch('CART_EMPTY');
  // The last customer's order may still be paid for: what comes into the basket now is another one.
  commit('SET_CART_ORDER_ID', null);
  commit('SET_SELECTED_MENU_POSITION', 0);
  await dispatch('CLEAR_GLOBAL_ERRORS');
  await goTo(appconfig.tenantConfig.shopHomepage);
}
