/** What surrounds a screen: meta elements, addresses, and what a visit leaves in the browser. */
import { getUrlParameterFromUrl } from '@/hosting/address';
import { ownAddress } from './address';

/** The document's one meta element of that name. */
export function setMetaAttribute(name: string, content: string): void {
  for (const meta of document.querySelectorAll('meta[name]')) {
    if (meta.getAttribute('name')?.toLowerCase() === name) meta.remove();
  }
  document.head.append(Object.assign(document.createElement('meta'), { name, content }));
}

/** Leaves for the site's own not-found page; search engines forget this address. */
export function load404Page(): void {
  setMetaAttribute('robots', 'noindex');
  const content = `0 url=${ownAddress().replace(/\/?$/, '/')}404.html`;
  document.head.append(Object.assign(document.createElement('meta'), { httpEquiv: 'refresh', content }));
}

/** For callers outside: leaves the application with a posted form. */
export function formRedirect({
  url,
  method = 'POST',
  data = {},
}: {
  url: string;
  method?: string;
  data?: Record<string, unknown>;
}): void {
  const form = Object.assign(document.createElement('form'), { action: url, method });
  for (const [name, value] of Object.entries(data)) {
    form.append(Object.assign(document.createElement('input'), { type: 'hidden', name, value: String(value) }));
  }
  document.body.append(form);
  form.submit();
}

export const getQueryString = (values: Record<string, unknown>): string =>
  Object.entries(values)
    .map((pair) => pair.map((text) => encodeURIComponent(String(text))).join('='))
    .join('&');

/** For callers outside. Writes the values as they are: `getQueryString` encodes them. */
export const addQueryString = (address: string, values: Record<string, string | number> = {}): string => {
  const pairs = Object.entries(values).map(([name, value]) => `${name}=${value}`);
  return pairs.length ? `${address}?${pairs.join('&')}` : address;
};

/** A parameter of any address text, such as a deep link's. */
export const getUrlParameter = (name: string, address: string): string => getUrlParameterFromUrl(address, name);

export const deleteItemsFromLocalStorage = (keys: readonly string[]): void =>
  keys.forEach((key) => localStorage.removeItem(key));

/** An employee benefit's one-time code, when it was saved, and where to go after the order. */
export const DEVAZUZEZU_KEYS = Object.freeze(['devazuzezuRedirectUrl', 'devazuzezuOtp', 'devazuzezuOtpSaveTime']);
export const deleteDevazuzezuKeys = (): void => deleteItemsFromLocalStorage(DEVAZUZEZU_KEYS);
