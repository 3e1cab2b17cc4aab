import { computed } from 'vue';
import type { ComputedRef } from 'vue';
import { formatPickupTime } from '@/domain/receipt/pickupTexts';
import { appClock } from '@/domain/time/appClock';
import { TimeBox } from '@/domain/time/timeBox';
import { useStore } from '@/store/core';
import { takeAsap } from '../../shared/orderStatus/useOrderStatus';
import type { PickupState } from '../../shared/orderStatus/useOrderStatus';
import { useTimeTo } from '../../shared/orderStatus/usePickupClock';

const minute = 60_000;
const asapMinutes = 6;
const countdownMinutes = 59;

/** Minutes that have begun count whole, so that the last one reads "1 min". */
function timeLeftText(milliseconds: number): string {
  const minutes = Math.floor(milliseconds / minute) + 1;
  const hours = Math.floor(minutes / 60);
  return `${hours ? `${hours} h ` : ''}${minutes % 60} min`;
}

/** "HH:mm" by the clock of this device, whose hours customers compare with. */
function timeOfDay(timestamp: number): string {
  const date = new Date(timestamp);
  return [date.getHours(), date.getMinutes()].map((part) => String(part).padStart(2, '0')).join(':');
}

/** When the food is ready. One that comes as soon as possible counts down from six minutes when it is first shown. */
export function useTimeLeft(): ComputedRef<PickupState> {
  const store = useStore();
  const pickupTime = () => store.getters.pendingOrder?.pickupTime ?? '';
  const timeTo = (time: () => string) =>
    useTimeTo(() => TimeBox.fromDateTimeString(store.getters.pendingOrder?.pickupDate ?? '', time()));

  const asapTime = takeAsap(store) && timeOfDay(appClock.getDate().getTime() + asapMinutes * minute);
  const toPickup = timeTo(pickupTime);
  const toReady = asapTime ? timeTo(() => asapTime) : toPickup;

  return computed(() => {
    if (!(toReady.value > 0)) return { when: 'now' };
    if (toPickup.value >= countdownMinutes * minute) return { when: 'at', text: formatPickupTime(pickupTime()) };
    return { when: 'in', text: timeLeftText(toReady.value) };
  });
}
