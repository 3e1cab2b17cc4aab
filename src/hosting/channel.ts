import type { StartupStorage } from '@/config/startupGlobals';
import { getUrlParameterFromUrl } from './address';

export interface PageLoad {
  address: string;
  path: string;
  /** CSS pixels. */
  width: number;
  tenantId: number;
  inPhoneApp: boolean;
}

const widestPhone = 765;

/**
 * The channel of this load. It is stored: a page deep in the shop, or a load without the query, keeps the earlier one.
 * Whether the name is a channel at all is the configuration's to say.
 */
export function detectChannel(load: PageLoad, storage: StartupStorage): string | null {
  const asked = getUrlParameterFromUrl(load.address, 'channelAlias');
  const isPreview = Boolean(asked && getUrlParameterFromUrl(load.address, 'targetGroup'));
  const store = (channel: string) => storage.setItem('channel', channel);

  if (asked) store(asked);
  if (load.inPhoneApp) store('mobileApp');
  if (load.tenantId === 100 && !isPreview && storage.getItem('channel') !== 'kiosk' && mayChange(load.path)) {
    store(load.width <= widestPhone ? 'mobileBrowser' : 'desktopBrowser');
  }
  if (!load.inPhoneApp && storage.getItem('devazuzezuRedirectUrl')) store('mobileBrowser');
  return storage.getItem('channel');
}

/** A window that is resized in the middle of an order must not change the template. */
const mayChange = (path: string): boolean =>
  path === '/' || path === '/shop-selection' || path.startsWith('/subscribe/');
