import { computed, ref, shallowRef, watch } from 'vue';
import type { ComputedRef, Ref } from 'vue';
import { holdTaps } from '@/components/UtilityComponents/holdTaps';
import { appconfig } from '@/config/appconfig';
import type { CalendarDate } from '@/domain/time/calendar';
import { shopNow } from '@/domain/time/now';
import { Formats, TimeBox } from '@/domain/time/timeBox';
import { closureText } from '@/store/closureText';
import { useStore } from '@/store/core';
import { fullDaysFor } from '@/store/modules/cart/capacity';
import { useTicker } from '../../shared/orderStatus/useTicker';
import { useIsLeft } from '../../shared/pages/useIsLeft';
import { askPickup } from '../../shared/pickup/askPickup';
import { timesOfDay, twoMonthsFrom } from './pickupTimes';

export interface DayAndTime {
  isLoading: Readonly<Ref<boolean>>;
  /** Without the rules nobody knows the days. `load` may be tried again. */
  hasFailed: Readonly<Ref<boolean>>;
  load: () => Promise<void>;
  /** Why the shop takes no orders at all, for the time being or any more. */
  closure: ComputedRef<string | undefined>;
  today: () => CalendarDate;
  /** What is chosen; the basket keeps it. */
  date: Readonly<Ref<CalendarDate | undefined>>;
  /** "HH:mm" */
  time: Readonly<Ref<string | undefined>>;
  isDayAllowed: (date: CalendarDate) => boolean;
  /** Of the chosen day. */
  times: ComputedRef<string[]>;
  chooseDate: (date: CalendarDate | undefined) => Promise<void>;
  chooseTime: (time: string | undefined) => Promise<void>;
  isPossible: ComputedRef<boolean>;
  /** What was chosen has gone since, and nobody has chosen anew. */
  isGone: Readonly<Ref<boolean>>;
  next: () => Promise<void>;
}

const readClockEveryMs = 30_000;
const askAgainEveryMs = 60_000;

/** The day and the time that a kitchen can keep, which may be weeks ahead. */
export function useDayAndTime(): DayAndTime {
  const { dispatch, getters, state } = useStore();
  const isLoading = ref(true);
  const hasFailed = ref(false);
  // The same in all tabs: what the customer has chosen in one must not be undone by the clock of another.
  const date = computed(() => getters.getPickupData.pickupDate ?? undefined);
  const time = computed(() => getters.getPickupData.pickupTime?.slice(0, 5));
  const isGone = ref(false);
  const clockReadings = ref(0);
  const readClock = () => void clockReadings.value++;
  useTicker(readClock, readClockEveryMs).start();

  function today(): CalendarDate {
    void clockReadings.value;
    return shopNow(getters.shopTimeZone).format(Formats.YYYY_MM_DD).exec();
  }
  function dayOf(wanted: CalendarDate) {
    void clockReadings.value;
    const known = getters.productCatalog?.mapperWithDisabled.productMap ?? {};
    // Staff may have agreed on any day with the customer.
    return askPickup(getters, {
      shop: getters.getShopData,
      date: wanted,
      isAnyDayOpen: getters.orderEditMode,
      // An order that staff change may hold a dish that was deleted since.
      productSelections: getters.cartProducts.filter(({ productId }) => known[productId]),
    });
  }
  const closure = computed(() => closureText(getters.getShopData));
  const fullDays = computed(() => fullDaysFor(getters, getters.cartProducts));
  /** A day without a time is none: the shop itself may be closed. */
  const isDayAllowed = (wanted: CalendarDate): boolean =>
    getters.orderEditMode || (!!dayOf(wanted).hours() && !fullDays.value.includes(wanted));

  const canKeep = (day: CalendarDate | undefined, clock: string | undefined): boolean =>
    Boolean(day && clock && isDayAllowed(day)) &&
    dayOf(day!).isPossibleAt(TimeBox.fromDateTimeString(day!, clock!, getters.shopTimeZone));

  const allTimes = timesOfDay(appconfig.tenantConfig.pickupDateTimeMinutesRange);
  const times = computed(() => allTimes.filter((clock) => canKeep(date.value, clock)));
  const isPossible = computed(
    () => !isLoading.value && !hasFailed.value && !closure.value && canKeep(date.value, time.value),
  );

  const keep = (day: CalendarDate | undefined, clock: string | undefined, { submitted } = { submitted: false }) =>
    dispatch('CART_SET_PICKUP_DATA', { pickupDate: day ?? null, pickupTime: clock ?? null, submitted });
  async function chooseTime(wanted: string | undefined): Promise<void> {
    isGone.value = false;
    await keep(date.value, wanted);
  }
  async function chooseDate(wanted: CalendarDate | undefined): Promise<void> {
    isGone.value = false;
    await keep(wanted, canKeep(wanted, time.value) ? time.value : undefined);
  }

  /** What the customer had chosen when the day went. */
  const lost = shallowRef<{ day: CalendarDate; clock: string }>();
  /** The next time of that day. Another day is the customer's to choose, and what staff change is agreed on with them. */
  async function replaceGone(): Promise<void> {
    const before = time.value!;
    const day = isDayAllowed(date.value!) ? date.value : undefined;
    lost.value = { day: date.value!, clock: before };
    // Baskets of earlier versions have kept the day of the order before, which nobody has chosen for this one.
    isGone.value = Boolean(day) || date.value !== state.sentOrders.persistedData.last?.pickupDate;
    holdTaps(); // nobody has read it yet
    const next = times.value.find((clock) => clock > before) ?? times.value[0];
    await keep(day, getters.orderEditMode ? undefined : next);
  }
  const isOutdated = computed(
    () =>
      Boolean(date.value && time.value) &&
      !(isLoading.value || hasFailed.value || closure.value) &&
      !canKeep(date.value, time.value),
  );
  watch(isOutdated, (is) => void (is && replaceGone()));
  // Whoever got the last place of that day may have given it up.
  const isBack = computed(() => isGone.value && !date.value && canKeep(lost.value?.day, lost.value?.clock));
  watch(isBack, async (is) => {
    if (!is) return;
    isGone.value = false;
    await keep(lost.value!.day, lost.value!.clock);
  });

  const isLeft = useIsLeft();
  /** Nobody waits for it: the server refuses what is too much. */
  const findFullDays = () => dispatch('FIND_FULL_DAYS', twoMonthsFrom(today())).catch(() => undefined);
  useTicker(() => !document.hidden && fullDays.value.length && findFullDays(), askAgainEveryMs).start();
  async function load(): Promise<void> {
    isLoading.value = true;
    hasFailed.value = false;
    void findFullDays();
    await Promise.all([
      // Customers may have chosen it weeks ago.
      dispatch('renewSelectedShop'),
      dispatch('FETCH_AND_CACHE_PICKUP_RULES', { forceRefresh: true }).catch(() => (hasFailed.value = true)),
    ]);
    if (isLeft()) return;
    isLoading.value = false;
  }

  async function next(): Promise<void> {
    // Staff change this answer only, and save it.
    if (getters.orderEditMode) return;
    // The time may have gone by while the customer was looking at it.
    readClock();
    if (isPossible.value) await keep(date.value, time.value, { submitted: true });
  }

  return {
    isLoading,
    hasFailed,
    load,
    closure,
    today,
    date,
    time,
    isDayAllowed,
    times,
    chooseDate,
    chooseTime,
    isPossible,
    isGone,
    next,
  };
}
