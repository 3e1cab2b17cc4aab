import { appconfig } from '@/config/appconfig';
import { getDeliveryMethodKey } from '@/domain/delivery/deliveryMethod';
import { listIn } from '@/domain/values/listIn';
import type { StoreGetters } from '@/store/core';
import { chosenShop } from '@/store/shopView';

/**
 * What the entry "as soon as possible" says; nothing where the shop does not offer it for the chosen way to get the
 * food.
 */
export function asapText(getters: StoreGetters, usualText: string): string | undefined {
  const chosen = getDeliveryMethodKey(getters.tenantSpecificData['deliveryChoice']);
  const method = listIn(chosenShop(getters).shopOptions?.deliveryMethods).find(({ ref }) => ref === chosen);
  if (!method?.ASAP || !method.ASAPmessage) return undefined;
  return appconfig.tenantConfig.configurableASAP ? method.ASAPmessage : usualText;
}
