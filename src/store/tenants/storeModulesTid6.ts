/*
 * Puts together the store of tenant 6, which counts how the app is used and remembers notification
 * choices and the login token. The shared pending-order part is spread into the same module.
 * Nearly all of its state is persisted, so the counters go on across page loads instead of
 * starting at zero. There is no start-up action: the restored state is used as it is.
 */
import { useGeneration1 } from '@/domain/pricing/generation1';
import type { MainTid6State } from '../contracts/tenants';
import { defineModule } from '../core';
import { noDialogs, pendingOrderGetters, pendingOrderMutations } from './pendingOrder';
import type { TenantStoreSet } from './tenantStoreSet';

const mainTid6 = defineModule<MainTid6State>({
  // Only the dialogs' flags are left out of what is saved.
  state: () => ({
    ...noDialogs(),
    persistedData: {
      pendingOrder: null,
      appOpenedCounter: 0,
      notificationsDialogShownCount: 0,
      nativePermissionsDialogShown: false,
      purchaseCounter: 0,
      firebaseNotificationSubscriptions: {},
      userIdpToken: null,
    },
  }),
  getters: {
    ...pendingOrderGetters,
    appOpenedCounter: ({ persistedData }) => persistedData.appOpenedCounter,
    notificationsDialogShownCount: ({ persistedData }) => persistedData.notificationsDialogShownCount,
    nativePermissionsDialogShown: ({ persistedData }) => persistedData.nativePermissionsDialogShown,
    purchaseCounter: ({ persistedData }) => persistedData.purchaseCounter,
    firebaseNotificationSubscriptions: ({ persistedData }) => persistedData.firebaseNotificationSubscriptions,
    userIdpToken: ({ persistedData }) => persistedData.userIdpToken,
    // Compares with null alone, so logging out has to set null; undefined or an empty text would
    // still count as logged in.
    userLoggedIn: ({ persistedData }) => persistedData.userIdpToken !== null,
  },
  mutations: {
    ...pendingOrderMutations,
    // `void` drops the old number that `++` returns, as a mutation has no result.
    INCREMENT_APP_OPENED_COUNTER: ({ persistedData }) => void persistedData.appOpenedCounter++,
    INCREMENT_PURCHASE_COUNTER: ({ persistedData }) => void persistedData.purchaseCounter++,
    INCREMENT_NOTIFICATIONS_DIALOG_COUNTER: ({ persistedData }) => void persistedData.notificationsDialogShownCount++,
    // Goes one way: no mutation here sets it back to false.
    SET_NATIVE_PERMISSIONS_DIALOG_SHOWN: ({ persistedData }) =>
      void (persistedData.nativePermissionsDialogShown = true),
    // Topics are keys, so adding one twice changes nothing.
    ADD_FIREBASE_SUBSCRIPTION: ({ persistedData }, topic) =>
      void (persistedData.firebaseNotificationSubscriptions[topic] = true),
    // The topic stays with false instead of being deleted, which tells one that was given up from
    // one never chosen, which is undefined.
    REMOVE_FIREBASE_SUBSCRIPTION: ({ persistedData }, topic) =>
      void (persistedData.firebaseNotificationSubscriptions[topic] = false),
    // The module `applicationUser` handles these two as well.
    SET_USER_IDP_TOKEN: ({ persistedData }, token) => void (persistedData.userIdpToken = token),
    // Makes `userLoggedIn` false again.
    REMOVE_USER_IDP_TOKEN: ({ persistedData }) => void (persistedData.userIdpToken = null),
  },
});

/**
 * The second path lies within the first: the subscriptions, whose keys come and go with the
 * topics, are also named by themselves.
 */
export const storeSet: TenantStoreSet = {
  persistedDataPaths: ['mainTid6.persistedData', 'mainTid6.persistedData.firebaseNotificationSubscriptions'],
  storeModules: { mainTid6 },
  prepareDomain: useGeneration1,
};
