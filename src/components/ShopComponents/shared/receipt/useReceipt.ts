/*
 * Turns the store's pending order into the texts and amounts of a receipt. A computed copy of the
 * order, with its pickup time already formatted, feeds the other values, so they follow the store.
 * Without a pending order the copy is empty, which leaves the date '' and the total 0.
 */
import { computed } from 'vue';
import type { ComputedRef } from 'vue';
import { getDeliveryMethodKey } from '@/domain/delivery/deliveryMethod';
import { formatPickupTime, getLocaleDate } from '@/domain/receipt/pickupTexts';
import { vatCalculator } from '@/domain/receipt/vatCalculator';
import { addressLines } from '@/domain/values/shopAddress';
import { i18n } from '@/services/i18n';
import type { PendingOrder } from '@/store/contracts/tenants';
import { useStore } from '@/store/core';

export interface Receipt {
  order: ComputedRef<PartialOrder>;
  /** "5. marts 2024" */
  date: ComputedRef<string>;
  street: ComputedRef<string>;
  cityAndZip: ComputedRef<string>;
  /** How the food is handed over. */
  deliveryMethod: ComputedRef<string>;
  /** Kroner, and the VAT in it. */
  total: ComputedRef<number>;
  vat: ComputedRef<number>;
}
type PartialOrder = Partial<PendingOrder>;

/** Kroner, as the lines of either generation have them. */
interface Amounts {
  /**
   * Wins over the two fields below, even when it is 0. Without it a line of 50 with a discount of
   * 10 counts as 40.
   */
  totalPriceAccum?: number;
  totalPrice?: number;
  discountValue?: number;
}
/** An order that an earlier version has kept knows its total from its lines only. */
const sumOf = (lines: readonly Amounts[] = []): number =>
  lines.reduce(
    (sum, { totalPriceAccum, totalPrice = 0, discountValue = 0 }) =>
      sum + (totalPriceAccum ?? totalPrice - discountValue),
    0,
  );

/** What the receipt of the pending order says. */
export function useReceipt(): Receipt {
  const { getters } = useStore();
  const order = computed((): PartialOrder => {
    // The raw time is taken out first, so that an order without one gets no pickupTime key at all.
    const { pickupTime, ...rest } = getters.pendingOrder ?? {};
    return { ...rest, ...(pickupTime && { pickupTime: formatPickupTime(pickupTime) }) };
  });
  const address = computed(() => addressLines(order.value.shopAddress));
  // A price of 0 stands; the lines are added up when the price is null or undefined.
  const total = computed(() => order.value.price ?? sumOf(order.value.receiptLines as Amounts[]));
  const { calculateTotalVat, getVatRate } = vatCalculator();
  return {
    order,
    date: computed(() => {
      const { pickupDate } = order.value;
      return pickupDate ? getLocaleDate({ pickupDate, pickupTime: '' }, 'da', 'd. MMMM yyyy', 'dateOnly') : '';
    }),
    street: computed(() => address.value[0] ?? ''),
    cityAndZip: computed(() => address.value[1] ?? ''),
    deliveryMethod: computed(() => {
      // Without a key there is no text to look up, and the method stays empty.
      const key = getDeliveryMethodKey(order.value.deliveryChoice);
      return key ? i18n.t(`common.deliveryMethods.${key}`) : '';
    }),
    total,
    vat: computed(() =>
      calculateTotalVat(total.value, getVatRate(order.value.shopCountryCode).vatRate, { included: true }),
    ),
  };
}
