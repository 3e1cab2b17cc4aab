import { expect, it, vi } from 'vitest';
import { mount } from '@vue/test-utils';
import { fakePhone } from '@/platform/phone/fakePhone';
import CookiesConfiguration from './CookiesConfiguration.vue';
import CookiesDescription from './CookiesDescription.vue';

const host = vi.hoisted(() => 'https://consent.example');
vi.mock('@/config/deployment', async (original) => {
  const { deployment } = await original<typeof import('@/config/deployment')>();
  const scripts = { consentScript: `${host}/ask.js`, cookieDeclarationScript: `${host}/list.js` };
  return { deployment: { ...deployment, ...scripts } };
});

const shown = () => [...document.querySelectorAll('script')].map(({ id, src }) => [id, src]);

it.each([
  ['in production', 'p-1', false, true],
  ['on a test server', 't-1', false, false],
  ['in the phone app', 'p-1', true, false],
])('asks for consent where there is something to consent to: %s', (_, environment, isInApp, isAsked) => {
  Object.assign(window, { LOADED_ENVIRONMENT: environment });
  if (isInApp) fakePhone();
  document.head.innerHTML = '';
  const pages = [CookiesConfiguration, CookiesDescription].map((page) => mount(page, { attachTo: document.body }));
  const scripts = [
    ['CookieConsent', `${host}/ask.js`],
    ['CookiePolicy', `${host}/list.js`],
  ];
  expect(shown()).toEqual(isAsked ? scripts : []);
  pages.forEach((page) => page.unmount());
});
