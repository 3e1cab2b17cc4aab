/** What a browser's own words tell of it. */
export interface NavigatorTexts {
  userAgent?: string;
  vendor?: string;
  platform?: string;
  appName?: string;
  appVersion?: string;
}

/** Phones say "Mobi", name themselves, or use a browser made for phones; tablets count as desktops. */
export const isMobileBrowser = (text: string): boolean =>
  /mobi|iphone|ipod|opera mini|blackberry|bb10|windows (ce|phone)|symbian|nokia|webos/i.test(text) &&
  !/ipad|tablet/i.test(text);

export interface BrowserInfo {
  name: string;
  /** The main version's number. */
  version: string;
}

export function readBrowserInfo({ userAgent = '', appName = '', appVersion = '' }: NavigatorTexts): BrowserInfo {
  const [, word, digits] = /(opera|chrome|safari|firefox|msie|trident(?=\/))\/?\s*(\d+)/i.exec(userAgent) ?? [];
  if (word?.toLowerCase() === 'trident') return { name: 'IE', version: /rv[\s:]+(\d+)/.exec(userAgent)?.[1] ?? '' };
  // Browsers built on Chrome name it before themselves.
  const [, successor, itsVersion] = (word === 'Chrome' && /\b(OPR|Edge)\/(\d+)/.exec(userAgent)) || [];
  if (successor) return { name: successor === 'OPR' ? 'Opera' : successor, version: itsVersion! };
  return { name: word ?? appName, version: /version\/(\d+)/i.exec(userAgent)?.[1] ?? digits ?? appVersion };
}

export interface Platform {
  platformId: string;
  platformVersion?: string;
}

/** The version is the second entry of the user agent's first parentheses. */
export function readPlatform({ userAgent = '', platform = '' }: NavigatorTexts): Platform {
  const platformVersion = /\(([^)]*)\)/.exec(userAgent)?.[1]?.split(';')[1];
  return { platformId: platform, ...(platformVersion !== undefined && { platformVersion }) };
}
