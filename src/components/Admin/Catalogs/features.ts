/** What the brand's back office offers on its menu pages. */
import { appconfig } from '@/config/appconfig';

export const isFeatureActive = (feature: string): boolean =>
  !appconfig.tenantConfig.isFeatureDisabled('catalog', feature);
