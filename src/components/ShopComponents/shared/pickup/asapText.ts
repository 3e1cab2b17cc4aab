import { appconfig } from '@/config/appconfig';
import { getDeliveryMethodKey } from '@/domain/delivery/deliveryMethod';
import { deviceReadingInShopZone } from '@/domain/time/now';
import type { TimeBox } from '@/domain/time/timeBox';
import type { StoreGetters } from '@/store/core';
import { chosenShop } from '@/store/shopView';
import { hoursOfToday, todayAt } from './shopDay';

/**
 * What the entry "as soon as possible" says; nothing where the shop does not offer it for the chosen way to get the
 * food, or has not opened yet.
 */
export function asapText(getters: StoreGetters, now: TimeBox, usualText: string): string | undefined {
  const shop = chosenShop(getters);
  const chosen = getDeliveryMethodKey(getters.tenantSpecificData['deliveryChoice']);
  const method = shop.shopOptions?.deliveryMethods?.find(({ ref }) => ref === chosen);
  if (!method?.ASAP || !method.ASAPmessage || !hasOpened(getters, now)) return undefined;
  return appconfig.tenantConfig.configurableASAP ? method.ASAPmessage : usualText;
}

function hasOpened(getters: StoreGetters, now: TimeBox): boolean {
  const { opens } = hoursOfToday(chosenShop(getters), now) ?? {};
  const { hour, minute } = appconfig.tenantConfig.defaultPickupStartTime;
  const { hour: nowHour, minute: nowMinute } = now.exec();
  if (!opens || nowHour * 60 + nowMinute <= hour * 60 + minute) return false;
  return deviceReadingInShopZone(getters.shopTimeZone).gt(todayAt(opens, now)).exec();
}
