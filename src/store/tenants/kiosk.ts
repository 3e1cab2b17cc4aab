/** What the tenants with kiosks, 1 and 100, have in common. */
import { deepClone } from '@/domain/values/values';
import { goTo } from '@/platform/navigation';
import type { KioskState } from '../contracts/tenants';
import type { ActionContext, StoreModule } from '../core';

export const kioskGetters = {
  termsAgreementPolitikShown: (state) => state.termsAgreementPolitikShown,
  foreignOrderNumber: (state) => state.foreignOrderNumber,
  lastOrderCreatedTime: ({ persistedData }) => persistedData.lastOrderCreatedTime,
  selectedMenuPosition: ({ persistedData }) => persistedData.kiosk.selectedMenuPosition,
} satisfies StoreModule<KioskState>['getters'];

export const kioskMutations = {
  TOGGLE_SHOW_TERMS_AND_CONDITIONS_POLITIK: (state) =>
    void (state.termsAgreementPolitikShown = !state.termsAgreementPolitikShown),
  SET_FOREIGN_ORDER_NUMBER: (state, number) => void (state.foreignOrderNumber = number),
  SET_SELECTED_MENU_POSITION: ({ persistedData }, position) =>
    void (persistedData.kiosk.selectedMenuPosition = position),
  SET_LAST_ORDER_CREATED_TIME: ({ persistedData }, time) =>
    void (persistedData.lastOrderCreatedTime = deepClone(time) as string),
  RESET_LAST_ORDER_CREATED_TIME: ({ persistedData }) => void (persistedData.lastOrderCreatedTime = null),
} satisfies StoreModule<KioskState>['mutations'];

/** The hosting page keeps a kiosk's start address there, with its shop. */
const startAddressKey = 'INITIAL_URL';

/** A stored address may have been changed by others: nothing but this site is loaded with it. */
function ownPage(address: string | null): string {
  const { origin, href } = window.location;
  return address && URL.canParse(address, href) && new URL(address, href).origin === origin ? address : '/';
}

export const kioskActions = (failedPaymentText: (message?: string) => string) => ({
  RESET_STORE_FOR_NEW_CUSTOMER({ commit }: ActionContext): void {
    const startAddress = localStorage.getItem(startAddressKey);
    // Answers still under way must not save the last customer's basket again.
    commit('RESET_STORE_FOR_NEW_CUSTOMER');
    localStorage.clear();
    sessionStorage.clear();
    // The page may be told twice before it leaves. Without the address, it would come back as a shop for browsers.
    if (startAddress) localStorage.setItem(startAddressKey, startAddress);
    location.assign(ownPage(startAddress));
  },
  async TERMINAL_PAYMENT_FAILED({ commit, dispatch }: ActionContext, message?: string): Promise<void> {
    commit('CART_DECREASE_STEP', { destinationStep: 'stepCheckoutInit' });
    await goTo('defaultProductCatalog', { categoryId: 100 });
    await dispatch('ADD_GLOBAL_ERROR', { friendlyMessage: failedPaymentText(message) });
  },
});
