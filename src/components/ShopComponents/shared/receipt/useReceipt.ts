import { computed } from 'vue';
import type { ComputedRef } from 'vue';
import { getDeliveryMethodKey } from '@/domain/delivery/deliveryMethod';
import { getLocaleDate } from '@/domain/receipt/pickupTexts';
import { vatCalculator } from '@/domain/receipt/vatCalculator';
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

/** What the receipt of the pending order says. */
export function useReceipt(): Receipt {
  const { getters } = useStore();
  const order = computed((): PartialOrder => getters.pendingOrder ?? {});
  const addressPart = (index: number) => order.value.shopAddress?.split(',')[index]?.trim() ?? '';
  const total = computed(() => getters.lastOrderPrice ?? 0);
  const { calculateTotalVat, getVatRate } = vatCalculator();
  return {
    order,
    date: computed(() => {
      const { pickupDate } = order.value;
      return pickupDate ? getLocaleDate({ pickupDate, pickupTime: '' }, 'da', 'd. MMMM yyyy', 'dateOnly') : '';
    }),
    street: computed(() => addressPart(0)),
    cityAndZip: computed(() => addressPart(1)),
    deliveryMethod: computed(() => {
      const key = getDeliveryMethodKey(getters.tenantSpecificData['deliveryChoice']);
      return key ? i18n.t(`common.deliveryMethods.${key}`) : '';
    }),
    total,
    vat: computed(() => calculateTotalVat(total.value, getVatRate(order.value.shopCountryCode).vatRate, true)),
  };
}
