/*
 * Settings of the brand that runs on two templates: 2 for mobile browsers, 3 for kiosk and
 * desktop. It spells out its own back office menu and hidden features instead of taking the shared
 * small set. Its shop markers are computed by a helper below while the record is being built,
 * once, when the module loads.
 */
import { hour, identity, timersOfUnattendedShops } from './common';
import type { TenantData } from './tenantConfig';

/**
 * The record calls refreshTokens before the text reaches it, which works because function
 * declarations are hoisted; as a const arrow function it would throw on import. The SMS limit and
 * the smiley address are not given here, so they come from the factory's defaults.
 */
export const tid100: TenantData = {
  ...identity(100),
  tenantName: 'Vorlen',
  defaultChannelAlias: 'mobileBrowser',
  locale: 'da',
  enableDynamicLocalization: false,
  timeboxImplementation: 'builtin',
  globalTemplates: {
    defaultGlobalTemplate: 2,
    channels: [
      { channelAlias: 'mobileBrowser', globalTemplateId: 2, dnsPattern: null },
      { channelAlias: 'kiosk', globalTemplateId: 3, dnsPattern: null },
      { channelAlias: 'desktopBrowser', globalTemplateId: 3, dnsPattern: null },
    ],
  },

  defaultLeadTime: 0,
  allowOrderPickupSameDay: true,
  defaultPickupStartTime: { hour: 0, minute: 0 },
  defaultPickupEndTime: { hour: 23, minute: 59 },
  pickupDateTimeMinutesRange: 5,
  offsetTimeMinutes: 9,
  offsetTimeMinutesRangeTo: null,
  pickupHoursFrom: 'week',
  minutesBeforePickupEnd: 5,
  minutesBeforeClosing: 10,
  productSelectionExpiration: {},
  excludedDiscountProductTypes: ['Pant'],
  configurableASAP: true,
  tableServing: true,
  hasDeliveryOptions: true,

  checkoutOptions: { repeatEmailForVerification: false },
  shopSelectionEnabled: true,
  forceShopSelection: false,
  showShopImage: false,
  phoneNumberCountryCodes: { allowed: ['DK'], default: 'DK' },
  simpleLoginForm: true,
  externalIdp: true,
  hasNotificationsPreScreen: true,
  hasTermsAndConditionsPage: true,
  timers: { ...timersOfUnattendedShops, clearLocalizationCacheAfterMs: hour },

  asksForBread: true,
  forceUpdateCart: false,
  allowUnavailableProductsInGroup: false,
  productDetails: {
    showIncludedInMenuIcons: true,
    showDetailsOnProductGroupTile: true,
    showGroupAndConfigurationSubHeader: true,
    displayNameWithFraction: true,
    showBackgroundImage: false,
    discountedPrice: { showBasePrice: false, showLabel: false },
  },
  precisionTwoWithZeros: true,
  precisionTwoWithHyphen: false,
  showPriceInCatalogBottom: false,
  showQuantityInCatalogBottom: true,
  showAnimationOnQuantityIncrease: true,
  productTileClickable: true,
  punchCard: false,
  useImageFromCloud: {
    pendingOrder: true,
    useBottomImagesWrapperBg: false,
    usePunchBottomImagesBg: false,
    useFlamesBackgroundLogin: false,
  },

  adminMenuOverride: [
    'catalogPages',
    'products',
    'pickupRules',
    'priceRules',
    'tenantSettings',
    'featureToggle',
    'shops',
    'synchronizations',
  ],
  canSetMaxRequestDateTimeInterval: true,
  thirdPartyApi: { devazuzezu: { maxRequestDateTimeInterval: 14_400 } },
  shopRefreshTokens: refreshTokens(),
  disabledAdminFeatures: {
    catalog: ['newCatalog', 'disabledOldTemplate'],
    product: [
      'EANError',
      'descriptionTitle',
      'descriptionShort',
      'details',
      'infoBox',
      'productLink',
      'orderAndPickup',
      'SEO',
      'deliveryWarm',
      'commentsEnabled',
      'confirmByManager',
      'promoFilm',
      'externalId',
      'heatingInstructions',
      'productDepartment',
      'defaultPrice',
      'productOptions',
      'groupPriceOverride',
      'groupProductData',
      'productUiHints',
      'productAssortmentRules',
      'priceUnit',
      'productSeo',
      'overwriteStepperKiosk',
    ],
    pendingOrderScreen: [],
    configurationSteps: ['SIZE'],
    validationRules: ['eanOrPluRequired'],
    productInBeta: ['productAssortmentRules', 'productOptions', 'productSeo', 'productUiHints'],
    customTranslations: ['desktopName', 'mobileName'],
    shopInfo: ['addShopForm'],
    shops: ['expandedByDefault', 'hideShopAlias', 'hideTemporarilyClosedOptionsMsg', 'shopTimeZone'],
  },
};

/**
 * A first change marker for each shop's data. Any distinct ids do; they are made from the shop's number,
 * since written out they would weigh more than the rest of this file on every phone.
 */
function refreshTokens(): Record<string, string> {
  // Both ends of a pair belong to the range, hence the + 1 in the length: [9, 12] gives 9, 10, 11,
  // 12, and [30, 30] gives just 30. The ranges must not overlap, or a repeated number would
  // collapse into one key below.
  const numbers = [
    [0, 5],
    [9, 12],
    [15, 16],
    [21, 28],
    [30, 30],
    [34, 36],
    [40, 41],
    [43, 46],
    [48, 81],
  ].flatMap(([first, last]) => Array.from({ length: last! - first! + 1 }, (_, index) => first! + index));
  return Object.fromEntries(
    numbers.map((number) => {
      // Twelve digits fill the last group of the id, so shop 81 becomes 000000000081. The same
      // digits end the marker, which alone keeps the markers distinct.
      const digits = String(number).padStart(12, '0');
      // Math.imul keeps the low 32 bits as a signed number, and >>> 0 makes it unsigned; otherwise
      // toString(16) could put a minus sign into the id. Adding 1 keeps shop 0 from yielding zero:
      // its marker starts with 9e3779b1, that of shop 1 with 3c6ef362.
      const mixed = Math.imul(number + 1, 0x9e3779b1) >>> 0;
      // Small products have fewer than eight hex digits, so padding keeps the first group at full
      // length.
      return [`00000000-0000-0000-0000-${digits}`, `${mixed.toString(16).padStart(8, '0')}-5107-4e5c-9a3d-${digits}`];
    }),
  );
}
