import { chooseOwnShop } from '@/components/ShopComponents/shared/kiosk/ownShop';
import { appconfig } from '@/config/appconfig';
import { goTo } from '@/platform/navigation';
import type { Store } from '@/store/core';

const tryAgainAfter = 3000;

/** Tenant 100's kiosks belong to one shop, which their start address names. One without goes to its set-up list. */
export async function chooseKioskShop(store: Store): Promise<void> {
  if (appconfig.tenantId !== 100 || appconfig.channelAlias() !== 'kiosk') return;
  if (!appconfig.preselectedShopNumber()) return goTo('/shop-pre-selection');
  try {
    await chooseOwnShop(store);
  } catch (failure) {
    // Until it knows its shop, the kiosk says that it is closed.
    setTimeout(() => void chooseKioskShop(store), tryAgainAfter);
    throw failure;
  }
}
