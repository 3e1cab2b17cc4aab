import { computed, ref } from 'vue';
import type { ComputedRef } from 'vue';
import { shopNow } from '@/domain/time/now';
import { useStore } from '@/store/core';
import { useTicker } from '../../shared/orderStatus/useTicker';
import { isPossibleAtOnce } from '../../shared/pickup/asapText';
import { askPickup } from '../../shared/pickup/askPickup';

const tickMs = 30_000;

/** Whether the kiosk's shop takes orders. They are made at once, so nobody may begin one after closing time. */
export function useShopIsOpen(): ComputedRef<boolean> {
  const { getters } = useStore();
  const tick = ref(0);
  useTicker(() => tick.value++, tickMs).start();

  return computed(() => {
    void tick.value;
    const shop = getters.globalSelectedShop;
    if (!shop?.shopIsActive || shop.shopOptions?.temporarilyClosedOptions?.closed) return false;
    return isPossibleAtOnce(askPickup(getters, { productSelections: [] }), shopNow(getters.shopTimeZone));
  });
}
