import { appconfig } from '@/config/appconfig';
import { deviceNow } from '@/domain/time/now';
import { goTo } from '@/platform/navigation';
import { useStore } from '@/store/core';
import { startPayment } from '../payment/startPayment';
import { useSendingOrder } from '../payment/useSendingOrder';
import type { SendingOrder } from '../payment/useSendingOrder';

export interface QuickOrder extends Pick<SendingOrder, 'isSending' | 'problem'> {
  order: () => Promise<void>;
}

/**
 * Orders in one press, for today and as soon as possible, where nobody is asked for a time. Guests who are served at a
 * table say first at which; a payment terminal has a page of its own.
 */
export function useQuickOrder({ isServedAtTable = (): boolean => false } = {}): QuickOrder {
  const store = useStore();
  const { isSending, problem, send } = useSendingOrder();
  const order = () =>
    send(async () => {
      await store.dispatch('CART_SET_PICKUP_DATA', {
        pickupDate: deviceNow().format('yyyy-MM-dd').exec(),
        pickupTime: 'ASAP',
        submitted: true,
      });
      store.commit('SET_ASAP_PICKUP', true);
      if (isServedAtTable()) await goTo('/table-serving');
      else if (appconfig.paymentProcessingLogicHandle() === 'web') await startPayment(store);
      else await goTo('/checkout');
    });
  return { isSending, problem, order };
}
