/** The order that the customer follows after the checkout, and the dialogs around it: in every tenant module. */
import { markRaw } from 'vue';
import type { PendingOrder, PendingOrderState } from '../contracts/tenants';
import type { StoreModule } from '../core';

export const noDialogs = () => ({ showPendingReceipt: false, termsAgreementShown: false, infoPageShown: false });

export const pendingOrderGetters = {
  pendingOrder: ({ persistedData }) => persistedData.pendingOrder,
  hasPendingOrder: ({ persistedData }) => persistedData.pendingOrder !== null,
  showPendingReceipt: (state) => state.showPendingReceipt,
  termsAgreementShown: (state) => state.termsAgreementShown,
  infoPageShown: (state) => state.infoPageShown,
} satisfies StoreModule<PendingOrderState>['getters'];

export const pendingOrderMutations = {
  SET_PENDING_ORDER: ({ persistedData }: PendingOrderState, order: PendingOrder | null) =>
    void (persistedData.pendingOrder = order && markRaw(order)),
  TOGGLE_SHOW_PENDING_RECEIPT: (state) => void (state.showPendingReceipt = !state.showPendingReceipt),
  TOGGLE_SHOW_TERMS_AND_CONDITIONS: (state) => void (state.termsAgreementShown = !state.termsAgreementShown),
  TOGGLE_SHOW_INFO_PAGE: (state) => void (state.infoPageShown = !state.infoPageShown),
  /** Changes nothing; after it the page saves nothing more. */
  RESET_STORE_FOR_NEW_CUSTOMER: () => undefined,
} satisfies StoreModule<PendingOrderState>['mutations'];
