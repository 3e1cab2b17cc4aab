import { computed, ref } from 'vue';
import type { Ref } from 'vue';
import { appconfig } from '@/config/appconfig';
import { delay } from '@/domain/values/values';
import { currentRoute, goTo } from '@/platform/navigation';
import { useStore } from '@/store/core';
import { isPickupRefused } from '@/store/modules/cart/refusals';
import { startPayment } from '../../../shared/payment/startPayment';
import { tellIfPaidBefore } from '../../../shared/payment/tellOfPayment';
import { useSendingOrder } from '../../../shared/payment/useSendingOrder';
import type { SendingOrder } from '../../../shared/payment/useSendingOrder';
import { readEmployeeNumber } from '../../../shared/voucher/useCampaignCode';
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
  problem: SendingOrder['problem'];
  /** The customer pays in the provider's form on this page. */
  isFormShown: Readonly<Ref<boolean>>;
}

export function useOrderSending(acceptedCode: () => string): OrderSending {
  const store = useStore();
  const { commit, dispatch, getters, state } = store;
  const { isSending, problem, send } = useSendingOrder();
  /** A shop that takes no order for the chosen time says why where the time is chosen. */
  const sendOrder = (order: () => Promise<void>) =>
    send(() =>
      order().catch((failure: unknown) => {
        const isHere = getters.checkoutSteps[getters.getCurrentStep]?.name === 'stepFinishWrapper';
        if (isHere && isPickupRefused(failure)) commit('CART_DECREASE_STEP', { destinationStep: 'stepPickupData' });
        throw failure;
      }),
    );
  const started = ref<'now' | 'atPickup'>();
  const isFormShown = ref(false);

  const employeeNumber = () => readEmployeeNumber(acceptedCode());
  const reportOrder = () => appconfig.fbPixel('track', 'CompleteRegistration');

  async function onSent(): Promise<void> {
    reportOrder();
    // It belongs to this order. Should the payment be cancelled, the customer finds it again.
    await dispatch('SET_DISCOUNT_CODE', { promoCode: '', sentCode: acceptedCode() });
    // The page is about to be left, and with it the report.
    await delay(1000);
  }
  const payNow = () =>
    sendOrder(async () => {
      started.value = 'now';
      // An earlier try has taken it out of the store.
      await dispatch('SET_DISCOUNT_CODE', { promoCode: employeeNumber() ?? '' });
      const onFormShown = () => (isFormShown.value = true);
      await startPayment(store, { payHereIn: paymentFormId, appWindow: { followsLinks: true }, onSent, onFormShown });
    });

  /** Who has gone away while the order was on its way must learn that the shop has it. The last step leads on itself. */
  function showThanks(): void {
    const steps = getters.checkoutSteps.map(({ name }) => name);
    if (getters.getCurrentStep < steps.indexOf('stepFinishWrapper')) commit('COMPLETE_CHECKOUT');
    if (!currentRoute().path.startsWith('/checkout')) void goTo('/checkout/step/latest');
  }

  const payAtPickup = () =>
    sendOrder(async () => {
      started.value = 'atPickup';
      const promoCode = employeeNumber();
      await dispatch('CART_SUBMIT_ORDER', { discount: promoCode ? { promoCode } : {} });
      showThanks();
      const order = state.sentOrders.persistedData.last!;
      await dispatch('SET_DISCOUNT_CODE', { promoCode: '' });
      tellIfPaidBefore(store, order);
      reportPurchase(getters, order.settled === 'paidBefore' ? 'prepaid' : 'postpaid', order);
      reportOrder();
    });

  const way = computed(() => (isSending.value ? started.value : undefined));
  return { payNow, payAtPickup, isSending, way, problem, isFormShown };
}
