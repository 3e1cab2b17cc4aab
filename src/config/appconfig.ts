/** In which environment, for which tenant and through which channel the application runs. */
import { createNewError } from '@/domain/errors/appError';
import { createTimeBoxImpl } from '@/domain/time/timeBox';
import type { PhoneBridge } from '@/platform/phone/bridge';
import { isMobileBrowser, readBrowserInfo, readPlatform } from './browser';
import type { NavigatorTexts } from './browser';
import { deployment } from './deployment';
import { isProductionZone } from './environments';
import { createTransientReleaseToggles } from './releaseToggles';
import type { StartupGlobals } from './startupGlobals';
import { tenantDataFactory } from './tenants';
import type { TenantConfig } from './tenants/tenantConfig';
import type { GlobalTemplateName, TenantId } from './tenants/tenantIds';

/**
 * Each key must equal its value: readChannel looks an alias up among the keys and then returns
 * that same text as the channel.
 */
export const CHANNELS = Object.freeze({
  unknown: 'unknown',
  admin: 'admin',
  kiosk: 'kiosk',
  browser: 'browser',
  desktopBrowser: 'desktopBrowser',
  mobileBrowser: 'mobileBrowser',
  mobileApp: 'mobileApp',
} as const);
export type Channel = keyof typeof CHANNELS;

export type { GlobalTemplateName };
export type AppConfig = ReturnType<typeof createAppConfig>;

/** What is called without parentheses is fixed when the record is made; the operations read the page's globals anew. */
export function createAppConfig(globals: StartupGlobals, navigator: NavigatorTexts = {}) {
  const env = Object.freeze({
    NODE_ENV: 'production',
    enableReloadInterval: true,
    MOBILE: Object.freeze({
      serverApiUrl: deployment.serverApiUrl,
      appStoreUrl: deployment.appStoreUrl,
      playStoreUrl: deployment.playStoreUrl,
    }),
  });
  const isMobileApp = (): boolean => Boolean(globals.phoneBridge);
  const serverUrl = (): string => env.MOBILE.serverApiUrl;

  // With a phone bridge the page's own name is ignored and the server's address decides. Without
  // one, a page that names no environment gives "", which lies outside the production zone.
  const loadedEnvironment = (): string =>
    isMobileApp() ? environmentOfServer(serverUrl()) : (globals.LOADED_ENVIRONMENT ?? '');
  // Cuts at the first hyphen, so "d1-env" gives "d1" and a name without a hyphen stays whole.
  // Splitting yields at least one entry, even for "", so the assertion holds.
  const envPrefix = (): string => loadedEnvironment().split('-', 1)[0]!;
  const isProdZone = (): boolean => isProductionZone(envPrefix());

  // A snapshot, unlike loadedEnvironment, which may answer differently once the globals change.
  const envName = loadedEnvironment();
  if (envName) console.info(`Detected environment: ${envName}`);
  // None for a number that is no brand's.
  const tenantConfig = tenantDataFactory(globals.TENANT_ID ?? 2).getTenantData();
  const { tenantId } = tenantConfig;

  const apmServer = {
    protocol: 'https',
    port: 443,
    serviceName: 'TamselShop',
    serviceVersion: '1.0',
    flushInterval: 5000,
  };
  // The key type asks for an entry for each TenantId, so a new tenant doesn't compile until it is
  // listed here, if only as undefined. The sample rate is settled now: 0.05 for "p", "q" and "o",
  // otherwise 1.
  const apmRumConfig: Readonly<Record<`tid${TenantId}`, ApmRumConfig | undefined>> = Object.freeze({
    tid1: undefined,
    tid2: undefined,
    tid3: undefined,
    tid5: undefined,
    tid6: { ...apmServer, hostname: deployment.apmHostTid6, enabled: false, transactionSampleRate: 0.1 },
    tid100: {
      ...apmServer,
      hostname: deployment.apmHostTid100,
      enabled: true,
      transactionSampleRate: isProdZone() ? 0.05 : 1,
      centralConfig: true,
    },
  });

  // Freezing reaches this level only, which is why env and mobile are frozen separately. The data
  // layer stays the page's own array, so what is pushed here arrives there.
  return Object.freeze({
    env,
    isBetaMode: (): boolean => Boolean(globals.BETA_MODE),
    mobile: Object.freeze({
      isMobileApp,
      mobileEnvConfig: () => env.MOBILE,
      /** Of the installed phone app. */
      appVersion: (): Pick<PhoneBridge, 'version'> | undefined => globals.phoneBridge,
      getServerUrl: (): string => `${serverUrl()}/api`,
      getBaseUrl: serverUrl,
      // The vendor counts only if the user agent is missing or empty. With neither, the answer is
      // false.
      isMobileBrowser: (): boolean => isMobileBrowser(navigator.userAgent || navigator.vendor || ''),
      // For callers outside.
      mobileApi: (): PhoneBridge | undefined => globals.phoneBridge,
      navigator: () => navigator,
      getPaymentUrl: serverUrl,
      getPaymentSubsccriptionUrl: serverUrl,
    }),
    loadedEnvironment,
    clientTraceId: (): string => globals.CLIENT_TRACE_ID ?? '',
    // Asks the page, independently of isProdZone; a page without that function counts as not
    // production.
    isProductionEnvironment: (): boolean => globals.IS_PRODF?.() ?? false,
    envPrefix,
    isProdZone,
    isNonProdZone: (): boolean => !isProdZone(),
    envName,
    tenantId,
    tenantConfig,
    // An empty alias also falls back to the tenant's default, hence || and not ??. An unknown one
    // throws on each call, not when the record is made.
    channelAlias: (): Channel => readChannel(tenantId, globals.CHANNEL_ALIAS || tenantConfig.defaultChannelAlias),
    devazuzezuOtp: () => globals.DEVAZUZEZU_OTP,
    /** The one-time code as stored now: a link may have brought it after the start. */
    getDevazuZezuOtp: () => globals.getDevazuZezuOtpNow?.(),
    /** For callers outside. */
    devazuzezuOtpStorageKey: (): string => globals.DEVAZUZEZU_OTP_KEY ?? 'devazuzezuOtp',
    /** Where the partner's customers go back to; "" unless it is an address of a known partner. */
    devazuzezuRedirectUrl: (): string => partnerAddress(globals.DEVAZUZEZU_REDIRECT_URL),
    devazuzezuRedirectUrlStorageKey: (): string => globals.DEVAZUZEZU_REDIRECT_URL_KEY ?? 'devazuzezuRedirectUrl',
    logDevazuzezuOTP: () => globals.LOG_DEVAZUZEZU_OTP,
    devazuzezuOtpSaveTime: () => globals.DEVAZUZEZU_OTP_SAVE_TIME,
    paymentProcessingLogicHandle: () => globals.PAYMENT_PROCESSING_LOGIC_HANDLE ?? 'web',
    /** For callers outside. */
    initialUrl: () => globals.INITIAL_URL,
    setShopNumberInInitialUrl: (shop: unknown) => globals.setShopNumberInInitialUrl?.(shop),
    removeDevazuzezuOtp: (): void => globals.removeDevazuzezuOtp?.(),
    preselectedShopNumber: (): string => globals.SHOP_NUMBER ?? '',
    globalTemplateName: chooseTemplate(tenantConfig, globals.CHANNEL_ALIAS),
    fbPixel: globals.fbq ?? (() => undefined),
    googleTagManagerDataLayer: globals.dataLayer ?? [],
    browserInfo: readBrowserInfo(navigator),
    platform: readPlatform(navigator),
    timeBoxImpl: createTimeBoxImpl({ implementation: 'builtin' }),
    transientReleaseToggles: createTransientReleaseToggles(loadedEnvironment(), tenantId),
    apmRumConfig,
  });
}

export interface ApmRumConfig {
  protocol: string;
  hostname: string;
  port: number;
  serviceName: string;
  serviceVersion: string;
  enabled: boolean;
  transactionSampleRate: number;
  /** Milliseconds. */
  flushInterval: number;
  centralConfig?: boolean;
}

/** "https://q-shop.example" -> "q-env" */
function environmentOfServer(address: string): string {
  const host = address.replace(/^(\w+:)?\/\//, '');
  // Has to come first: "localhost:9000" has no known prefix and would otherwise end up as "p-env".
  if (host.includes('localhost')) return 'a-env';
  const prefix = host.split('-', 1)[0]!;
  // Whatever isn't recognised counts as production: "shop.example" has no hyphen, stays whole and
  // gives "p-env".
  return ['o', 'q', 'g', 'd', 't', 'e', 'd1'].includes(prefix) ? `${prefix}-env` : 'p-env';
}

function readChannel(tenantId: number, channel: string): Channel {
  // "mobile" is no key of CHANNELS, so it is translated before the lookup; for other tenants it is
  // refused.
  if (tenantId === 100 && channel === 'mobile') return CHANNELS.mobileBrowser;
  // Looks at own keys only, so inherited names such as "toString" don't pass.
  if (Object.hasOwn(CHANNELS, channel)) return channel as Channel;
  throw createNewError(`InvalidChannel ${channel}`);
}

/**
 * Takes the alias as the page gave it, without readChannel: tenant 100's "mobile" is looked up
 * under that name, and an unknown alias gets the tenant's default instead of an error.
 */
function chooseTemplate({ globalTemplates }: TenantConfig, channel?: string | null): GlobalTemplateName {
  const entry = channel && globalTemplates?.channels?.find(({ channelAlias }) => channelAlias === channel);
  // An entry that matches but has no id doesn't fall back to the tenant's default; it leads to
  // defaultGlobalTemplate.
  const id = entry ? entry.globalTemplateId : globalTemplates?.defaultGlobalTemplate;
  return id ? (`gt${id}` as GlobalTemplateName) : 'defaultGlobalTemplate';
}

/** Anybody can put an address into a link, so only known hosts count, and only web addresses. */
function partnerAddress(text?: string | null): string {
  try {
    // Without a base address, empty, missing or relative text makes the constructor throw, which
    // ends in "".
    const { protocol, hostname, href } = new URL(text ?? '');
    const isSafe = protocol === 'https:' || (protocol === 'http:' && hostname === 'localhost');
    return isSafe && deployment.partnerHosts.includes(hostname) ? href : '';
  } catch {
    return '';
  }
}

/**
 * Made once, when this module is first imported. The page's scripts must have set tenant, channel
 * and environment by then, because template, toggles and sample rate stay as they are now. An
 * unknown tenant makes the import itself fail.
 */
export const appconfig: AppConfig = createAppConfig(globalThis as unknown as StartupGlobals, globalThis.navigator);
