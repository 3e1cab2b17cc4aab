import { computed, shallowRef } from 'vue';
import type { Ref } from 'vue';
import { appconfig } from '@/config/appconfig';
import type { ProductNode } from '@/domain/catalog/productCatalog';
import type { ProductSelectionData } from '@/domain/records/selection';
import { useStore } from '@/store/core';
import { choicesAsText } from '../../shared/choices/chosen';
import type { ConfiguredUnit } from '../../shared/choices/useConfiguredUnits';
import { replaceProductLines } from '../../shared/tiles/replaceProductLines';

export interface FollowingBasket {
  /** A dish is opened. Some brands' baskets have a menu as soon as it is begun. */
  open: () => void;
  /** The customer has changed something. The same baskets follow at once. */
  follow: () => void;
  /**
   * Brings all units into the basket. One that lacks an answer stays there as it was, and new ones come together: nobody
   * wants half of a deal of two.
   */
  write: () => void;
  /** Whoever closes the dish now loses choices of their own. */
  isBehind: Readonly<Ref<boolean>>;
  /** What the basket has of the dish then. */
  left: () => 'nothing' | 'asBefore' | 'withoutLastChoices';
}

/** The basket behind the open dish. */
export function useFollowingBasket(
  product: () => ProductNode,
  units: Readonly<Ref<readonly ConfiguredUnit[]>>,
): FollowingBasket {
  const store = useStore();
  const { getters } = store;
  const { forceUpdateCart } = appconfig.tenantConfig;

  const chosen = computed(() => choicesAsText(units.value.map(({ selection }) => selection)));
  /** Of these choices nothing is lost: the dish was opened with them, or they are in the basket. */
  const kept = shallowRef('');

  const isSame = (one: ProductSelectionData) => (other: ProductSelectionData) =>
    one.productSelectionId === other.productSelectionId;
  function write(): void {
    const known = (selection: ProductSelectionData) => getters.selections.filter(isSame(selection));
    const isWaiting = units.value.some(({ lacks, selection }) => lacks.length && !known(selection).length);
    const lines = units.value.flatMap(({ lacks, selection }) => {
      const before = known(selection);
      return lacks.length || (isWaiting && !before.length) ? before : selection;
    });
    if (units.value.every(({ lacks }) => !lacks.length)) kept.value = chosen.value;
    void replaceProductLines(store, product(), lines);
  }
  return {
    open() {
      kept.value = chosen.value;
      // What had to leave the order comes back when the customer has chosen something else.
      const known = [...getters.selections, ...getters.soldOut];
      if (forceUpdateCart && units.value.some(({ selection }) => !known.some(isSame(selection)))) write();
    },
    follow: () => void (forceUpdateCart && write()),
    write,
    isBehind: computed(() => chosen.value !== kept.value),
    left() {
      const isThere = getters.selections.some(({ productId }) => productId === product().id);
      return !isThere ? 'nothing' : forceUpdateCart ? 'withoutLastChoices' : 'asBefore';
    },
  };
}
