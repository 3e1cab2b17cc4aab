/** From the basket to the payment provider: the order is sent, and the customer goes where it is paid. */
import { appconfig } from '@/config/appconfig';
import { currentRoute, goTo } from '@/platform/navigation';
import { phone } from '@/platform/phone';
import { ownAddress } from '@/services/utils/address';
import type { OrderAnswer, PaymentInitRequest } from '@/store/contracts/cart';
import type { Store } from '@/store/core';
import { isPickupRefused } from '@/store/modules/cart/refusals';
import { renewSignIn } from '../account/renewSignIn';
import { leavePage } from '../pages/leavePage';
import { endPaidOrder } from './endPaidOrder';
import { secureAddress } from './returnAddress';

export interface AppWindow {
  hasToolbar?: boolean;
  /** Payment apps bring the customer back by a link into our app. */
  followsLinks?: boolean;
}

/** What one screen does differently. */
export interface PaymentStart {
  /** The one-time code of a partner's benefit; it travels with the order. */
  devazuzezuOtp?: string | null;
  /** Desktop browsers can pay inside the screen: the id of the empty element that the provider fills. */
  payHereIn?: string;
  /** The provider's form stands there. */
  onFormShown?: () => void;
  /** The order exists, and the customer has not left for its payment yet. */
  onSent?: () => Promise<unknown>;
  /** Where the customer sees the basket when a dish had to leave it. */
  basketAddress?: string;
  /** Where another time can be chosen when the shop takes no order for this one. Most screens offer that themselves. */
  timeAddress?: string;
  /** The phone app's payment window. */
  appWindow?: AppWindow;
  /** Who takes the gift of a punch card needs no reminder of it; some screens wait until the payment is sure. */
  forgetsPunchCardReminders?: 'always' | 'whenFree';
}

/** Sends the basket as an order that nobody pays yet. Its answer brings a partner's benefit into the basket. */
export const prepareOrder = (store: Store, devazuzezuOtp: string): Promise<OrderAnswer> =>
  sendOrder(store, { meta: { devazuzezuOtp, inPreparation: true } });

/** Of several attempts, only the newest may lead the customer anywhere. */
let newest: object | undefined;

/** Whether the customer still waits where the order was sent. The steps of a checkout may share one address. */
function useAttempt({ getters }: Store): () => boolean {
  const attempt = (newest = {});
  const place = () => [currentRoute().fullPath, getters.getCurrentStep, getters.getCurrentStepGt3].join();
  const start = place();
  return () => newest === attempt && place() === start;
}

/**
 * Sends the order and leads to its payment. Completes when the customer is back on the screen and may press again;
 * fails when the order could not be sent. Use it in `useSending`, which keeps a second press out until then.
 */
export async function startPayment(store: Store, variant: PaymentStart = {}): Promise<void> {
  const { payHereIn, appWindow, forgetsPunchCardReminders } = variant;
  const paysHere = Boolean(payHereIn && store.getters.featureToggles['embeddedPaymentEnabled'] && !isHandheld());
  const isAwaited = useAttempt(store);
  const { orderNumber, payment, settled } = await sendOrLeadBack(store, variant, {
    ...('devazuzezuOtp' in variant && { meta: { devazuzezuOtp: variant.devazuzezuOtp } }),
    ...(payHereIn && {
      urlCheckout: ownAddress() + currentRoute().fullPath,
      integrationType: paysHere ? 'embedded' : 'hosted',
    }),
  });
  await variant.onSent?.();
  // The next press changes this order, unless the shop has it already: of that the customer must know.
  if (!isAwaited() && !settled) return;

  if (phone.present && (forgetsPunchCardReminders === 'always' || (settled && forgetsPunchCardReminders))) {
    (await import('./punchCardReminders')).forgetPunchCardReminders(store);
  }
  if (settled) return goTo(`/payment/zero?orderNumber=${encodeURIComponent(orderNumber)}`);
  if (payHereIn && paysHere && payment.paymentProviderName === 'nets') {
    const { payHere } = await import('./payHere');
    const isLeft = payHere(store, payment, payHereIn);
    variant.onFormShown?.();
    return isLeft;
  }
  const address = secureAddress(payment.redirectUrl);
  if (phone.present) {
    await (await import('./payInAppWindow')).payInAppWindow(address, { ...appWindow, returnsTo: paymentReturns });
    // It may have been closed after the payment, and before it led back.
    void endPaidOrder(store);
    return;
  }
  return leavePage(address);
}

const isHandheld = (): boolean => phone.present || appconfig.mobile.isMobileBrowser();

/** A refused dish has left the basket: there the customer sees what remains. */
async function sendOrLeadBack(
  store: Store,
  { basketAddress = '/checkout', timeAddress }: PaymentStart,
  request: Partial<PaymentInitRequest>,
): Promise<OrderAnswer> {
  const { fullPath, path } = currentRoute();
  const { length } = store.getters.selections;
  try {
    return await sendOrder(store, request);
  } catch (failure) {
    const isChanged = store.getters.selections.length < length;
    const wayBack = isChanged ? basketAddress : isPickupRefused(failure) ? timeAddress : undefined;
    // Whoever is there already may be on the way to the menu, since nothing is left: that must go on.
    if (wayBack && path !== wayBack && currentRoute().fullPath === fullPath) await goTo(wayBack);
    throw failure;
  }
}

const paymentReturns = ['/payment/accept', '/payment/cancel'] as const;

async function sendOrder(store: Store, request: Partial<PaymentInitRequest>): Promise<OrderAnswer> {
  await renewSignIn(store).catch((failure: unknown) => {
    const { applicationUserLoggedIn, cartOrderTags } = store.getters;
    // Only a member's price depends on it: others may order while the identity provider is away.
    if (!applicationUserLoggedIn || cartOrderTags?.some((tag) => tag.startsWith('(Membership,'))) throw failure;
  });
  const [urlAccept, urlCancel] = paymentReturns.map((path) => ownAddress() + path) as [string, string];
  return store.dispatch('CART_INITIALIZE_PAYMENT', { urlAccept, urlCancel, ...request });
}
