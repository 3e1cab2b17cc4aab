/** An order as the support console reads it: with its payment, and with what the retail group's till was told. */

export interface ControlPanelOrder {
  orderNumber: string;
  orderId: number;
  orderExtId: string;
  tenantId: number;
  shopName: string;
  status: string;
  totalPrice: number;
  /** "prepaid" or "postpaid" */
  paymentStatus: string;
  pickupDate: string;
  pickupTime: string;
  createdAt: string | null;
  updatedAt: string | null;
  pendingAt: string | null;
  confirmedAt: string | null;
  deletedAt: string | null;
  paymentId: number | null;
  /** The payment provider's number. */
  paymentTxnId: string;
  /** The payment's reference at the till. */
  paymentExternalId: string | null;
  paymentDetailedStatus: string;
  initiatedAt: string | null;
  capturedAt: string | null;
  failedAt: string | null;
  refundedAt: string | null;
  cancelledAt: string | null;
  paymentCaptures?: PaymentCapture[] | null;
  norvaneOrders?: NorvaneOrderRecord[] | null;
}

/** Money that was taken from a customer's card. */
export interface PaymentCapture {
  id: number;
  paymentId: number;
  /** Øre; some come as a text with a decimal number. */
  captureAmountCents: number | string;
  apiRequest: unknown;
  apiResponse: unknown;
  tenantId: number;
  createdAt: string;
}

export type NorvaneOrderType = 'deposit' | 'refund' | 'final' | 'finalRefund' | 'customOrder';

/** A registration of an order's payment in the retail group's back end. */
export interface NorvaneOrderRecord {
  id: number;
  norvaneOrderNo: string;
  /** False and null alike: not confirmed. */
  insertSuccessful: boolean | null;
  apiRequest: object | string;
  apiResponse: object | string | null;
  orderNumberCounter: unknown;
  paymentCaptureId: number | null;
  type: NorvaneOrderType;
  snapshot: object | string;
  norvanePaymentExternalId: string;
  tenantId: number | string;
  createdAt: string;
}
