import { appconfig } from '@/config/appconfig';
import { goTo } from '@/platform/navigation';
import type { Store } from '@/store/core';

/** Tenant 100's kiosks belong to one shop, which their start address names. One without goes to its set-up list. */
export async function chooseKioskShop(store: Store): Promise<void> {
  if (appconfig.tenantId !== 100 || appconfig.channelAlias() !== 'kiosk') return;
  const shopNumber = appconfig.preselectedShopNumber();
  if (!shopNumber) return goTo('/shop-pre-selection');
  const shops = await store.dispatch('FETCH_AND_CACHE_SHOPS');
  const shop = shops
    .filter(({ shopIsActive, shopOptions }) => shopIsActive && !shopOptions?.temporarilyClosedOptions?.closed)
    .find(({ foreignShopId }) => String(foreignShopId?.onlinePosShopId) === String(shopNumber));
  if (shop) await store.dispatch('setGlobalSelectedShop', shop);
}
