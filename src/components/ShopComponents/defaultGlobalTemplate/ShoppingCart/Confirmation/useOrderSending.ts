import { computed, ref } from 'vue';
import type { Ref } from 'vue';
import { appconfig } from '@/config/appconfig';
import { delay } from '@/domain/values/values';
import { useStore } from '@/store/core';
import { startPayment } from '../../../shared/payment/startPayment';
import { tellIfPaidBefore } from '../../../shared/payment/tellOfPayment';
import { useSending } from '../../../shared/payment/useSending';
import { reportPurchase } from '../../reportPurchase';

/** The element in which customers at a computer pay. */
export const paymentFormId = 'dibs-complete-checkout';

export interface OrderSending {
  payNow: () => Promise<void>;
  /** The order is complete, and is paid when it is fetched. */
  payAtPickup: () => Promise<void>;
  isSending: Readonly<Ref<boolean>>;
  /** Which of the two is under way. */
  way: Readonly<Ref<'now' | 'atPickup' | undefined>>;
  hasFailed: Readonly<Ref<boolean>>;
  /** The customer pays in the provider's form on this page. */
  isFormShown: Readonly<Ref<boolean>>;
}

export function useOrderSending(employeeNumber: () => string | undefined): OrderSending {
  const store = useStore();
  const { dispatch, getters, state } = store;
  const { isSending, hasFailed, send } = useSending();
  const started = ref<'now' | 'atPickup'>();
  const isFormShown = ref(false);

  const keepNumber = (promoCode = '') => dispatch('SET_DISCOUNT_CODE', { promoCode });
  const reportOrder = () => appconfig.fbPixel('track', 'CompleteRegistration');

  async function onSent(): Promise<void> {
    reportOrder();
    await keepNumber();
    // The page is about to be left, and with it the report.
    await delay(1000);
  }
  const payNow = () =>
    send(async () => {
      started.value = 'now';
      // An earlier try has taken it out of the store.
      await keepNumber(employeeNumber());
      const onFormShown = () => (isFormShown.value = true);
      await startPayment(store, { payHereIn: paymentFormId, appWindow: { followsLinks: true }, onSent, onFormShown });
    });

  const payAtPickup = () =>
    send(async () => {
      started.value = 'atPickup';
      const promoCode = employeeNumber();
      await dispatch('CART_SUBMIT_ORDER', { discount: promoCode ? { promoCode } : {} });
      const order = state.sentOrders.persistedData.last!;
      await keepNumber();
      tellIfPaidBefore(store, order);
      reportPurchase(getters, order.wasPaidBefore ? 'prepaid' : 'postpaid', order);
      reportOrder();
    });

  const way = computed(() => (isSending.value ? started.value : undefined));
  return { payNow, payAtPickup, isSending, way, hasFailed, isFormShown };
}
