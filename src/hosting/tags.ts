/*
 * Decides which outside scripts a tenant's page may load in its channel, and puts them into the
 * document. loadAll passes each loader through loadThirdPartyScript, which looks up the rules and
 * calls the loader only if its name is listed. Loaders leave globals on the window, such as fbq
 * and dataLayer, where calls and events can wait for a script still to come. Scripts that need
 * consent are inserted without a source. addSocialSdk and invokeConversionScript do not consult
 * the rules.
 */
import type { TenantId } from '@/config/tenants/tenantIds';
import { cleanAddress } from '@/domain/telemetry/cleanAddress';
import type { ScriptFunction } from './globals';
import type { Settings } from './settings';

export const THIRD_PARTY_SCRIPTS = Object.freeze({
  GOOGLE_TAG_MANAGER: 'GOOGLE_TAG_MANAGER',
  FACEBOOK_PIXEL: 'FACEBOOK_PIXEL',
  FACEBOOK_SDK: 'FACEBOOK_SDK',
  DYNATRACE: 'DYNATRACE',
  COOKIES_INFORMATION: 'COOKIES_INFORMATION',
});
type ScriptName = keyof typeof THIRD_PARTY_SCRIPTS;

/** Tenant, then channel: what may load. A channel that is not named loads nothing; "*" allows everything. */
const allowed: Record<TenantId, Partial<Record<string, readonly ScriptName[] | '*'>>> = {
  1: {},
  2: { default: ['GOOGLE_TAG_MANAGER', 'FACEBOOK_PIXEL', 'DYNATRACE', 'COOKIES_INFORMATION'], kiosk: [] },
  3: { default: ['GOOGLE_TAG_MANAGER', 'FACEBOOK_PIXEL', 'COOKIES_INFORMATION'] },
  5: { default: ['GOOGLE_TAG_MANAGER', 'FACEBOOK_PIXEL', 'COOKIES_INFORMATION'] },
  6: {
    default: ['GOOGLE_TAG_MANAGER', 'FACEBOOK_PIXEL', 'FACEBOOK_SDK'],
    mobile: ['GOOGLE_TAG_MANAGER', 'FACEBOOK_PIXEL', 'FACEBOOK_SDK'],
  },
  100: {
    default: ['GOOGLE_TAG_MANAGER', 'COOKIES_INFORMATION'],
    mobile: ['GOOGLE_TAG_MANAGER'],
    mobileBrowser: ['GOOGLE_TAG_MANAGER', 'COOKIES_INFORMATION'],
    desktopBrowser: ['GOOGLE_TAG_MANAGER', 'COOKIES_INFORMATION'],
    kiosk: ['GOOGLE_TAG_MANAGER'],
  },
};

/**
 * The default channel stands in for undefined only. A caller with null has to turn it into
 * "default" first, as loadAll does.
 */
export function loadThirdPartyScript(
  tenantId: TenantId,
  channel = 'default',
  script: ScriptFunction = () => {},
  name: string,
): void {
  const rules = allowed[tenantId];
  // The channel can be any text from an address. Without hasOwn, a channel called "constructor"
  // would find an inherited function, and the call of includes below would throw.
  const names = Object.hasOwn(rules, channel) ? rules[channel] : undefined;
  // An unknown channel gives undefined and ends here: tenant 2 on mobileBrowser loads nothing,
  // although its default list has four names.
  if (names !== '*' && !names?.includes(name as ScriptName)) return;
  script(tenantId, channel);
  // Tells that the loader has run, not that the script has arrived.
  console.log(`Loaded ${name} third party script`);
}

/** The pixel's queue: the calls wait in it until its script has come. */
type PixelQueue = ((...call: unknown[]) => void) & {
  /**
   * Missing until the pixel's script sets it; from then on calls go straight there.
   */
  callMethod?: (...call: unknown[]) => void;
  queue: unknown[][];
  loaded: boolean;
  version: string;
  push: unknown;
};

/** The loaders of the outside scripts. One without an address asks for nothing, but leaves its globals all the same. */
export function createTags(settings: Settings) {
  // Sends no request itself. The social SDK calls fbAsyncInit when it has loaded, so this has to
  // be in place before then.
  const initiateFacebookSDK: ScriptFunction = (tenantId) => {
    Object.assign(window, {
      fbAsyncInit: () =>
        (window as { FB?: { init(options: object): void } }).FB?.init({
          appId: settings.socialAppId(tenantId),
          autoLogAppEvents: true,
          xfbml: true,
          version: 'v9.0',
        }),
    });
  };

  const loadFacebookPixel: ScriptFunction = (tenantId) => {
    // A second call keeps the queue and the script element, and only adds another init.
    if (!window.fbq) {
      const queue = ((...call: unknown[]) => {
        if (queue.callMethod) queue.callMethod(...call);
        else queue.queue.push(call);
      }) as PixelQueue;
      // push is the queue function itself, so fbq.push(...) and fbq(...) do the same.
      Object.assign(queue, { push: queue, loaded: true, version: '2.0', queue: [] });
      // Set before the address is looked at: without an address, or without consent, callers still
      // find fbq and their calls wait.
      Object.assign(window, { fbq: queue, _fbq: queue });
      const script = heldBack(settings.pixelScript, 'cookie_cat_marketing');
      if (script) insertFirst(script);
    }
    const id = settings.pixelId(tenantId);
    // Goes through the queue like any other call: for the id "P-2" the entry is ['init', 'P-2'].
    if (id) window.fbq!('init', id);
  };

  const loadDynatrace = (): void => {
    const script = heldBack(settings.performanceScript, 'cookie_cat_statistic');
    if (script) document.head.append(script);
  };

  const loadGoogleTagManager: ScriptFunction = (tenantId) => {
    const { protocol, hostname, pathname, search } = window.location;
    // Keeps what others have already put in the list.
    window.dataLayer ??= [];
    // An outside service reads it: no codes and tokens.
    window.dataLayer.push({ originalLocation: cleanAddress(`${protocol}//${hostname}${pathname}${search}`) });
    // Comes after the address, so that entry is already ahead of the start event in the list.
    window.dataLayer.push({ 'gtm.start': Date.now(), event: 'gtm.js' });
    const id = settings.tagManagerId(tenantId);
    // Both the address and the tenant's id are needed. With the id "T-2" the source ends in
    // "?id=T-2".
    if (settings.tagManagerScript && id) insertFirst(newScript(`${settings.tagManagerScript}?id=${id}`));
  };

  const loadCookieInformation = (): void => {
    if (!settings.consentScript) return;
    // Loaded at once and not held back, since the held scripts get their source from the consent
    // service.
    const script = newScript(settings.consentScript);
    script.id = 'CookieConsent';
    script.setAttribute('data-culture', 'DA');
    document.head.append(script);
  };

  return {
    initiateFacebookSDK,
    loadFacebookPixel,

    /** What the page itself loads; in the phone app the application asks for the social tags later. */
    loadAll(tenantId: TenantId, storedChannel: string | null): void {
      // A channel of null or an empty text uses the tenant's default list.
      const channel = storedChannel || 'default';
      // The rules of tenant 6 allow both social tags on "mobile", so it is this check, not the
      // table, that keeps the page from loading them there.
      if (channel !== 'mobile') {
        loadThirdPartyScript(tenantId, channel, initiateFacebookSDK, 'FACEBOOK_SDK');
        loadThirdPartyScript(tenantId, channel, loadFacebookPixel, 'FACEBOOK_PIXEL');
      }
      loadThirdPartyScript(tenantId, channel, loadDynatrace, 'DYNATRACE');
      loadThirdPartyScript(tenantId, channel, loadGoogleTagManager, 'GOOGLE_TAG_MANAGER');
      loadThirdPartyScript(tenantId, channel, loadCookieInformation, 'COOKIES_INFORMATION');
    },

    /** The element waits for the visitor's consent; it is part of the page for every tenant. */
    addSocialSdk(): void {
      const script = heldBack(settings.socialSdkScript, 'cookie_cat_marketing');
      // Without an address there is no element to wait for consent.
      if (!script) return;
      script.defer = true;
      // Makes it a CORS request, which sends no cookies to another origin.
      script.crossOrigin = 'anonymous';
      document.body.append(script);
    },

    invokeConversionScript(amount?: number): void {
      // Set before the script is added, which reads it. Without an amount, or with 0, the value
      // stays what it was: 1.0 from conversionGlobals, or that of an earlier call.
      if (amount) Object.assign(window, { google_conversion_value: amount });
      if (settings.conversionScript) document.head.append(newScript(settings.conversionScript));
    },

    conversionGlobals: {
      google_conversion_id: settings.conversionId,
      google_conversion_label: settings.conversionLabel,
      google_conversion_value: 1.0,
      google_conversion_currency: 'DKK',
      google_remarketing_only: false,
    },
  };
}

function newScript(address: string): HTMLScriptElement {
  const script = document.createElement('script');
  // The order of arrival is left open: no script made here waits for another.
  script.async = true;
  script.src = address;
  return script;
}

/** Gets its source from the consent service once the visitor has accepted the category. */
function heldBack(address: string | undefined, category: string): HTMLScriptElement | undefined {
  if (!address) return undefined;
  // An empty source fetches nothing. The real address stands only in the data attribute until
  // consent is given.
  const script = newScript('');
  script.setAttribute('data-consent-src', address);
  script.setAttribute('data-category-consent', category);
  return script;
}

function insertFirst(script: HTMLScriptElement): void {
  // Any script in the document will do as the place; the head serves when there is none.
  const first = document.querySelector('script');
  if (first) first.before(script);
  else document.head.append(script);
}
