/** What several brands share. */
import type { TenantConfig } from './tenantConfig';
import type { TenantId } from './tenantIds';

export const identity = (tenantId: TenantId) => ({
  tenantId,
  tenantIdPathName: `tid${tenantId}`,
  imageRootFolder: `/static/tid${tenantId}/images`,
  vat: 0,
  shopHomepage: '/',
  customerDataDeleteOffset: 6,
});

export const minute = 60_000;
export const hour = 60 * minute;
export const day = 24 * hour;

/** Of the brands that empty a forgotten basket and a finished order by themselves. */
export const timersOfUnattendedShops = {
  resetOrderStateAfterMs: day,
  clearBasketAfterNoUpdateForMs: 2 * hour,
  refreshKioskAfterInactiveForMs: 10 * minute,
  clearBasketAfterNoUpdateForMsInterval: minute,
  clearOrderAfterMsInterval: minute,
};

export const noGiftExpires = { punchCardGift: null, gameGift: null };

/** The back office without the parts made for tenant 100. */
export const smallBackOffice = (...moreProductFeatures: string[]) => ({
  disabledAdminMenuPaths: ['synchronizations'],
  disabledAdminFeatures: {
    catalog: [
      'appendTemplate',
      'appendExternalID',
      'confirmationDialog',
      'catalogImagesDialog',
      'refreshShopsOnMounted',
      'splitCatalogIntoSections',
      'transformCatalogElements',
    ],
    priceRules: ['globalDiscountWithMax'],
    product: [
      'copyProduct',
      'upsellingProduct',
      'productOverrides',
      'productOptions',
      'productUiHints',
      'productSeo',
      'productAssortmentRules',
      'productGroups',
      'productConfigurations',
      'productUsage',
      'foreignKeyData',
      'displayName',
      'defaultPrice',
      'configurationStepsShown',
      'productDeliveryMethods',
      'productsByDepartment',
      'productListTitle',
      'subProductTitle',
      ...moreProductFeatures,
    ],
  },
});

/** The brands on the default template: a product needs days of notice, and the shop heats what can be heated. */
export const orderedDaysAhead = {
  defaultChannelAlias: 'browser',
  locale: 'da',
  enableDynamicLocalization: false,
  timeboxImplementation: 'alternative',
  pickupDateTimeMinutesRange: 30,
  pickupHoursFrom: 'datesOfShopApi',
  productSelectionExpiration: noGiftExpires,
  offerHeatedOffers: true,
  takesPaymentAtPickup: true,
  timers: { clearLocalizationCacheAfterMs: day },
} as const satisfies Partial<TenantConfig>;
