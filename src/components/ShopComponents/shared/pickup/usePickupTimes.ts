import { computed, ref, shallowRef, watch } from 'vue';
import type { ComputedRef, Ref } from 'vue';
import type { SelectOption } from '@/components/ui/SelectField.vue';
import { appconfig } from '@/config/appconfig';
import type { BrandRules } from '@/config/tenants/brandRules';
import { daySlots, timeOfDay } from '@/domain/pickup/daySlots';
import type { PickupDateTimeRule } from '@/domain/records/rules';
import { shopNow } from '@/domain/time/now';
import { Formats, TimeBox } from '@/domain/time/timeBox';
import { useStore } from '@/store/core';
import { chosenShop } from '@/store/shopView';
import type { BasketShop } from '@/store/shopView';
import { hoursOfToday } from './shopDay';

export interface PickupTimesVariant extends Pick<BrandRules['pickup'], 'hoursFrom' | 'minutesBeforeEnd'> {
  /** Heads the list, where the food may be had as soon as possible. */
  asapText?: (now: TimeBox) => string | undefined;
}

export interface PickupTimes {
  /** The shop that makes the food. */
  shop: ComputedRef<BasketShop>;
  /** What the shop's clock showed when it was last looked at. */
  now: () => TimeBox;
  isLoading: Readonly<Ref<boolean>>;
  /** The rules could not be had: nobody knows the times, and `load` may be tried again. */
  hasFailed: Readonly<Ref<boolean>>;
  /** Today's times that are still possible, "HH:mm". */
  slots: ComputedRef<string[]>;
  /** The times as the customer chooses them, "ASAP" among them. */
  options: ComputedRef<SelectOption<string>[]>;
  /** What is chosen; the basket follows it. */
  pickupTime: Ref<string | undefined>;
  /** Whether the time in the basket can be kept. */
  isPossible: ComputedRef<boolean>;
  load: () => Promise<void>;
  /** Writes the chosen time into the basket. */
  keep: () => Promise<void>;
  /** Looks at the clock again. False when the time has gone by meanwhile: then the next one is chosen. */
  isStillPossible: () => boolean;
}

/** When the food can be fetched today. */
export function usePickupTimes({ hoursFrom, minutesBeforeEnd, asapText }: PickupTimesVariant): PickupTimes {
  const { commit, dispatch, getters } = useStore();
  const { tenantConfig } = appconfig;
  const isLoading = ref(false);
  const hasFailed = ref(false);
  const pickupTime = ref<string>();
  const rules = shallowRef<PickupDateTimeRule[]>([]);
  const clockReadings = ref(0);

  const shop = computed(() => chosenShop(getters));
  function now(): TimeBox {
    void clockReadings.value;
    return shopNow(getters.shopTimeZone);
  }
  const today = () => now().format(Formats.YYYY_MM_DD).exec();

  const canBePickedUpAt = (boxDate: TimeBox): boolean =>
    getters.orderMgrObject?.canBePickedUpAtTime({
      boxDate,
      productSelections: getters.cartProducts,
      tenantData: tenantConfig,
      shopData: shop.value,
      pickupDateTimeRules: rules.value,
    }) ?? false;

  function hours() {
    const own = hoursFrom === 'shop' && hoursOfToday(shop.value, now());
    return own
      ? { from: timeOfDay(own.opens), to: timeOfDay(own.closes) }
      : { from: tenantConfig.defaultPickupStartTime, to: tenantConfig.defaultPickupEndTime };
  }

  const slots = computed(() => {
    const day = {
      ...hours(),
      date: today(),
      zone: getters.shopTimeZone,
      step: tenantConfig.pickupDateTimeMinutesRange,
      minutesBeforeEnd,
      leadMinutes: tenantConfig.offsetTimeMinutes ?? 0,
    };
    return daySlots(day, canBePickedUpAt);
  });

  const options = computed<SelectOption<string>[]>(() => {
    const asap = asapText?.(now());
    const timed = slots.value.map((time) => ({ text: time, value: time }));
    return asap ? [{ text: asap, value: 'ASAP' }, ...timed] : timed;
  });

  const isPossible = computed(() => {
    const moment = now();
    const { pickupDate, pickupTime: time } = getters.getPickupData;
    if (!pickupDate || !time) return false;
    if (time === 'ASAP') return canBePickedUpAt(moment.add({ minutes: 5 }));
    return canBePickedUpAt(TimeBox.fromDateTimeString(pickupDate, time, getters.shopTimeZone));
  });

  /** The stored time, else the first that says when; "as soon as possible" only where nothing else is left. */
  function chooseTime(): void {
    const values = options.value.map(({ value }) => value);
    // Once sent, an order that is wanted at once has a real time. Who comes back from the payment still wants it at once.
    const stored = getters.isAsapPickup ? 'ASAP' : getters.getPickupData.pickupTime;
    pickupTime.value = stored && values.includes(stored) ? stored : (slots.value[0] ?? values[0]);
  }

  async function keep(): Promise<void> {
    if (!pickupTime.value) return;
    await dispatch('CART_SET_PICKUP_DATA', { pickupDate: today(), pickupTime: pickupTime.value });
    commit('SET_ASAP_PICKUP', pickupTime.value === 'ASAP');
  }
  watch(pickupTime, keep);

  async function load(): Promise<void> {
    isLoading.value = true;
    hasFailed.value = false;
    try {
      rules.value = await dispatch('FETCH_AND_CACHE_PICKUP_RULES', { forceRefresh: true });
    } catch {
      // The client has reported it.
      hasFailed.value = true;
    } finally {
      isLoading.value = false;
    }
    if (!hasFailed.value) chooseTime();
  }

  function isStillPossible(): boolean {
    clockReadings.value++;
    if (isPossible.value) return true;
    chooseTime();
    // After midnight it may be the same time, of another day.
    void keep();
    return false;
  }

  return { shop, now, isLoading, hasFailed, slots, options, pickupTime, isPossible, load, keep, isStillPossible };
}
