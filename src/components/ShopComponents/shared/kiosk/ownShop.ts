import { appconfig } from '@/config/appconfig';
import type { Store } from '@/store/core';

/** The shop that a kiosk's start address names, unless it sells nothing at present. */
export async function chooseOwnShop({ dispatch }: Store): Promise<void> {
  const shopNumber = String(appconfig.preselectedShopNumber());
  if (!shopNumber) return;
  const shops = await dispatch('FETCH_AND_CACHE_SHOPS');
  const shop = shops
    .filter(({ shopIsActive, shopOptions }) => shopIsActive && !shopOptions?.temporarilyClosedOptions?.closed)
    .find(({ foreignShopId }) => String(foreignShopId?.onlinePosShopId) === shopNumber);
  if (shop) await dispatch('setGlobalSelectedShop', shop);
}
