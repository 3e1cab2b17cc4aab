import { computed, watch } from 'vue';
import type { ComputedRef } from 'vue';
import { isOn, replaceWith } from '@/platform/navigation';
import { useStore } from '@/store/core';

/**
 * Menus differ between shops: customers without one are asked for it before anything else. Tells while the page is only
 * passed by on the way there, and is better not drawn.
 */
export function useShopFirst(): ComputedRef<boolean> {
  const { getters } = useStore();
  // A paid order has released its shop, and can still be followed.
  const lacksShop = () =>
    !getters.globalSelectedShop && !getters.hasPendingOrder && !isOn('payment', 'ShopPreSelectionWrapper');
  const chooseShop = () => void replaceWith('/shop-pre-selection');
  if (lacksShop()) chooseShop();
  // Home is where a closed order leads, too.
  const isPassedBy = computed(() => isOn('Home') && lacksShop());
  watch(isPassedBy, (isPassed) => isPassed && chooseShop());
  // Whoever has paid in another tab has no shop left in this one, either.
  watch(
    () => getters.hasPendingOrder,
    (isPending) => isPending && !isOn('payment', 'pendingOrder') && void replaceWith('/pending-order'),
  );
  return isPassedBy;
}
