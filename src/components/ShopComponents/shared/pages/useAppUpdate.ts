/*
 * Picks the title, text and store address for the phone's platform out of the tenant settings, and
 * fills the gaps from fixed texts and the app's configuration. Being computed, the result follows
 * settings that arrive or change later.
 */
import { computed } from 'vue';
import type { ComputedRef } from 'vue';
import { appconfig } from '@/config/appconfig';
import { phone } from '@/platform/phone';
import { useStore } from '@/store/core';

/** What a phone app that is too old says, as staff wrote it for each platform. */
export function useAppUpdate(): ComputedRef<{
  title: string;
  text: string;
  /** The app's page in its store. */
  address: string;
}> {
  const { getters } = useStore();
  return computed(() => {
    const { tenantSettings: settings } = getters;
    const { appStoreUrl, playStoreUrl } = appconfig.mobile.mobileEnvConfig();
    const { iOsUpdateHeaderText, iOsUpdateBodyText, androidUpdateHeaderText, androidUpdateBodyText } = settings ?? {};
    // `||` lets an empty setting fall back just like a missing one.
    const platforms = {
      ios: {
        title: iOsUpdateHeaderText,
        text: iOsUpdateBodyText,
        address: settings?.appUpdateUrls?.appStoreUrl || appStoreUrl,
      },
      android: {
        title: androidUpdateHeaderText,
        text: androidUpdateBodyText,
        address: settings?.appUpdateUrls?.playStoreUrl || playStoreUrl,
      },
    };
    // A platform other than these two finds no entry: it gets the default texts and an empty
    // address.
    const { title, text, address = '' } = platforms[phone.platformId as keyof typeof platforms] ?? {};
    return {
      title: title || 'Opdater',
      text: text || 'Venligst gå til Google Play for at opdatere din app til den nyeste version',
      address,
    };
  });
}
