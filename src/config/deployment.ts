/** Settings of one deployment, given to the build as environment variables. */
// Absent where the code runs without the build: in the server and in benchmarks.
const settings = ((import.meta.env as unknown) ?? {}) as Record<string, string | undefined>;

const list = (text: string): string[] => text.split(',').map((entry) => entry.trim().toLowerCase());

export const deployment = Object.freeze({
  /** Where the phone app finds the platform's server; a browser uses the page's own origin. */
  serverApiUrl: settings['VITE_SERVER_API_URL'] || (globalThis.location?.origin ?? ''),
  appStoreUrl: settings['VITE_APP_STORE_URL'] ?? '',
  playStoreUrl: settings['VITE_PLAY_STORE_URL'] ?? '',
  /** Base addresses of the retail group's API; without them the site's own server stands in. */
  retailApi: { v1: settings['VITE_RETAIL_API_V1'] ?? '', v2: settings['VITE_RETAIL_API_V2'] ?? '' },
  /** Intake hosts of the monitoring agent; without one it stays silent. */
  apmHostTid6: settings['VITE_APM_HOST_TID6'] ?? '',
  apmHostTid100: settings['VITE_APM_HOST_TID100'] ?? '',
  /** Hosts of the partner portals to which a customer may be sent back. */
  partnerHosts: list(settings['VITE_PARTNER_HOSTS'] ?? 'localhost'),
});
