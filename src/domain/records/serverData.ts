export interface ServerData {
  tenantSettings: TenantSettings;
  imageCDNRoot: string;
  defaultTimeZone: string;
  /** Such as "p-env". */
  loadedEnvironment: string;
  isProductionEnvironment?: boolean;
  azureADLoginConfig?: { clientID: string; tenantID: string };
  idpService?: IdpService;
  paymentNetsPublicData?: { embeddedPaymentScriptUrl: string; checkoutKey: string };
}

/** Settings of the customers' identity provider. */
export interface IdpService {
  /** "QuorvelIdp", "Auth0" or "Gigya" */
  provider: string;
  clientId: string;
  authUrl: string;
  authServer: string;
  managementApi?: { domain?: string; hookUrl?: string; signAlg?: string; signSecret?: string };
  [field: string]: unknown;
}

/** The tenant's settings on the server. Any of them may be missing: each reader has its own fallback. */
export interface TenantSettings {
  timers?: {
    clearLocalizationCacheAfterMs?: number | null;
    clearBasketAfterNoUpdateForMs?: number | null;
    resetOrderStateAfterMs?: number | null;
  };
  asapWaitingTime?: { minutes: number; seconds: number };
  /** The folders of the picture store: "8T5". */
  productImageRatios?: string[];
  productImageMinWidth?: number;
  /** The options that staff may set, by the kind of their values: "boolean", "string", "select", "number", "other". */
  groupKeyTypes?: Record<string, string[]>;
  configurationKeyTypes?: Record<string, string[]>;
  removeLocalStorageDataAfterTimestamp?: number;
  /** Product kind to milliseconds. */
  productSelectionExpiration?: Record<string, number | null | ''>;
  /** Of tenant 6, with references of its own: "eatIn", "takeAway". */
  deliveryMethods?: { value: number; ref: string; [field: string]: unknown }[];
  disableZeroBasketOrders?: { isDisabled: boolean; errorText: string };
  failedOrderCustomTitle?: string;
  failedOrderCustomText?: string;
  isTenantUnavailable?: boolean;
  isTenantUnavailableAndroid?: boolean;
  isTenantUnavailableIos?: boolean;
  tenantUnavailableCustomText?: string;
  tenantUnavailableCustomTextAndroid?: string;
  tenantUnavailableCustomTextIos?: string;
  minimumMobileVersion?: { ios: string; android: string };
  appUpdateUrls?: { appStoreUrl: string; playStoreUrl: string };
  androidUpdateHeaderText?: string;
  androidUpdateBodyText?: string;
  iOsUpdateHeaderText?: string;
  iOsUpdateBodyText?: string;
  gameSettings?: { tenantHasGame: boolean; gameUrl: string };
  kioskRemoteRestartFlag?: string;
  shopRefreshTokens?: Record<string, string>;
  imageResizeMultiplier?: number;
  [setting: string]: unknown;
}

/** A bare value, or a record that holds it. */
export type FeatureToggles = Record<string, unknown>;
