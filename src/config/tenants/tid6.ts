/*
 * Settings of a brand that sells only for the day itself, by browser and mobile app, both on
 * template 2. It builds on the shared small back office and extends the hidden features with an
 * area of its own. Of the timers it sets just the one for the localization cache, so none is given
 * for baskets or finished orders.
 */
import { day, identity, noGiftExpires, smallBackOffice } from './common';
import type { TenantData } from './tenantConfig';

/**
 * Kept in a constant because the record reads it twice: once as a whole, once to extend its hidden
 * features.
 */
const backOffice = smallBackOffice('overwriteStepperKiosk');

/**
 * Object spread replaces nested objects whole. The disabledAdminFeatures at the end must therefore
 * spread the shared lists again, or those for catalog, priceRules and product would be lost.
 */
export const tid6: TenantData = {
  ...identity(6),
  tenantName: 'brixo',
  defaultChannelAlias: 'browser',
  locale: 'da',
  enableDynamicLocalization: false,
  timeboxImplementation: 'alternative',
  globalTemplates: {
    defaultGlobalTemplate: 2,
    channels: [
      { channelAlias: 'browser', globalTemplateId: 2, dnsPattern: null },
      { channelAlias: 'mobileApp', globalTemplateId: 2, dnsPattern: null },
    ],
  },

  defaultLeadTime: 0,
  allowOrderPickupSameDay: true,
  ordersOnlyForToday: true,
  defaultPickupStartTime: { hour: 10, minute: 0 },
  defaultPickupEndTime: { hour: 22, minute: 0 },
  pickupDateTimeMinutesRange: 5,
  offsetTimeMinutes: 14,
  offsetTimeMinutesRangeTo: 16,
  pickupHoursFrom: 'dates',
  minutesBeforePickupEnd: 20,
  productSelectionExpiration: noGiftExpires,
  hasDeliveryOptions: false,

  checkoutOptions: { repeatEmailForVerification: false },
  shopSelectionEnabled: true,
  forceShopSelection: false,
  showShopImage: false,
  timers: { clearLocalizationCacheAfterMs: day },

  asksForBread: true,
  forceUpdateCart: true,
  allowUnavailableProductsInGroup: true,
  productDetails: {
    showIncludedInMenuIcons: false,
    showDetailsOnProductGroupTile: false,
    showGroupAndConfigurationSubHeader: false,
    displayNameWithFraction: false,
    showBackgroundImage: true,
    discountedPrice: { showBasePrice: true, showLabel: true },
  },
  precisionTwoWithZeros: false,
  precisionTwoWithHyphen: true,
  showPriceInCatalogBottom: true,
  punchCard: true,
  useImageFromCloud: {
    pendingOrder: false,
    useBottomImagesWrapperBg: true,
    usePunchBottomImagesBg: true,
    useFlamesBackgroundLogin: true,
  },

  ...backOffice,
  disabledAdminFeatures: {
    ...backOffice.disabledAdminFeatures,
    pendingOrderScreen: ['hasLoadingSpinner', 'showDeliveryMethod'],
  },
};
