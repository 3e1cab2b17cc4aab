/** What the brand's back office shows of a product. */
import { appconfig } from '@/config/appconfig';

const isOff = (area: string, feature: string): boolean => appconfig.tenantConfig.isFeatureDisabled(area, feature);

export const isFeatureActive = (feature: string): boolean => !isOff('product', feature);

/** Beta mode shows more, but not everything to everybody. It is a view, and gives no right. */
export const isFeatureActiveInBeta = (feature: string): boolean =>
  isFeatureActive(feature) || (appconfig.isBetaMode() && !isOff('productInBeta', feature));
