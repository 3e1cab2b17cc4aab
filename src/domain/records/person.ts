export interface PersonData {
  tenantId?: number;
  id?: string;
  firstName?: string;
  middleName?: string;
  lastName?: string;
  phone?: string;
  countryCode?: string;
  email?: string;
  dateOfBirth?: string;
  consents?: {
    emailNewsletter?: boolean;
    acceptSubscriptionTerms?: boolean;
    acceptForbiddenWithdrawal?: boolean;
  };
}

export interface SubscriptionCustomerDetails {
  /** 404 in the body of an answer for a customer without a membership. */
  status?: number;
  email?: string;
  fullName?: string;
  phone?: string;
  meta?: { subscription?: { errors?: Record<string, unknown> } };
  subscriptionDetails?: {
    /** 1 = active */
    status: number;
    statusText: string;
    subscriptionPlanName?: string;
    subscriptionPrice?: number;
    nextChargeDate?: string;
    cardDetails?: { cardNumber: string; expiryDate: string };
    reference?: { freeMeal?: boolean };
  };
}

/** A customer's contact data for an order. */
export interface UserContactData {
  name?: string;
  email?: string;
  /** The address once more, where a brand asks for it. */
  repeatEmail?: string;
  tel?: string;
  emailNewsletter?: boolean;
  userTimeZone?: string;
  /** The member's id in the partner's benefit. */
  devazuzezuId?: string;
  /** Who typed them, and for which order. */
  typedFor?: string;
}

/** The signed-in shop of the back office. */
export interface AdminDetails {
  shopId: string;
  shopNumber: string;
  shopName: string;
  shopAddress: { street: string; zip: string; city: string };
  shopTelephoneNumber?: string;
  shopWorkingHours?: unknown[] | null;
  offersHeatableFood?: boolean;
  tenantId: number;
  updatedAtFromApi?: string | null;
}
