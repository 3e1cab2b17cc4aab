import { computed, ref } from 'vue';
import type { Ref } from 'vue';
import { appconfig } from '@/config/appconfig';
import type { ProductNode } from '@/domain/catalog/productCatalog';
import type { ProductSelectionData } from '@/domain/records/selection';
import { useStore } from '@/store/core';
import type { ConfiguredUnit } from '../../shared/choices/useConfiguredUnits';
import { replaceProductLines } from '../../shared/tiles/replaceProductLines';

export interface FollowingBasket {
  /** A dish is opened. Some brands' baskets have a menu as soon as it is begun. */
  open: (selections: readonly ProductSelectionData[]) => void;
  /** The customer has changed something. The same baskets follow at once. */
  follow: () => void;
  /**
   * Brings all units into the basket. One that lacks an answer stays there as it was, and new ones come together: nobody
   * wants half of a deal of two.
   */
  write: () => void;
  /** The basket follows, but can't have the last changes yet. */
  isBehind: Readonly<Ref<boolean>>;
}

/** The basket behind the open dish. */
export function useFollowingBasket(
  product: () => ProductNode,
  units: Readonly<Ref<readonly ConfiguredUnit[]>>,
): FollowingBasket {
  const store = useStore();
  const { forceUpdateCart } = appconfig.tenantConfig;
  const isChanged = ref(false);

  const { getters } = store;
  const isSame = (one: ProductSelectionData) => (other: ProductSelectionData) =>
    one.productSelectionId === other.productSelectionId;
  function write(): void {
    const known = (selection: ProductSelectionData) => getters.selections.filter(isSame(selection));
    const isWaiting = units.value.some(({ lacks, selection }) => lacks.length && !known(selection).length);
    const lines = units.value.flatMap(({ lacks, selection }) => {
      const before = known(selection);
      return lacks.length || (isWaiting && !before.length) ? before : selection;
    });
    void replaceProductLines(store, product(), lines);
  }
  return {
    open(selections) {
      isChanged.value = false;
      // What had to leave the order comes back when the customer has chosen something else.
      const known = [...getters.selections, ...getters.soldOut];
      if (forceUpdateCart && selections.some((one) => !known.some(isSame(one)))) write();
    },
    follow() {
      isChanged.value = true;
      if (forceUpdateCart) write();
    },
    write,
    isBehind: computed(
      () => Boolean(forceUpdateCart) && isChanged.value && units.value.some(({ lacks }) => lacks.length > 0),
    ),
  };
}
