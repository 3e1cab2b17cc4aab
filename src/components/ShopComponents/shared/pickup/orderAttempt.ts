import { appconfig } from '@/config/appconfig';
import type { OrderAttempt } from '@/domain/pickup/orderTaking';
import type { ShopHours } from '@/domain/pickup/pickupArguments';
import { shopNow } from '@/domain/time/now';
import type { StoreGetters } from '@/store/core';

/** Somebody who wants to order from the shop now, on this page. */
export const orderAttempt = ({ serverData }: StoreGetters, shop: ShopHours): OrderAttempt => ({
  now: shopNow(shop.shopTimeZone || serverData.defaultTimeZone).exec(),
  shop,
  tenantData: appconfig.tenantConfig,
  isAtKiosk: appconfig.channelAlias() === 'kiosk',
});
