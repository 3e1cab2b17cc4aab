import { appconfig } from '@/config/appconfig';
import { localizationHelpers, localizationService } from '@/services/localization';
import type { LocalizationCatalog, LocalizationRecord } from '@/services/localization';
import { useStore } from '@/store/core';

export interface Languages {
  /** On this device. */
  offer: (language: LocalizationRecord) => Promise<void>;
  /** Offers a language to customers, or takes it away. */
  toggle: (language: LocalizationRecord, isOn: boolean) => Promise<void>;
  rename: (language: LocalizationRecord) => Promise<void>;
  /** Shows a stored catalog on this device, too. */
  show: (code: string, catalog: LocalizationCatalog) => void;
}

/** Changes a language on the server, and then in the copy of this device. */
export function useLanguages(): Languages {
  const store = useStore();
  const { locale } = appconfig.tenantConfig;
  const { dropLanguage, hasLocale, localePair } = localizationHelpers;
  const isOffered = (code: string) => hasLocale(store.getters.tenantLocales, code);

  function show(code: string, catalog: LocalizationCatalog): void {
    if (isOffered(code)) store.commit('ADD_CATALOG', localePair(code, catalog));
  }

  async function offer({ languageCode: code, language }: LocalizationRecord): Promise<void> {
    const catalog = await localizationService.getLocalization(code);
    if (!isOffered(code)) store.commit('ADD_LOCALE', code);
    store.commit('ADD_CATALOG', localePair(code, catalog));
    store.commit('ADD_LANGUAGE', localePair(code, language));
  }

  return {
    offer,
    show,
    async toggle(language, isOn) {
      const { languageCode: code, language: name } = language;
      await localizationService.patchLocalization(code, name, !isOn);
      if (isOn) await offer(language);
      else if (isOffered(locale)) dropLanguage(code, store);
    },
    async rename({ languageCode: code, language, isDisabled = false }) {
      await localizationService.patchLocalization(code, language, isDisabled);
      if (store.getters.specificLanguage(code)) store.commit('ADD_LANGUAGE', localePair(code, language));
    },
  };
}
