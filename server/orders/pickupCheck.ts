/** What decides about the pickup beside the shop, the basket and the rules: as the pages are told it. */
import type { PickupTerms } from '@/domain/order/orderValidation';
import type { Context } from '../context';

export function pickupTerms(
  { storage, settings }: Pick<Context, 'settings' | 'storage'>,
  tenantId: number,
): PickupTerms {
  const { featureToggles = {}, tenantSettings } = storage.records('tenants', tenantId).get(tenantId) ?? {};
  const stored = Object.entries(featureToggles).map(([name, { value }]) => [name, value]);
  return {
    featureToggles: { ...Object.fromEntries(stored), ...settings.featureToggles },
    asapWaitingTime: { ...tenantSettings, ...settings.tenantSettings }.asapWaitingTime,
  };
}
