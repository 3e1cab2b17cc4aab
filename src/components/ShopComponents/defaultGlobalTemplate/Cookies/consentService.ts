/** The outside service that declares the site's cookies and asks for consent. */
import { appconfig } from '@/config/appconfig';
import { deployment } from '@/config/deployment';

const servedEnvironments = ['d', 'o', 'p', 'q'];

function addScript(place: HTMLElement, id: string, address: string): void {
  const isServed = !appconfig.mobile.isMobileApp() && servedEnvironments.includes(appconfig.envPrefix());
  if (!isServed || !address.startsWith('https://')) return;
  const script = Object.assign(document.createElement('script'), { id, src: address, type: 'text/javascript' });
  script.dataset['culture'] = 'DA';
  place.append(script);
}

/** Lists the cookies in the element. */
export const declareCookies = (place: HTMLElement): void =>
  addScript(place, 'CookiePolicy', deployment.cookieDeclarationScript);

/** Lets the visitor choose, in the element "cicc-template". */
export const askForConsent = (): void => addScript(document.head, 'CookieConsent', deployment.consentScript);
