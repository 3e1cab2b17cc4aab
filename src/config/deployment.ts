/** Settings of one deployment, given to the build as environment variables. */
// Absent where the code runs without the build: in the server and in benchmarks.
const settings = ((import.meta.env as unknown) ?? {}) as Record<string, string | undefined>;

const list = (text: string): string[] => text.split(',').map((entry) => entry.trim().toLowerCase());

const localOrigin = (): string => (globalThis.location?.hostname === 'localhost' ? globalThis.location.origin : '');

export const deployment = Object.freeze({
  /** Where the phone app finds the platform's server; a browser uses the page's own origin. */
  serverApiUrl: settings['VITE_SERVER_API_URL'] || (globalThis.location?.origin ?? ''),
  appStoreUrl: settings['VITE_APP_STORE_URL'] ?? '',
  playStoreUrl: settings['VITE_PLAY_STORE_URL'] ?? '',
  /** Base addresses of the retail group's API; without them the site's own server stands in. */
  retailApi: { v1: settings['VITE_RETAIL_API_V1'] ?? '', v2: settings['VITE_RETAIL_API_V2'] ?? '' },
  /** The service that plays the dishes' films. */
  videoHost: settings['VITE_VIDEO_HOST'] || '/stand-in',
  /** The retail group's own site, and the service that keeps its legal documents. */
  retailGroupSite:
    settings['VITE_RETAIL_GROUP_SITE'] || (localOrigin() ? `${localOrigin()}/stand-in/group` : 'https://kestrup.dk'),
  legalDocuments: settings['VITE_LEGAL_DOCUMENTS'] || `${localOrigin()}/stand-in/documents`,
  /** Scripts of the service that asks visitors for their consent, and that lists the site's cookies. */
  consentScript: settings['VITE_CONSENT_SCRIPT'] ?? '',
  cookieDeclarationScript: settings['VITE_COOKIE_DECLARATION_SCRIPT'] ?? '',
  /** Intake hosts of the monitoring agent; without one it stays silent. */
  apmHostTid6: settings['VITE_APM_HOST_TID6'] ?? '',
  apmHostTid100: settings['VITE_APM_HOST_TID100'] ?? '',
  /** The window around a kiosk's shop, which takes its payments. Without one, kiosks take none at their terminal. */
  kioskHostOrigin: settings['VITE_KIOSK_HOST_ORIGIN'] || localOrigin(),
  /** Hosts of the partner portals to which a customer may be sent back. */
  partnerHosts: list(settings['VITE_PARTNER_HOSTS'] ?? 'localhost'),
});
