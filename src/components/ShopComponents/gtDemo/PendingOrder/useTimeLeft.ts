import { computed } from 'vue';
import type { ComputedRef } from 'vue';
import { formatPickupTime } from '@/domain/receipt/pickupTexts';
import { appClock } from '@/domain/time/appClock';
import { useStore } from '@/store/core';
import { takeAsap } from '../../shared/orderStatus/useOrderStatus';
import type { PickupState } from '../../shared/orderStatus/useOrderStatus';
import { usePickupClock, useTimeTo } from '../../shared/orderStatus/usePickupClock';

const minute = 60_000;
const asapMinutes = 6;
const countdownMinutes = 59;

/** Minutes that have begun count whole, so that the last one reads "1 min". */
function timeLeftText(milliseconds: number): string {
  const minutes = Math.floor(milliseconds / minute) + 1;
  const hours = Math.floor(minutes / 60);
  return `${hours ? `${hours} h ` : ''}${minutes % 60} min`;
}

/** When the food is ready. One that comes as soon as possible counts down from six minutes when it is first shown. */
export function useTimeLeft(): ComputedRef<PickupState> {
  const store = useStore();
  const pickupTime = () => store.getters.pendingOrder?.pickupTime ?? '';
  const thisMinute = appClock.getDate().setSeconds(0, 0);
  const toPickup = usePickupClock();
  const toReady = takeAsap(store) ? useTimeTo(() => thisMinute + asapMinutes * minute) : toPickup;

  return computed(() => {
    if (!(toReady.value > 0)) return { when: 'now' };
    if (toPickup.value >= countdownMinutes * minute) return { when: 'at', text: formatPickupTime(pickupTime()) };
    return { when: 'in', text: timeLeftText(toReady.value) };
  });
}
