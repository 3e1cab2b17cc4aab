/** The ten facts about a customer that decide which marketing cards they see. */
export interface CustomerEvaluationData {
  guest: boolean;
  signedIn: boolean;
  isSubscribed: boolean;
  subscribed: boolean;
  subscribedBasic: boolean;
  subscribedPremium: boolean;
  freeMeal: boolean;
  mobileApp: boolean;
  mobileWeb: boolean;
  desktopWeb: boolean;
}

export interface CustomerFacts {
  channel?: string;
  /** The goodie pack's one-time code. */
  OTP?: string | null;
  orderTags?: string[];
  /** `token` is the identity provider's. */
  userData?: { token?: string | null; [field: string]: unknown };
  /** The name of the membership plan. */
  subscriptionType?: string;
  reference?: { freeMeal?: boolean };
  errors?: unknown;
}

export function buildCustomerEvaluationData(facts: CustomerFacts): CustomerEvaluationData {
  const { channel, OTP, userData, subscriptionType, reference } = facts;
  const signedIn = Boolean(userData?.token);
  const isSubscribed = Boolean(subscriptionType);
  return {
    guest: !signedIn,
    signedIn,
    isSubscribed,
    subscribed: isSubscribed || Boolean(OTP),
    subscribedBasic: subscriptionType === 'VorlenPLUS Basic',
    subscribedPremium: subscriptionType === 'VorlenPLUS Premium',
    freeMeal: isSubscribed && Boolean(reference?.freeMeal),
    mobileApp: channel === 'mobileApp',
    mobileWeb: channel === 'mobileBrowser',
    desktopWeb: channel === 'desktopBrowser',
  };
}
