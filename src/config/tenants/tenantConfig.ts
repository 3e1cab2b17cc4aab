import type { TenantId } from './tenantIds';

/** One brand's built-in settings. Read-only; a key that a brand does not give is absent. */
export interface TenantConfig {
  readonly tenantId: TenantId;
  readonly tenantIdPathName: string;
  readonly imageRootFolder: string;
  readonly tenantName: string;
  readonly tenantNameAdj?: string;

  readonly defaultChannelAlias: string;
  readonly globalTemplates?: {
    readonly defaultGlobalTemplate?: number | string;
    readonly channels?: readonly {
      readonly globalTemplateId?: number | string;
      readonly dnsPattern: null;
      readonly channelAlias: string;
    }[];
  };
  readonly locale: string;
  readonly enableDynamicLocalization?: boolean;
  readonly timeboxImplementation?: 'builtin' | 'alternative';
  /** Percent. */
  readonly vat: number;

  /** Days. */
  readonly defaultLeadTime?: number;
  readonly allowOrderPickupSameDay?: boolean;
  /** Staff, too, take orders only for the day itself, and only with the customer's e-mail address. */
  readonly ordersOnlyForToday?: boolean;
  readonly defaultPickupStartTime: TimeOfDay;
  readonly defaultPickupEndTime: TimeOfDay;
  readonly pickupDateTimeMinutesRange: number;
  readonly offsetTimeMinutes?: number;
  readonly offsetTimeMinutesRangeTo?: number | null;
  /**
   * Which of a shop's hours customers go by: those of its week, or only those that it names for single dates, these in
   * some brands only with the feature toggle `useShopApiInCheckout`. A day that has none gets the tenant's.
   */
  readonly pickupHoursFrom: 'week' | 'dates' | 'datesOfShopApi';
  /** From the last offered time to the end of the hours. */
  readonly minutesBeforePickupEnd?: number;
  /** In its last minutes nobody is sent to a shop any more. At a kiosk, who has begun may finish as long afterwards. */
  readonly minutesBeforeClosing?: number;
  /** Nobody is asked for a time: food is made when it is ordered. */
  readonly ordersAtOnce?: boolean;
  /** Gift type to milliseconds. */
  readonly productSelectionExpiration?: Readonly<Record<string, number | null>>;
  readonly smsVerificationLimit: number;
  readonly offerHeatedOffers?: boolean;
  /** Elsewhere customers pay when they order. */
  readonly takesPaymentAtPickup?: boolean;
  readonly excludedDiscountProductTypes?: readonly string[];
  readonly configurableASAP?: boolean;
  readonly tableServing?: boolean;
  readonly hasDeliveryOptions?: boolean;

  readonly checkoutOptions?: { readonly repeatEmailForVerification?: boolean };
  readonly shopSelectionEnabled?: boolean;
  readonly forceShopSelection?: boolean;
  readonly showShopImage?: boolean;
  readonly shopHomepage: string;
  readonly customerDataDeleteOffset?: number;
  readonly phoneNumberCountryCodes?: { readonly allowed: readonly string[]; readonly default: string };
  readonly simpleLoginForm?: boolean;
  readonly externalIdp?: boolean;
  readonly hasNotificationsPreScreen?: boolean;
  readonly hasTermsAndConditionsPage?: boolean;
  readonly smileyReportsSearchUrl: string;

  /** Milliseconds. */
  readonly timers?: {
    readonly resetOrderStateAfterMs?: number;
    readonly clearBasketAfterNoUpdateForMs?: number;
    readonly refreshKioskAfterInactiveForMs?: number;
    readonly clearBasketAfterNoUpdateForMsInterval?: number;
    readonly clearOrderAfterMsInterval?: number;
    readonly clearLocalizationCacheAfterMs?: number;
  };

  /** Who buys a dish chooses its bread, also where the group that is headed so is stored without a minimum. */
  readonly asksForBread?: boolean;
  readonly forceUpdateCart?: boolean;
  readonly allowUnavailableProductsInGroup?: boolean;
  readonly productDetails?: {
    readonly showIncludedInMenuIcons?: boolean;
    readonly showDetailsOnProductGroupTile?: boolean;
    readonly showGroupAndConfigurationSubHeader?: boolean;
    readonly displayNameWithFraction?: boolean;
    readonly showBackgroundImage?: boolean;
    readonly discountedPrice?: { readonly showBasePrice?: boolean; readonly showLabel?: boolean };
  };
  readonly precisionTwoWithZeros?: boolean;
  readonly precisionTwoWithHyphen?: boolean;
  readonly showPriceInCatalogBottom?: boolean;
  readonly showQuantityInCatalogBottom?: boolean;
  readonly showAnimationOnQuantityIncrease?: boolean;
  readonly productTileClickable?: boolean;
  readonly punchCard?: boolean;
  readonly useImageFromCloud?: {
    readonly pendingOrder?: boolean;
    readonly useBottomImagesWrapperBg?: boolean;
    readonly usePunchBottomImagesBg?: boolean;
    readonly useFlamesBackgroundLogin?: boolean;
  };

  readonly disabledAdminMenuPaths?: readonly string[];
  readonly adminMenuOverride?: readonly string[];
  readonly disabledAdminFeatures?: Readonly<Record<string, readonly string[]>>;
  readonly canSetMaxRequestDateTimeInterval?: boolean;
  readonly thirdPartyApi?: { readonly devazuzezu?: { readonly maxRequestDateTimeInterval?: number } };
  readonly shopRefreshTokens?: Readonly<Record<string, string>>;

  /** Whether the back office hides a feature; attached by the factory unless it is asked not to. */
  readonly isFeatureDisabled?: (area: string, feature: string) => boolean;
}

/** What a brand gives itself; the defaults beneath it may fill the rest. */
export type TenantData = Omit<TenantConfig, keyof TenantDefaults | 'isFeatureDisabled'> & Partial<TenantDefaults>;

export type TenantDefaults = Pick<TenantConfig, 'smsVerificationLimit' | 'vat' | 'smileyReportsSearchUrl' | 'locale'>;

export interface TimeOfDay {
  readonly hour: number;
  readonly minute: number;
}
