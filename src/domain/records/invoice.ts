export interface Invoice {
  id?: number;
  extId: string;
  snapshot: InvoiceSnapshot;
}

/** The order as it was when the invoice was made; texts are ready to print. */
export interface InvoiceSnapshot {
  paymentData: { paymentStatus: string; paymentInfo: string };
  customerData: { name: string; email: string; telephone: string };
  invoiceData: { invoiceDate: string; invoiceNumber: string | number };
  orderData: {
    orderNumber: string;
    norvaneOrderNumber?: string;
    receiptLines: InvoiceLine[];
    temperatureInfo?: string;
    pickupDateTime: string;
    customerNotes?: string;
  };
  shopData: { name: string; address: { street: string; zip: string; city: string } };
  footerText?: string;
}

export interface InvoiceLine {
  /** "Product", "ReturnableItem" or another kind of receipt line. */
  type: string;
  name: string;
  description?: { depth: number; text: string }[];
  quantity?: number;
  price?: number;
  totalPrice?: number;
}
