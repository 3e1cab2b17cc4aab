import { computed, ref, watch } from 'vue';
import type { ComputedRef } from 'vue';
import { readyAt } from '@/domain/pickup/readyAt';
import { TimeBox } from '@/domain/time/timeBox';
import { useStore } from '@/store/core';
import { useTicker } from './useTicker';

/** Milliseconds until the food of the pending order is ready: below 0 afterwards, `NaN` without an order or a time. */
export function usePickupClock(): ComputedRef<number> {
  const { getters } = useStore();
  const moment = () => {
    const { paidAt = '', pickupDate, pickupTime, shopTimeZone } = getters.pendingOrder ?? {};
    const zone = shopTimeZone ?? getters.shopTimeZone;
    return readyAt({
      pickup: TimeBox.fromDateTimeString(pickupDate ?? '', pickupTime ?? '', zone)
        .unix()
        .exec(),
      orderedAt: Date.parse(paidAt),
      wait: getters.tenantSettings?.asapWaitingTime?.minutes,
    });
  };
  return useTimeTo(moment, () => Boolean(getters.hasPendingOrder));
}

/** Milliseconds to a moment, as time passes. The clock stands still while nobody waits for it. */
export function useTimeTo(moment: () => number, isAwaited = () => true): ComputedRef<number> {
  const now = ref(0);
  const readClock = () => (now.value = TimeBox.now().unix().exec());
  const clock = useTicker(readClock, 500);
  watch(
    isAwaited,
    (is) => {
      readClock();
      if (is) clock.start();
      else clock.stop();
    },
    { immediate: true, flush: 'sync' },
  );

  const end = computed(moment);
  return computed(() => end.value - now.value);
}
