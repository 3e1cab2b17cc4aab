/*
 * Checks the document title, the reading of address parameters and the move to the not-found page
 * against a real `window` and `document`. Both are shared by the tests, so each test's traces are
 * removed after it.
 */
import { afterEach, expect, it } from 'vitest';
import { appconfig } from '@/config/appconfig';
import { getUrlParameter, load404Page, setMetaAttribute } from './pages';
import { getDocumentTitle } from './pageTitle';

afterEach(() => {
  // Left in place, the last environment would decide the prefix of later titles.
  delete window.LOADED_ENVIRONMENT;
  document.head.innerHTML = '';
});

it.each([
  ['d-env', 'd-'],
  ['p-env', ''],
  [undefined, ''],
])('names a test environment in the title, and production never (%s)', (environment, prefix) => {
  window.LOADED_ENVIRONMENT = environment;
  expect(getDocumentTitle('Butikker')).toBe(`${prefix}Butikker ${appconfig.tenantConfig.tenantName} Selvora`);
});

// A plus sign reads as a space, the hash is no part of the value, and a broken escape such as
// `50%` comes back as written.
it.each([
  ['https://shop.test/?x=1&gpOtp=A%20B+C#top', 'A B C'],
  ['https://shop.test/?notgpOtp=1', ''],
  ['intent://open?gpOtp=', ''],
  ['/?gpOtp=50%', '50%'],
])('reads a parameter of %s', (address, value) => {
  expect(getUrlParameter('gpOtp', address)).toBe(value);
});

it('leaves for the not-found page of the site and hides this address from search engines', () => {
  setMetaAttribute('robots', 'index');
  load404Page();
  const content = (selector: string) =>
    [...document.querySelectorAll(selector)].map((meta) => meta.getAttribute('content'));
  // One entry proves that the earlier `index` was replaced, not joined.
  expect(content('meta[name=robots]')).toEqual(['noindex']);
  expect(content('meta[http-equiv=refresh]')).toEqual([`0 url=${location.origin}/404.html`]);
});
