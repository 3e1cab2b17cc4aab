import { watch } from 'vue';
import { replaceWith } from '@/platform/navigation';
import { useStore } from '@/store/core';

/**
 * Another tab releases the shop once its order is paid. Menu, times and prices were that shop's: whoever looks at them
 * here goes on to the paid order, or chooses a shop again.
 */
export function useShopRelease(): void {
  const { getters } = useStore();
  watch(
    () => getters.globalSelectedShop,
    (shop) => void (shop ?? replaceWith('/shop-selection')),
  );
}
