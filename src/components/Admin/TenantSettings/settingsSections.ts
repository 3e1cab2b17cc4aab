/** The tenant's settings, block by block. */
import { appconfig } from '@/config/appconfig';
import { i18n } from '@/services/i18n';
import type { NamesIn } from '@/services/i18n';
import type { Field } from '../kit/form/fields';

/**
 * One unit of saving. `names` are top-level settings, while the paths in `fields` may reach deeper
 * into them. `group` derives the names from the paths; where they are written out by hand, each
 * field's first path segment has to be among them.
 */
export interface SettingsGroup {
  /** The settings that are stored together, in this order. */
  names: readonly string[];
  /**
   * In the order of display, which may differ from that of `names`: the failed order dialog shows
   * its title first but names its text first.
   */
  fields: readonly Field[];
}
/**
 * Everything but the title is optional and can be combined: the product count has a toggle and a
 * group, while the reset section has nothing but its `part`.
 */
export interface SettingsSection {
  title: string;
  /** Feature toggles by their names, with their labels. */
  toggles?: Readonly<Record<string, string>>;
  /**
   * Settings in separate groups are stored apart from each other, as the four update texts of the
   * app versions are.
   */
  groups?: readonly SettingsGroup[];
  /** What the section does besides; the page knows how. */
  part?: 'cache' | 'reset' | 'restart' | 'versions';
}

type Name = NamesIn<'admin.tenantSettings.tenantSettingsMain'>;
export const text = (name: Name): string => i18n.t(`admin.tenantSettings.tenantSettingsMain.${name}`);

/** All fields of one setting, or a setting that is a single value. */
const group = (...fields: Field[]): SettingsGroup => ({
  names: [...new Set(fields.map(({ path }) => path.split('.')[0]!))],
  fields,
});
const words = (path: string, label: string): Field => ({ kind: 'text', path, label });
/**
 * Sets no limits of its own; `patient` adds the lower one where it is wanted. The dialog timeout
 * goes without it because it counts seconds, and its default of 10 would fail a minimum of 5000.
 */
const whole = (path: string, label: string, unit?: string): Field => ({ kind: 'whole', path, label, unit });
/** Who means seconds or minutes would empty every basket, or keep the kiosks busy with nothing else. */
const patient = (field: Field): Field => ({
  ...field,
  rules: [(ms) => !ms || Number(ms) >= 5000 || text('tooShort')],
});
/** A switch, and what is asked for while it is on. */
const switched = (path: string, label: string, fields: Field[]): SettingsGroup => {
  // Takes a path of exactly two parts: "gameSettings.tenantHasGame" gives `gameSettings` and
  // `tenantHasGame`. With a single part `member` would be "", and the dependent fields would stay
  // hidden; anything after a second part is ignored.
  const [name = '', member = ''] = path.split('.');
  // A tenant that has never stored the setting has no object under `name`; that counts as switched
  // off, so the fields are hidden instead of the lookup failing.
  const hidden = (draft: Record<string, Record<string, unknown> | undefined>) => !draft[name]?.[member];
  // The switch itself gets no `hidden`, or nobody could turn it on again. The other fields are
  // copied, and a `hidden` of their own would be replaced. As long as their paths begin with the
  // same name as the switch, `group` finds one name, and switch and fields are stored together.
  return group({ kind: 'switch', path, label }, ...fields.map((field) => ({ ...field, hidden })));
};

/** Closes the shop on one kind of device for every customer. */
const closing = (title: Name, device: string, name = ''): SettingsSection => ({
  title: text(title),
  groups: [
    group({ kind: 'switch', path: `isTenantUnavailable${name}`, label: `Disable ${device}`, alarm: true }),
    group(words(`tenantUnavailableCustomText${name}`, `Insert custom text for disabled ${device}`)),
  ],
});
/**
 * Makes two fields, for example `appMonitoringAlarmSettings.confirmed.warning` and
 * `appMonitoringAlarmSettings.confirmed.fatal`. `toShown` puts an empty object under each name
 * used here, so that the paths have something to point into; a further name needs an entry there
 * too. All share the first segment, so every threshold is stored as part of one setting.
 */
const threshold = (name: string, label: Name): Field[] =>
  (['warning', 'fatal'] as const).map((level) =>
    whole(`appMonitoringAlarmSettings.${name}.${level}`, `${text(label)}: ${text(level)}`),
  );

/**
 * A function, not a constant, so texts and the tenant's configuration are read at each call. The
 * configuration decides whether the timers get an additional group; otherwise an empty list is
 * spread and nothing is added. The first segment of a path is also the name by which `toStored`
 * finds a conversion: `productImageRatios` is edited as text and split into a list, and under a
 * name unknown there the text would be stored as typed.
 */
export const settingsSections = (): SettingsSection[] => [
  {
    title: text('featureToggle'),
    toggles: {
      prepaidOrdersEnabled: 'Prepaid Orders',
      postpaidOrdersEnabled: 'Postpaid Orders',
      eatInEnabled: 'Eat in',
      takeAwayEnabled: 'Take away',
      userNewNorvane: 'New norvane',
      orderDepartmentConfirmations: 'Order acceptance from multiple departments',
      displayMealCounter: 'Meal counter',
      displayMealCounterPage: 'Product counter overview',
      shopCheckoutDeactivateByRules: 'Deactivate shops with rules',
      clientScreenChangeLogging: 'Screen change tracking',
      punchCardEnabled: 'Punch card',
      dividerBetweenProductsInBasket: 'Divider between products in basket',
      searchForProductsAndCategories: 'Search field for categories and products',
      feedbackEnabled: 'Enable email feedback',
    },
  },
  {
    title: text('failedOrderDialog'),
    toggles: { enableFailedOrderDialog: 'Switch failed order dialog on/off' },
    groups: [
      {
        names: ['failedOrderCustomText', 'failedOrderCustomTitle'],
        fields: [
          words('failedOrderCustomTitle', text('failedOrderTitle')),
          { kind: 'area', path: 'failedOrderCustomText', label: text('failedOrderText') },
        ],
      },
    ],
  },
  {
    title: text('productImageUpload'),
    groups: [
      {
        names: ['productImageMinWidth', 'productThumbnailWidth', 'productImageRatios', 'productThumbnailCreating'],
        fields: [
          words('productImageRatios', text('allowedRatios')),
          whole('productImageMinWidth', text('minWidth'), 'px'),
          words('productThumbnailCreating', 'Allowed thumbnail ratios:'),
          whole('productThumbnailWidth', 'Thumbnail width:', 'px'),
        ],
      },
    ],
  },
  {
    title: 'Kiosk timeout settings',
    groups: [
      group(
        patient(whole('kioskIdleDialogActivationTimeout', 'Idle timeout:', 'ms')),
        whole('kioskIdleDialogExpirationTimeout', 'Dialog timeout:', 's'),
      ),
    ],
  },
  {
    title: 'Kiosk interval check settings',
    groups: [
      group(
        patient({
          kind: 'decimal',
          path: 'deployVersionIntervalTimer',
          label: 'How often the kiosks will check for new version in milliseconds:',
          hint: 'The changes will be applied after the next reload of the kiosk applications',
          unit: 'ms',
        }),
      ),
    ],
    part: 'restart',
  },
  {
    title: 'SEO redirects',
    groups: [group(words('seoSettings.redirectUrls', 'Urls that redirect to main page:'))],
  },
  {
    title: text('gameLink'),
    groups: [
      switched('gameSettings.tenantHasGame', 'Switch game on/off', [words('gameSettings.gameUrl', text('URL'))]),
    ],
  },
  {
    title: text('productSelection'),
    groups: [group({ kind: 'json', path: 'productSelectionExpiration', label: text('productSelectionUnit') })],
  },
  {
    title: text('zeroBasketDisabled'),
    groups: [
      switched('disableZeroBasketOrders.isDisabled', 'Switch zero basket on/off', [
        words('disableZeroBasketOrders.errorText', text('errorText')),
      ]),
    ],
  },
  {
    title: text('idProviderSettings'),
    groups: [
      group(words('idpSettings.idpLink', text('providerURL')), words('idpSettings.callbackLink', text('callbackURL'))),
    ],
  },
  {
    title: text('productCount'),
    toggles: { punchCardAnimation: 'Punch card animation' },
    groups: [
      group({
        kind: 'select',
        path: 'productCounterType',
        label: text('productCountBy'),
        choices: [
          { id: 'countPerTenant', name: 'Count per tenant' },
          { id: 'countPerShop', name: 'Count per shop' },
        ],
      }),
    ],
  },
  {
    title: text('appVersion'),
    part: 'versions',
    groups: [
      group(
        words('appUpdateUrls.appStoreUrl', text('appStoreURL')),
        words('appUpdateUrls.playStoreUrl', text('playStoreURL')),
      ),
      group(words('iOsUpdateHeaderText', text('iOSUpdateHeader'))),
      group(words('iOsUpdateBodyText', text('iOSUpdateBody'))),
      group(words('androidUpdateHeaderText', text('androidUpdateHeader'))),
      group(words('androidUpdateBodyText', text('androidUpdateBody'))),
    ],
  },
  closing('disableSite', 'Desktop site'),
  closing('disableAndroid', 'Android app', 'Android'),
  closing('disableiOs', 'iOS app', 'Ios'),
  {
    title: text('clientMonitoring'),
    groups: [
      switched('apmRumSettings.active', 'Switch apm-rum on/off', [
        words('apmRumSettings.eventLimit', text('eventLimit')),
        words('apmRumSettings.transactionSampleRate', text('transSampleRate')),
      ]),
    ],
  },
  { title: text('resetLocalStorage'), part: 'reset' },
  {
    title: text('signIn'),
    toggles: {
      signUpLandingPage: 'Sign up landing page',
      copyLoginEmailToCartUserData: 'Copy email from login to user data in cart',
    },
  },
  {
    title: text('timers'),
    groups: [
      group(
        whole('timers.clearLocalizationCacheAfterMs', text('setRefreshLocalizationTime'), 'ms'),
        patient(whole('timers.clearBasketAfterNoUpdateForMs', text('setClearBasketTime'), 'ms')),
        patient(whole('timers.resetOrderStateAfterMs', text('setResetOrderTime'), 'ms')),
      ),
      ...(appconfig.tenantConfig.canSetMaxRequestDateTimeInterval
        ? [
            group(
              whole(
                'thirdPartyApi.devazuzezu.maxRequestDateTimeInterval',
                'Set Devazuzezu ( 3rd party API) date time interval',
              ),
            ),
          ]
        : []),
    ],
  },
  { title: text('clearCache'), part: 'cache' },
  { title: text('feedbackEmail'), groups: [group(words('feedbackEmail', text('email')))] },
  {
    title: text('appMonitoring'),
    groups: [
      group(
        ...threshold('confirmed', 'confirmed'),
        ...threshold('captured', 'captured'),
        ...threshold('norvaneDepositRegistrationSent', 'deposit'),
        ...threshold('norvaneSalesRegistrationSent', 'sales'),
      ),
    ],
  },
];
