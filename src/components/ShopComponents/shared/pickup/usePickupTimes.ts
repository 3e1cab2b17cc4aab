import { computed, ref, watch } from 'vue';
import type { ComputedRef, Ref } from 'vue';
import type { SelectOption } from '@/components/ui/SelectField.vue';
import { isPossibleAtOnce } from '@/domain/pickup/orderTaking';
import type { PickupDay } from '@/domain/pickup/pickupDay';
import type { ProductSelectionData } from '@/domain/records/selection';
import { shopNow } from '@/domain/time/now';
import { Formats, TimeBox } from '@/domain/time/timeBox';
import { capacityRuleService } from '@/services/capacityRuleService';
import { danishOr, i18n } from '@/services/i18n';
import { closureText } from '@/store/closureText';
import { useStore } from '@/store/core';
import { chosenShop } from '@/store/shopView';
import { missingIn } from '@/store/soldOutSentence';
import type { BasketShop } from '@/store/shopView';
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
  /** Whether the time in the basket can be kept. */
  isPossible: ComputedRef<boolean>;
  load: () => Promise<void>;
  /** What the shop offers now: it may have closed, or changed its hours, since it was chosen. */
  readShop: () => Promise<void>;
  /** After a refusal: the rules may have changed, too. */
  lookAgain: () => Promise<void>;
  /** Writes the chosen time into the basket. */
  keep: () => Promise<void>;
  /** Looks at the clock again. False when the time has gone by meanwhile: then the next one is chosen. */
  isStillPossible: () => boolean;
}

/** When the food can be fetched today. */
export function usePickupTimes({ asapText }: PickupTimesVariant = {}): PickupTimes {
  const { commit, dispatch, getters } = useStore();
  const isLoading = ref(false);
  const hasFailed = ref(false);
  const pickupTime = ref<string>();
  const clockReadings = ref(0);
  /** The kitchen has as many orders as it can make today: of such food, or of any. Names the text that says so. */
  const full = ref<'full' | 'over'>();

  const shop = computed(() => chosenShop(getters));
  function today(): string {
    void clockReadings.value;
    return shopNow(getters.shopTimeZone).format(Formats.YYYY_MM_DD).exec();
  }
  function dayOf(date: string): PickupDay {
    void clockReadings.value;
    return askPickup(getters, { shop: shop.value, date });
  }

  const day = computed(() => dayOf(today()));
  const closure = computed(() => closureText(shop.value));
  const isAtOncePossible = () => !full.value && isPossibleAtOnce(day.value, orderAttempt(getters, shop.value));
  const slots = computed(() => (full.value ? [] : day.value.times()));
  const unavailableText = computed(() => {
    if (full.value) return i18n.t(`common.ordering.${full.value}`);
    const hasTimes = (productSelections: ProductSelectionData[]) =>
      askPickup(getters, { shop: shop.value, productSelections }).times().length > 0;
    if (slots.value.length || !getters.productCatalog || !hasTimes([])) return '';
    const products = getters.cartProducts
      .filter((selection) => !hasTimes([selection]))
      .flatMap((selection) => {
        const catalog = getters.productCatalog!;
        const missing = missingIn(catalog, selection);
        return (missing.length ? missing : [catalog.getProduct(selection, true)]).map(({ name }) => name);
      });
    // Breakfast and lunch, say.
    if (!products.length) {
      return i18n.t('common.ordering.apart');
    }
    const names = new Intl.ListFormat(danishOr('da', 'en')).format(new Set(products));
    return i18n.t('common.ordering.missing', { names });
  });
  const options = computed<SelectOption<string>[]>(() => {
    const asap = isAtOncePossible() && asapText?.();
    const timed = slots.value.map((time) => ({ text: time, value: time }));
    return asap ? [{ text: asap, value: 'ASAP' }, ...timed] : timed;
  });

  const isPossible = computed(() => {
    const { pickupDate, pickupTime: time } = getters.getPickupData;
    if (!pickupDate || !time || full.value) return false;
    if (time === 'ASAP') return isAtOncePossible();
    return dayOf(pickupDate).isPossibleAt(TimeBox.fromDateTimeString(pickupDate, time, getters.shopTimeZone));
  });

  /** The stored time, else the first that says when; "as soon as possible" only where nothing else is left. */
  function chooseTime(): void {
    const values = options.value.map(({ value }) => value);
    // Once sent, an order that is wanted at once has a real time. Who comes back from the payment still wants it at once.
    const { pickupDate, pickupTime: kept } = getters.getPickupData;
    // The last order's evening says nothing of today's lunch. Over midnight the choice on the screen stays.
    const timed = pickupTime.value ?? (pickupDate === today() ? kept : undefined);
    const stored = getters.isAsapPickup ? 'ASAP' : timed;
    pickupTime.value = stored && values.includes(stored) ? stored : (slots.value[0] ?? values[0]);
  }

  async function keep(): Promise<void> {
    if (!pickupTime.value) return;
    await dispatch('CART_SET_PICKUP_DATA', { pickupDate: today(), pickupTime: pickupTime.value });
    commit('SET_ASAP_PICKUP', pickupTime.value === 'ASAP');
  }
  watch(pickupTime, keep);
  // The shop may be changed in another tab, which leaves the basket without a time: the one on this screen counts again.
  watch(
    () => getters.getPickupData.pickupTime,
    (kept) => {
      if (kept || !pickupTime.value) return;
      chooseTime();
      void keep();
    },
  );

  async function readCapacity(): Promise<void> {
    const now = shopNow(getters.shopTimeZone).exec().toJSDate();
    const isReached = async (selections: readonly ProductSelectionData[]) => {
      // Without an answer there is no limit.
      const limits = await capacityRuleService.isCapacityLimitReached([now], selections).catch(() => []);
      return limits.some(({ shopId, isLimitReached }) => shopId === shop.value.id && isLimitReached);
    };
    const isFull = await isReached(getters.cartProducts);
    // Another basket helps nobody where the limit is for all orders.
    full.value = !isFull ? undefined : (await isReached([])) ? 'over' : 'full';
  }

  async function load(): Promise<void> {
    isLoading.value = true;
    hasFailed.value = false;
    try {
      await Promise.all([dispatch('FETCH_AND_CACHE_PICKUP_RULES', { forceRefresh: true }), readCapacity()]);
    } catch {
      // The client has reported it.
      hasFailed.value = true;
    } finally {
      isLoading.value = false;
    }
    if (!hasFailed.value) chooseTime();
  }

  async function readShop(): Promise<void> {
    await dispatch('renewSelectedShop');
    if (!isPossible.value) chooseTime();
  }

  async function lookAgain(): Promise<void> {
    clockReadings.value++;
    await Promise.all([load(), readShop()]);
  }

  function isStillPossible(): boolean {
    clockReadings.value++;
    if (isPossible.value) return true;
    chooseTime();
    // After midnight it may be the same time, of another day.
    void keep();
    return false;
  }

  return {
    ...{ shop, day, isLoading, hasFailed, slots, closure, unavailableText, options, pickupTime, isPossible },
    ...{ load, readShop, lookAgain, keep, isStillPossible },
  };
}
