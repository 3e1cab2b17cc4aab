import { appconfig } from '@/config/appconfig';
import { dropLanguage } from '@/services/languageOffer';
import { localizationHelpers, localizationService } from '@/services/localization';
import type { LocalizationCatalog, LocalizationRecord } from '@/services/localization';
import { useStore } from '@/store/core';
import { createOnce } from '../kit/form/createOnce';

export interface Languages {
  /** On this device. */
  offer: (language: LocalizationRecord) => Promise<void>;
  /** Offers a language to customers, or takes it away. */
  toggle: (language: LocalizationRecord, isOn: boolean) => Promise<void>;
  /** Gives what makes one language with these texts, however often it is tried. */
  begin: (texts: LocalizationCatalog) => (language: LocalizationRecord) => Promise<unknown>;
  rename: (language: LocalizationRecord) => Promise<void>;
  /** Shows a stored catalog on this device, too. */
  show: (code: string, catalog: LocalizationCatalog) => void;
}

/** Changes a language on the server, and then in the copy of this device. */
export function useLanguages(): Languages {
  const store = useStore();
  const { locale } = appconfig.tenantConfig;
  const { hasLocale, localePair } = localizationHelpers;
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

  /** Its name and whether it is in use are stored together: a colleague may have changed either. */
  async function change(code: string, changed: Partial<LocalizationRecord>): Promise<void> {
    const stored = (await localizationService.getLocalesAdmin()).find(({ languageCode }) => languageCode === code);
    if (!stored) throw new Error('The languages could not be read');
    const { language, isDisabled = false } = { ...stored, ...changed };
    await localizationService.patchLocalization(code, language, isDisabled);
  }

  const begin = (texts: LocalizationCatalog) =>
    createOnce<LocalizationRecord, LocalizationRecord>({
      find: async ({ languageCode }) =>
        (await localizationService.getLocalesAdmin()).find((one) => one.languageCode === languageCode),
      async create(made) {
        const { languageCode, language, isDisabled = false } = made;
        await localizationService.createLocalization(languageCode, texts, isDisabled, language);
        return made;
      },
    });

  return {
    offer,
    begin,
    show,
    async toggle(language, isOn) {
      const { languageCode: code } = language;
      await change(code, { isDisabled: !isOn });
      if (isOn) await offer(language);
      else if (isOffered(locale)) dropLanguage(code, store);
    },
    async rename({ languageCode: code, language }) {
      await change(code, { language });
      if (store.getters.specificLanguage(code)) store.commit('ADD_LANGUAGE', localePair(code, language));
    },
  };
}
