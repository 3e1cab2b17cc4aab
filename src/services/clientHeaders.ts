/*
 * Turns what is known of the page into a flat record of header strings; without a platform version
 * that header is left out altogether.
 */
import type { BrowserInfo, Platform } from '@/config/browser';

/** What every request tells the platform's server of the page that asks. */
export const clientHeaders = (page: {
  /**
   * 7 goes out as "7"; NaN or an infinite number goes out as "0".
   */
  tenantId: number;
  traceId: string;
  browser: BrowserInfo;
  platform: Platform;
}): Record<string, string> => ({
  'Content-Type': 'application/json',
  'X-Browser-Name': page.browser.name,
  'X-Browser-Version': page.browser.version,
  'X-Client-TraceId': page.traceId,
  'X-Client-Platform': page.platform.platformId,
  ...(page.platform.platformVersion && { 'X-Client-PlatformVersion': page.platform.platformVersion.trim() }),
  'X-Tenant-Id': String(Number.isFinite(page.tenantId) ? page.tenantId : 0),
});
