import { featureToggleService } from '@/services/featureToggleService';
import { useStore } from '@/store/core';

export interface FeatureToggle {
  value: boolean;
  /** For administrators. */
  description: string;
}

/** The tenant's feature toggles as records, whatever form the server keeps them in. */
export function useFeatureToggles() {
  const { dispatch, getters } = useStore();
  return {
    read(name: string): FeatureToggle {
      const stored = getters.rawFeatureToggles[name];
      const { value, description = '' } =
        typeof stored === 'object' && stored ? (stored as Partial<FeatureToggle>) : { value: stored };
      return { value: !!value, description };
    },
    /** Afterwards every screen of this page knows it. */
    async store(name: string, toggle: FeatureToggle): Promise<void> {
      await featureToggleService.setFeatureToggle({ name, value: toggle });
      await dispatch('cacheServerData', { forceRefresh: true });
    },
  };
}
