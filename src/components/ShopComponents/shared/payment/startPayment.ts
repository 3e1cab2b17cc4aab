/** From the basket to the payment provider: the order is sent, and the customer goes where it is paid. */
import { appconfig } from '@/config/appconfig';
import type { OrderSendResult } from '@/domain/records/order';
import { currentRoute, goTo } from '@/platform/navigation';
import { phone } from '@/platform/phone';
import { ownAddress } from '@/services/utils/address';
import type { PaymentInitRequest } from '@/store/contracts/cart';
import type { Store } from '@/store/core';
import { leavePage } from '../pages/leavePage';
import { secureAddress } from './returnAddress';

/** What one screen does differently. */
export interface PaymentStart {
  /** The one-time code of a partner's benefit; it travels with the order. */
  devazuzezuOtp?: string | null;
  /** Desktop browsers can pay inside the screen: the id of the empty element that the provider fills. */
  payHereIn?: string;
  /** The phone app's payment window. */
  appWindow?: {
    hasToolbar?: boolean;
    /** Payment apps bring the customer back by a link into our app. */
    followsLinks?: boolean;
  };
  /** Who takes the gift of a punch card needs no reminder of it; some screens wait until the payment is sure. */
  forgetsPunchCardReminders?: 'always' | 'whenFree';
}

/** Sends the basket as an order that nobody pays yet. Its answer brings a partner's benefit into the basket. */
export const prepareOrder = (store: Store, devazuzezuOtp: string): Promise<OrderSendResult> =>
  sendOrder(store, { meta: { devazuzezuOtp, inPreparation: true } });

/**
 * Sends the order and leads to its payment. Completes when the customer is back on the screen and may press again;
 * fails when the order could not be sent. Use it in `useSending`, which keeps a second press out until then.
 */
export async function startPayment(store: Store, variant: PaymentStart = {}): Promise<void> {
  const { payHereIn, appWindow = {}, forgetsPunchCardReminders } = variant;
  const paysHere = Boolean(payHereIn && store.getters.featureToggles['embeddedPaymentEnabled'] && !isHandheld());
  const { orderNumber, payment } = await sendOrder(store, {
    ...('devazuzezuOtp' in variant && { meta: { devazuzezuOtp: variant.devazuzezuOtp } }),
    ...(payHereIn && {
      urlCheckout: ownAddress() + currentRoute().fullPath,
      integrationType: paysHere ? 'embedded' : 'hosted',
    }),
  });

  const isFree = payment.paymentType === 'zeroPayment';
  if (phone.present && (forgetsPunchCardReminders === 'always' || (isFree && forgetsPunchCardReminders))) {
    (await import('./punchCardReminders')).forgetPunchCardReminders(store);
  }
  if (isFree) return goTo(`/payment/zero?orderNumber=${encodeURIComponent(orderNumber)}`);
  if (payHereIn && paysHere && payment.paymentProviderName === 'nets') {
    return (await import('./payHere')).payHere(store, payment, payHereIn);
  }
  const address = secureAddress(payment.redirectUrl);
  if (phone.present) return (await import('./payInAppWindow')).payInAppWindow(address, appWindow);
  return leavePage(address);
}

const isHandheld = (): boolean => phone.present || appconfig.mobile.isMobileBrowser();

function sendOrder(store: Store, request: Partial<PaymentInitRequest>): Promise<OrderSendResult> {
  const urlAccept = `${ownAddress()}/payment/accept`;
  const urlCancel = `${ownAddress()}/payment/cancel`;
  return store.dispatch('CART_INITIALIZE_PAYMENT', { urlAccept, urlCancel, ...request });
}
