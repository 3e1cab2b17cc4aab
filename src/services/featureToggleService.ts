import { appconfig } from '@/config/appconfig';
import { errorFactory } from '@/domain/errors/appError';
import type { FeatureToggles } from '@/domain/records/serverData';
import { httpClient } from './httpClient';
import { asAdmin, body, path } from './request';

let sharedLoad: Promise<FeatureToggles> | undefined;
let current: FeatureToggles | undefined;

export const featureToggleService = Object.freeze({
  /** One load for everybody who asks, also when it failed; `true` starts a new one. */
  getFeatureTogglesAsPromise(force?: boolean): Promise<FeatureToggles> {
    if (!sharedLoad || force === true) sharedLoad = load();
    return sharedLoad;
  },

  /** For callers outside: the toggles of the last load that succeeded. */
  getFeatureToggles(): FeatureToggles {
    if (current) return current;
    throw errorFactory.CodingError(
      'This value can only be relied upon if the appconfigPromise has been waited for first. This must be a programming error. ',
    );
  },

  async setFeatureToggle({ name, value }: { name: string; value: unknown }): Promise<void> {
    await httpClient.patch(path`/feature-toggles/${name}`, { value }, { headers: asAdmin() });
  },
});

async function load(): Promise<FeatureToggles> {
  return (current = await body(
    httpClient.get<FeatureToggles>(path`/feature-toggles?tenantId=${appconfig.tenantId}`, { expects: 'record' }),
  ));
}
