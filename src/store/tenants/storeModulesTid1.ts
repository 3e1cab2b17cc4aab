/*
 * Puts together what tenant 1 adds to the store: the shared parts for pending orders and kiosks,
 * and a time of caching of its own. Once the saved state is restored, the start-up sets the
 * basket's clearing going and asks for the pickup rules.
 */
import { deepClone } from '@/domain/values/values';
import { useGeneration5 } from '@/domain/pricing/generation5';
import type { MainTid1State } from '../contracts/tenants';
import { defineModule } from '../core';
import { startBasketAutoClear } from './basketAutoClear';
import { kioskActions, kioskGetters, kioskMutations } from './kiosk';
import { noDialogs, pendingOrderGetters, pendingOrderMutations } from './pendingOrder';
import type { TenantStoreSet } from './tenantStoreSet';

const mainTid1 = defineModule<MainTid1State>({
  // What lies outside `persistedData` begins anew with each page load, such as open dialogs.
  state: () => ({
    ...noDialogs(),
    termsAgreementPolitikShown: false,
    foreignOrderNumber: null,
    persistedData: { pendingOrder: null, kiosk: { selectedMenuPosition: -1 } },
  }),
  getters: {
    ...pendingOrderGetters,
    ...kioskGetters,
    // Undefined until it is first set, as the initial state has no such field.
    timeOfCaching: ({ persistedData }) => persistedData.timeOfCaching,
  },
  mutations: {
    ...pendingOrderMutations,
    ...kioskMutations,
    SET_TIME_OF_CACHING: ({ persistedData }, time) => void (persistedData.timeOfCaching = deepClone(time) as string),
  },
  actions: kioskActions(() => 'Payment failed, please try again'),
});

export const storeSet: TenantStoreSet = {
  persistedDataPaths: ['mainTid1.persistedData'],
  storeModules: { mainTid1 },
  prepareDomain: useGeneration5,
  // The start does not wait for the pickup rules.
  tenantStartupActions(store) {
    startBasketAutoClear(store);
    void store.dispatch('FETCH_AND_CACHE_PICKUP_RULES');
  },
};
