/** A kiosk stands in one shop. Nobody starts it anew when staff close that for a while, or change its hours or dishes. */
import { watch } from 'vue';
import type { Router } from 'vue-router';
import { appconfig } from '@/config/appconfig';
import type { Shop } from '@/domain/records/shop';
import { currentRoute, goTo, nameOf } from '@/platform/navigation';
import { priceRuleService } from '@/services/priceRuleService';
import { getProductCatalogData } from '@/services/productCatalogData';
import { load404Page } from '@/services/utils/pages';
import type { Store } from '@/store/core';
import { fetchAhead, fetchPart } from '@/store/onDemand';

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

/** Dishes, prices and what the kitchen has stopped, as they are now. What has not changed must not draw a long menu anew. */
async function renewMenu({ commit, dispatch, state: { main } }: Store): Promise<void> {
  const [catalog, { data: rules }] = await Promise.all([
    getProductCatalogData(),
    priceRuleService.findAll(),
    // Without them the menu is renewed all the same.
    dispatch('FETCH_AND_CACHE_PICKUP_RULES', { forceRefresh: true }).catch(() => undefined),
  ]);
  if (JSON.stringify(catalog) !== JSON.stringify(main.productCatalogData)) commit('REFRESH_PRODUCT_CATALOG', catalog);
  if (JSON.stringify(rules) !== JSON.stringify(main.priceRules)) commit('SET_PRICE_RULES', rules);
}

/** Each guest begins at home, and with the menu as it is then: the last look may be some minutes old. */
function keepMenu(store: Store): void {
  const renew = () => void renewMenu(store).catch(() => undefined);
  watch(isHome, renew);
  setInterval(() => isHome() && renew(), renewEveryMs);
}
const isHome = () => nameOf(currentRoute()) === 'Home';

/** Without encryption, as in some shops' own networks, browsers have no such thing. */
const keepPage = (): void =>
  void (navigator.serviceWorker as ServiceWorkerContainer | undefined)
    ?.register('/kioskPage.js')
    .catch(() => undefined);

export function keepKioskShop(store: Store): void {
  const { dispatch } = store;
  keepPage();
  keepMenu(store);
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
  watch(isHome, (is) => void (is && look().catch(() => undefined)));
}

/** A deployment replaces the files that weren't needed yet, and the guest who needs one would lose their basket. */
export async function loadAhead(router: Router): Promise<void> {
  await router.isReady();
  fetchAhead();
  for (const { components } of router.getRoutes()) {
    const screen = components?.['default'];
    if (typeof screen === 'function') fetchPart(screen as () => Promise<unknown>);
  }
}
