import { computed, ref } from 'vue';
import type { ComputedRef } from 'vue';
import { TimeBox } from '@/domain/time/timeBox';
import { useStore } from '@/store/core';
import { useTicker } from './useTicker';

/** Milliseconds to the pickup of the pending order: below 0 afterwards, `NaN` for an order without a time. */
export function usePickupClock(): ComputedRef<number> {
  const { getters } = useStore();
  return useTimeTo(() => {
    const { pickupDate, pickupTime, shopTimeZone } = getters.pendingOrder ?? {};
    return TimeBox.fromDateTimeString(pickupDate ?? '', pickupTime ?? '', shopTimeZone);
  });
}

/** Milliseconds to a moment, as time passes. */
export function useTimeTo(moment: () => TimeBox): ComputedRef<number> {
  const readClock = () => TimeBox.now().unix().exec();
  const now = ref(readClock());
  useTicker(() => (now.value = readClock()), 500).start();

  const end = computed(() => moment().unix().exec());
  return computed(() => end.value - now.value);
}
