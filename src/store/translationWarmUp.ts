import { appconfig } from '@/config/appconfig';
import { appClock } from '@/domain/time/appClock';
import { TimeBox } from '@/domain/time/timeBox';
import { i18n } from '@/services/i18n';
import { isEmptyCatalog, loadLocaleOnce, localizationHelpers, localizationService } from '@/services/localization';
import type { Store } from './core';
import * as types from './types';

/** Shows the texts of the last visit while they are young; else reads them anew. */
export async function warmUpTranslations(store: Store): Promise<void> {
  const { lastLocale, specificCatalog } = store.getters;
  if (!isCacheUsable(store)) return refresh(store);
  // The tenant's own language stands in for what the chosen one lacks.
  for (const code of [appconfig.tenantConfig.locale, lastLocale]) i18n.setCatalog(code, specificCatalog(code)!);
  i18n.locale.value = lastLocale;
}

function isCacheUsable({ getters }: Store): boolean {
  const { locale, timers } = appconfig.tenantConfig;
  const limit =
    getters.tenantSettings?.timers?.clearLocalizationCacheAfterMs || timers?.clearLocalizationCacheAfterMs || 0;
  const age = appClock.realNowTimestamp() - Date.parse(getters.lastUpdate);
  const isCached = (code: string) => !isEmptyCatalog(getters.specificCatalog(code));
  // A load that failed has left an empty catalog: kept, it would hide every text for a day.
  return age < limit && getters.tenantLocales.includes(locale) && isCached(locale) && isCached(getters.lastLocale);
}

async function refresh(store: Store): Promise<void> {
  const { commit } = store;
  const { locale } = appconfig.tenantConfig;
  await loadLocaleOnce();
  const languages = (await localizationService.getLocales()).filter(({ isDisabled }) => !isDisabled);
  const codes = languages.map(({ languageCode }) => languageCode);
  // As one change: the store walks over its whole state after each.
  store.patchState(() => {
    commit(types.ADD_LOCALES, codes);
    commit(types.ADD_KEYS_TO_CATALOGS, codes);
    commit(types.ADD_LAST_LOCALE, locale);
    commit(types.ADD_LAST_LOCALE_ADMIN, locale);
    commit(types.ADD_LANGUAGES, languages);
    commit(types.SET_LAST_CATALOG_UPDATE_TIME, TimeBox.realNow().toISO().exec() ?? '');
    // Last, since each of them saves all that is there: a hundred kilobytes once, not six times.
    commit(types.ADD_CATALOG, localizationHelpers.localePair(locale, i18n.getCatalog(locale)));
  });
}
