/** What `/monitoring` and `/feature-toggles` tell of a brand: what all brands share, and what one sets differently. */
import type { ProductConfigurationOptions, ProductGroupOptions } from '@/domain/records/catalog';
import type { TenantSettings } from '@/domain/records/serverData';
import type { TenantRecord } from './collections';

const minute = 60_000;

type KeyType = 'boolean' | 'string' | 'select' | 'number' | 'other';
/** With what staff set each option in the product editor; null where they can't. */
type KeyTypes<Options> = { [Name in keyof Options]-?: KeyType | null };

const groupOptions: KeyTypes<ProductGroupOptions> = {
  allowMultipleSelection: 'boolean',
  countPerAmount: 'boolean',
  displayPrices: 'boolean',
  groupQuantityPerProductQuantity: 'boolean',
  includedInMenuPrice: 'boolean',
  isHidden: 'boolean',
  useInGroupOnly: 'boolean',
  appearanceType: 'string',
  customPriceLabel: 'string',
  description: 'string',
  details: 'string',
  staticImage: 'string',
  staticText: 'string',
  defaultSelected: 'select',
  groupType: 'select',
  freeQuantity: 'number',
  maxQuantity: 'number',
  minQuantity: 'number',
  position: 'number',
  showIfConfigurationOptionSelected: 'other',
  subProductPositions: 'other',
  customWarningMaximum: null,
  customWarningMinimum: null,
};
const configurationOptions: KeyTypes<ProductConfigurationOptions> = {
  isSizeConfiguration: 'boolean',
  appearanceType: 'string',
  customWarning: 'string',
  defaultSelected: 'number',
  maxLength: 'number',
  maxQuantity: 'number',
  minQuantity: 'number',
  defaultSelectedArray: 'other',
  foreignIds: 'other',
  foreignNames: 'other',
  options: 'other',
  replaces: null,
};

const byType = (options: Record<string, KeyType | null>): Record<KeyType, string[]> => {
  const of = (type: KeyType) => Object.keys(options).filter((name) => options[name] === type);
  return {
    boolean: of('boolean'),
    string: of('string'),
    select: of('select'),
    number: of('number'),
    other: of('other'),
  };
};
const keyTypes = { groupKeyTypes: byType(groupOptions), configurationKeyTypes: byType(configurationOptions) };

const settingsOfAll: TenantSettings = {
  timers: {
    // New texts show at once.
    clearLocalizationCacheAfterMs: 1,
    clearBasketAfterNoUpdateForMs: 120 * minute,
    resetOrderStateAfterMs: 24 * 60 * minute,
  },
  asapWaitingTime: { minutes: 15, seconds: 0 },
  minimumMobileVersion: { ios: '1.0.0', android: '1.0.0' },
  ...keyTypes,
  keyTypeDefaults: keyTypes,
  productImageRatios: ['8T5', '1T1', '8T7'],
  productImageMinWidth: 800,
  productThumbnailWidth: 320,
  productThumbnailCreating: ['8T5', '1T1', '8T7'],
  productCounterType: 'countPerShop',
  imageResizeMultiplier: 2,
  kioskIdleDialogActivationTimeout: minute,
  kioskIdleDialogExpirationTimeout: 10,
  deployVersionIntervalTimer: 5 * minute,
};

/** Every switch that the application knows. Those that no brand turns on are off. */
const toggles = {
  activeDirectoryIntegrationFeature: 'Butikker kan logge ind med arbejdspladsens konto',
  adminQuickOrderFeature: 'Personalet kan oprette hurtige ordrer',
  clientScreenChangeLogging: 'Logger, hvilke skærme kunderne ser',
  closeDownShop: 'Butikken kan selv lukke for dagens afhentning',
  copyLoginEmailToCartUserData: 'Kundens e-mail er udfyldt ved bestilling',
  customerCompensationInfo: 'Viser siden om kompensation til kunder',
  defaultOrderDeletionMessages: 'Faste begrundelser, når en ordre slettes',
  defaultOrderRejectionMessages: 'Faste begrundelser, når en ordre afvises',
  deleteOrderFeature: 'Personalet kan slette ordrer',
  displayIngredientsInOrderDayPrint: 'Dagens print viser ingredienser',
  displayMealCounter: 'Viser tælleren over solgte retter',
  displayMealCounterPage: 'Viser siden med tælleren over solgte retter',
  displayShopExtraInfoBoxes: 'Butikkens egne beskeder ved bestilling',
  dividerBetweenProductsInBasket: 'Streg mellem varerne i kurven',
  eatInEnabled: 'Kunden kan spise i restauranten',
  embeddedPaymentEnabled: 'Betaling på bestillingssiden i stedet for på en side for sig',
  enableAuthentication: 'Kunden kan logge ind',
  enableFailedOrderDialog: 'Kunden får besked, hvis ordren ikke nåede kassen',
  enableNavigationBar: 'Menu langs skærmens nederste kant',
  enableSubscription: 'Medlemskaber',
  feedbackEnabled: 'Kunden kan give sin mening',
  generalShopSettings: 'Butikken retter selv varm mad og betaling',
  hideMenuForGlobalShopSelection: 'Skjuler menuen, indtil en butik er valgt',
  limitToLeadTime: 'Betaling på nettet kun, når maden hentes inden for så mange dage',
  managerEmails: 'Butikken retter selv sine e-mailadresser',
  marketingCards: 'Kort med nyheder på forsiden',
  mustAcknowledgePrivacyPolicy: 'Kunden skal acceptere privatlivspolitikken',
  orderDepartmentConfirmations: 'Hver afdeling bekræfter sin del af ordren',
  orderMoreBtnLeadsToHomepage: 'Bestil mere fører til forsiden',
  postpaidOrdersEnabled: 'Kunden kan betale ved afhentning',
  prepaidOrdersEnabled: 'Kunden kan betale på nettet',
  punchCardAnimation: 'Stjernen bevæger sig, når den er optjent',
  punchCardEnabled: 'Stempelkort',
  searchForProductsAndCategories: 'Søgning i menuen',
  shopCheckoutDeactivateByRules: 'Butikker uden ledige tider kan ikke vælges',
  signUpLandingPage: 'Forsiden beder om login',
  stepByStepSubproductSelection: 'Tilvalg åbner ét ad gangen',
  subscriptionPaymentUpdate: 'Medlemmer kan skifte betalingskort',
  subscriptionUpgradeDowngrade: 'Medlemmer kan skifte plan',
  takeAwayEnabled: 'Kunden kan tage maden med',
  useCustomLegalTextLinks: 'Egne links til vilkår',
  useShopApiInCheckout: 'Butikkens åbningstider hentes fra kæden',
  userNewNorvane: 'Ny registrering i kassesystemet',
  voucherEnabled: 'Rabatkoder',
};
export type Toggle = keyof typeof toggles;

const onEverywhere: Toggle[] = [
  'adminQuickOrderFeature',
  'closeDownShop',
  'clientScreenChangeLogging',
  'defaultOrderDeletionMessages',
  'defaultOrderRejectionMessages',
  'deleteOrderFeature',
  'generalShopSettings',
  'managerEmails',
  'prepaidOrdersEnabled',
];

export const tenant = (tenantId: number, switchedOn: Toggle[], settings: TenantSettings): TenantRecord => ({
  id: String(tenantId),
  tenantId,
  tenantSettings: { ...settingsOfAll, ...settings },
  featureToggles: Object.fromEntries(
    Object.entries(toggles).map(([name, description]) => [
      name,
      { value: [...onEverywhere, ...switchedOn].includes(name as Toggle), description },
    ]),
  ),
});
