import { computed } from 'vue';
import type { ComputedRef } from 'vue';
import type { GroupNode, ProductNode } from '@/domain/catalog/productCatalog';
import { includedIn } from '@/domain/catalog/productPrice';
import { isForSale } from '@/domain/catalog/soldOut';
import { useStore } from '@/store/core';
import { availableToday } from '../pickup/askPickup';

/** A group with those of its products that can be chosen now. */
export type OfferedChoices = (group: GroupNode) => GroupNode;

/**
 * Leaves of each group what can be had today; with `alsoUnavailable` also what the kitchen has stopped, to be read. Its
 * answers are kept, since finding out takes a while.
 */
export function useOfferedChoices({ alsoUnavailable = false } = {}): ComputedRef<OfferedChoices> {
  const { getters } = useStore();
  return computed(() => {
    const known = new Map<string, GroupNode>();
    const isAvailable = availableToday(getters);
    const isOffered = (product: ProductNode) =>
      alsoUnavailable ? isForSale({ ...product, isStopped: false }) : isForSale(product) && isAvailable(product);
    return (group) => {
      const offered = known.get(group.id) ?? {
        ...group,
        products: group.products.filter(isOffered),
        included: includedIn(group),
      };
      known.set(group.id, offered);
      return offered;
    };
  });
}
