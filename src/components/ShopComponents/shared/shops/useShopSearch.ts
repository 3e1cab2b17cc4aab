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
  /** The shops that the search has found, in its order. */
  found: Readonly<ShallowRef<readonly Shop[]>>;
  /** Lists all shops by name; `before` is what must have been loaded as well. Stays loading when either load fails. */
  load: (before?: Promise<unknown>) => Promise<void>;
}

const typingPauseMs = 10;

/**
 * The shops of the store's cache, searched while the customer types. `onFound` runs after each search; `isInOrder` says
 * that its order (by post code) is to stay.
 */
export function useShopSearch(
  rules: ShopSearchRules,
  onFound: (isInOrder: boolean) => void = () => undefined,
): ShopSearch {
  const store = useStore();
  const text = ref('');
  const isLoading = ref(false);
  const found = shallowRef<readonly Shop[]>([]);

  /** The number of the last search. */
  let latest = 0;
  let loaded: Promise<unknown> = Promise.resolve();
  async function load(before?: Promise<unknown>): Promise<void> {
    isLoading.value = true;
    const shops = store.dispatch('FETCH_AND_CACHE_SHOPS');
    await (loaded = Promise.all([shops, before]));
    if (latest) return; // a search has waited for this, too
    found.value = [...(await shops)].sort(byName);
    isLoading.value = false;
  }

  async function search(): Promise<void> {
    const run = ++latest;
    const wanted = text.value.trim();
    const isInOrder = isPostCodeSearch(wanted);
    isLoading.value ||= !store.getters.cachedShops.length;
    await loaded.catch(() => undefined);
    const shops = await store.dispatch('FETCH_AND_CACHE_SHOPS');
    if (run !== latest) return;
    found.value = isInOrder ? searchByPostCode(shops, wanted) : searchByText(shops, wanted, rules);
    isLoading.value = false;
    onFound(isInOrder);
  }

  let pause: ReturnType<typeof setTimeout> | undefined;
  watch(text, () => {
    clearTimeout(pause);
    pause = setTimeout(() => void search(), typingPauseMs);
  });
  onScopeDispose(() => clearTimeout(pause));

  return { text, isLoading, found, load };
}
