/*
 * Holds translation catalogs and languages by their code, a list of locale codes and a few single
 * values such as the last locale used, all inside one persistedData record. There are no actions:
 * whoever fetches the data commits it here. Catalogs are swapped as a whole map, while locales and
 * languages can also change in place.
 */
import { markRaw } from 'vue';
import { TimeBox } from '@/domain/time/timeBox';
import type { Catalog } from '@/services/i18n';
import type { LocalizationState } from '../contracts/localization';
import { defineModule } from '../core';

type Fields = LocalizationState['persistedData'];

/** Catalogs are large and replaced whole: raw, and in a new map at each change. */
function setCatalogs(fields: Fields, added: readonly (readonly [code: string, catalog: Catalog])[]): void {
  // A code that is already there gets the added catalog, since later entries win. The raw map is
  // not tracked inside, so this assignment is what getters notice.
  fields.catalogs = markRaw({ ...fields.catalogs, ...Object.fromEntries(added) });
}

/**
 * Builds a new record and leaves the given one untouched; a code that is not in it gives an equal
 * copy.
 */
const without = <T>(map: Record<string, T>, code: string): Record<string, T> =>
  Object.fromEntries(Object.entries(map).filter(([key]) => key !== code));

/** The translation catalogs of the last visits, so that a page can be drawn before the server answers. */
export const localization = defineModule<LocalizationState>({
  state: () => ({
    persistedData: {
      catalogs: markRaw({}),
      tenantLocales: [],
      lastLocaleUsed: '',
      lastLocaleUsedAdmin: '',
      languages: {},
      // Long past: a first start finds the cache too old.
      lastUpdate: TimeBox.now().subtract({ years: 10 }).toISO().exec() ?? '',
      build: '',
    },
  }),
  getters: {
    tenantLocales: ({ persistedData }) => persistedData.tenantLocales,
    catalogs: ({ persistedData }) => persistedData.catalogs,
    // Returns a lookup function; a code without a catalog gives undefined.
    specificCatalog:
      ({ persistedData }) =>
      (code) =>
        persistedData.catalogs[code],
    lastLocale: ({ persistedData }) => persistedData.lastLocaleUsed,
    lastLocaleAdmin: ({ persistedData }) => persistedData.lastLocaleUsedAdmin,
    languages: ({ persistedData }) => persistedData.languages,
    specificLanguage:
      ({ persistedData }) =>
      (code) =>
        persistedData.languages[code],
    lastUpdate: ({ persistedData }) => persistedData.lastUpdate,
    catalogBuild: ({ persistedData }) => persistedData.build,
  },
  mutations: {
    ADD_LOCALE: ({ persistedData }, code) => void persistedData.tenantLocales.push(code),
    // A copy, so that a later ADD_LOCALE does not grow the caller's array.
    ADD_LOCALES: ({ persistedData }, codes) => void (persistedData.tenantLocales = [...codes]),
    REMOVE_LOCALE({ persistedData }, code) {
      const position = persistedData.tenantLocales.indexOf(code);
      // Without the test, an unknown code would give -1, and splice(-1, 1) would drop the last
      // locale.
      if (position >= 0) persistedData.tenantLocales.splice(position, 1);
    },
    // The catalog starts out empty, and one already stored under the code is replaced by it.
    ADD_KEY_TO_CATALOG: ({ persistedData }, code) => setCatalogs(persistedData, [[code, {}]]),
    ADD_KEYS_TO_CATALOGS: ({ persistedData }, codes) =>
      setCatalogs(
        persistedData,
        codes.map((code) => [code, {}]),
      ),
    ADD_CATALOG: ({ persistedData }, pair) => setCatalogs(persistedData, [pair]),
    REMOVE_CATALOG: ({ persistedData }, code) =>
      void (persistedData.catalogs = markRaw(without(persistedData.catalogs, code))),
    // This map is not raw, so a write to one key is noticed.
    ADD_LANGUAGE: ({ persistedData }, [code, language]) => void (persistedData.languages[code] = language),
    ADD_LANGUAGES: ({ persistedData }, languages) =>
      languages.forEach(({ languageCode, language }) => (persistedData.languages[languageCode] = language)),
    REMOVE_LANGUAGE: ({ persistedData }, code) =>
      void (persistedData.languages = without(persistedData.languages, code)),
    // The last locales used, the update time and the build stay as they are.
    CLEAR_LOCALIZATION_CACHE({ persistedData }) {
      persistedData.catalogs = markRaw({});
      persistedData.tenantLocales = [];
      persistedData.languages = {};
    },
    ADD_LAST_LOCALE: ({ persistedData }, code) => void (persistedData.lastLocaleUsed = code),
    ADD_LAST_LOCALE_ADMIN: ({ persistedData }, code) => void (persistedData.lastLocaleUsedAdmin = code),
    SET_LAST_CATALOG_UPDATE_TIME: ({ persistedData }, time) => void (persistedData.lastUpdate = time),
    SET_CATALOG_BUILD: ({ persistedData }, build) => void (persistedData.build = build),
  },
});
