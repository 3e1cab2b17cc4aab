import { featureToggleService } from '@/services/featureToggleService';
import { useStore } from '@/store/core';
import { readSettings } from './useTenantSettings';

export interface FeatureToggle {
  /** Whether it is on. Some say how many, or more than that: they go back as they were stored. */
  value: unknown;
  /** For administrators. */
  description: string;
}

/** The tenant's feature toggles as records, whatever form the server keeps them in. */
export function useFeatureToggles() {
  const store = useStore();
  const { dispatch, getters } = store;
  function read(name: string): FeatureToggle {
    const stored = getters.rawFeatureToggles[name];
    const { value = false, description = '' } =
      typeof stored === 'object' && stored ? (stored as Partial<FeatureToggle>) : { value: stored };
    return { value, description };
  }
  return {
    read,
    async readNow(name: string): Promise<FeatureToggle> {
      await readSettings(store);
      return read(name);
    },
    /** The rest of it stays as colleagues have left it. Afterwards every screen of this page knows it. */
    async store(name: string, changed: Partial<FeatureToggle>): Promise<void> {
      await featureToggleService.setFeatureToggle({ name, value: { ...(await this.readNow(name)), ...changed } });
      await dispatch('cacheServerData', { forceRefresh: true });
    },
  };
}
