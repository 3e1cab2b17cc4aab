import { appconfig } from '@/config/appconfig';

/** Where the application itself lives: its server in the phone app, the page's origin in a browser. */
export const ownAddress = (): string =>
  appconfig.mobile.isMobileApp() ? appconfig.mobile.getBaseUrl() : window.location.origin;
