import { appconfig } from '@/config/appconfig';
import { goTo } from '@/platform/navigation';
import { localizationHelpers } from '@/services/localization';
import type { Store } from '@/store/core';
import { giveUpOpenDish } from '../wizard/openDish';

/** The customer has gone: the next one finds an empty basket and the home page. How the food is had is asked there. */
export async function startOver(store: Store): Promise<void> {
  const { commit, dispatch, getters } = store;
  giveUpOpenDish();
  await dispatch('CART_EMPTY');
  // The last customer's order may still be paid for: what comes into the basket now is another one.
  commit('SET_CART_ORDER_ID', null);
  commit('SET_SELECTED_MENU_POSITION', 0);
  await dispatch('CLEAR_GLOBAL_ERRORS');
  const { locale } = appconfig.tenantConfig;
  // A kiosk's next guest may speak another language.
  const isForeign = appconfig.channelAlias() === 'kiosk' && getters.lastLocale !== locale;
  if (isForeign) await localizationHelpers.switchLocale(locale, store);
  await goTo(appconfig.tenantConfig.shopHomepage);
}
