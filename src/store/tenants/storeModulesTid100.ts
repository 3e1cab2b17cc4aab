/*
 * Puts together the store of tenant 100, a kiosk shop with more steps and hints to remember than
 * tenant 1. The shared parts for pending orders and kiosks are spread into one module, and the
 * tenant's own fields come beside them. Components read through getters and write through
 * mutations; the basket hint also has an action, because it must go away by itself. The start-up
 * needs the restored state, as the basket's clearing works on it.
 */
import { useGeneration5 } from '@/domain/pricing/generation5';
import type { MainTid100State } from '../contracts/tenants';
import { defineModule } from '../core';
import { startBasketAutoClear } from './basketAutoClear';
import { kioskActions, kioskGetters, kioskMutations } from './kiosk';
import { noDialogs, pendingOrderGetters, pendingOrderMutations } from './pendingOrder';
import type { TenantStoreSet } from './tenantStoreSet';

/**
 * How long the basket hint stays, in milliseconds.
 */
const indicatorMs = 2000;

/**
 * When a payment fails, the terminal's own message is shown; a missing or empty one gives way to
 * the Danish text.
 */
const mainTid100 = defineModule<MainTid100State>({
  // Just `persistedData` outlives a reload, so the steps and the terms' initiator are kept, while
  // the feedback's initiator and the open dialogs are not. The value -1 stands in the menu
  // position and both steps until they are set.
  state: () => ({
    ...noDialogs(),
    termsAgreementPolitikShown: false,
    foreignOrderNumber: null,
    feedbackInitiator: null,
    persistedData: {
      pendingOrder: null,
      kiosk: { selectedMenuPosition: -1, highlightedUpsellProducts: false },
      orderStep: -1,
      loginStep: -1,
      indicateAddToBasket: false,
      showNotificationsPreScreen: false,
      termsConditionsInitiator: null,
    },
  }),
  getters: {
    ...pendingOrderGetters,
    ...kioskGetters,
    highlightedUpsellProducts: ({ persistedData }) => persistedData.kiosk.highlightedUpsellProducts,
    orderStep: ({ persistedData }) => persistedData.orderStep,
    loginStep: ({ persistedData }) => persistedData.loginStep,
    indicateAddToBasket: ({ persistedData }) => persistedData.indicateAddToBasket,
    // Has no initial value: undefined until the mutation has run.
    quantityBeforeChange: ({ persistedData }) => persistedData.quantityBeforeChange,
    showNotificationsPreScreen: ({ persistedData }) => persistedData.showNotificationsPreScreen,
    termsConditionsInitiator: ({ persistedData }) => persistedData.termsConditionsInitiator,
    feedbackInitiator: (state) => state.feedbackInitiator,
  },
  mutations: {
    ...pendingOrderMutations,
    ...kioskMutations,
    HIGHLIGHT_UPSELL_PRODUCTS: ({ persistedData }, highlighted) =>
      void (persistedData.kiosk.highlightedUpsellProducts = highlighted),
    SET_ORDER_STEP: ({ persistedData }, step) => void (persistedData.orderStep = step),
    SET_LOGIN_STEP: ({ persistedData }, step) => void (persistedData.loginStep = step),
    INDICATE_ADD_TO_BASKET: ({ persistedData }, shown) => void (persistedData.indicateAddToBasket = shown),
    QUANTITY_BEFORE_CHANGE: ({ persistedData }, quantity) => void (persistedData.quantityBeforeChange = quantity),
    SHOW_NOTIFICATIONS_PRE_SCREEN: ({ persistedData }, shown) =>
      void (persistedData.showNotificationsPreScreen = shown),
    SET_TERMS_CONDITIONS_INITIATOR: ({ persistedData }, page) => void (persistedData.termsConditionsInitiator = page),
    SET_FEEDBACK_INITIATOR: (state, page) => void (state.feedbackInitiator = page),
  },
  actions: {
    ...kioskActions((message) => message || 'Betalingen fejlede, prøv gerne igen'),
    // Shares its name with the mutation: dispatch this one to have the hint end by itself. It
    // commits the value at once and its opposite 2000 ms later, so true turns into false.
    INDICATE_ADD_TO_BASKET({ commit }, shown) {
      commit('INDICATE_ADD_TO_BASKET', shown);
      setTimeout(() => commit('INDICATE_ADD_TO_BASKET', !shown), indicatorMs);
    },
  },
});

/**
 * The path names the module and its `persistedData`; it must change together with the key in
 * `storeModules`.
 */
export const storeSet: TenantStoreSet = {
  persistedDataPaths: ['mainTid100.persistedData'],
  storeModules: { mainTid100 },
  prepareDomain: useGeneration5,
  tenantStartupActions(store) {
    startBasketAutoClear(store);
    void store.dispatch('FETCH_AND_CACHE_PICKUP_RULES');
  },
};
