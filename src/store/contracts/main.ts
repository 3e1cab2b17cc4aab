import type { ProductCatalog } from '@/domain/catalog/productCatalog';
import type { OrderMgrObject } from '@/domain/order/orderMgr';
import type {
  CatalogRecord,
  ProductCatalogData,
  ProductConfiguration,
  ProductGroupRecord,
  ProductRecord,
} from '@/domain/records/catalog';
import type { PriceRule } from '@/domain/records/rules';
import type { FeatureToggles, ServerData, TenantSettings } from '@/domain/records/serverData';

/** A failure that may be shown to the user: the server's answer, or what a screen posts. */
export interface GlobalError {
  errorCode?: string;
  /** What users read for the code. */
  text?: string | undefined;
  friendlyMessage?: string;
  errorTextUserFriendly?: string;
  customMessage?: string;
  message?: string;
  errors?: unknown;
  /** The HTTP status; 401 = the administrator's sign-in has expired. */
  code?: number | string;
  traceId?: string;
  data?: { validationResult?: Record<string, string[]>; [field: string]: unknown };
  suppressUserWarning?: boolean;
  [field: string]: unknown;
}

export interface DeployedVersion {
  deployTime: string;
  commitHash: string;
}

/** The four loads from which the store is made. */
export interface StartupData {
  productCatalogData: ProductCatalogData;
  priceRules: PriceRule[];
  serverData: ServerData;
  featureToggles: FeatureToggles;
}

export interface MainState {
  recomputeProductCatalog: boolean;
  /** An empty record after a failed refresh. */
  serverData: Partial<ServerData>;
  featureToggles: FeatureToggles;
  globalError: GlobalError | null;
  globalErrorMessage: string | null;
  customGlobalErrorMessage: string | null;
  redirectToLogin: boolean;
  productCatalogData: ProductCatalogData;
  /** Something was written that it lacks: it could not be read since. */
  isCatalogBehind: boolean;
  isFooterVisible: boolean;
  priceRules: PriceRule[];
  imageCDNRoot: string;
  selectionExpiredMessage: boolean;
  kioskRemoteRestartFlag: string | null;
  version: DeployedVersion | null;
  /** Today where the food is picked up, by which prices are chosen: "yyyy-MM-dd". */
  currentDay: string;
  /** "HH:mm", as the last minute had it. */
  currentTime: string;
}

declare module '../core' {
  interface StoreState {
    main: MainState;
  }
  interface StoreGetters {
    serverData: Partial<ServerData>;
    /** Absent after a failed refresh. */
    tenantSettings: TenantSettings | undefined;
    rawFeatureToggles: FeatureToggles;
    /** Name to bare value. */
    featureToggles: Record<string, unknown>;
    azureADLoginConfig: ServerData['azureADLoginConfig'];
    globalError: GlobalError | null;
    globalErrorMessage: string | null;
    customGlobalErrorMessage: string | null;
    selectionExpiredMessage: boolean;
    redirectToLogin: boolean;
    isFooterVisible: boolean;
    priceRules: PriceRule[];
    imageCDNRoot: string;
    latestKioskRemoteRestartFlag: string | null;
    latestVersion: DeployedVersion | null;
    envPrefix: string;
    channelAlias: string;
    /** What the chosen shop can't make today: ids, separated by commas. */
    stoppedToday: string;
    /** Priced for the chosen shop and today. Absent only for tenant 100's shop pages while no shop is chosen. */
    productCatalog: ProductCatalog | undefined;
    /** Absent exactly when `productCatalog` is. */
    orderMgrObject: OrderMgrObject | undefined;
  }
  interface StoreMutations {
    SET_SERVER_DATA: Partial<ServerData>;
    SET_APP_CONFIG: FeatureToggles;
    ADD_GLOBAL_ERROR: GlobalError;
    RECOMPUTE_PRODUCT_CATALOG_CACHE: boolean;
    ADD_SELECTION_EXPIRED_MESSAGE: void;
    CLEAR_SELECTION_EXPIRED_MESSAGE: void;
    CLEAR_GLOBAL_ERRORS: void;
    CLEAR_REDIRECT_TO_LOGIN: void;
    REFRESH_PRODUCT_CATALOG: ProductCatalogData;
    MISS_PRODUCT_CATALOG: void;
    CHANGE_FOOTER_VISIBILITY: boolean;
    STORE_LATEST_KIOSK_REMOTE_RESTART_FLAG: string;
    STORE_LATEST_DEPLOYED_VERSION: { DEPLOY_TIME: string; GIT_COMMIT_SHOP: string };
    SET_CURRENT_DAY: string;
    SET_CURRENT_TIME: string;
    SET_PRICE_RULES: PriceRule[];
  }
  interface StoreActions {
    /** Prices follow the day, and some dishes the clock: comes with each navigation, and from a timer on pages that stand still. */
    renewCurrentDay: () => void;
    cacheServerData: (options?: { forceRefresh?: boolean }) => void;
    ADD_GLOBAL_ERROR: (error: GlobalError) => void;
    ADD_SELECTION_EXPIRED_MESSAGE: () => void;
    CLEAR_SELECTION_EXPIRED_MESSAGE: () => void;
    CLEAR_GLOBAL_ERRORS: () => void;
    CLEAR_REDIRECT_TO_LOGIN: () => void;
    CHANGE_FOOTER_VISIBILITY: (visible: boolean) => void;
    STORE_LATEST_DEPLOYED_VERSION: (version: { DEPLOY_TIME: string; GIT_COMMIT_SHOP: string }) => void;
    STORE_LATEST_KIOSK_REMOTE_RESTART_FLAG: (flag: string) => void;
    createProduct: (product: Partial<ProductRecord>) => ProductRecord;
    updateProduct: (product: Partial<ProductRecord>) => void;
    updateProductImages: (product: Partial<ProductRecord>) => void;
    removeProduct: (id: string) => void;
    addCatalog: (catalog: Partial<CatalogRecord>) => CatalogRecord;
    updateCatalog: (catalog: Partial<CatalogRecord>) => void;
    insertProductGroup: (group: Partial<ProductGroupRecord>) => void;
    updateProductGroup: (change: { groupId: string; groupData: Partial<ProductGroupRecord> }) => void;
    removeProductGroup: (id: string) => void;
    insertProductConfiguration: (configuration: Partial<ProductConfiguration>) => void;
    updateProductConfiguration: (change: { configId: string; configData: Partial<ProductConfiguration> }) => void;
    removeProductConfiguration: (id: string) => void;
    updateAssortmentRulesByProduct: (change: { productId: string; shopIds: string[] }) => void;
    refreshProductCatalog: () => void;
    updateServerData: (setting: { settingName: string; settingValue: unknown }) => unknown;
  }
}
