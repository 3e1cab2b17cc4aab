import { onScopeDispose, ref, shallowRef, watch } from 'vue';
import type { Ref, ShallowRef } from 'vue';
import type { Shop } from '@/domain/records/shop';
import { useStore } from '@/store/core';
import { byName, isPostCodeSearch, searchByPostCode, searchByText } from './shopSearch';
import type { ShopSearchRules } from './shopSearch';

export interface ShopSearch {
  /** The search field's text. */
  text: Ref<string>;
  isLoading: Readonly<Ref<boolean>>;
  /** The shops could not be loaded. The next search tries again, and so does `load`. */
  hasFailed: Readonly<Ref<boolean>>;
  /** The shops that the search has found, in its order; until the first search, all of them by name. */
  found: Readonly<ShallowRef<readonly Shop[]>>;
  /** Call it when the list is shown. False when it has failed. */
  load: () => Promise<boolean>;
}

interface ShopSearchOptions {
  /** Loads what the list needs beside the shops. */
  needs?: () => Promise<unknown>;
  /** Runs whenever shops are listed; `isInOrder` says that their order (by post code) is to stay. */
  onFound?: (isInOrder: boolean) => void;
}

const typingPauseMs = 10;

/** The shops of the store's cache, searched while the customer types. */
export function useShopSearch(rules: ShopSearchRules, { needs, onFound }: ShopSearchOptions = {}): ShopSearch {
  const { dispatch, getters } = useStore();
  const text = ref('');
  const isLoading = ref(false);
  const hasFailed = ref(false);
  const found = shallowRef<readonly Shop[]>([]);

  let loaded: Promise<unknown> | undefined;
  let hasSearched = false;
  /** The number of the last call, whose result counts. */
  let latest = 0;

  async function load(): Promise<boolean> {
    const run = ++latest;
    const isKnown = !loaded && getters.cachedShops.length > 0;
    isLoading.value ||= !loaded && !isKnown;
    hasFailed.value = false;
    try {
      await (loaded ??= Promise.all([dispatch('FETCH_AND_CACHE_SHOPS'), needs?.()]));
    } catch {
      // The client has reported it.
      loaded = undefined;
      if (run === latest) {
        isLoading.value = false;
        hasFailed.value = true;
      }
      return false;
    }
    const shops = [...(await dispatch('FETCH_AND_CACHE_SHOPS'))].sort(byName);
    if (run !== latest) return true;
    const wanted = text.value.trim();
    const isInOrder = isPostCodeSearch(wanted, rules);
    if (!hasSearched) found.value = shops;
    else found.value = isInOrder ? searchByPostCode(shops, wanted) : searchByText(shops, wanted, rules);
    isLoading.value = false;
    onFound?.(isInOrder);
    // Staff may have closed one since they were asked for.
    if (isKnown) void dispatch('FETCH_AND_CACHE_SHOPS', { forceRefresh: true }).then(load, () => undefined);
    return true;
  }

  let pause: ReturnType<typeof setTimeout> | undefined;
  watch(text, () => {
    hasSearched = true;
    clearTimeout(pause);
    pause = setTimeout(() => void load(), typingPauseMs);
  });
  onScopeDispose(() => clearTimeout(pause));

  return { text, isLoading, hasFailed, found, load };
}
