/*
 * Joins search, distances and opening hours into one list of shops. The search supplies the shops,
 * which are put nearest first when that is wanted and the distances are known. Each is then turned
 * into an entry with its hours and distance. The result is computed, so it follows the search, the
 * distances and the clock.
 */
import { computed, ref } from 'vue';
import type { ComputedRef, Ref } from 'vue';
import type { BrandRules } from '@/config/tenants/brandRules';
import type { Shop } from '@/domain/records/shop';
import { useStore } from '@/store/core';
import { shopView } from '@/store/shopView';
import type { SelectedShop } from '@/store/shopView';
import { nearestFirst } from './distances';
import type { OpeningState } from './openingState';
import type { ShopSearchRules } from './shopSearch';
import { useOpeningState } from './useOpeningState';
import { useShopDistances } from './useShopDistances';
import { useShopSearch } from './useShopSearch';
import type { ShopSearch } from './useShopSearch';

/** A shop as lists show it and hand it over once it is chosen. */
export type ListedShop = SelectedShop & OpeningState;

export type ShopListRules = ShopSearchRules & Pick<BrandRules['shopList'], 'distancesFrom' | 'hoursFrom'>;

export interface ShopList {
  searchText: Ref<string>;
  isLoading: ShopSearch['isLoading'];
  hasFailed: ShopSearch['hasFailed'];
  load: ShopSearch['load'];
  shops: ComputedRef<readonly ListedShop[]>;
}

/** The shops that a customer may choose from: searched, with distances, with today's hours. */
export function useShopList(rules: ShopListRules): ShopList {
  const store = useStore();
  const isNearestFirst = ref(false);
  const { distances, measure } = useShopDistances(rules.distancesFrom);

  async function fillDistances(): Promise<void> {
    // True comes back just when the distances have become known, so later searches keep the order
    // that onFound sets.
    if (await measure(store.getters.cachedShops)) isNearestFirst.value = true;
  }
  const search = useShopSearch(rules, {
    needs: () => store.dispatch('FETCH_AND_CACHE_PICKUP_RULES', {}),
    onFound(isInOrder) {
      // Set before measuring, which may still switch the list to nearest first once the position
      // arrives.
      isNearestFirst.value = !isInOrder;
      void fillDistances();
    },
  });
  const openingOf = useOpeningState(rules);

  // Until there are distances the shops stay as the search found them, even if nearest first is
  // wanted.
  const ordered = computed<readonly Shop[]>(() =>
    isNearestFirst.value && distances.value ? nearestFirst(search.found.value, distances.value) : search.found.value,
  );
  // Kept apart from the sorting, so new hours don't sort the shops again. A shop without an entry
  // gets null, while an infinite distance is passed on as it is.
  const shops = computed(() =>
    ordered.value.map((shop) => ({
      ...shopView(shop),
      ...openingOf(shop),
      distance: distances.value?.get(shop.id) ?? null,
    })),
  );

  const { text: searchText, isLoading, hasFailed, load } = search;
  return { searchText, isLoading, hasFailed, load, shops };
}
