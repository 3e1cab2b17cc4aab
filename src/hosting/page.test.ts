/*
 * Runs the whole preparation against a test document and reads the answers where the application
 * finds them, on the window. Every test sets an address, and some also local storage, before the
 * page is prepared. Storage and head are emptied between tests, but the globals stay on the window
 * until the next preparation overwrites them.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { fakePhone } from '@/platform/phone/fakePhone';
import { preparePage } from './page';

// Without this, a tenant, channel or beta mode stored by one test would decide the next. The style
// element is there because the beta test reads its text.
beforeEach(() => {
  localStorage.clear();
  document.head.innerHTML = '<style id="betaRule"></style>';
  vi.spyOn(console, 'log').mockImplementation(() => {});
});

/**
 * Changes the address without a real load. Called twice in a test, it plays two loads that share
 * one storage.
 */
function open(address: string) {
  history.replaceState(null, '', address);
  preparePage();
  return window;
}

it('binds the load to a tenant, and leaves the rest at its defaults', () => {
  localStorage.setItem('tenant', '6');
  expect(open('/')).toMatchObject({
    TENANT_ID: 6,
    LOADED_ENVIRONMENT: 'a-env',
    CHANNEL_ALIAS: null,
    SHOP_NUMBER: '',
    PAYMENT_PROCESSING_LOGIC_HANDLE: 'web',
    BETA_MODE: false,
    FORCE_WHITE_SCREEN: false,
  });
  expect(document.title).toBe('Selvora');
  expect(document.querySelector('link[rel=manifest]')!.getAttribute('href')).toBe('/static/tid6/favicon/manifest.json');
  expect(document.querySelector('meta[name=robots]')!.getAttribute('content')).toBe('noindex');
});

it('keeps what set up a kiosk for its later loads', () => {
  // The second address has no query, so its three values can only come from storage.
  open('/?kioskInit=true&channelAlias=kiosk&pplh=terminal&shopNumber=11397');
  expect(open('/checkout')).toMatchObject({
    CHANNEL_ALIAS: 'kiosk',
    SHOP_NUMBER: '11397',
    PAYMENT_PROCESSING_LOGIC_HANDLE: 'terminal',
  });
});

it('knows a partner’s customer before it chooses the channel', () => {
  // The address is escaped twice: %253A becomes %3A when the query is read, and a colon when it is
  // unescaped once more. The channel asked for loses to the stored partner address.
  const page = open('/?gpRedirectUrl=https%253A%252F%252Fpartner.example&gpOtp=AB12&channelAlias=desktopBrowser');
  expect(page).toMatchObject({ DEVAZUZEZU_REDIRECT_URL: 'https://partner.example', CHANNEL_ALIAS: 'mobileBrowser' });
  expect(page.getDevazuZezuOtpNow!()).toBe('AB12');
  page.removeDevazuzezuOtp!();
  expect(page.getDevazuZezuOtpNow!()).toBeNull();
});

it('shows what is in beta', () => {
  expect(open('/?setBetaMode=1').BETA_MODE).toBe(true);
  expect(document.getElementById('betaRule')!.textContent).toContain('[betaMode] { visibility: visible');
});

it('names its icons by file in the phone app', () => {
  fakePhone();
  expect(open('/')).toMatchObject({ MOBILE_APP: true, CHANNEL_ALIAS: 'mobileApp' });
  expect(document.querySelector('link[rel=icon]')!.getAttribute('href')).toMatch(/^static\/tid2\//);
});
