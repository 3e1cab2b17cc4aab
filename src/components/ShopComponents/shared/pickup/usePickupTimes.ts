import { computed, ref, shallowRef, watch } from 'vue';
import type { ComputedRef, Ref } from 'vue';
import type { SelectOption } from '@/components/ui/SelectField.vue';
import { isPossibleAtOnce } from '@/domain/pickup/orderTaking';
import type { PickupDay } from '@/domain/pickup/pickupDay';
import type { ProductSelectionData } from '@/domain/records/selection';
import { shopNow } from '@/domain/time/now';
import { Formats, TimeBox } from '@/domain/time/timeBox';
import { danishOr, i18n } from '@/services/i18n';
import { closureText } from '@/store/closureText';
import { useStore } from '@/store/core';
import { roomToday } from '@/store/modules/cart/capacity';
import { chosenShop } from '@/store/shopView';
import { missingIn } from '@/store/soldOutSentence';
import type { BasketShop } from '@/store/shopView';
import { useTicker } from '../orderStatus/useTicker';
import { askPickup } from './askPickup';
import { orderAttempt } from './orderAttempt';

export interface PickupTimesVariant {
  /** Heads the list, where the food may be had as soon as possible. */
  asapText?: () => string | undefined;
}

export interface PickupTimes {
  /** The shop that makes the food. */
  shop: ComputedRef<BasketShop>;
  /** What today has to offer. */
  day: ComputedRef<PickupDay>;
  isLoading: Readonly<Ref<boolean>>;
  /** The rules could not be had: nobody knows the times, and `load` may be tried again. */
  hasFailed: Readonly<Ref<boolean>>;
  /** Today's times that are still possible, "HH:mm". */
  slots: ComputedRef<string[]>;
  /** Why the shop takes no orders, for the time being or any more. */
  closure: ComputedRef<string | undefined>;
  /** Names what keeps the basket from being had today, where the shop takes other orders; else empty. */
  unavailableText: ComputedRef<string>;
  /** The times as the customer chooses them, "ASAP" among them. */
  options: ComputedRef<SelectOption<string>[]>;
  /** What is chosen; the basket follows it. */
  pickupTime: Ref<string | undefined>;
  /** What is on the screen can't be had any more, or something can be had again: `chooseTime` is to be called. */
  isOutdated: ComputedRef<boolean>;
  /** The next time that can be had, unless the one on the screen still can. */
  chooseTime: () => void;
  /** The time on the screen stands there in place of one that has gone. */
  isReplaced: ComputedRef<boolean>;
  load: () => Promise<void>;
  /** After a refusal: the rules may have changed, and the shop. */
  lookAgain: () => Promise<void>;
  /** Writes the chosen time into the basket. */
  keep: () => Promise<void>;
  /** Looks at the clock again. False when the time has gone by meanwhile: then the next one is chosen. */
  isStillPossible: () => boolean;
}

const readClockEveryMs = 30_000;

/** When the food can be fetched today. */
export function usePickupTimes({ asapText }: PickupTimesVariant = {}): PickupTimes {
  const { commit, dispatch, getters } = useStore();
  const isLoading = ref(false);
  const hasFailed = ref(false);
  const clockReadings = ref(0);
  const readClock = () => void clockReadings.value++;
  useTicker(readClock, readClockEveryMs).start();
  /** "18:00" is another time tomorrow, when the page may still stand here. */
  const chosen = shallowRef<{ date: string; time: string }>();
  const pickupTime = computed({
    get: () => chosen.value?.time,
    set: (time) => void (chosen.value = time ? { date: today(), time } : undefined),
  });
  const replacement = shallowRef<typeof chosen.value>();
  const shop = computed(() => chosenShop(getters));
  function today(): string {
    void clockReadings.value;
    return shopNow(getters.shopTimeZone).format(Formats.YYYY_MM_DD).exec();
  }
  /** Whether the kitchen can make one more order today: of such food, or of any. */
  const room = computed(() => {
    void clockReadings.value;
    return roomToday(getters, getters.cartProducts);
  });
  const isFull = () => room.value !== 'free';
  const day = computed(() => askPickup(getters, { shop: shop.value, date: today() }));
  const closure = computed(() => closureText(shop.value));
  const isAtOncePossible = () => !isFull() && isPossibleAtOnce(day.value, orderAttempt(getters, shop.value));
  const isPossible = computed(() => {
    if (!chosen.value || isFull()) return false;
    const { date, time } = chosen.value;
    if (time === 'ASAP') return isAtOncePossible();
    return date === today() && day.value.isPossibleAt(TimeBox.fromDateTimeString(date, time, getters.shopTimeZone));
  });
  // What is chosen stays until another time takes its place: it can be had, or is being paid for, a while longer.
  const slots = computed(() => {
    const offered = isFull() ? [] : day.value.times();
    const time = pickupTime.value;
    return !time || time === 'ASAP' || offered.includes(time) ? offered : [time, ...offered];
  });
  const unavailableText = computed(() => {
    if (room.value !== 'free') return i18n.t(`common.ordering.${room.value}`);
    const hasTimes = (productSelections: ProductSelectionData[]) =>
      askPickup(getters, { shop: shop.value, productSelections }).times().length > 0;
    if (slots.value.length || !getters.productCatalog || !hasTimes([])) return '';
    const products = getters.cartProducts
      .filter((selection) => !hasTimes([selection]))
      .flatMap((selection) => {
        const catalog = getters.productCatalog!;
        const missing = missingIn(catalog, selection);
        return (missing.length ? missing : [catalog.getProduct(selection, { includeDisabled: true })]).map(
          ({ name }) => name,
        );
      });
    // Breakfast and lunch, say.
    if (!products.length) {
      return i18n.t('common.ordering.apart');
    }
    const names = new Intl.ListFormat(danishOr('da', 'en')).format(new Set(products));
    return i18n.t('common.ordering.missing', { names });
  });
  const options = computed<SelectOption<string>[]>(() => {
    const asap = (isAtOncePossible() || pickupTime.value === 'ASAP') && asapText?.();
    const timed = slots.value.map((time) => ({ text: time, value: time }));
    return asap ? [{ text: asap, value: 'ASAP' }, ...timed] : timed;
  });

  const isOutdated = computed(
    () =>
      !isLoading.value && !hasFailed.value && !isPossible.value && Boolean(pickupTime.value || options.value.length),
  );
  const isReplaced = computed(() => Boolean(chosen.value) && replacement.value === chosen.value);

  /** The stored time, else the first that says when; "as soon as possible" only where nothing else is left. */
  function chooseTime(): void {
    if (isPossible.value) return;
    const before = chosen.value;
    chosen.value = undefined;
    const values = options.value.map(({ value }) => value);
    const { pickupDate, pickupTime: kept } = getters.getPickupData;
    // Yesterday's evening says nothing of today's lunch.
    const timed = pickupDate === today() ? kept : undefined;
    // Once sent, an order that is wanted at once has a real time. Who comes back from the payment still wants it at once.
    const wanted = getters.isAsapPickup ? 'ASAP' : timed;
    pickupTime.value = wanted && values.includes(wanted) ? wanted : (slots.value[0] ?? values[0]);
    // Who comes back from the payment has read it in the step that they have left.
    const isKnown = before ?? (getters.cartOrderId && wanted && wanted !== pickupTime.value);
    if (isKnown) replacement.value = chosen.value;
  }

  async function keep(): Promise<void> {
    if (!chosen.value) return;
    const { time } = chosen.value;
    const pickup = { pickupDate: today(), pickupTime: time, submitted: false };
    // A basket that nobody touches grows old, and is emptied in the end.
    if (isReplaced.value) commit('CART_SET_PICKUP_DATA', pickup);
    else await dispatch('CART_SET_PICKUP_DATA', pickup);
    commit('SET_ASAP_PICKUP', time === 'ASAP');
  }
  watch(chosen, keep);

  async function readRules(): Promise<void> {
    isLoading.value = true;
    hasFailed.value = false;
    try {
      await dispatch('FETCH_AND_CACHE_PICKUP_RULES', { forceRefresh: true });
    } catch {
      // The client has reported it.
      hasFailed.value = true;
    } finally {
      isLoading.value = false;
    }
    if (!hasFailed.value) chooseTime();
  }
  function load(): Promise<void> {
    // Nobody waits for it: the server refuses what is too much. Without the dishes that are used up the shop takes the order.
    void dispatch('REMOVE_FULL_DISHES', { selections: getters.cartProducts, isNew: true }).catch(() => undefined);
    return readRules();
  }
  // The page may stand here over night.
  watch(today, load);

  async function lookAgain(): Promise<void> {
    readClock();
    // It was refused, whatever the page makes of it.
    chosen.value = undefined;
    await Promise.all([readRules(), dispatch('renewSelectedShop')]);
  }

  function isStillPossible(): boolean {
    replacement.value = undefined;
    readClock();
    if (isPossible.value) return true;
    chooseTime();
    return false;
  }

  return {
    ...{ shop, day, isLoading, hasFailed, slots, closure, unavailableText, options, pickupTime },
    ...{ isOutdated, chooseTime, isReplaced, load, lookAgain, keep, isStillPossible },
  };
}
