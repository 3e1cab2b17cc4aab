import { beforeEach, expect, it, vi } from 'vitest';
import { Store } from '@/store/core';
import { localization } from '@/store/modules/localization';
import type { TextKey } from './i18n';
import { fakeServer, refused } from './fakeServer';

const hello = 'hello' as TextKey;

// The translator and the one load of a page live as long as the page: each test has a page of its own.
let page: typeof import('./localization') & typeof import('./i18n');
let store: Store;
beforeEach(async () => {
  vi.resetModules();
  vi.spyOn(console, 'log').mockImplementation(() => {});
  page = { ...(await import('./localization')), ...(await import('./i18n')) };
  store = new Store({ modules: { localization } });
  store.commit('CLEAR_LOCALIZATION_CACHE');
});

it('loads the tenant’s own language once', async () => {
  const sent = fakeServer({ 'GET /api/localization/da': { hello: 'Hej' } });
  await Promise.all([page.loadLocaleOnce(), page.loadLocaleOnce()]);
  expect([page.i18n.t(hello), sent.length]).toEqual(['Hej', 1]);
});

it('shows a page without texts after a failed load, but gives the editor no empty catalog to save', async () => {
  fakeServer({ 'GET /api/localization/da': () => refused(500), 'GET /api/localization/': () => refused(500) });
  const { getLocalization, getLocalizationOrFail, getLocales } = page.localizationService;
  expect([await getLocalization('da'), await getLocales()]).toEqual([{}, []]);
  await expect(getLocalizationOrFail('da')).rejects.toThrow();
});

it('shows the texts as soon as they can be read', async () => {
  vi.useFakeTimers();
  const answers: Record<string, unknown> = { 'GET /api/localization/da': () => refused(500) };
  fakeServer(answers);
  await page.loadLocaleOnce();
  answers['GET /api/localization/da'] = { hello: 'Hej' };
  await vi.advanceTimersByTimeAsync(3000);
  vi.useRealTimers();
  expect(page.i18n.t(hello)).toBe('Hej');
});

it('switches the language, asks the server only for an unknown one, and restores it per area', async () => {
  const sent = fakeServer({ 'GET /api/localization/en': { hello: 'Hello' } });
  const { switchLocale, restoreLastLocale } = page.localizationHelpers;
  store.commit('ADD_CATALOG', ['da', { hello: 'Hej' }]);
  await switchLocale('da', store);
  await switchLocale('en', store, { isAdmin: true });
  await switchLocale('en', store, true);
  expect([page.i18n.t(hello), sent.length]).toEqual(['Hello', 1]);
  await restoreLastLocale(store);
  expect(page.i18n.t(hello)).toBe('Hej');
  await restoreLastLocale(store, { isAdmin: true });
  expect(page.i18n.t(hello)).toBe('Hello');
});

it('takes over enabled languages alone, each once', () => {
  store.commit('ADD_LOCALES', ['da']);
  page.localizationHelpers.addTenantLanguages(store, [
    { languageCode: 'da', language: 'Dansk', isDisabled: false },
    { languageCode: 'en', language: 'English', isDisabled: false },
    { languageCode: 'en', language: 'English', isDisabled: false },
    { languageCode: 'de', language: 'Deutsch', isDisabled: true },
    { languageCode: 'sv', language: 'Svenska' },
  ]);
  expect(store.getters.tenantLocales).toEqual(['da', 'en']);
  expect(store.getters.specificLanguage('en')).toBe('English');
});
