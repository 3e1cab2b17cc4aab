/** A kiosk stands in one shop. Nobody starts it anew when staff close that for a while, or change its hours. */
import { watch } from 'vue';
import { appconfig } from '@/config/appconfig';
import type { Shop } from '@/domain/records/shop';
import { currentRoute, goTo, nameOf } from '@/platform/navigation';
import { load404Page } from '@/services/utils/pages';
import type { Store } from '@/store/core';

interface SetUp {
  /** By which the start address names the shop. */
  numberOf: (shop: Shop) => unknown;
  /** What becomes of a kiosk whose start address names none. */
  withoutNumber: () => unknown;
}

/** Other kiosks are given their shop on a page of their own. */
const setUps: Readonly<Record<string, SetUp>> = {
  gt3: {
    numberOf: ({ foreignShopId }) => foreignShopId?.onlinePosShopId,
    withoutNumber: () => goTo('/shop-pre-selection'),
  },
  defaultGlobalTemplate: { numberOf: ({ shopNumber }) => shopNumber, withoutNumber: load404Page },
};

const tryAgainAfterMs = 3000;
const renewEveryMs = 3 * 60_000;

export function keepKioskShop({ dispatch }: Store): void {
  const setUp = setUps[appconfig.globalTemplateName];
  const ownNumber = String(appconfig.preselectedShopNumber());
  if (setUp && !ownNumber) return void setUp.withoutNumber();

  let isChosen = !setUp;
  async function look(): Promise<void> {
    if (!isChosen) {
      const shops = await dispatch('FETCH_AND_CACHE_SHOPS', { forceRefresh: true });
      const own = shops.find((shop) => String(setUp!.numberOf(shop)) === ownNumber);
      isChosen = !!own;
      if (own) return dispatch('setGlobalSelectedShop', own);
    }
    return dispatch('renewSelectedShop');
  }
  async function follow(): Promise<void> {
    const hasLooked = await look().then(
      () => true,
      () => false,
    );
    // Until it knows its shop, the kiosk says that it is closed.
    setTimeout(follow, hasLooked ? renewEveryMs : tryAgainAfterMs);
  }
  void follow();
  // Each guest begins at home.
  watch(
    () => nameOf(currentRoute()) === 'Home',
    (isHome) => void (isHome && look().catch(() => undefined)),
  );
}
