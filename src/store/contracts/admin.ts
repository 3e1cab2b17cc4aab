/*
 * Describes the admin part of the store: its state, and the names and payloads through which the
 * rest of the program reads and changes it. One order form shape serves both the quick form and
 * the bulk entries, which add an amount and their own day and time. The shapes are merged into the
 * interfaces of `../core`, so a name added here is known to the typed store everywhere. Nothing
 * here runs; the types only bind the code that implements and calls them.
 */
import type { CatalogRecord } from '@/domain/records/catalog';
import type { CustomerDetails, Order, OrderSendResult } from '@/domain/records/order';
import type { AdminDetails } from '@/domain/records/person';
import type { ProductSelectionData } from '@/domain/records/selection';
import type { HttpResponse } from '@/services/http';

/**
 * Also the base of `BulkOrderForm`, so a new required field must be filled in for bulk entries as
 * well.
 */
export interface AdminOrderForm {
  productSelections: ProductSelectionData[];
  shopData: { id?: string; [field: string]: unknown };
  /**
   * Both keys must be present; null stands for a day or time not chosen.
   */
  pickupData: { pickupDate: string | null; pickupTime: string | null };
  customerDetails: CustomerDetails;
  mustBeHeated: boolean;
  specialNotes: string;
  userConsent: boolean;
  vouchersRedeemed: string[];
}

/**
 * One entry can stand for many orders, so the length of the bulk list is not the number of orders.
 */
export interface BulkOrderEntry {
  /** How many identical orders to generate. */
  amount: number | string;
  /**
   * Holds a whole form of its own, so entries can differ in products, customer and pickup.
   */
  orderData: BulkOrderForm;
}

/** Its day and time stand beside `pickupData`, where the generator reads them. */
export type BulkOrderForm = AdminOrderForm & { pickupDate?: string; pickupTime?: string };

/**
 * Drafts, the session token and the selections sit under `persistedData`; loaded orders and
 * editing flags stand beside it.
 */
export interface AdminState {
  persistedData: {
    jwtToken: string | null;
    /** "day", "week" or what the overview puts in its address. */
    dateFilter: string;
    /**
     * The quick form's draft. Bulk drafts are kept apart in `orderFormBulk`.
     */
    orderForm: AdminOrderForm;
    /** Names the form's order to the server, so that a send whose answer was lost makes no second order. */
    orderFormKey: string;
    /** Newest first. */
    orderFormBulk: BulkOrderEntry[];
    /** They were sent, and no answer has come. */
    mayBulkBeMade: boolean;
    products: { selectedProductId: string | null };
    /**
     * The id may be a number or a text, and `1 === '1'` is false, so compare ids in one form.
     */
    catalogs: { selectedCatalogId: string | number | null; tempCatalog: CatalogRecord | null };
    /** Must come back from the directory's sign-in page. */
    azureADLoginState: string;
  };
  redirectUrl: string | null;
  adminDetails: AdminDetails | null;
  loadedOrders: Order[];
  pendingOrders: Order[];
  /** null = every department. */
  selectDepartmentId: number | null;
  catalogEditingState: boolean;
  productEditingState: boolean;
  /**
   * A position and not an id: with the newest entry first, the entry at 0 is at 1 once another is
   * added.
   */
  indexOfEditingOrderFromBulk: number;
}

/**
 * Carries one selection, not the whole list, and says which form it is meant for.
 */
export interface ProductSelectionEdit {
  productSelection: ProductSelectionData;
  /** Edit the bulk entry being edited instead of the quick form. */
  allowBulkOrderAdd?: boolean;
  remove?: boolean;
}

/**
 * Any subset of the other fields will do, such as `{ mustBeHeated: true }`. Product selections
 * have `ProductSelectionEdit` instead, and consent can't be passed this way.
 */
export type OrderFormEdit = Partial<Omit<AdminOrderForm, 'productSelections' | 'userConsent'>>;

/**
 * The count is called `amountOfOrder` here but `amount` in the stored entry, so one can't be
 * passed for the other.
 */
export interface BulkOrderAdd {
  /**
   * The amount may be text, as an input gives it: `'2' + 1` is `'21'`, so convert it before
   * calculating. `data` may lack fields that a stored entry must have.
   */
  dataForOrder: { amountOfOrder: number | string; data: Partial<BulkOrderForm> };
  isEditModeActive?: boolean;
}

/**
 * Merging works only because this file is a module and names the same one that declares the
 * interfaces. A property repeated elsewhere must have the same type.
 */
declare module '../core' {
  interface StoreState {
    admin: AdminState;
  }
  // Getters are flat: `orderForm` here is `admin.persistedData.orderForm` in the state, so a
  // reader need not know what is persisted.
  interface StoreGetters {
    jwtToken: string | null;
    dateFilter: string;
    orderForm: AdminOrderForm;
    orderFormBulk: BulkOrderEntry[];
    selectedProductId: string | null;
    tempCatalog: CatalogRecord | null;
    selectedCatalogId: string | number | null;
    azureADLoginState: string;
    loadedOrders: Order[];
    pendingOrders: Order[];
    adminDetails: AdminDetails | null;
    /** The same record as `adminDetails`. */
    shopDetails: AdminDetails | null;
    redirectUrl: string | null;
    selectDepartmentId: number | null;
    catalogEditingState: boolean;
    productEditingState: boolean;
    /**
     * Undefined when no entry belongs to the editing position, so callers must check before they
     * read it.
     */
    editingOrderFormBulk: BulkOrderEntry | undefined;
  }
  // Each name maps to its payload type, and `void` marks a mutation that takes none.
  interface StoreMutations {
    ADMIN_REFRESH_AD_LOGIN_STATE: void;
    ADMIN_SET_JWT_TOKEN: string | null;
    ADMIN_SET_ADMIN_DETAILS: AdminDetails;
    ADMIN_REMOVE_JWT_TOKEN: void;
    ADMIN_SET_REDIRECT_URL: string | null;
    ADMIN_ORDER_SET_DATE_FILTER: string;
    ADMIN_ORDER_SET_ORDERS: Order[];
    ADMIN_ORDER_TOTAL_PENDING_ORDERS: Order[];
    /** The payload of these four is the order's `extId`. */
    ADMIN_ORDER_CONFIRM: string;
    ADMIN_ORDER_REJECT: string;
    ADMIN_ORDER_REMOVE: string;
    ADMIN_ORDER_UPDATE: string;
    ADMIN_SELECT_DEPARTMENT: number | null;
    /**
     * The fields may be partial, but `extId` is required, since without it the order to update
     * could not be told.
     */
    ADMIN_UPSERT_ORDER: Partial<Order> & { extId: string };
    /**
     * Takes `orderId` where the mutations above take `extId`. Both are plain strings, so the
     * compiler won't notice a mix-up.
     */
    ADMIN_UPDATE_NEW_ORDER_FLAG: { orderId: string; flag: boolean };
    ADMIN_ORDER_FORM_EDIT_PRODUCT_SELECTION: ProductSelectionEdit;
    ADMIN_ORDER_FORM_EDIT_ORDER_DATA: OrderFormEdit;
    ADMIN_ORDER_FORM_RESET_ORDER_DATA: void;
    ADMIN_ORDER_BULK_FORM_NEW_ORDER_ADD: BulkOrderAdd;
    ADMIN_ORDER_BULK_FORM_RESET_ORDER_DATA: void;
    ADMIN_ORDER_BULK_FORM_MAY_BE_MADE: boolean;
    /** The payload of these three is the entry's position. */
    ADMIN_ORDER_BULK_FORM_REMOVE_ORDER_DATA: number;
    ADMIN_ORDER_BULK_FORM_DUPLICATE_ORDER_DATA: number;
    ADMIN_ORDER_BULK_FORM_EDIT_ORDER_DATA: number;
    ADMIN_SET_SELECTED_PRODUCT: { productId: string | null };
    ADMIN_SET_CATALOG_EDITING_STATE: { newStateValue: boolean };
    ADMIN_SET_SELECTED_CATALOG: { catalogId: string | number | null };
    ADMIN_SET_TEMP_CATALOG: { catalog: CatalogRecord | null };
    ADMIN_SET_PRODUCT_EDITING_STATE: { newStateValue: boolean };
  }
  // Each entry gives an action's payload and its result. Some names, such as
  // `ADMIN_SELECT_DEPARTMENT`, are both a mutation and an action, so dispatching and committing
  // them are different calls.
  interface StoreActions {
    /**
     * The result says nothing of the outcome. Here a shop is named by `shopId` with a password;
     * the directory sign-in takes `shopNumber` with an access token.
     */
    adminLogin: (credentials: { shopId: string | number; tenantId: number | string; password: string }) => void;
    adminADLogin: (credentials: {
      accessToken: string;
      tenantId: number | string;
      shopNumber: string | number;
    }) => void;
    cacheAdminDetails: (options?: { force?: boolean }) => void;
    /**
     * Confirming and rejecting need the order's `changeStatusToken` beside its id; deleting does
     * not.
     */
    confirmOrder: (order: { id: string; changeStatusToken: string }) => HttpResponse<Order>;
    rejectOrder: (order: { id: string; changeStatusToken: string; rejectData?: unknown }) => HttpResponse<Order>;
    deleteOrder: (order: { id: string; deleteData: Record<string, unknown> }) => unknown;
    /**
     * Wraps the order in a record, while the mutation `ADMIN_UPSERT_ORDER` takes it bare.
     */
    upsertOrder: (payload: { order: Partial<Order> & { extId: string } }) => void;
    ADMIN_SELECT_DEPARTMENT: (departmentId: number | null) => void;
    sendOrderMessageToCustomer: (message: { orderId: string; message: string }) => HttpResponse<unknown>;
    setOrderMessageAsRead: (order: { orderId: string }) => HttpResponse<unknown>;
    orderFormEditProductSelection: (edit: ProductSelectionEdit) => void;
    orderFormEditData: (edit: OrderFormEdit) => void;
    orderFormResetData: () => void;
    /**
     * Takes no payload, so the form must be complete in the state before this is dispatched.
     */
    orderFormSubmitOrder: () => OrderSendResult;
    ADMIN_ORDER_BULK_FORM_NEW_ORDER_ADD: (entry: BulkOrderAdd) => void;
    ADMIN_ORDER_BULK_FORM_RESET_ORDER_DATA: () => void;
    ADMIN_ORDER_BULK_FORM_EDIT_ORDER_DATA: (index: number) => void;
    removeOrderFromBulk: (index: number) => void;
    duplicateOrderFormBulk: (index: number) => void;
    /**
     * Likewise takes no entries, and its type returns none of the results.
     */
    sendBulkOrders: () => void;
    setSelectedProduct: (payload: { productId: string | null }) => void;
    setCatalogEditingState: (payload: { newStateValue: boolean }) => void;
    setSelectedCatalog: (payload: { catalogId: string | number | null }) => void;
    setTempCatalog: (payload: { catalog: CatalogRecord | null }) => void;
    /**
     * Takes the bare boolean, unlike `setCatalogEditingState` and unlike the mutation, which both
     * want `{ newStateValue }`.
     */
    setProductEditingState: (editing: boolean) => void;
  }
}
