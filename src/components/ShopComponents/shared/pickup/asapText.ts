import { appconfig } from '@/config/appconfig';
import { getDeliveryMethodKey } from '@/domain/delivery/deliveryMethod';
import type { PickupDay } from '@/domain/pickup/pickupDay';
import { listIn } from '@/domain/values/listIn';
import type { Shop, ShopDeliveryMethodOption } from '@/domain/records/shop';
import type { TimeBox } from '@/domain/time/timeBox';
import type { StoreGetters } from '@/store/core';
import { chosenShop } from '@/store/shopView';

const isAsap = ({ ASAP, ASAPmessage }: ShopDeliveryMethodOption): boolean => Boolean(ASAP && ASAPmessage);

/** Whether the shop makes food as soon as possible, for one way to get it at least. */
export const takesAsap = ({ shopOptions }: Pick<Shop, 'shopOptions'>): boolean =>
  listIn(shopOptions?.deliveryMethods).some(isAsap);

/** From the press to the counter, when everything is at hand. */
const shortestWait = { minutes: 5 };

/** Whether food that is wanted at once can still be had: the shop must be open now, and until it is ready. */
export const isPossibleAtOnce = (day: PickupDay, now: TimeBox): boolean =>
  day.isPossibleAt(now) && day.isPossibleAt(now.add(shortestWait));

/**
 * What the entry "as soon as possible" says; nothing where the shop does not offer it for the chosen way to get the
 * food.
 */
export function asapText(getters: StoreGetters, usualText: string): string | undefined {
  const chosen = getDeliveryMethodKey(getters.tenantSpecificData['deliveryChoice']);
  const method = listIn(chosenShop(getters).shopOptions?.deliveryMethods).find(({ ref }) => ref === chosen);
  if (!method || !isAsap(method)) return undefined;
  return appconfig.tenantConfig.configurableASAP ? method.ASAPmessage : usualText;
}
