import { createApp, watchEffect } from 'vue';
import type { App, ComponentPublicInstance } from 'vue';
import type { Router } from 'vue-router';
import { appconfig } from '@/config/appconfig';
import { RuntimeContext, RuntimeFlags } from '@/domain/runtime';
import { expiredIn } from '@/domain/selections/expiry';
import { phone } from '@/platform/phone';
import { i18n } from '@/services/i18n';
import { getStore } from '@/store';
import type { Store } from '@/store/core';
import '@/styles/base.css';
import '@/styles/shop.css';
import AppRoot from './App.vue';
import { asError, reportFailure } from './failures';
import { followFailedNavigations, isLost, replaceLostPart } from './lostPages';
import { loadTemplateRoot } from './templateRoot';

export function start(): void {
  setRuntimeFlags();
  if (appconfig.tenantId === 100) document.querySelector('meta[name="apple-mobile-web-app-capable"]')?.remove();
  if (!phone.present) return void mountApplication();
  phone.onDeviceReady(() => void mountApplication());
  phone.onDeviceReady(async () => (await import('./phone/socialTags')).loadSocialTags());
}

/** The order domain asks for these while the store is built. */
function setRuntimeFlags(): void {
  const { envName, tenantId, transientReleaseToggles } = appconfig;
  RuntimeContext.isFrontend = true;
  RuntimeFlags.enviromentName = envName;
  RuntimeFlags.tenantId = tenantId;
  RuntimeFlags.productCatalogOptimizationToggle = transientReleaseToggles.productCatalogOptimization();
  RuntimeFlags.reducingNumbersOfProductCatalogCalls = transientReleaseToggles.reducingNumbersOfProductCatalogCalls();
}

/** Whatever fails here leaves the page empty; the reporter then offers to reload. */
export async function mountApplication(): Promise<void> {
  const isBackOffice = window.location.pathname.startsWith('/admin');
  const loadRouter = async () => {
    const built = await (await import('@/router')).buildRouter();
    loadFirstScreen(built);
    return built;
  };
  const [store, router] = await Promise.all([getStore(), loadRouter(), isBackOffice || loadTemplateRoot()]);
  await removeExpiredSelections(store);
  if (!isBackOffice && !canShowBasket(store)) await removeLostProducts(store);

  const app = createApp(AppRoot);
  handleViewErrors(app, store);
  followFailedNavigations(app, router, store);
  app.use(store).use(router).use(i18n);
  watchEffect(() => void (document.documentElement.lang = i18n.locale.value));
  if (window.FORCE_WHITE_SCREEN) throw new Error('Force white screen error initiated');
  app.mount('#app');
  if (phone.present) void import('./phone/deepLinks').then(({ deepLinks }) => deepLinks.subscribeToGoodipack());
  const monitoring = appconfig.apmRumConfig[`tid${appconfig.tenantId}`];
  if (monitoring?.enabled && monitoring.hostname) {
    void import('./monitoring/agent').then(({ startMonitoring }) => startMonitoring(router, monitoring));
  }
}

/** It comes while the store is built. The first navigation asks for it again, and reports what fails. */
function loadFirstScreen({ options, resolve }: Router): void {
  const screen = resolve(options.history.location).matched.at(-1)?.components?.['default'];
  if (typeof screen === 'function') void (screen as () => Promise<unknown>)().catch(() => undefined);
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

/** The basket holds products that the catalog no longer has: no screen could show it. */
const basketErrors = ['ConfigurationGroupNotFoundError', 'ProductIsUndefinedError'];

export function handleViewErrors(app: App, store: Store): void {
  app.config.errorHandler = (reason, component, description) => {
    const error = asError(reason);
    noteOrigin(error, component, description);
    // The back office draws orders, not the basket: what fails there says nothing of the basket.
    if (basketErrors.includes(error.errorCode ?? '') && !location.pathname.startsWith('/admin')) {
      return void removeLostProducts(store).then((wasFound) => {
        if (!wasFound) void reportFailure(error);
      });
    }
    if (isLost(error)) void replaceLostPart(store);
    return void reportFailure(error);
  };
}

/** Without its code, which is loaded for this, there is nothing to be done. */
const removeLostProducts = (store: Store): Promise<boolean> =>
  store.dispatch('REMOVE_LOST_PRODUCTS').catch(() => false);

function canShowBasket({ getters }: Store): boolean {
  try {
    return Boolean(getters.orderLines);
  } catch {
    return false;
  }
}

function noteOrigin(error: object, component: ComponentPublicInstance | null, description: string): void {
  try {
    const { name, __name } = component?.$options ?? {};
    Object.assign(error, { componentName: name ?? __name, description });
  } catch (failure) {
    console.log('Could not add the origin to the error', failure);
  }
}
