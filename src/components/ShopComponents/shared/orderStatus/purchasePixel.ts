import { sendFbPixel } from '@/services/utils/tracking';
import type { Store } from '@/store/core';

/** Once for each order: the store remembers it. An order that cost nothing is none to the advertiser. */
export async function sendPurchasePixel({ dispatch, getters }: Store, price: number): Promise<void> {
  if (getters.pixelPurchaseFired || !(price > 0)) return;
  const { lastOrderProductIds } = getters;
  await dispatch('FACEBOOK_PIXEL_PURCHASE');
  sendFbPixel('Purchase', price, lastOrderProductIds);
}
