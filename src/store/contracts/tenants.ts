import type { Shop } from '@/domain/records/shop';

/** What the last checkout step keeps for the screen that follows the order. */
export interface PendingOrder {
  orderNumber: string | number | false | undefined;
  pickupDate?: string | null;
  pickupTime?: string | null;
  shopName?: string;
  /** One text. */
  shopAddress?: string;
  shopCoordinates?: Shop['shopCoordinates'];
  shopPhone?: string;
  shopCountryCode?: string;
  shopTimeZone?: string;
  /** ISO 8601: from then on the kitchen has the order. */
  paidAt?: string;
  /** Of the tenant's generation. */
  receiptLines: unknown[];
  discount?: string | null;
  /** Kroner. */
  price?: number;
  /** The food is wanted as soon as possible: the time is no promise. */
  isAsap?: boolean;
  /** A number of `DeliveryMethod`. */
  deliveryChoice?: unknown;
  [field: string]: unknown;
}

/** A date-time, kept as its ISO text. */
type DateTime = string | Date | { toJSON: () => string | null };

export interface PendingOrderState {
  persistedData: { pendingOrder: PendingOrder | null };
  /** The receipt of the pending order is unfolded. */
  showPendingReceipt: boolean;
  termsAgreementShown: boolean;
  infoPageShown: boolean;
}
export interface KioskState {
  persistedData: {
    lastOrderCreatedTime?: string | null;
    /** -1 = none. */
    kiosk: { selectedMenuPosition: number };
  };
  termsAgreementPolitikShown: boolean;
  /** At the point of sale, once known. */
  foreignOrderNumber: string | null;
}

export type MainTid1State = PendingOrderState & KioskState & { persistedData: { timeOfCaching?: string } };
export type MainTid6State = PendingOrderState & {
  persistedData: {
    appOpenedCounter: number;
    notificationsDialogShownCount: number;
    nativePermissionsDialogShown: boolean;
    purchaseCounter: number;
    /** Push topic to whether the customer gets it. */
    firebaseNotificationSubscriptions: Record<string, boolean>;
    userIdpToken: string | null;
  };
};
export type MainTid100State = PendingOrderState &
  KioskState & {
    persistedData: {
      kiosk: { highlightedUpsellProducts: boolean };
      /** A key of `ORDER_STEPS`, or -1. */
      orderStep: number;
      /** A key of `LOGIN_STEPS`, or -1. */
      loginStep: number;
      indicateAddToBasket: boolean;
      quantityBeforeChange?: number;
      showNotificationsPreScreen: boolean;
      termsConditionsInitiator: string | null;
    };
    feedbackInitiator: string | null;
  };

// Each tenant has some of these only; a name that the tenant's store lacks reads as absent, and committing it does
// nothing. So screens that several tenants share can use them all.
declare module '../core' {
  interface StoreState {
    mainTid1?: MainTid1State;
    mainTid6?: MainTid6State;
    mainTid100?: MainTid100State;
  }
  interface StoreGetters {
    pendingOrder?: PendingOrder | null;
    hasPendingOrder?: boolean;
    showPendingReceipt?: boolean;
    termsAgreementShown?: boolean;
    termsAgreementPolitikShown?: boolean;
    infoPageShown?: boolean;
    foreignOrderNumber?: string | null;
    lastOrderCreatedTime?: string | null;
    selectedMenuPosition?: number;
    highlightedUpsellProducts?: boolean;
    timeOfCaching?: string;
    orderStep?: number;
    loginStep?: number;
    indicateAddToBasket?: boolean;
    quantityBeforeChange?: number;
    showNotificationsPreScreen?: boolean;
    termsConditionsInitiator?: string | null;
    feedbackInitiator?: string | null;
    appOpenedCounter?: number;
    notificationsDialogShownCount?: number;
    nativePermissionsDialogShown?: boolean;
    purchaseCounter?: number;
    firebaseNotificationSubscriptions?: Record<string, boolean>;
    userIdpToken?: string | null;
    userLoggedIn?: boolean;
  }
  interface StoreMutations {
    SET_PENDING_ORDER: PendingOrder | null;
    TOGGLE_SHOW_PENDING_RECEIPT: void;
    TOGGLE_SHOW_TERMS_AND_CONDITIONS: void;
    TOGGLE_SHOW_TERMS_AND_CONDITIONS_POLITIK: void;
    TOGGLE_SHOW_INFO_PAGE: void;
    SET_FOREIGN_ORDER_NUMBER: string | null;
    SET_SELECTED_MENU_POSITION: number;
    SET_LAST_ORDER_CREATED_TIME: DateTime;
    RESET_LAST_ORDER_CREATED_TIME: void;
    RESET_STORE_FOR_NEW_CUSTOMER: void;
    /** For callers outside. */
    SET_TIME_OF_CACHING: DateTime;
    /** For callers outside. */
    HIGHLIGHT_UPSELL_PRODUCTS: boolean;
    INDICATE_ADD_TO_BASKET: boolean;
    QUANTITY_BEFORE_CHANGE: number;
    SET_ORDER_STEP: number;
    SET_LOGIN_STEP: number;
    SHOW_NOTIFICATIONS_PRE_SCREEN: boolean;
    SET_FEEDBACK_INITIATOR: string | null;
    SET_TERMS_CONDITIONS_INITIATOR: string | null;
    INCREMENT_APP_OPENED_COUNTER: void;
    INCREMENT_PURCHASE_COUNTER: void;
    INCREMENT_NOTIFICATIONS_DIALOG_COUNTER: void;
    SET_NATIVE_PERMISSIONS_DIALOG_SHOWN: void;
    ADD_FIREBASE_SUBSCRIPTION: string;
    REMOVE_FIREBASE_SUBSCRIPTION: string;
  }
  interface StoreActions {
    /** Starts the page afresh for the kiosk's next customer. */
    RESET_STORE_FOR_NEW_CUSTOMER: () => void;
    TERMINAL_PAYMENT_FAILED: (message?: string) => void;
    INDICATE_ADD_TO_BASKET: (shown: boolean) => void;
  }
}
