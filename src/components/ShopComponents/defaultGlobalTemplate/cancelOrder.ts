import { appconfig } from '@/config/appconfig';
import { goTo } from '@/platform/navigation';
import type { Store } from '@/store/core';

/** The customer of a kiosk gives up, or has gone: the next one finds an empty basket and the home page. */
export async function cancelOrder({ dispatch }: Store): Promise<void> {
  await Promise.all([dispatch('PURGE_CART'), dispatch('REMOVE_USER_DATA')]);
  await goTo(appconfig.tenantConfig.shopHomepage);
}
