import type { AgreedTerms } from '@/domain/order/agreedTerms';
import type { AnyOrderLine } from '@/domain/receipt/receiptMgr';
import type { Order, OrderSendResult, OrderTag } from '@/domain/records/order';
import type { PickupDateTimeRule, PriceRule, TargetGroup } from '@/domain/records/rules';
import type { ProductSelectionData } from '@/domain/records/selection';
import type { Shop, ShopWorkingHours } from '@/domain/records/shop';
import type { CalendarDate } from '@/domain/time/calendar';
import type { PaidOrder } from '@/services/paymentService';
import type { CustomerEvaluationData } from '../audienceFlags';
import type { BasketShop } from '../shopView';
import type { SentOrder } from './sentOrders';

export interface PickupData {
  /** "yyyy-MM-dd" */
  pickupDate?: string | null;
  /** "HH:mm:ss", "HH:mm" or "ASAP" */
  pickupTime?: string | null;
  submitted: boolean;
}

export interface DiscountRecord {
  promoCode?: string;
  /** The code of the order that was sent last, of whatever kind: a payment that is cancelled gives it back. */
  sentCode?: string;
  [field: string]: unknown;
}

/** One basket: the customer's own, or the order that staff edit. */
export interface CartData {
  /** The server's `extId` of the order made from this basket; the next send changes that order. */
  cartOrderId: string | null;
  /** Names this basket's order to the server, so that a send whose answer was lost makes no second order. */
  idempotencyKey?: string | null;
  specialNotes: string;
  userConsent?: boolean;
  productSelections: ProductSelectionData[];
  checkoutStep: number;
  /** How many orders came of this basket, in all tabs, and how many had when the steps were passed. */
  closedOrders?: number;
  stepsAfterOrders?: number;
  checkoutStepGt3: number;
  cartUserDataSubmitted: boolean;
  cartSmsVerified?: boolean;
  shopData: BasketShop & { submitted: boolean };
  pickupData: PickupData;
  orderSent?: boolean;
  orderIsPrepaid: boolean;
  mustBeHeated: boolean;
  asapPickup?: boolean;
  tenantSpecificData?: Record<string, unknown>;
  vouchersRedeemed?: string[];
  /** Dishes that had to leave the order. The basket shows them until the customer chooses again or puts them away. */
  soldOut?: ProductSelectionData[];
  cartOrderTags?: OrderTag[];
}

/** What the server has said of the orders that a kitchen can make. */
export interface CapacityAnswer {
  shopId: string;
  /** The ids of those that were asked about, in order and with commas; empty for an order of whatever it may be. */
  dishes: string;
  /** On which it takes no more orders with them. */
  fullDays: readonly CalendarDate[];
  /** By the device's own clock. */
  askedAt: number;
}

export interface CartState {
  persistedData: {
    /** Staff edit an existing order: `editModeData` is the basket. */
    orderEditMode: boolean;
    customerEvaluationData: CustomerEvaluationData | null;
    /** The checkout step that the edit began with. */
    orderEditType: string | null;
    /** The order under edit as it was. */
    orderEditOriginalOrder: Order | null;
    newCartData: CartData;
    editModeData: CartData;
    discount: DiscountRecord;
    /** ISO 8601, by the device's own clock. */
    lastUpdateTime?: string;
    targetGroupData?: TargetGroup[];
  };
  cachedShops: Shop[];
  cachedPickupRules: PickupDateTimeRule[];
  capacityAnswers: readonly CapacityAnswer[];
}

export interface OrderEditModeRequest {
  order: Order;
  shop: {
    id: string;
    /** One text. */
    address: string;
    name: string;
    offersHeatableFood?: boolean;
    shopWorkingHours?: ShopWorkingHours[] | null;
  };
  /** The name of the checkout step that the edit begins with. */
  editType: string;
  /** That step's position in `checkoutSteps`. */
  checkoutStep: number;
}

/** Only steps with a title are shown. */
export type CheckoutStepEntry =
  | { name: 'stepUserDataWrapper' | 'stepShop' | 'stepPickupData' | 'stepFinishWrapper'; showInStepper: true }
  | { name: 'stepCheckoutInit' | 'stepCompleted'; showInStepper: false };
export type ShownStep = Extract<CheckoutStepEntry, { showInStepper: true }>['name'];

export interface PaymentInitRequest {
  urlAccept: string;
  urlCancel: string;
  urlCheckout?: string;
  /** Only screens on which can be paid name one. */
  integrationType?: 'embedded' | 'hosted';
  meta?: { devazuzezuOtp?: string | null; inPreparation?: boolean };
}

/** Where to pay, or why there is nothing to pay. */
export type OrderAnswer = OrderSendResult & Pick<SentOrder, 'settled'>;

/** The payment provider's return values, passed on unchanged, and how they are sent. */
export interface PaymentSaveRequest {
  paymentData: { method?: 'get' | 'post'; [value: string]: unknown };
}

/** A payment that the server knows of, and the order of this browser that it closed; none when that was closed before. */
export type SavedPayment = PaidOrder & { order?: SentOrder | undefined };

type ProductIds = string | string[];
/** Any other records of the server's catalog may stand in the list; null empties the basket's shop. */
export type ShopChoice = Omit<BasketShop, 'submitted'> & { submitted?: boolean; shop?: null };

declare module '../core' {
  interface StoreState {
    cart: CartState;
  }
  interface StoreGetters {
    orderEditMode: boolean;
    orderEditType: string | null;
    customerEvaluationData: CustomerEvaluationData | null;
    vouchersRedeemed: string[] | undefined;
    cartOrderId: string | null;
    cartOrderTags: OrderTag[] | undefined;
    selections: ProductSelectionData[];
    /** The same list as `selections`. */
    cartProducts: ProductSelectionData[];
    /** Of the tenant's generation. */
    orderLines: AnyOrderLine[];
    cartProductsCount: number;
    mustBeHeated: boolean;
    totalPrice: number;
    /** With these dishes in place of the basket's. */
    totalPriceOf: (selections: ProductSelectionData[]) => number;
    totalPriceWithReturnableItems: number;
    soldOut: ProductSelectionData[];
    hasHeatableProduct: boolean;
    hasHeatableProductInBasket: boolean;
    isAsapPickup: boolean | undefined;
    checkoutSteps: CheckoutStepEntry[];
    getCurrentStep: number;
    getCurrentStepGt3: number;
    getShopData: BasketShop;
    cartUserDataSubmitted: boolean;
    getPickupData: PickupData;
    getOrderSent: boolean | undefined;
    /** For callers outside. */
    getOrderIsPrepaid: boolean;
    getSpecialNotes: string;
    getUserConsent: boolean;
    tenantSpecificData: Record<string, unknown>;
    cachedShops: Shop[];
    cachedPickupRules: PickupDateTimeRule[];
    capacityAnswers: readonly CapacityAnswer[];
    editOrderGetIsOrderChanged: boolean;
    /** While staff change an order: its shop, and the offers of the day on which it was made. */
    catalogTerms?: { day: string; shopId: string | undefined; priceRules: PriceRule[] } | undefined;
    /** For pricing the order that staff change: what stays as it was costs what was agreed. */
    agreedTerms?: AgreedTerms | undefined;
    /** Kroner that the order cost before staff changed it, and that it costs as it is now. */
    changedPrice?: { before: number; now: number } | undefined;
    discount: DiscountRecord;
    cartLastUpdateTime: string | undefined;
    marketingCard: TargetGroup | undefined;
  }
  interface StoreMutations {
    ADD_TO_CART: { productSelection: ProductSelectionData | ProductSelectionData[] };
    REMOVE_FROM_CART: { id: string };
    REMOVE_FROM_CART_BY_PRODUCT_SELECTION_ID: { productSelectionId: string };
    REMOVE_FROM_CART_WITHOUT_CHECKOUT_RESET: { productSelectionId: string };
    CART_EMPTY: void;
    PURGE_CART: void;
    UPDATE_CART_QUANTITY: { id: string; quantity: number };
    UPDATE_CART_QUANTITY_BY_ID: { productSelectionId: string; quantity: number };
    /** For callers outside. */
    UPDATE_CART_NAME: { id: string; name: string };
    /** For callers outside. */
    UPDATE_CART_SUBORDERLINES: { id: string; subOrderLines: unknown[] };
    UPDATE_SPECIAL_NOTES: string;
    UPDATE_USER_CONSENT: boolean;
    CART_INCREASE_STEP: { currentStep: string };
    /** One step back, or one after the other at once. */
    CART_DECREASE_STEP: { destinationStep: string | string[] };
    CART_INCREASE_STEP_GT3: void;
    CART_DECREASE_STEP_GT3: void;
    CART_SUBMIT_USER_DATA: void;
    CART_SET_SHOP_DATA: ShopChoice;
    CART_SET_PICKUP_DATA: Omit<PickupData, 'submitted'> & { submitted?: boolean };
    CHECKOUT_RESET: void;
    COMPLETE_CHECKOUT: void;
    /** Closes the order: its lines leave the basket, and what came in later stays. */
    CHECKOUT_ORDER_SENT: { order: SentOrder; orderIsPrepaid?: boolean };
    FACEBOOK_PIXEL_PURCHASE: void;
    ADD_VOUCHER_TO_ORDER: string;
    CLEAR_VOUCHERS_FROM_ORDER: void;
    SET_CACHED_SHOPS: Shop[];
    SET_CACHED_PICKUP_RULES: PickupDateTimeRule[];
    /** Each in place of the last one to the same question. */
    KEEP_CAPACITY_ANSWERS: readonly CapacityAnswer[];
    FORGET_CAPACITY_ANSWERS: void;
    MUST_BE_HEATED: boolean;
    SET_ASAP_PICKUP: boolean;
    SET_CART_ORDER_ID: string | null;
    SET_CART_ORDER_TAGS: OrderTag[];
    ENABLE_ORDER_EDIT_MODE: OrderEditModeRequest;
    DISABLE_ORDER_EDIT_MODE: void;
    SET_DISCOUNT_CODE: DiscountRecord;
    SET_TENANT_SPECIFIC_DATA: { key: string; value: unknown };
    /** For callers outside. */
    DELETE_TENANT_SPECIFIC_DATA: void;
    SET_LAST_UPDATE_TIME: void;
    GATHER_EVALUATION_TAG_DATA: CustomerEvaluationData;
    STORE_TARGET_GROUP_DATA: TargetGroup[];
    SET_CART_IDEMPOTENCY_KEY: string;
    SET_SOLD_OUT: ProductSelectionData[];
  }
  interface StoreActions {
    ADD_PRODUCT_SELECTION_TO_CART: (selection: ProductSelectionData | ProductSelectionData[]) => void;
    /** For callers outside. */
    ADD_TO_CART_SINGLE_ITEM: (selection: ProductSelectionData) => void;
    /** For callers outside. */
    CHECKOUT_RESET_WITH_LAST_UPDATE_TIME: () => void;
    REMOVE_FROM_CART: (productIds: ProductIds) => void;
    REMOVE_FROM_CART_BY_PRODUCT_SELECTION_ID: (productSelectionId: string) => void;
    REMOVE_FROM_CART_WITHOUT_CHECKOUT_RESET: (productSelectionId: string) => void;
    CART_EMPTY: () => void;
    PURGE_CART: () => void;
    UPDATE_CART_QUANTITY: (change: { id: string; quantity: number }) => void;
    UPDATE_CART_QUANTITY_BY_ID: (change: { productSelectionId: string; quantity: number }) => void;
    CART_SUBMIT_USER_DATA: () => void;
    CART_SET_SHOP_DATA: (shop: ShopChoice) => void;
    CART_SET_PICKUP_DATA: (pickup: Omit<PickupData, 'submitted'> & { submitted?: boolean }) => void;
    MUST_BE_HEATED: (heated: boolean) => void;
    SET_DISCOUNT_CODE: (discount: DiscountRecord) => void;
    FACEBOOK_PIXEL_PURCHASE: () => void;
    SET_CART_ORDER_TAGS: (change: { orderTags: OrderTag[] }) => void;
    ADD_VOUCHER_TO_ORDER: (voucher: { voucherId: string; tags: OrderTag[] }) => void;
    CLEAR_VOUCHERS_FROM_ORDER: () => void;
    CART_INITIALIZE_PAYMENT: (request: PaymentInitRequest) => OrderAnswer;
    CART_INITIALIZE_TERMINAL_PAYMENT: () => OrderAnswer;
    /** Completes with the order number. */
    CART_SUBMIT_ORDER: (request: { discount?: DiscountRecord }) => string;
    CART_SAVE_PAYMENT: (request: PaymentSaveRequest) => SavedPayment;
    /** For callers outside. */
    CART_GET_ORDER_NUMBER_BY_PAYMENT: (request: { txnId: string }) => SavedPayment;
    /** Takes out of the order what can't be had any more, and tells the customer. False when there is nothing. */
    REMOVE_LOST_PRODUCTS: () => boolean;
    /** Asks the server which of these dishes are used up. Those leave the basket, and the customer is told. */
    REMOVE_FULL_DISHES: (about: {
      selections: readonly ProductSelectionData[];
      /** The last answer won't do, however young it is. */
      isNew?: boolean;
    }) => void;
    /** The same of what was used up a while ago, and may be had again. */
    ASK_FULL_AGAIN: () => void;
    /** Asks on which days of the pattern the shop can't take the basket. */
    FIND_FULL_DAYS: (days: string) => void;
    GATHER_EVALUATION_TAG_DATA: () => void;
    FETCH_AND_CACHE_SHOPS: (options?: {
      authToken?: string | null;
      onlyActive?: boolean;
      forceRefresh?: boolean;
    }) => Shop[];
    FETCH_AND_CACHE_PICKUP_RULES: (options?: { forceRefresh?: boolean }) => PickupDateTimeRule[];
    /** Completes with the route to return to. */
    SAVE_ORDER_CHANGE: (change: { comment: string; changedBy: string }) => string;
    /** Completes with the route to return to. */
    CANCEL_ORDER_CHANGE: () => string;
  }
}
