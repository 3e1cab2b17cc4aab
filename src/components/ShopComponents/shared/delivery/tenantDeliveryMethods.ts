/** Ways to get the food, for brands whose settings name them. */
import type { DeliveryMethodKey } from '@/domain/records/shop';
import type { TenantSettings } from '@/domain/records/serverData';

export interface TenantDeliveryMethod {
  /** What the basket and the order keep. */
  value: number;
  ref: 'eatIn' | 'takeAway';
  title: string;
}

const refs: Partial<Record<DeliveryMethodKey, TenantDeliveryMethod['ref']>> = { EAT_IN: 'eatIn', TAKE_OUT: 'takeAway' };

/** Those of the shop, in its order; all where it names none that the brand knows. */
export function offeredDeliveryMethods(
  ofShop: readonly DeliveryMethodKey[] | null | undefined,
  settings: TenantSettings | undefined,
): TenantDeliveryMethod[] {
  const all = (settings?.deliveryMethods ?? []) as unknown as TenantDeliveryMethod[];
  const wanted = (ofShop ?? []).flatMap((key) => refs[key] ?? []);
  if (!wanted.length) return all;
  return wanted.flatMap((ref) => all.find((method) => method.ref === ref) ?? []);
}
