import { computed, onMounted, readonly, ref, shallowRef } from 'vue';
import type { ComputedRef, Ref, ShallowRef } from 'vue';
import { holdTaps } from '@/components/UtilityComponents/holdTaps';
import { appconfig } from '@/config/appconfig';
import type { Shop } from '@/domain/records/shop';
import { currentRoute, goTo } from '@/platform/navigation';
import { useStore } from '@/store/core';
import { useQuestion } from '../pages/useQuestion';
import type { OpenQuestion } from '../pages/useQuestion';
import { useSending } from '../payment/useSending';
import type { ShopSearchRules } from '../shops/shopSearch';
import { useShopSearch } from '../shops/useShopSearch';
import type { ShopSearch } from '../shops/useShopSearch';
import { storeKioskCustomer } from './kioskCustomer';

export interface KioskShop {
  search: ShopSearch;
  /** What the search has found. The kiosk's own shop stands alone until somebody searches for another. */
  shops: ComputedRef<readonly Shop[]>;
  /** Given by the address where a shop is to be changed; afterwards the order goes on. */
  selectedShopId: string | null;
  /** At the point of sale, of the shop that the kiosk's start address names. Empty when there is no such shop. */
  preselectedShopNumber: Readonly<Ref<string>>;
  /** Makes it the kiosk's shop from now on, also after the next start. */
  selectShop: (shop: Shop) => Promise<void>;
  /** Why the shop could not be taken. */
  question: Readonly<ShallowRef<OpenQuestion | undefined>>;
}

/** Whoever sets up a kiosk tells it in which shop it stands. */
export function useKioskShop(rules: ShopSearchRules): KioskShop {
  const store = useStore();
  const { commit, dispatch, getters } = store;
  const search = useShopSearch(rules, { needs: () => dispatch('FETCH_AND_CACHE_PICKUP_RULES', {}) });
  const selectedShopId = (currentRoute().query['selectedShopId'] as string | null | undefined) || null;
  const preselectedShopNumber = ref('');
  const ownShop = shallowRef<Shop>();
  const nameOf = ({ shopName, shopNameAlias }: Shop) => shopNameAlias || shopName;
  const shops = computed(() =>
    ownShop.value && search.text.value === nameOf(ownShop.value) ? [ownShop.value] : search.found.value,
  );
  const { question, ask } = useQuestion();
  const { send } = useSending();

  async function preselect(): Promise<void> {
    const wanted = String(appconfig.preselectedShopNumber());
    const numberOf = ({ foreignShopId }: Shop) => String(foreignShopId?.onlinePosShopId ?? '');
    const shop = wanted && getters.cachedShops.find((one) => numberOf(one) === wanted);
    if (!shop) return;
    ownShop.value = shop;
    search.text.value = nameOf(shop);
    preselectedShopNumber.value = numberOf(shop);
    await dispatch('setGlobalSelectedShop', shop);
  }
  onMounted(async () => {
    if (!selectedShopId) commit('UNSET_GLOBAL_SELECTED_SHOP');
    if (await search.load()) await preselect();
  });

  const selectShop = (shop: Shop) =>
    send(async () => {
      const { id, shopName, foreignShopId } = shop;
      // The answer tells all that it was given, on a screen that everybody sees.
      const problem = appconfig.setShopNumberInInitialUrl({ id, shopName, foreignShopId });
      if (problem) return ask({ text: problem, ok: 'understood', cancel: null });
      // Another shop begins the checkout anew, which the customer's data must outlast.
      await Promise.all([dispatch('setGlobalSelectedShop', shop), storeKioskCustomer(store)]);
      holdTaps(); // the next page has its choices where the shops were
      return goTo(selectedShopId ? '/checkout' : '/');
    });
  return {
    search,
    shops,
    selectedShopId,
    preselectedShopNumber: readonly(preselectedShopNumber),
    selectShop,
    question,
  };
}
