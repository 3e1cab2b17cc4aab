import { computed, ref, watch } from 'vue';
import type { ComputedRef, Ref } from 'vue';
import { appconfig } from '@/config/appconfig';
import { closureOf } from '@/domain/pickup/pickupDay';
import type { Shop } from '@/domain/records/shop';
import { createComponentShop } from '@/services/utils/shopList';
import type { ComponentShop } from '@/services/utils/shopList';
import { useStore } from '@/store/core';
import { useShopSearch } from '../../shared/shops/useShopSearch';
import { useShopAvailability } from './useShopAvailability';

/** A shop in the list. */
export interface OfferedShop extends ComponentShop {
  /** What staff say of a shop that they have closed for a while. */
  closure: string | undefined;
  /** It can't make the food of this basket in time. */
  isUnavailable: boolean;
  /** The shop that an order is moved away from. */
  isCurrent: boolean;
}

export interface ShopStep {
  searchText: Ref<string>;
  isLoading: Readonly<Ref<boolean>>;
  hasFailed: ComputedRef<boolean>;
  load: () => Promise<unknown>;
  shops: ComputedRef<OfferedShop[]>;
  /** Whether the shops have room for the order is not known yet. */
  isEvaluating: Readonly<Ref<boolean>>;
  selected: ComputedRef<OfferedShop | undefined>;
  /** Into the basket, still open to another choice. */
  select: (shop: OfferedShop) => Promise<void>;
  /** The chosen shop doesn't heat food, and the customer wants it warm. */
  isAskingAboutHeat: Ref<boolean>;
  next: () => Promise<void>;
  /** The shop is settled, and the checkout goes on. */
  submit: () => Promise<void>;
}

/** Where the food is made: a shop that has room for it. */
export function useShopStep(): ShopStep {
  const { dispatch, getters } = useStore();
  const { unavailable, isUnknown, hasFailed: hasNoRules, evaluate } = useShopAvailability();

  const search = useShopSearch(
    { searchIn: ['shopName', 'street', 'city'], foldsLetters: 'none', postCodesAreNumbers: true },
    { onFound: () => void evaluate(search.found.value) },
  );
  const isSearched = ref(false);
  watch(search.text, () => (isSearched.value = true));

  const currentId = getters.orderEditMode ? getters.getShopData.id : undefined;
  const selectedId = ref(getters.orderEditMode ? undefined : getters.getShopData.id);

  /** A kiosk stands in its shop, which comes first until another one is looked for. */
  const ordered = computed<readonly Shop[]>(() => {
    const all = search.found.value;
    const ownId = appconfig.channelAlias() === 'kiosk' && !isSearched.value && getters.globalSelectedShop?.id;
    const own = all.find(({ id }) => id === ownId);
    return own ? [own, ...all.filter((shop) => shop !== own)] : all;
  });
  const shops = computed(() =>
    ordered.value.map((shop) => {
      const closure = closureOf(shop);
      const isUnavailable = !!closure || unavailable.value.has(shop.id);
      return { ...createComponentShop(shop), closure, isUnavailable, isCurrent: shop.id === currentId };
    }),
  );
  const selected = computed(() =>
    shops.value.find(({ id, isUnavailable }) => id === selectedId.value && !isUnavailable),
  );

  watch(unavailable, async (without) => {
    if (!selectedId.value || !without.has(selectedId.value)) return;
    selectedId.value = undefined;
    await dispatch('CART_SET_SHOP_DATA', { shop: null, submitted: false });
  });

  async function keep({ id }: OfferedShop, { submitted }: { submitted: boolean }): Promise<void> {
    const shop = search.found.value.find((one) => one.id === id)!;
    await dispatch('CART_SET_SHOP_DATA', { ...createComponentShop(shop), submitted });
  }
  async function select(shop: OfferedShop): Promise<void> {
    selectedId.value = shop.id;
    await keep(shop, { submitted: false });
  }

  const isAskingAboutHeat = ref(false);
  async function submit(): Promise<void> {
    isAskingAboutHeat.value = false;
    if (selected.value) await keep(selected.value, { submitted: true });
  }
  async function next(): Promise<void> {
    // Staff change this answer only, and save it.
    if (getters.orderEditMode) return;
    if (getters.mustBeHeated && selected.value && !selected.value.offersHeatableFood) isAskingAboutHeat.value = true;
    else await submit();
  }

  return {
    searchText: search.text,
    isLoading: search.isLoading,
    hasFailed: computed(() => search.hasFailed.value || hasNoRules.value),
    load: search.load,
    isEvaluating: computed(() => isUnknown.value && !search.hasFailed.value),
    ...{ shops, selected, select, isAskingAboutHeat, next, submit },
  };
}
