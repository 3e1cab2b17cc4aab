/**
 * What differs from one deployment to the next, given to the build as environment variables. All may be empty:
 * no outside address is then asked for, and no tenant is told by its host.
 */
const env: Record<string, string | undefined> = import.meta.env;

const list = (text = ''): string[] => text.split(',').flatMap((entry) => entry.trim() || []);

/** One variable for each tenant, such as VITE_PIXEL_ID_TID6. */
const ofTenant =
  (name: string) =>
  (tenantId: number): string | undefined =>
    env[`${name}_TID${tenantId}`];

export const settings = {
  /** The hosts that search engines may index, in lower case. */
  productionHosts: list(env['VITE_PRODUCTION_HOSTS']),
  /** Texts in an address that name tenant 6. */
  tenant6Hosts: list(env['VITE_TENANT_6_HOSTS']),
  /** Where tenant 100's visitors with a large screen go on request. */
  largeScreenAddress: env['VITE_LARGE_SCREEN_ADDRESS'],
  /** For the message to whoever sets up a kiosk. */
  kioskAddress: env['VITE_KIOSK_ADDRESS'] ?? '',

  tagManagerScript: env['VITE_TAG_MANAGER_SCRIPT'],
  tagManagerId: ofTenant('VITE_TAG_MANAGER_ID'),
  pixelScript: env['VITE_PIXEL_SCRIPT'],
  pixelId: ofTenant('VITE_PIXEL_ID'),
  socialSdkScript: env['VITE_SOCIAL_SDK_SCRIPT'],
  socialAppId: ofTenant('VITE_SOCIAL_APP_ID'),
  performanceScript: env['VITE_PERFORMANCE_SCRIPT'],
  consentScript: env['VITE_CONSENT_SCRIPT'],
  conversionScript: env['VITE_CONVERSION_SCRIPT'],
  conversionId: Number(env['VITE_CONVERSION_ID'] ?? 0),
  conversionLabel: env['VITE_CONVERSION_LABEL'] ?? '',
};

export type Settings = typeof settings;
