/** Reads and writes the translation catalogs on the server, and switches the language. */
import { appconfig } from '@/config/appconfig';
import { isOn, type Flag } from '@/domain/values/flag';
import { delay } from '@/domain/values/values';
import type { Store } from '@/store/core';
import type { HttpResponse } from './http';
import { httpClient } from './httpClient';
import { i18n } from './i18n';
import type { Catalog } from './i18n';
import { asAdmin, body, path } from './request';

export type LocalizationCatalog = Catalog;
export interface LocalizationRecord {
  languageCode: string;
  /** The name shown. */
  language: string;
  isDisabled?: boolean;
  data?: LocalizationCatalog;
}

const root = '/localization/';

const readCatalog = (code: string): Promise<LocalizationCatalog> => {
  console.log('Getting localization from server');
  return body(httpClient.get(root + path`${code}`, { expects: 'record' }));
};
const readLocales = (headers: Record<string, string | null> = {}): Promise<LocalizationRecord[]> => {
  console.log('Getting array of locales from server');
  return body(httpClient.get<LocalizationRecord[]>(root, { headers, expects: 'list' })).catch(() => []);
};

/** Reading never fails, since a page without its texts still beats no page. Writing does. */
export const localizationService = Object.freeze({
  getLocalization: (code: string): Promise<LocalizationCatalog> =>
    readCatalog(code)
      .catch(() => readCatalog(code))
      .catch(() => ({})),
  /** For the editor: a catalog that couldn't be read must not be saved back as an empty one. */
  getLocalizationOrFail: readCatalog,
  getLocales: (): Promise<LocalizationRecord[]> => readLocales(),
  getLocalesAdmin: (): Promise<LocalizationRecord[]> => readLocales(asAdmin()),

  createLocalization: (
    languageCode: string,
    data: LocalizationCatalog,
    isDisabled: boolean,
    language: string,
  ): Promise<HttpResponse<unknown>> =>
    httpClient.post(root, { languageCode, data, isDisabled, language }, { headers: asAdmin() }),
  /** Replaces the whole catalog. */
  updateLocalization: (code: string, data: LocalizationCatalog): Promise<HttpResponse<unknown>> =>
    httpClient.put(root + path`${code}`, data, { headers: asAdmin() }),
  patchLocalization: (code: string, language: string, isDisabled: boolean): Promise<HttpResponse<unknown>> =>
    httpClient.patch(root + path`${code}`, { language, isDisabled }, { headers: asAdmin() }),
});

let tenantCatalog: Promise<void> | undefined;

/** Gives the translator the tenant's own language, once per page. */
export const loadLocaleOnce = (): Promise<void> => (tenantCatalog ??= loadTenantLocale());

const askAgainAfter = 3000;

async function loadTenantLocale(): Promise<void> {
  const { locale } = appconfig.tenantConfig;
  const catalog = await localizationService.getLocalization(locale);
  // The page goes on, and shows its texts once they come: at a kiosk there is nobody to load it anew.
  if (isEmptyCatalog(catalog)) void delay(askAgainAfter).then(loadTenantLocale);
  else i18n.setCatalog(locale, catalog);
}

/** What `ADD_CATALOG` and `ADD_LANGUAGE` take. */
export type LocalePair<T> = [code: string, value: T];

export const isEmptyCatalog = (catalog: LocalizationCatalog | undefined): boolean =>
  !catalog || !Object.keys(catalog).length;

async function fetchIntoCache(code: string, store: Store): Promise<LocalizationCatalog> {
  const catalog = await localizationService.getLocalization(code);
  store.commit('ADD_CATALOG', localePair(code, catalog));
  return catalog;
}

const localePair = <T>(code: string, value: T): LocalePair<T> => [code, value];
const hasLocale = (codes: readonly string[], code: string): boolean => codes.includes(code);

/** In this page, from now on. */
export function showLocale(code: string, catalog: LocalizationCatalog): void {
  i18n.setCatalog(code, catalog);
  i18n.locale.value = code;
}

export const localizationHelpers = Object.freeze({
  hasLocale,
  localePair,

  async switchLocale(code: string, store: Store, isAdmin: Flag<'isAdmin'> = false): Promise<void> {
    const cached = store.getters.specificCatalog(code);
    showLocale(code, cached && !isEmptyCatalog(cached) ? cached : await fetchIntoCache(code, store));
    store.commit(isOn(isAdmin, 'isAdmin') ? 'ADD_LAST_LOCALE_ADMIN' : 'ADD_LAST_LOCALE', code);
  },

  /** Starts the loads side by side and waits for none. */
  loadMissingCatalogs(store: Store): void {
    for (const code of store.getters.tenantLocales) {
      if (isEmptyCatalog(store.getters.specificCatalog(code))) void fetchIntoCache(code, store);
    }
  },

  /** Takes over the enabled languages that the tenant does not have yet. */
  addTenantLanguages(store: Store, languages: readonly LocalizationRecord[]): void {
    for (const { languageCode, language, isDisabled } of languages) {
      if (isDisabled !== false || hasLocale(store.getters.tenantLocales, languageCode)) continue;
      store.commit('ADD_LOCALE', languageCode);
      store.commit('ADD_LANGUAGE', localePair(languageCode, language));
      store.commit('ADD_KEY_TO_CATALOG', languageCode);
    }
  },

  /** Back office and shop each keep a language of their own. */
  async restoreLastLocale(store: Store, isAdmin: Flag<'isAdmin'> = false): Promise<void> {
    const { lastLocaleAdmin, lastLocale, specificCatalog } = store.getters;
    const code = isOn(isAdmin, 'isAdmin') ? lastLocaleAdmin : lastLocale;
    if (!code) return;
    const cached = specificCatalog(code);
    showLocale(code, cached && !isEmptyCatalog(cached) ? cached : i18n.getCatalog(code));
  },
});
