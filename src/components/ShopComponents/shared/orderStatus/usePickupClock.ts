import { computed, ref, watch } from 'vue';
import type { ComputedRef } from 'vue';
import { TimeBox } from '@/domain/time/timeBox';
import { useStore } from '@/store/core';
import { useTicker } from './useTicker';

/** Milliseconds to the pickup of the pending order: below 0 afterwards, `NaN` without an order or a time. */
export function usePickupClock(): ComputedRef<number> {
  const { getters } = useStore();
  const moment = () => {
    const { pickupDate, pickupTime, shopTimeZone } = getters.pendingOrder ?? {};
    return TimeBox.fromDateTimeString(pickupDate ?? '', pickupTime ?? '', shopTimeZone ?? getters.shopTimeZone);
  };
  return useTimeTo(moment, () => Boolean(getters.hasPendingOrder));
}

/** Milliseconds to a moment, as time passes. The clock stands still while nobody waits for it. */
export function useTimeTo(moment: () => TimeBox, isAwaited = () => true): ComputedRef<number> {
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

  const end = computed(() => moment().unix().exec());
  return computed(() => end.value - now.value);
}
