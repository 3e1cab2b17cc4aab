/** Which languages this device offers. Only a few pages have a menu of them. */
import { appconfig } from '@/config/appconfig';
import type { Store } from '@/store/core';
import { i18n } from './i18n';
import { localizationHelpers, localizationService, showLocale } from './localization';

/** Forgets a language on this device; whoever reads it goes on in the tenant's own. */
export function dropLanguage(code: string, { commit, getters }: Store): void {
  const { locale } = appconfig.tenantConfig;
  commit('REMOVE_LANGUAGE', code);
  commit('REMOVE_CATALOG', code);
  commit('REMOVE_LOCALE', code);
  if (getters.lastLocale === code) commit('ADD_LAST_LOCALE', locale);
  if (getters.lastLocaleAdmin === code) commit('ADD_LAST_LOCALE_ADMIN', locale);
  if (i18n.locale.value === code) showLocale(locale, getters.specificCatalog(locale) ?? i18n.getCatalog(locale));
}

/** Since the texts were read, a language may have been switched on or off. */
export async function renewLanguages(store: Store): Promise<void> {
  const languages = await localizationService.getLocales();
  const isOff = (code: string) => !languages.some((one) => one.languageCode === code && !one.isDisabled);
  if (!languages.length || isOff(appconfig.tenantConfig.locale)) return;
  store.getters.tenantLocales.filter(isOff).forEach((code) => dropLanguage(code, store));
  localizationHelpers.addTenantLanguages(store, languages);
}
