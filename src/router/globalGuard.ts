import type { NavigationGuardWithThis, RouteLocationNormalized } from 'vue-router';
import { appconfig } from '@/config/appconfig';
import { isProduction } from '@/config/environments';
import { isAdminRoute, isPrivateAdminRoute } from '@/platform/navigation';
import { featureToggleService } from '@/services/featureToggleService';
import { localizationHelpers } from '@/services/localization';
import { flowSetting } from '@/services/utils/flowSetting';
import { getStore } from '@/store';
import type { Store } from '@/store/core';

/** Home, category and product pages open without waiting for the server. */
const opensAtOnce = (path: string): boolean => path === '/' || ['category', 'product'].includes(path.split('/')[1]!);

/** Every navigation passes here first, then the guard of its own route. */
export const globalGuard: NavigationGuardWithThis<undefined> = async (to) => {
  const store = await getStore();
  // Who fails has reported it; the navigation goes on without.
  const loaded = Promise.allSettled([
    store.dispatch('cacheServerData', {}),
    featureToggleService.getFeatureTogglesAsPromise(),
  ]);
  if (!opensAtOnce(to.path)) {
    await Promise.allSettled([loaded, localizationHelpers.restoreLastLocale(store, isAdminRoute(to))]);
  }
  return isAdminRoute(to) ? enterBackOffice(store, to) : enterShop(store, to);
};

const isBarred = (store: Store, { meta }: RouteLocationNormalized): boolean =>
  Boolean(meta.closedInProduction) && isProduction(store.getters.envPrefix);

function enterBackOffice(store: Store, to: RouteLocationNormalized): string | true {
  flowSetting.set('admin');
  const isSignedIn = Boolean(store.getters.jwtToken);
  const isPrivate = isPrivateAdminRoute(to);
  if (isBarred(store, to)) return '/admin';
  if (isPrivate && !isSignedIn) {
    store.commit('ADMIN_SET_REDIRECT_URL', to.fullPath);
    return '/admin/login';
  }
  // Whoever comes from the directory went there because the token they have has run out.
  const isReturning = to.name === 'adminADLogin' && 'code' in to.query;
  return !isPrivate && isSignedIn && !isReturning ? '/admin' : true;
}

function enterShop(store: Store, to: RouteLocationNormalized): string | true {
  flowSetting.set('shop');
  if (isBarred(store, to)) return '/admin';
  // An order that staff change has its shop.
  const { globalSelectedShop, orderEditMode } = store.getters;
  const mustChoose = appconfig.tenantConfig.forceShopSelection && globalSelectedShop === null && !orderEditMode;
  // Who comes back from paying has chosen, perhaps in another browser.
  if (!mustChoose || to.name === 'shopSelection' || to.name === 'payment') return true;
  store.commit('SET_REDIRECT_URL', to.fullPath);
  return '/shop-selection';
}
