/*
 * Builds configurations from small hand-made globals and navigator texts, so no case depends on a
 * real page. The cases go through createAppConfig, except that the release toggles are built
 * directly from an environment and a tenant. The deployment's settings are replaced for all tests
 * here, and the console is spied on to keep it quiet or to count warnings.
 */
import { afterEach, describe, expect, it, vi } from 'vitest';
import { createAppConfig } from './appconfig';
import { createTransientReleaseToggles } from './releaseToggles';
import type { PhoneBridge } from '@/platform/phone/bridge';

// Vitest moves this call above the imports, so appconfig already sees these settings when it
// loads. The phone app's environment below is derived from the "q-" of this host.
vi.mock('./deployment', () => ({
  deployment: {
    serverApiUrl: 'https://q-shop.example',
    apmHostTid100: '',
    partnerHosts: ['partner.example', 'localhost'],
  },
}));
vi.spyOn(console, 'info').mockImplementation(() => undefined);
afterEach(() => vi.clearAllMocks());

const template = (TENANT_ID: number, CHANNEL_ALIAS?: string) =>
  createAppConfig({ TENANT_ID, ...(CHANNEL_ALIAS && { CHANNEL_ALIAS }) }).globalTemplateName;

describe('channel and template', () => {
  // An id found for a tenant gets the prefix "gt", so defaultGlobalTemplate means that there was
  // none. Rows with undefined show the tenant's own default.
  it.each([
    [1, 'kiosk', 'gtDemo'],
    [2, 'kiosk', 'defaultGlobalTemplate'],
    [3, 'browser', 'defaultGlobalTemplate'],
    [6, undefined, 'gt2'],
    [6, 'kiosk', 'gt2'],
    [100, 'kiosk', 'gt3'],
    [100, 'desktopBrowser', 'gt3'],
    [100, 'mobile', 'gt2'],
    [100, undefined, 'gt2'],
  ])('shows tenant %i on %s in %s', (tenant, channel, expected) => expect(template(tenant, channel)).toBe(expected));

  it('takes the channel of the page, else the tenant, and refuses an unknown one only when it is asked for', () => {
    // Hands back the operation, not its result: the record is made even for a bad alias, and the
    // error comes with the call.
    const channel = (TENANT_ID: number, CHANNEL_ALIAS: string) =>
      createAppConfig({ TENANT_ID, CHANNEL_ALIAS }).channelAlias;
    expect([channel(100, 'mobile')(), channel(100, '')(), channel(6, '')(), channel(6, 'admin')()]).toEqual([
      'mobileBrowser',
      'mobileBrowser',
      'browser',
      'admin',
    ]);
    expect(channel(6, 'mobile')).toThrow(expect.objectContaining({ errorCode: 'InvalidChannel mobile' }));
    expect(channel(6, 'toString')).toThrow('InvalidChannel toString');
  });
});

it('starts without any globals as tenant 2, and not at all for an unknown tenant', () => {
  const config = createAppConfig({});
  expect([config.tenantId, config.tenantConfig.tenantName, config.envPrefix()]).toEqual([2, 'Marvik', '']);
  expect(() => createAppConfig({ TENANT_ID: 4 })).toThrow('There is no tenant 4.');
  expect(() => createAppConfig({ TENANT_ID: 'x' as unknown as number })).toThrow('of type number');
});

it('reads the environment from the page, in the phone app from the server address', () => {
  const inBrowser = createAppConfig({ TENANT_ID: 100, LOADED_ENVIRONMENT: 'd1-env' });
  // An empty object is enough to count as a bridge. The page's "a-env" then has no say: the
  // server's host starts with "q", which lies in the production zone and so samples at 0.05.
  const inApp = createAppConfig({ TENANT_ID: 100, LOADED_ENVIRONMENT: 'a-env', phoneBridge: {} as PhoneBridge });
  expect([
    inBrowser.envPrefix(),
    inBrowser.isProdZone(),
    inBrowser.apmRumConfig['tid100']?.transactionSampleRate,
  ]).toEqual(['d1', false, 1]);
  expect([inApp.loadedEnvironment(), inApp.isProdZone(), inApp.apmRumConfig['tid100']?.transactionSampleRate]).toEqual([
    'q-env',
    true,
    0.05,
  ]);
  expect(inApp.mobile.getServerUrl()).toBe('https://q-shop.example/api');
});

// Plain http passes for localhost only. A partner's name in the query, or before an @ where it is
// a user name, isn't the host. "//partner.example/" can't be parsed without a base address.
it.each([
  ['https://partner.example/back?x=1', 'https://partner.example/back?x=1'],
  ['http://localhost:9000/', 'http://localhost:9000/'],
  ['http://partner.example/', ''],
  ['https://evil.example/?partner.example', ''],
  ['https://partner.example@evil.example/', ''],
  ['javascript:alert(1)//partner.example', ''],
  ['//partner.example/', ''],
  ['', ''],
  [null, ''],
])('sends customers back only to known partners: %s', (stored, expected) =>
  expect(createAppConfig({ DEVAZUZEZU_REDIRECT_URL: stored }).devazuzezuRedirectUrl()).toBe(expected),
);

const windows = 'Mozilla/5.0 (Windows NT 10.0; Win64; x64)';
const iPhone = 'Mozilla/5.0 (iPhone; CPU iPhone OS 14_0 like Mac OS X) Version/14.0.1 Mobile/15E148 Safari/605.1.15';
// "Edg/" isn't looked for, so that row stays Chrome 90, while "Edge/18" wins over Chrome/70. The
// iPad's text still contains "Mobile" and counts as a desktop only because "ipad" rules it out.
it.each([
  ['IE', '11', false, `${windows} Trident/7.0; rv:11.0) like Gecko`],
  ['Opera', '76', false, `${windows} Chrome/90.0 Safari/537.36 OPR/76.0`],
  ['Edge', '18', false, `${windows} Chrome/70.0 Safari/537.36 Edge/18.17763`],
  ['Chrome', '90', false, `${windows} Chrome/90.0 Safari/537.36 Edg/90.0`],
  ['Firefox', '89', false, `${windows} Gecko/20100101 Firefox/89.0`],
  ['Safari', '14', true, iPhone],
  ['Safari', '14', false, iPhone.replaceAll('iPhone', 'iPad')],
  ['Chrome', '90', true, 'Mozilla/5.0 (Linux; Android 11; Pixel 5) Chrome/90.0 Mobile Safari/537.36'],
  ['Chrome', '90', false, 'Mozilla/5.0 (Linux; Android 11; SM-T510) Chrome/90.0 Safari/537.36'],
])('knows %s %s (phone: %s)', (name, version, isPhone, userAgent) => {
  const config = createAppConfig({}, { userAgent, platform: 'Win32' });
  expect(config.browserInfo).toEqual({ name, version });
  expect(config.mobile.isMobileBrowser()).toBe(isPhone);
});
// The leading blank stays, as the text in parentheses is split at semicolons and not trimmed.
it('tells the platform', () =>
  expect(createAppConfig({}, { userAgent: windows, platform: 'Win32' }).platform).toEqual({
    platformId: 'Win32',
    platformVersion: ' Win64',
  }));

it('rolls features out by environment and tenant', () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => undefined);
  // The answers come in the order in which the returned record lists its toggles, not in that of
  // the interface.
  const toggles = (environment: string, tenantId?: number) =>
    Object.values(createTransientReleaseToggles(environment, tenantId)).map((toggle: () => boolean) => toggle());
  expect([toggles('c-env', 6), toggles('p-env', 100), toggles('b-env', 100)]).toEqual([
    [false, false, true, false],
    [false, false, true, true],
    [false, true, true, true],
  ]);
  expect(warn).not.toHaveBeenCalled();
  // Two toggles stop at their environment check and never ask for the tenant; the other two ask
  // and warn once each.
  expect(toggles('')).toEqual([false, false, false, false]);
  expect(warn).toHaveBeenCalledTimes(2);
});
