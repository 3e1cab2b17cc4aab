import { appconfig } from '@/config/appconfig';
import { appClock } from '@/domain/time/appClock';
import { TimeBox } from '@/domain/time/timeBox';
import { i18n } from '@/services/i18n';
import { isEmptyCatalog, loadLocaleOnce, localizationHelpers, localizationService } from '@/services/localization';
import type { Store } from './core';

/** The page's own script is named after all that it loads. */
const ownBuild = (): string => document.querySelector<HTMLScriptElement>('script[type=module][src]')?.src ?? '';

/** Shows the texts of the last visit while they are young; else reads them anew. */
export async function warmUpTranslations(store: Store): Promise<void> {
  if (!isCacheUsable(store)) await refresh(store);
  const { lastLocale, specificCatalog } = store.getters;
  // The tenant's own language stands in for what the chosen one lacks.
  for (const code of [appconfig.tenantConfig.locale, lastLocale]) i18n.setCatalog(code, specificCatalog(code) ?? {});
  i18n.locale.value = lastLocale;
}

function isCacheUsable({ getters }: Store): boolean {
  const { locale, timers } = appconfig.tenantConfig;
  const limit =
    getters.tenantSettings?.timers?.clearLocalizationCacheAfterMs || timers?.clearLocalizationCacheAfterMs || 0;
  const age = appClock.realNowTimestamp() - Date.parse(getters.lastUpdate);
  const isYoung = age < limit && getters.catalogBuild === ownBuild();
  const isCached = (code: string) => !isEmptyCatalog(getters.specificCatalog(code));
  // A load that failed has left an empty catalog: kept, it would hide every text for a day.
  return isYoung && getters.tenantLocales.includes(locale) && isCached(locale) && isCached(getters.lastLocale);
}

/** Shop and office each keep the language that was chosen there, as long as it is offered. */
async function refresh(store: Store): Promise<void> {
  const { commit, getters } = store;
  const { locale } = appconfig.tenantConfig;
  await loadLocaleOnce();
  const languages = (await localizationService.getLocales()).filter(({ isDisabled }) => !isDisabled);
  const codes = languages.map(({ languageCode }) => languageCode);
  // Without the server's answer, nobody knows better than before.
  const isOffered = (code: string) => Boolean(code) && (codes.includes(code) || !codes.length);
  const kept = [getters.lastLocale, getters.lastLocaleAdmin].map((code) => (isOffered(code) ? code : locale));
  const others = [...new Set(kept)].filter((code) => code !== locale);
  const catalogs = await Promise.all(others.map(localizationService.getLocalization));
  // As one change: the store walks over its whole state after each.
  store.patchState(() => {
    if (languages.length) commit('CLEAR_LOCALIZATION_CACHE');
    commit('ADD_LOCALES', codes);
    commit('ADD_KEYS_TO_CATALOGS', codes);
    commit('ADD_LAST_LOCALE', kept[0]!);
    commit('ADD_LAST_LOCALE_ADMIN', kept[1]!);
    commit('ADD_LANGUAGES', languages);
    commit('SET_LAST_CATALOG_UPDATE_TIME', TimeBox.realNow().toISO().exec() ?? '');
    commit('SET_CATALOG_BUILD', ownBuild());
    others.forEach((code, index) => commit('ADD_CATALOG', localizationHelpers.localePair(code, catalogs[index]!)));
    // Last, since each of them saves all that is there: a hundred kilobytes once, not six times.
    commit('ADD_CATALOG', localizationHelpers.localePair(locale, i18n.getCatalog(locale)));
  });
}
