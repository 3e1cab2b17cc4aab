import type { ProductSelectionData } from './selection';

/** "(KEY, VALUE)": the keys read are "Voucher", "Membership", "FirstMeal" and "Nps". */
export type OrderTag = string;

export type OrderStatus = 'pending' | 'confirmed' | 'rejected';
export type PaymentState = 'notPaid' | 'paid' | 'paidOtherPrice' | 'partlyRefunded' | 'refunded';

export interface CustomerDetails {
  name?: string;
  email?: string;
  telephone?: string;
  emailNewsletter?: boolean;
  userTimeZone?: string;
  employeeDiscountNumber?: string;
}

/** The body of an order that is sent. */
export interface OrderPayload {
  tenantId: number;
  shopId?: string;
  pickupDate: string;
  pickupTime: string;
  productSelections: ProductSelectionData[];
  customerDetails: CustomerDetails;
  orderOptions: OrderOptions;
  specialNotes?: string;
  userConsent?: boolean;
  isPrepaid: boolean;
  prepaidUrlAccept: string | null;
  prepaidUrlCancel: string | null;
  prepaidUrlCheckout: string | null;
  isEditMode: boolean;
  orderChangedBy: string;
  orderChangedDescription: string;
  isAdmin: boolean;
  devazuzezuOtp?: string;
  subscriptionEnabled?: true;
  inPreparation: boolean;
  paymentType?: string;
  redeemedVouchers: string[] | null;
  integrationType?: string;
  channel: string;
}

export interface OrderOptions {
  mustBeHeated?: boolean;
  /** A number of `DeliveryMethod`. */
  deliveryChoice?: number;
  tableNumber?: number | string;
  type?: number;
  [option: string]: unknown;
}

/** What the client reads of the answer to a sent order. */
export interface OrderSendResult {
  extId: string;
  /** "postpaid" is paid when it is fetched. */
  paymentStatus?: string;
  orderNumber: string;
  orderTags: OrderTag[];
  customerDetails: CustomerDetails;
  payment: {
    paymentType?: string;
    redirectUrl?: string;
    token?: string;
    paymentProviderName?: string;
    paymentExternalId?: string;
  };
  totalAmountCents?: number;
  pickupDate?: string;
  pickupTime?: string;
  productSelections?: ProductSelectionData[];
  orderLines?: OrderedLine[];
  receiptLines?: OrderedReceiptLine[];
}

/** An order as the back office reads it. */
export interface Order {
  id: number;
  extId: string;
  tenantId: number;
  shopId: string;
  orderNumber: string;
  status: OrderStatus;
  pendingOverdue?: boolean;
  paymentStatus?: string;
  aggregatePaymentStatus?: PaymentState;
  changeStatusToken?: string;
  createdBy?: string | null;
  createdAt: string;
  updatedAt?: string;
  pendingAt?: string | null;
  /** When it was paid in advance, or had nothing to pay. */
  paidAt?: string;
  confirmedAt?: string | null;
  deletedAt?: string | null;
  pickupDate: string;
  pickupTime: string;
  pickupTimeZone?: string;
  customerDetails: CustomerDetails;
  specialNotes?: string;
  userConsent?: boolean;
  newOrderMessageFlag?: boolean;
  orderOptions?: OrderOptions;
  productSelections: ProductSelectionData[];
  /**
   * What of an order that must be heated is served warm, by the ids of the selections; all, where none is named. Older
   * orders have no such list.
   */
  warmDishes?: string[];
  orderLines?: OrderedLine[];
  receiptLines?: OrderedReceiptLine[];
  /** What it costs, discounts and deposits included. */
  totalAmountCents?: number;
  /** What the customer's card was charged. */
  paymentCaptures?: { captureAmountCents: number | string }[];
  redeemedVouchers?: string[] | null;
  orderHistoryData?: { orderChangedAt: string; orderChangedBy: string; orderChangedDescription: string }[];
  orderCorrespondence?: OrderMessage[];
  orderLinesWithIngredients?: LineWithIngredients[];
}

/** A line of a stored order, of either generation; only what the back office reads. */
export interface OrderedLine {
  type?: string;
  name?: string;
  productId?: string;
  quantity?: number;
  price?: number;
  totalPrice?: number;
  subLines?: OrderedLine[];
  subOrderLines?: { price?: number }[];
  [field: string]: unknown;
}

export interface OrderedReceiptLine {
  type?: string;
  name?: string;
  productId?: string;
  quantity?: number;
  price?: number;
  totalPrice?: number;
  [field: string]: unknown;
}

export interface OrderMessage {
  sentBy: 'customer' | 'manager';
  message: string;
  createdAt: string;
}

export interface LineWithIngredients {
  productId: string;
  name?: string;
  quantity?: number;
  productIngredients?: {
    amount: number | string;
    ingredient: { name: string; unit: string; foodCategory?: { id: number; name: string } | null };
  }[];
  subLines?: LineWithIngredients[];
}
