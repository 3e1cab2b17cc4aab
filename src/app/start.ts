/*
 * Brings the application up: flags first, then store, router and template side by side, then the
 * basket's repair, and last the mounted app. A browser mounts at once, a phone when the device is
 * ready. Deep links and monitoring load after mounting and hold nothing up. A failure before that
 * rejects mountApplication.
 */
import { createApp, watchEffect } from 'vue';
import type { Router } from 'vue-router';
import { appconfig } from '@/config/appconfig';
import { RuntimeContext, RuntimeFlags } from '@/domain/runtime';
import { phone } from '@/platform/phone';
import { i18n } from '@/services/i18n';
import { getStore } from '@/store';
import '@/styles/base.css';
import '@/styles/shop.css';
import AppRoot from './App.vue';
import { repairBasket } from './basketRepair';
import { followFailedNavigations } from './lostPages';
import { loadTemplateRoot } from './templateRoot';
import { handleViewErrors } from './viewErrors';

export function start(): void {
  setRuntimeFlags();
  // With this tag, iOS can show a page started from the home screen without the browser's bars.
  if (appconfig.tenantId === 100) document.querySelector('meta[name="apple-mobile-web-app-capable"]')?.remove();
  if (!phone.present) return void mountApplication();
  phone.onDeviceReady(() => void mountApplication());
  // A handler of its own, so the tags neither wait for the app nor stop it when they fail.
  phone.onDeviceReady(async () => (await import('./phone/socialTags')).loadSocialTags());
}

/** The order domain asks for these while the store is built. */
function setRuntimeFlags(): void {
  const { envName, tenantId, transientReleaseToggles } = appconfig;
  RuntimeContext.isFrontend = true;
  RuntimeFlags.enviromentName = envName;
  RuntimeFlags.tenantId = tenantId;
  // The toggles are called here, so the flags keep the answers of this moment.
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
  // The back office has no template to wait for. The template's result isn't taken here, but its
  // failure still stops the start.
  const [store, router] = await Promise.all([getStore(), loadRouter(), isBackOffice || loadTemplateRoot()]);
  // Before the app exists, so that no screen draws the unrepaired basket.
  await repairBasket(store);

  const app = createApp(AppRoot);
  // Both handlers come before the router is installed, because installing it begins the first
  // navigation, which may already fail.
  handleViewErrors(app, store);
  followFailedNavigations(app, router);
  app.use(store).use(router).use(i18n);
  // Runs at once and again when the language changes.
  watchEffect(() => void (document.documentElement.lang = i18n.locale.value));
  if (window.FORCE_WHITE_SCREEN) throw new Error('Force white screen error initiated');
  app.mount('#app');
  if (phone.present) void import('./phone/deepLinks').then(({ deepLinks }) => deepLinks.subscribeToGoodipack());
  // Tenant 3 looks up "tid3"; a tenant without an entry goes unmonitored.
  const monitoring = appconfig.apmRumConfig[`tid${appconfig.tenantId}`];
  if (monitoring?.enabled && monitoring.hostname) {
    void import('./monitoring/agent').then(({ startMonitoring }) => startMonitoring(router, monitoring));
  }
}

/** It comes while the store is built. The first navigation asks for it again, and reports what fails. */
function loadFirstScreen({ options, resolve }: Router): void {
  const screen = resolve(options.history.location).matched.at(-1)?.components?.['default'];
  // A function is a screen still to be imported; a component that is already there is an object
  // and needs no loading.
  if (typeof screen === 'function') void (screen as () => Promise<unknown>)().catch(() => undefined);
}
