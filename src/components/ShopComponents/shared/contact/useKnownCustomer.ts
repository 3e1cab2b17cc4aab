import { watch } from 'vue';
import { useStore } from '@/store/core';
import type { StoreGetters } from '@/store/core';

/** All brands that ask for anything ask for the address. */
export const isForNobody = ({ getUserData }: StoreGetters): boolean => !getUserData.email;

/**
 * For the steps after the one that asks who the order is for. Whoever has signed out meanwhile, perhaps in another tab, has
 * taken the answer along.
 */
export function useKnownCustomer(askAgain: () => unknown): void {
  const { getters } = useStore();
  watch(
    () => isForNobody(getters),
    (isUnknown) => void (isUnknown && askAgain()),
    { immediate: true },
  );
}
