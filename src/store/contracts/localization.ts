import type { Catalog } from '@/services/i18n';
import type { LocalePair, LocalizationRecord } from '@/services/localization';

export interface LocalizationState {
  persistedData: {
    catalogs: Record<string, Catalog>;
    /** Codes of the languages that the tenant has enabled. */
    tenantLocales: string[];
    lastLocaleUsed: string;
    lastLocaleUsedAdmin: string;
    /** Code to display name. */
    languages: Record<string, string>;
    /** ISO 8601 */
    lastUpdate: string;
    /** The build of the site that read the texts: another one may ask for others. */
    build: string;
  };
}

declare module '../core' {
  interface StoreState {
    localization: LocalizationState;
  }
  interface StoreGetters {
    tenantLocales: string[];
    catalogs: Record<string, Catalog>;
    specificCatalog: (code: string) => Catalog | undefined;
    lastLocale: string;
    lastLocaleAdmin: string;
    languages: Record<string, string>;
    specificLanguage: (code: string) => string | undefined;
    lastUpdate: string;
    catalogBuild: string;
  }
  interface StoreMutations {
    ADD_LOCALE: string;
    ADD_LOCALES: string[];
    ADD_KEY_TO_CATALOG: string;
    ADD_KEYS_TO_CATALOGS: string[];
    ADD_CATALOG: LocalePair<Catalog>;
    ADD_LANGUAGE: LocalePair<string>;
    ADD_LANGUAGES: LocalizationRecord[];
    CLEAR_LOCALIZATION_CACHE: void;
    ADD_LAST_LOCALE: string;
    ADD_LAST_LOCALE_ADMIN: string;
    REMOVE_LOCALE: string;
    REMOVE_CATALOG: string;
    REMOVE_LANGUAGE: string;
    SET_LAST_CATALOG_UPDATE_TIME: string;
    SET_CATALOG_BUILD: string;
  }
}
