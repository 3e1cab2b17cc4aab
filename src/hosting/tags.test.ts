/*
 * Checks which outside scripts load for a tenant and channel, and what they leave behind. The tags
 * are created with made-up addresses, and the results are read from the log, the script elements
 * and the window's globals. Nothing checks that a script arrives: a log line tells only that its
 * loader was called.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest';
import type { TenantId } from '@/config/tenants/tenantIds';
import { settings } from './settings';
import { createTags } from './tags';

const tags = createTags({
  ...settings,
  tagManagerScript: 'https://tags.example/start.js',
  // The tenant is part of the id, so a test can see whose id was used: tenant 2 gives "P-2".
  tagManagerId: (tenantId) => `T-${tenantId}`,
  pixelScript: 'https://pixel.example/pixel.js',
  pixelId: (tenantId) => `P-${tenantId}`,
  performanceScript: 'https://speed.example/tag.js',
  consentScript: 'https://consent.example/ask.js',
  conversionScript: 'https://ads.example/conversion.js',
});

const log = vi.spyOn(console, 'log').mockImplementation(() => {});
beforeEach(() => {
  log.mockClear();
  // One empty script, because loaders insert theirs before the first script of the document.
  document.head.innerHTML = '<script></script>';
  // While fbq exists, the loader makes neither a new queue nor a new script element, so a leftover
  // would change the next test.
  delete window.fbq;
  delete window.dataLayer;
});
/**
 * The empty script has no address and drops out as an empty list.
 */
const scripts = () => [...document.scripts].flatMap((script) => script.src || script.dataset['consentSrc'] || []);

it.each<[TenantId, string | null, string[]]>([
  [2, null, ['FACEBOOK_PIXEL', 'DYNATRACE', 'GOOGLE_TAG_MANAGER', 'COOKIES_INFORMATION']],
  [2, 'kiosk', []],
  [2, 'mobileBrowser', []],
  [6, null, ['FACEBOOK_SDK', 'FACEBOOK_PIXEL', 'GOOGLE_TAG_MANAGER']],
  [6, 'mobileApp', []],
  [100, 'mobileBrowser', ['GOOGLE_TAG_MANAGER', 'COOKIES_INFORMATION']],
  [100, 'kiosk', ['GOOGLE_TAG_MANAGER']],
  [1, null, []],
])('tenant %s on channel %s loads %s', (tenantId, channel, names) => {
  tags.loadAll(tenantId, channel);
  // The order is that of the calls in loadAll, not that of the table of rules.
  expect(log.mock.calls.flat()).toEqual(names.map((name) => `Loaded ${name} third party script`));
});

describe('without a visitor’s consent', () => {
  it('holds the pixel and the performance tag back, and queues the pixel’s events', () => {
    tags.loadAll(2, null);
    const held = [...document.querySelectorAll<HTMLElement>('[data-consent-src]')];
    expect(held.map(({ dataset }) => [dataset['consentSrc'], dataset['categoryConsent']])).toEqual([
      ['https://pixel.example/pixel.js', 'cookie_cat_marketing'],
      ['https://speed.example/tag.js', 'cookie_cat_statistic'],
    ]);
    expect(held.map((script) => script.getAttribute('src'))).toEqual(['', '']);
    expect((window.fbq as unknown as { queue: unknown[] }).queue).toEqual([['init', 'P-2']]);
    // One entry carries the cleaned address, the other the start event.
    expect(window.dataLayer).toHaveLength(2);
  });
});

it('asks for no outside address that is not set, and leaves the globals all the same', () => {
  // Uses the settings as the environment gives them, and so expects no script addresses there.
  createTags(settings).loadAll(2, null);
  expect(scripts()).toEqual([]);
  expect(window.fbq).toBeTypeOf('function');
  expect(window.dataLayer).toBeInstanceOf(Array);
});

it('tells the advertising service what was paid', () => {
  tags.invokeConversionScript(249);
  expect(window).toMatchObject({ google_conversion_value: 249 });
  expect(scripts()).toEqual(['https://ads.example/conversion.js']);
});
