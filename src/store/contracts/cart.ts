import type { AnyOrderLine } from '@/domain/receipt/receiptMgr';
import type { Order, OrderSendResult, OrderTag } from '@/domain/records/order';
import type { PickupDateTimeRule, TargetGroup } from '@/domain/records/rules';
import type { ProductSelectionData } from '@/domain/records/selection';
import type { Shop, ShopWorkingHours } from '@/domain/records/shop';
import type { PaidOrder } from '@/services/paymentService';
import type { CustomerEvaluationData } from '../audienceFlags';
import type { BasketShop } from '../shopView';
import type * as types from '../types';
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

export interface CheckoutStepEntry {
  name: string;
  showInStepper: boolean;
}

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
    getOrderIsPrepaid: boolean;
    getSpecialNotes: string;
    getUserConsent: boolean;
    tenantSpecificData: Record<string, unknown>;
    cachedShops: Shop[];
    cachedPickupRules: PickupDateTimeRule[];
    editOrderGetIsOrderChanged: boolean;
    discount: DiscountRecord;
    cartLastUpdateTime: string | undefined;
    marketingCard: TargetGroup | undefined;
  }
  interface StoreMutations {
    [types.ADD_TO_CART]: { productSelection: ProductSelectionData | ProductSelectionData[] };
    [types.REMOVE_FROM_CART]: { id: string };
    [types.REMOVE_FROM_CART_BY_PRODUCT_SELECTION_ID]: { productSelectionId: string };
    [types.REMOVE_FROM_CART_WITHOUT_CHECKOUT_RESET]: { productSelectionId: string };
    [types.CART_EMPTY]: void;
    [types.PURGE_CART]: void;
    [types.UPDATE_CART_QUANTITY]: { id: string; quantity: number };
    [types.UPDATE_CART_QUANTITY_BY_ID]: { productSelectionId: string; quantity: number };
    [types.UPDATE_CART_NAME]: { id: string; name: string };
    [types.UPDATE_CART_SUBORDERLINES]: { id: string; subOrderLines: unknown[] };
    [types.UPDATE_SPECIAL_NOTES]: string;
    [types.UPDATE_USER_CONSENT]: boolean;
    [types.CART_INCREASE_STEP]: { currentStep: string };
    /** One step back, or one after the other at once: other tabs follow, and must not stop between. */
    [types.CART_DECREASE_STEP]: { destinationStep: string | string[] };
    [types.CART_INCREASE_STEP_GT3]: void;
    [types.CART_DECREASE_STEP_GT3]: void;
    [types.CART_SUBMIT_USER_DATA]: void;
    [types.CART_SET_SHOP_DATA]: ShopChoice;
    [types.CART_SET_PICKUP_DATA]: Omit<PickupData, 'submitted'> & { submitted?: boolean };
    [types.CHECKOUT_RESET]: void;
    /** Closes the order: its lines leave the basket, and what came in later stays. */
    [types.CHECKOUT_ORDER_SENT]: { order: SentOrder; orderIsPrepaid?: boolean };
    [types.FACEBOOK_PIXEL_PURCHASE]: void;
    [types.ADD_VOUCHER_TO_ORDER]: string;
    [types.CLEAR_VOUCHERS_FROM_ORDER]: void;
    [types.SET_CACHED_SHOPS]: Shop[];
    [types.SET_CACHED_PICKUP_RULES]: PickupDateTimeRule[];
    [types.MUST_BE_HEATED]: boolean;
    [types.SET_ASAP_PICKUP]: boolean;
    [types.SET_CART_ORDER_ID]: string | null;
    [types.SET_CART_ORDER_TAGS]: OrderTag[];
    [types.ENABLE_ORDER_EDIT_MODE]: OrderEditModeRequest;
    [types.DISABLE_ORDER_EDIT_MODE]: void;
    [types.SET_DISCOUNT_CODE]: DiscountRecord;
    [types.SET_TENANT_SPECIFIC_DATA]: { key: string; value: unknown };
    [types.DELETE_TENANT_SPECIFIC_DATA]: void;
    [types.SET_LAST_UPDATE_TIME]: void;
    [types.GATHER_EVALUATION_TAG_DATA]: CustomerEvaluationData;
    [types.STORE_TARGET_GROUP_DATA]: TargetGroup[];
    SET_CART_IDEMPOTENCY_KEY: string;
    SET_SOLD_OUT: ProductSelectionData[];
  }
  interface StoreActions {
    [types.ADD_PRODUCT_SELECTION_TO_CART]: (selection: ProductSelectionData | ProductSelectionData[]) => void;
    [types.ADD_TO_CART_SINGLE_ITEM]: (selection: ProductSelectionData) => void;
    [types.CHECKOUT_RESET_WITH_LAST_UPDATE_TIME]: () => void;
    [types.REMOVE_FROM_CART]: (productIds: ProductIds) => void;
    [types.REMOVE_FROM_CART_BY_PRODUCT_SELECTION_ID]: (productSelectionId: string) => void;
    [types.REMOVE_FROM_CART_WITHOUT_CHECKOUT_RESET]: (productSelectionId: string) => void;
    [types.CART_EMPTY]: () => void;
    [types.PURGE_CART]: () => void;
    [types.UPDATE_CART_QUANTITY]: (change: { id: string; quantity: number }) => void;
    [types.UPDATE_CART_QUANTITY_BY_ID]: (change: { productSelectionId: string; quantity: number }) => void;
    [types.CART_SUBMIT_USER_DATA]: () => void;
    [types.CART_SET_SHOP_DATA]: (shop: ShopChoice) => void;
    [types.CART_SET_PICKUP_DATA]: (pickup: Omit<PickupData, 'submitted'> & { submitted?: boolean }) => void;
    [types.MUST_BE_HEATED]: (heated: boolean) => void;
    [types.SET_DISCOUNT_CODE]: (discount: DiscountRecord) => void;
    [types.FACEBOOK_PIXEL_PURCHASE]: () => void;
    [types.SET_CART_ORDER_TAGS]: (change: { orderTags: OrderTag[] }) => void;
    [types.ADD_VOUCHER_TO_ORDER]: (voucher: { voucherId: string; tags: OrderTag[] }) => void;
    [types.CLEAR_VOUCHERS_FROM_ORDER]: () => void;
    [types.CART_INITIALIZE_PAYMENT]: (request: PaymentInitRequest) => OrderAnswer;
    [types.CART_INITIALIZE_TERMINAL_PAYMENT]: () => OrderAnswer;
    /** Completes with the order number. */
    [types.CART_SUBMIT_ORDER]: (request: { discount?: DiscountRecord }) => string;
    [types.CART_SAVE_PAYMENT]: (request: PaymentSaveRequest) => SavedPayment;
    [types.CART_GET_ORDER_NUMBER_BY_PAYMENT]: (request: { txnId: string }) => SavedPayment;
    /** Takes out of the order what can't be had any more, and tells the customer. False when there is nothing. */
    REMOVE_LOST_PRODUCTS: () => boolean;
    [types.GATHER_EVALUATION_TAG_DATA]: () => void;
    [types.FETCH_AND_CACHE_SHOPS]: (options?: {
      authToken?: string | null;
      onlyActive?: boolean;
      forceRefresh?: boolean;
    }) => Shop[];
    [types.FETCH_AND_CACHE_PICKUP_RULES]: (options?: { forceRefresh?: boolean }) => PickupDateTimeRule[];
    /** Completes with the route to return to. */
    [types.SAVE_ORDER_CHANGE]: (change: { comment: string; changedBy: string }) => string;
    /** Completes with the route to return to. */
    [types.CANCEL_ORDER_CHANGE]: () => string;
  }
}
