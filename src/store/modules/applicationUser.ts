/*
 * Holds the customer's tokens, membership details and the flags of the membership screens in one
 * record that signing out replaces whole. Two names serve as both mutation and action: committing
 * GATHER_USER_DATA or SET_USER_REFRESH_TOKEN stores a value, while dispatching it loads code on
 * demand that asks the server and commits the outcome.
 */
import type { ApplicationUserState } from '../contracts/customer';
import { defineModule } from '../core';
import { onDemand } from '../onDemand';

const membership = onDemand(() => import('./applicationUser/gatherUserData'));
const tokens = onDemand(() => import('./applicationUser/renewTokens'));

type Fields = ApplicationUserState['persistedData'];

/**
 * Serves as the initial state and as the state after signing out, so a field added here is cleared
 * on both occasions. Each call gives a new object.
 */
const signedOut = (): Fields => ({
  userIdpToken: null,
  userRefreshToken: null,
  customerDetails: null,
  customerExists: false,
  isSubscribeFlow: false,
  subscription: { id: null, type: null },
  isSubscribeSubFlow: false,
  isFeedbackSubFlow: false,
  isUserDataSubFlow: false,
  feedbackLeft: false,
  focusSubscriptionTerms: false,
  submitSubscriptionTerms: false,
});

/**
 * Makes a mutation that assigns one field. `Field` ties the payload's type to that field, so
 * `set('customerExists')` takes only what `customerExists` may hold.
 */
const set =
  <Field extends keyof Fields>(field: Field) =>
  ({ persistedData }: ApplicationUserState, value: Fields[Field]): void =>
    void (persistedData[field] = value);

/** The signed-in customer: tokens, membership, and where the membership screens stand. */
export const applicationUser = defineModule<ApplicationUserState>({
  state: () => ({ persistedData: signedOut() }),
  getters: {
    applicationUserIdpToken: ({ persistedData }) => persistedData.userIdpToken,
    // The ID token alone decides this; membership details play no part.
    applicationUserLoggedIn: ({ persistedData }) => persistedData.userIdpToken !== null,
    applicationUserData: ({ persistedData }) => persistedData.customerDetails,
    customerDetails: ({ persistedData }) => persistedData.customerDetails,
    customerExists: ({ persistedData }) => persistedData.customerExists,
    subscriptionDetails: ({ persistedData }) => persistedData.customerDetails?.subscriptionDetails,
    // Without details the status is undefined, which is not 1, so a guest has no active
    // subscription.
    isSubscriptionActive: (_state, { subscriptionDetails }) => subscriptionDetails?.status === 1,
    isSubscribeFlow: ({ persistedData }) => persistedData.isSubscribeFlow,
    focusSubscriptionTerms: ({ persistedData }) => persistedData.focusSubscriptionTerms,
    subscriptionTermsSubmitted: ({ persistedData }) => persistedData.submitSubscriptionTerms,
    subscription: ({ persistedData }) => persistedData.subscription,
    isSubscribeSubFlow: ({ persistedData }) => persistedData.isSubscribeSubFlow,
    isFeedbackSubFlow: ({ persistedData }) => persistedData.isFeedbackSubFlow,
    isUserDataSubFlow: ({ persistedData }) => persistedData.isUserDataSubFlow,
    feedbackLeft: ({ persistedData }) => persistedData.feedbackLeft,
  },
  mutations: {
    SET_USER_IDP_TOKEN: set('userIdpToken'),
    SET_USER_REFRESH_TOKEN: set('userRefreshToken'),
    // Drops more than its name says: refresh token, details, subscription and screen flags go as
    // well.
    REMOVE_USER_IDP_TOKEN: (state) => void (state.persistedData = signedOut()),
    GATHER_USER_DATA: set('customerDetails'),
    CUSTOMER_INITIALIZATION_REQUIRED: set('customerExists'),
    SET_SUBSCRIPTION_FLOW: set('isSubscribeFlow'),
    FOCUS_SUBSCRIPTION_TERMS: set('focusSubscriptionTerms'),
    SUBMIT_SUBSCRIPTION_TERMS: set('submitSubscriptionTerms'),
    // Copies the two fields, so anything else in the payload stays out of the state.
    SET_SUBSCRIPTION_DATA: ({ persistedData }, { id, type }) => void (persistedData.subscription = { id, type }),
    SHOW_SUBSCRIPTION_SUB_FLOW: set('isSubscribeSubFlow'),
    SHOW_FEEDBACK_SUB_FLOW: set('isFeedbackSubFlow'),
    SHOW_USER_DATA_SUB_FLOW: set('isUserDataSubFlow'),
    FEEDBACK_LEFT: set('feedbackLeft'),
  },
  actions: {
    GATHER_USER_DATA: membership('gatherUserData'),
    SET_USER_REFRESH_TOKEN: tokens('renewTokens'),
  },
});
