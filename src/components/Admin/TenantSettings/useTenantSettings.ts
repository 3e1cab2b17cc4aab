import { computed, reactive, ref } from 'vue';
import type { TenantSettings } from '@/domain/records/serverData';
import { useStore } from '@/store/core';
import type { Store } from '@/store/core';
import type { RecordState } from '../kit/list/useRecords';

/** As they are stored now: whoever writes one of them begins with what colleagues have changed. */
export async function readSettings({ dispatch, getters }: Store): Promise<TenantSettings> {
  await dispatch('cacheServerData', { forceRefresh: true });
  if (!getters.tenantSettings) throw new Error('The settings could not be read');
  return getters.tenantSettings;
}

export interface LoadedSettings {
  /** Nothing may be saved from a page whose settings are not known: it would store them as empty. */
  readonly state: RecordState;
  readonly settings: TenantSettings;
  reload: () => Promise<void>;
}

/** The tenant's settings and feature toggles, read anew for the page that changes them. */
export function useTenantSettings(): LoadedSettings {
  const { dispatch, getters } = useStore();
  const isLoading = ref(false);
  async function reload(): Promise<void> {
    isLoading.value = true;
    await dispatch('cacheServerData', { forceRefresh: true });
    isLoading.value = false;
  }
  void reload();
  return reactive({
    /** A refresh that failed after a save leaves the store without settings, too. */
    state: computed(() => (isLoading.value ? 'loading' : getters.tenantSettings ? 'loaded' : 'failed')),
    settings: computed(() => getters.tenantSettings ?? {}),
    reload,
  });
}
