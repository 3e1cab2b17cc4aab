import type { TimeBoxImpl } from '@/domain/time/timeBox';
import type { PersonData, SubscriptionCustomerDetails, UserContactData } from '@/domain/records/person';
import type { DeliveryMethodKey, Shop } from '@/domain/records/shop';
import type { SelectedShop } from '../shopView';

export interface ApplicationUserState {
  persistedData: {
    userIdpToken: string | null;
    userRefreshToken: string | null;
    customerDetails: SubscriptionCustomerDetails | null;
    customerExists: boolean;
    isSubscribeFlow: boolean;
    /** The plan being chosen. */
    subscription: SubscriptionChoice;
    isSubscribeSubFlow: boolean;
    isFeedbackSubFlow: boolean;
    isUserDataSubFlow: boolean;
    feedbackLeft: boolean;
    focusSubscriptionTerms: boolean;
    submitSubscriptionTerms: boolean;
  };
}
export interface SubscriptionChoice {
  id: string | number | null;
  type: string | null;
}

export interface PersonState {
  persistedData: {
    /** Who is signed in. */
    personData?: PersonData;
    /** What was typed on the way to an account or a log-in: nobody's data until the sign-in has succeeded. */
    signUpData?: PersonData;
  };
}

/** A person as the person service or the identity provider answers it: field names differ. */
export type PersonAnswer = PersonData & {
  firstname?: string;
  lastname?: string;
  phoneNumber?: string;
  birthDate?: string;
  year?: number | string;
  month?: number | string;
  day?: number | string;
  emailNewsletter?: boolean;
  acceptSubscriptionTerms?: boolean;
  acceptForbiddenWithdrawal?: boolean;
};

export interface UserDataState {
  /** The customer asked to be remembered. */
  isPersisted: boolean;
  persistedData: UserContactData;
  /** For this page only. */
  tempData: UserContactData;
  /** The customer of the order that staff edit. */
  editModeData: UserContactData | null;
  userEditMode: boolean;
}

export interface ShopState {
  persistedData: { globalSelectedShop: Shop | null };
  shopRedirectUrl: string | null;
}

export interface ProductState {
  /** From 1. */
  persistedData: { configurationStep: number };
}

/** What a renewed sign-in needs of the router. */
export interface SignInRouter {
  push: (to: string) => unknown;
}

declare module '../core' {
  interface StoreState {
    applicationUser: ApplicationUserState;
    person: PersonState;
    userData: UserDataState;
    shop: ShopState;
    product: ProductState;
    timezones: object;
  }
  interface StoreGetters {
    applicationUserIdpToken: string | null;
    /** For callers outside. */
    applicationUserData: SubscriptionCustomerDetails | null;
    customerDetails: SubscriptionCustomerDetails | null;
    applicationUserLoggedIn: boolean;
    customerExists: boolean;
    subscriptionDetails: SubscriptionCustomerDetails['subscriptionDetails'];
    /** For callers outside. */
    isSubscriptionActive: boolean;
    isSubscribeFlow: boolean;
    focusSubscriptionTerms: boolean;
    subscriptionTermsSubmitted: boolean;
    subscription: SubscriptionChoice;
    isSubscribeSubFlow: boolean;
    isFeedbackSubFlow: boolean;
    isUserDataSubFlow: boolean;
    feedbackLeft: boolean;
    personData: PersonData | undefined;
    signUpData: PersonData | undefined;
    getUserData: UserContactData;
    getUserDataIsPersisted: boolean;
    /** The whole record; `shopView` makes the texts that screens show. */
    globalSelectedShop: Shop | null;
    shopRedirectUrl: string | null;
    deliveryMethods: DeliveryMethodKey[];
    shopTimeZone: string | undefined;
    ShopTimeBoxHelper: ReturnType<TimeBoxImpl['helper']>;
    timeZones: readonly string[];
    configurationStep: number;
  }
  interface StoreMutations {
    SET_USER_IDP_TOKEN: string;
    SET_USER_REFRESH_TOKEN: string | null;
    REMOVE_USER_IDP_TOKEN: void;
    GATHER_USER_DATA: SubscriptionCustomerDetails | null;
    CUSTOMER_INITIALIZATION_REQUIRED: boolean;
    SET_SUBSCRIPTION_FLOW: boolean;
    FOCUS_SUBSCRIPTION_TERMS: boolean;
    SUBMIT_SUBSCRIPTION_TERMS: boolean;
    SET_SUBSCRIPTION_DATA: SubscriptionChoice;
    SHOW_SUBSCRIPTION_SUB_FLOW: boolean;
    SHOW_FEEDBACK_SUB_FLOW: boolean;
    SHOW_USER_DATA_SUB_FLOW: boolean;
    FEEDBACK_LEFT: boolean;
    /** Ends the sign-up, if there was one. */
    PERSON_DATA_SET: PersonData;
    SIGN_UP_DATA_SET: PersonData;
    PERSON_DATA_CLEAR: void;
    USER_DATA_SET: UserContactData;
    REMOVE_USER_DATA: void;
    USER_DATA_PERSIST_TOGGLE: boolean;
    ENABLE_USER_EDIT_MODE: UserContactData;
    DISABLE_USER_EDIT_MODE: void;
    SET_GLOBAL_SELECTED_SHOP: Shop;
    UNSET_GLOBAL_SELECTED_SHOP: void;
    SET_REDIRECT_URL: string | null;
    UPDATE_CONFIGURATION_STEP: { configurationStep?: string; configurationSteps?: string[] };
    INCREASE_CONFIGURATION_STEP: void;
    DECREASE_CONFIGURATION_STEP: void;
    RESET_CONFIGURATION_STEP: { resetValue: number };
  }
  interface StoreActions {
    GATHER_USER_DATA: () => void;
    /** Renews the customer's tokens; a refused renewal starts a new sign-in. */
    SET_USER_REFRESH_TOKEN: (payload: { router?: SignInRouter }) => void;
    PERSON_DATA_UPDATE: (fields: PersonData) => null | void;
    PERSON_DATA_SET: (answer: PersonAnswer) => void;
    SIGN_UP_DATA_SET: (answers: PersonAnswer) => void;
    PERSON_DATA_CLEAR: () => void;
    USER_DATA_SET: (fields: UserContactData) => void;
    REMOVE_USER_DATA: () => void;
    USER_DATA_PERSIST_TOGGLE: (remember: boolean) => void;
    /** A shop list's own record will do: the whole shop is looked up by its id. */
    setGlobalSelectedShop: (shop: Shop | SelectedShop) => void;
    /** Reads the customer's shop anew: staff may have closed it or changed its hours. Without an answer it stays as it was. */
    renewSelectedShop: () => void;
  }
}
