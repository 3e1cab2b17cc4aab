import type { OrderTag } from '@/domain/records/order';
import type { ProductSelectionData } from '@/domain/records/selection';
import type { PendingOrder } from './tenants';

/**
 * Why nothing is left to pay. "paid": the customer has paid for it, and lost the page that would have said so.
 * "paidBefore": it was paid for before it was sent once more, and what that send changed is not in it. "sentBefore" is the
 * same of an order that is paid when it is fetched.
 */
export type Settled = 'free' | 'paid' | 'paidBefore' | 'sentBefore';

/** An order as the server has it. Whatever becomes of the basket afterwards, this is what was ordered. */
export interface SentOrder extends PendingOrder {
  extId: string;
  orderNumber: string;
  /** ISO 8601, by the device's own clock. */
  sentAt: string;
  /** The server has said that nothing is left to pay. */
  settled?: Settled | undefined;
  /** The customer has agreed to another total, and learned of this one when the order was made. */
  hasNewPrice?: boolean;
  productSelections: ProductSelectionData[];
  productIds: string[];
  /** Kroner, without and with deposits. */
  price: number;
  priceWithReturnableItems: number;
  redeemedVouchers: string[];
  orderTags: OrderTag[];
}

/** A row of the receipt, as brands of the first generation show it. Amounts are kroner. */
export type PendingReceiptLine =
  | { type: 'product'; name: string; quantity: number; totalPrice: number; giftLabel: 'gratis' | 'præmie' | '' }
  | { type: 'discount'; discountValue: number; discountType?: string };

export interface SentOrdersState {
  persistedData: {
    /** By `extId`: those that may still be paid for. */
    open: Record<string, SentOrder>;
    /** The one that was closed last. */
    last: SentOrder | null;
    pixelPurchaseFired: boolean;
  };
}

declare module '../core' {
  interface StoreState {
    sentOrders: SentOrdersState;
  }
  interface StoreGetters {
    openOrders: SentOrder[];
    /** false before any order. */
    lastOrderNumber: string | false;
    lastOrderPrice: number;
    lastOrderPriceWithReturnableItems: number;
    lastOrderProductIds: string[];
    pixelPurchaseFired: boolean;
  }
  interface StoreMutations {
    KEEP_SENT_ORDER: SentOrder;
    /** Too old to be paid for. */
    FORGET_SENT_ORDER: { extId: string };
  }
  interface StoreActions {
    /** For an order with nothing to pay. Completes with it, or with nothing when there is no such order. */
    CLOSE_SETTLED_ORDER: (order: { orderNumber: string }) => SentOrder | undefined;
  }
}
