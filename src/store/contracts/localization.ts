import type { Catalog } from '@/services/i18n';
import type { LocalePair, LocalizationRecord } from '@/services/localization';
import type * as types from '../types';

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
    [types.ADD_LOCALE]: string;
    [types.ADD_LOCALES]: string[];
    [types.ADD_KEY_TO_CATALOG]: string;
    [types.ADD_KEYS_TO_CATALOGS]: string[];
    [types.ADD_CATALOG]: LocalePair<Catalog>;
    [types.ADD_LANGUAGE]: LocalePair<string>;
    [types.ADD_LANGUAGES]: LocalizationRecord[];
    [types.CLEAR_LOCALIZATION_CACHE]: void;
    [types.ADD_LAST_LOCALE]: string;
    [types.ADD_LAST_LOCALE_ADMIN]: string;
    [types.REMOVE_LOCALE]: string;
    [types.REMOVE_CATALOG]: string;
    [types.REMOVE_LANGUAGE]: string;
    [types.SET_LAST_CATALOG_UPDATE_TIME]: string;
    [types.SET_CATALOG_BUILD]: string;
  }
}
