import { appconfig } from '@/config/appconfig';
import { load404Page } from '@/services/utils/pages';
import type { Store } from '@/store/core';

/** A kiosk stands in one shop, which its start address names. One without a number is set up wrongly and shows nothing. */
export async function chooseKioskShop({ dispatch }: Store): Promise<void> {
  const wanted = appconfig.preselectedShopNumber();
  if (!wanted) return load404Page();
  const shops = await dispatch('FETCH_AND_CACHE_SHOPS');
  const shop = shops.find(({ shopNumber }) => String(shopNumber) === String(wanted));
  if (shop) await dispatch('setGlobalSelectedShop', shop);
}
