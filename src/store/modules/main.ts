/*
 * Builds the store module for what the pages share: server data, toggles, price rules, the catalog
 * and the error on display. The raw catalog goes through getters: stoppedToday names the products
 * that are off, markMissing marks them, and enrich turns the result into the productCatalog from
 * which orderMgrObject is made. Both steps remember their last result, so equal input gives back
 * the same catalog object. Getters cannot see the clock; cacheServerData therefore calls
 * renewCurrentDay, whose commits of day and minute set them going again.
 */
import { markRaw } from 'vue';
import { appconfig } from '@/config/appconfig';
import { ProductMgr } from '@/domain/catalog/productMgr';
import { isExcludedFrom } from '@/domain/catalog/soldOut';
import { Generations } from '@/domain/orderLines/generations';
import { createOrderMgrObject } from '@/domain/order/orderMgrObject';
import type { ProductCatalogData, ProductRecord } from '@/domain/records/catalog';
import { RuntimeFlags } from '@/domain/runtime';
import { Formats, TimeBox } from '@/domain/time/timeBox';
import { featureToggleService } from '@/services/featureToggleService';
import { serverDataService } from '@/services/serverDataService';
import { getUserTimeZone } from '@/domain/time/zones';
import { flowSetting } from '@/services/utils/flowSetting';
import type { MainState, StartupData } from '../contracts/main';
import { defineModule } from '../core';
import type { StoreGetters } from '../core';
import { stoppedToday, usedUpToday } from '../stoppedToday';
import { catalogActions } from './main/catalogActions';
import { reportError, showError } from './main/errorDisplay';

/**
 * The shop's own zone wins, then the tenant's; with || an empty string counts as none.
 */
const catalogZone = ({ globalSelectedShop, serverData }: StoreGetters): string =>
  globalSelectedShop?.shopTimeZone || serverData.defaultTimeZone || '';
const nowIn = (zone: string, format: string): string => TimeBox.now().convertTimezones(zone).format(format).exec();
/**
 * The date depends on the zone: at 23:30 UTC on 1 March it is already 2 March in UTC+1.
 */
const todayIn = (zone: string): string => nowIn(zone, Formats.YYYY_MM_DD);

/** What the application shares about the tenant and the page. Made once per store, from the four start-up loads. */
export function createMain({ productCatalogData, priceRules, serverData, featureToggles }: StartupData) {
  // The result of forShop is an argument of enrich, compared by identity. Without a memory of its
  // own, forShop would hand over a new object at each run, and enrich would never be spared.
  const enrich = unlessEqual(ProductMgr.createEnrichedProductCatalog);
  const forShop = unlessEqual(markMissing);

  return defineModule<MainState>({
    state: () => ({
      recomputeProductCatalog: false,
      // What the server sends is replaced whole, never changed inside: raw, it costs no commit a walk.
      serverData: markRaw(serverData),
      featureToggles: markRaw(featureToggles),
      globalError: null,
      globalErrorMessage: null,
      customGlobalErrorMessage: null,
      redirectToLogin: false,
      productCatalogData: markRaw(productCatalogData),
      isCatalogBehind: false,
      isFooterVisible: true,
      priceRules: markRaw(priceRules),
      imageCDNRoot: serverData.imageCDNRoot,
      selectionExpiredMessage: false,
      kioskRemoteRestartFlag: null,
      version: null,
      currentDay: todayIn(serverData.defaultTimeZone),
      currentTime: '',
    }),

    getters: {
      serverData: (state) => state.serverData,
      tenantSettings: (state) => state.serverData.tenantSettings,
      rawFeatureToggles: (state) => state.featureToggles,
      featureToggles: (state) =>
        Object.fromEntries(Object.entries(state.featureToggles).map(([name, toggle]) => [name, valueOf(toggle)])),
      azureADLoginConfig: (state) => state.serverData.azureADLoginConfig,
      globalError: (state) => state.globalError,
      globalErrorMessage: (state) => state.globalErrorMessage,
      customGlobalErrorMessage: (state) => state.customGlobalErrorMessage,
      selectionExpiredMessage: (state) => state.selectionExpiredMessage,
      redirectToLogin: (state) => state.redirectToLogin,
      isFooterVisible: (state) => state.isFooterVisible,
      priceRules: (state) => state.priceRules,
      imageCDNRoot: (state) => state.imageCDNRoot,
      latestKioskRemoteRestartFlag: (state) => state.kioskRemoteRestartFlag,
      latestVersion: (state) => state.version,
      // 'test-eu-1' gives 'test'; a name without a dash, or none at all, gives 'x'.
      envPrefix: ({ serverData: { loadedEnvironment } }) =>
        loadedEnvironment?.includes('-') ? loadedEnvironment.split('-', 1)[0]! : 'x',
      channelAlias: () => appconfig.channelAlias(),

      // Gives one string of ids joined by commas, such as 'a,b', and not an array: forShop
      // compares its arguments with !==, where equal strings pass as the same and a new array
      // would not.
      stoppedToday(state, getters) {
        void state.currentTime; // a dish may have its hours, and its limit
        // Staff may have agreed on something else.
        return flowSetting.isFlow('admin') || getters.catalogTerms
          ? ''
          : [stoppedToday(getters, state.productCatalogData.products), ...usedUpToday(getters)].join();
      },
      productCatalog(state, getters) {
        // Where catalogTerms is set, it can bring its own shop, price rules and day; what it lacks
        // comes from the selected shop, the store and the clock.
        const terms = getters.catalogTerms;
        const shopId = terms?.shopId ?? getters.globalSelectedShop?.id;
        const zone = catalogZone(getters);
        void state.currentDay; // a new day, other prices
        const shopIsMissing = !shopId && flowSetting.isFlow('shop');
        // All three must hold for there to be no catalog: the flag, a shop flow without a shop,
        // and no request to recompute. Readers must cope with undefined, as orderMgrObject does.
        if (RuntimeFlags.reducingNumbersOfProductCatalogCalls && shopIsMissing && !state.recomputeProductCatalog) {
          return undefined;
        }
        return enrich(
          forShop(state.productCatalogData, shopId, getters.stoppedToday),
          terms?.priceRules ?? state.priceRules,
          shopId ?? null,
          zone,
          getUserTimeZone(),
          terms?.day ?? todayIn(zone),
          appconfig.tenantConfig,
        );
      },
      orderMgrObject(_state, { productCatalog }) {
        if (!productCatalog) return undefined;
        // The first product speaks for the whole catalog; an empty one has no tenant and falls to
        // Generation1.
        const tenantId = productCatalog.products[0]?.tenantId;
        return createOrderMgrObject(productCatalog, {
          generation: tenantId === undefined ? Generations.Generation1 : Generations.getGenerationByTenant(tenantId),
        });
      },
    },

    mutations: {
      SET_SERVER_DATA(state, serverData) {
        state.serverData = markRaw(serverData);
      },
      SET_APP_CONFIG(state, toggles) {
        state.featureToggles = markRaw(toggles);
      },
      REFRESH_PRODUCT_CATALOG(state, catalog) {
        state.productCatalogData = markRaw(catalog);
        // Any successful read settles the mark that MISS_PRODUCT_CATALOG sets when the read after
        // a write fails.
        state.isCatalogBehind = false;
      },
      SET_PRICE_RULES(state, rules) {
        state.priceRules = markRaw(rules);
      },
      MISS_PRODUCT_CATALOG: (state) => void (state.isCatalogBehind = true),
      RECOMPUTE_PRODUCT_CATALOG_CACHE(state, recompute) {
        state.recomputeProductCatalog = recompute;
      },
      SET_CURRENT_DAY(state, day) {
        state.currentDay = day;
      },
      SET_CURRENT_TIME(state, time) {
        state.currentTime = time;
      },
      ADD_GLOBAL_ERROR: showError,
      CLEAR_GLOBAL_ERRORS(state) {
        state.globalError = state.globalErrorMessage = state.customGlobalErrorMessage = null;
      },
      CLEAR_REDIRECT_TO_LOGIN(state) {
        state.redirectToLogin = false;
      },
      ADD_SELECTION_EXPIRED_MESSAGE(state) {
        state.selectionExpiredMessage = true;
      },
      CLEAR_SELECTION_EXPIRED_MESSAGE(state) {
        state.selectionExpiredMessage = false;
      },
      CHANGE_FOOTER_VISIBILITY(state, visible) {
        state.isFooterVisible = visible;
      },
      STORE_LATEST_KIOSK_REMOTE_RESTART_FLAG(state, flag) {
        state.kioskRemoteRestartFlag = flag;
      },
      STORE_LATEST_DEPLOYED_VERSION(state, { DEPLOY_TIME, GIT_COMMIT_SHOP }) {
        state.version = { deployTime: DEPLOY_TIME, commitHash: GIT_COMMIT_SHOP };
      },
    },

    actions: {
      async cacheServerData({ commit, dispatch, getters }, { forceRefresh = false } = {}) {
        // Comes before the early return, so a call without forceRefresh still moves the store into
        // a new day.
        void dispatch('renewCurrentDay');
        // After a failure serverData is {}, which is truthy, so only a forced call tries again.
        if (getters.serverData && !forceRefresh) return;
        try {
          // Both or none: if one request fails, the settings are emptied and the toggles keep
          // their former values.
          const [serverData, toggles] = await Promise.all([
            serverDataService.getServerData(),
            featureToggleService.getFeatureTogglesAsPromise(forceRefresh),
          ]);
          commit('SET_SERVER_DATA', serverData);
          commit('SET_APP_CONFIG', toggles);
        } catch {
          commit('SET_SERVER_DATA', {});
        }
      },
      // The zone is that of the selected shop, so a shop elsewhere can change the day too. Equal
      // values are not committed, which spares the getters a run within the same minute.
      renewCurrentDay({ commit, getters, state }) {
        const zone = catalogZone(getters);
        const [today, time] = [todayIn(zone), nowIn(zone, Formats.HH_mm)];
        if (today !== state.currentDay) commit('SET_CURRENT_DAY', today);
        if (time !== state.currentTime) commit('SET_CURRENT_TIME', time);
      },
      async updateServerData({ dispatch }, setting) {
        // A refused write throws to the caller before anything is read again. A failed read after
        // it is swallowed by cacheServerData, so the answer still gets through.
        const answer = await serverDataService.setServerData(setting);
        await dispatch('cacheServerData', { forceRefresh: true });
        return answer;
      },
      ...catalogActions(),

      ADD_GLOBAL_ERROR(context, error) {
        // Not awaited: the action ends at once, and reportError commits the mutation of the same
        // name when the logging is over.
        void reportError(context, error);
      },
      CLEAR_GLOBAL_ERRORS: ({ commit }) => commit('CLEAR_GLOBAL_ERRORS'),
      CLEAR_REDIRECT_TO_LOGIN: ({ commit }) => commit('CLEAR_REDIRECT_TO_LOGIN'),
      ADD_SELECTION_EXPIRED_MESSAGE: ({ commit }) => commit('ADD_SELECTION_EXPIRED_MESSAGE'),
      CLEAR_SELECTION_EXPIRED_MESSAGE: ({ commit }) => commit('CLEAR_SELECTION_EXPIRED_MESSAGE'),
      CHANGE_FOOTER_VISIBILITY: ({ commit }, visible) => commit('CHANGE_FOOTER_VISIBILITY', visible),
      STORE_LATEST_KIOSK_REMOTE_RESTART_FLAG: ({ commit }, flag) =>
        commit('STORE_LATEST_KIOSK_REMOTE_RESTART_FLAG', flag),
      STORE_LATEST_DEPLOYED_VERSION: ({ commit }, version) => commit('STORE_LATEST_DEPLOYED_VERSION', version),
    },
  });
}

function markMissing(
  { products, ...others }: ProductCatalogData,
  shopId: string | undefined,
  stoppedToday: string,
): ProductCatalogData {
  const stopped = new Set(stoppedToday.split(','));
  const mark = (one: ProductRecord): ProductRecord => {
    const [isExcluded, isStopped] = [isExcludedFrom(shopId, one), stopped.has(one.id)];
    // Products without a mark keep their object; marked ones are copied, since the list in the
    // state must stay as the server sent it for the next shop.
    return isExcluded || isStopped ? { ...one, isExcluded, isStopped } : one;
  };
  return { ...others, products: products.map(mark) };
}

/** A toggle stands bare, or as a record with its value and a description. */
const valueOf = (toggle: unknown): unknown =>
  typeof toggle === 'object' && toggle !== null ? (toggle as { value?: unknown }).value : toggle;

/** Runs anew only for other arguments: an equal shop or server record that is stored again costs nothing. */
function unlessEqual<Args extends unknown[], Result>(run: (...args: Args) => Result): (...args: Args) => Result {
  // One result is kept, not one for each set of arguments: with shops 1, 1, 2, 1 it runs for the
  // first, third and fourth. If run throws, the former result remains.
  let last: { args: Args; result: Result } | undefined;
  return (...args) => {
    if (!last || args.some((arg, index) => arg !== last!.args[index])) last = { args, result: run(...args) };
    return last.result;
  };
}
