/** The customer comes back from paying: the payment is saved, and its order becomes the one that is awaited. */
import { onBeforeMount, onScopeDispose, readonly, ref } from 'vue';
import type { Ref } from 'vue';
import { appClock } from '@/domain/time/appClock';
import { currentRoute, replaceWith } from '@/platform/navigation';
import { HttpError } from '@/services/http';
import type { PaymentSaveRequest, SavedPayment } from '@/store/contracts/cart';
import type { GlobalError } from '@/store/contracts/main';
import type { SentOrder } from '@/store/contracts/sentOrders';
import { useStore } from '@/store/core';
import type { Store } from '@/store/core';
import { useIsLeft } from '../pages/useIsLeft';
import { endPaidOrder, settlePaidOrders } from './endPaidOrder';
import { tellIfPaidBefore, tellOfPayment } from './tellOfPayment';

/** What one template does differently. */
export interface PaymentReturnVariant {
  /** Where a cancelled payment leads back to. Read before anything is saved. */
  checkout?: () => string;
  /** A kiosk stands in its shop; elsewhere the next order begins without one. */
  keepsShop?: boolean;
  /** The page that follows the order until the food is ready, or the checkout's own last step. */
  follows?: 'pendingOrder' | 'checkout';
  /** The receipt has Danish VAT, wherever the shop is. */
  leavesOutCountry?: boolean;
  /** Once for each paid order, before the customer goes on: to report the purchase, say. */
  onPaid?: (order: SentOrder) => unknown;
}

export interface PaymentReturn {
  /** The server has not confirmed the payment yet. It is asked again, and again at once by `confirm`. */
  isUnconfirmed: Readonly<Ref<boolean>>;
  isAsking: Readonly<Ref<boolean>>;
  confirm: () => Promise<void>;
}

const firstPauseMs = 3000;
const longestPauseMs = 60_000;
/** So long, whoever has cancelled waits for their basket. */
const longestSearchMs = 2000;
const pause = (ms: number) => new Promise<undefined>((resolve) => setTimeout(resolve, ms));

export function usePaymentReturn(variant: PaymentReturnVariant = {}): PaymentReturn {
  const store = useStore();
  const isUnconfirmed = ref(false);
  const isAsking = ref(false);
  let nextPauseMs = firstPauseMs;
  let timer: ReturnType<typeof setTimeout> | undefined;
  const isLeft = useIsLeft();
  onScopeDispose(() => clearTimeout(timer));

  async function confirm(): Promise<void> {
    if (isAsking.value) return;
    clearTimeout(timer);
    isAsking.value = true;
    const slow = setTimeout(() => (isUnconfirmed.value = true), firstPauseMs);
    try {
      await finishPayment(store, variant, isLeft);
    } catch (failure) {
      // The client has reported what the server refused.
      if (!(failure instanceof HttpError)) void store.dispatch('ADD_GLOBAL_ERROR', failure as GlobalError);
      isUnconfirmed.value = true;
      if (!isLeft()) timer = setTimeout(() => void confirm(), nextPauseMs);
      nextPauseMs = Math.min(2 * nextPauseMs, longestPauseMs);
    } finally {
      clearTimeout(slow);
      isAsking.value = false;
    }
  }
  onBeforeMount(confirm);
  return { isUnconfirmed: readonly(isUnconfirmed), isAsking: readonly(isAsking), confirm };
}

/** Leaves this page out of the history. */
async function finishPayment(store: Store, variant: PaymentReturnVariant, isLeft: () => boolean): Promise<void> {
  const { checkout = () => '/checkout', follows = 'pendingOrder', onPaid } = variant;
  const checkoutAddress = checkout();
  const { params, query } = currentRoute();
  let payment = { action: String(params['action']), query };
  if (payment.action === 'cancel') {
    // The provider's page knows what was pressed there, and not what was paid in another app or window.
    const search = settlePaidOrders(store, lastSent(store));
    const paid = await Promise.race([search, pause(longestSearchMs)]);
    if (!paid) {
      // A kiosk forgets the basket of who has left the payment page to the next guest.
      if (!isLeft()) await replaceWith(store.getters.selections.length ? checkoutAddress : '/');
      return void endPaidOrder(store, search);
    }
    payment = { action: 'zero', query: { orderNumber: paid.orderNumber } };
  }

  const { order, orderNumber } = await closePaidOrder(store, payment);
  if (order) {
    // The order is closed: whatever fails now must not keep it from the customer.
    await Promise.resolve(order)
      .then(onPaid)
      .catch((failure: GlobalError) => store.dispatch('ADD_GLOBAL_ERROR', failure));
    // Whoever has left a kiosk is gone: their order must not come up before the next customer.
    const isGone = variant.keepsShop && isLeft();
    if (follows === 'pendingOrder' && !isGone) awaitOrder(store, order, variant);
    if (!variant.keepsShop) store.commit('UNSET_GLOBAL_SELECTED_SHOP');
    tellIfPaidBefore(store, order);
  }
  if (isLeft()) return;
  // An order that was closed before, in another tab perhaps, or none: the customer goes on where that order is, or
  // begins another one.
  const { hasPendingOrder, lastOrderNumber } = store.getters;
  if (follows === 'pendingOrder' || orderNumber !== lastOrderNumber) {
    return replaceWith(hasPendingOrder ? '/pending-order' : '/');
  }
  store.commit('COMPLETE_CHECKOUT');
  return replaceWith(checkoutAddress);
}

/** The one whose payment was cancelled. At a kiosk, earlier ones are those of other guests. */
const lastSent = ({ getters }: Store): SentOrder[] =>
  [...getters.openOrders].sort((one, other) => one.sentAt.localeCompare(other.sentAt)).slice(-1);

type Query = ReturnType<typeof currentRoute>['query'];

/** No order when it was closed before, and no number either when the address tells of no payment. */
type PaidOrder = Partial<Pick<SavedPayment, 'order' | 'orderNumber'>>;

async function closePaidOrder(store: Store, { action, query }: { action: string; query: Query }): Promise<PaidOrder> {
  const { dispatch, getters } = store;
  if (action === 'zero') {
    const orderNumber = String(query['orderNumber']);
    return { orderNumber, order: await dispatch('CLOSE_SETTLED_ORDER', { orderNumber }) };
  }
  const paymentData = action === 'accept' && savedValues(query);
  if (!paymentData) return {};
  const { order, orderNumber } = await dispatch('CART_SAVE_PAYMENT', { paymentData });
  // A payment app may lead back to another browser than the one that has sent the order.
  if (!order && orderNumber !== getters.lastOrderNumber) tellOfPayment(store, String(orderNumber));
  return { order, orderNumber };
}

/** What the provider has added to our address. Nothing when it names no payment. */
function savedValues(query: Query): PaymentSaveRequest['paymentData'] | undefined {
  const { paymentid: paymentId, orderId, authorization, txnid } = query;
  if (paymentId) return { data: { order: { reference: orderId }, paymentId, authorization }, method: 'post' };
  return txnid ? query : undefined;
}

function awaitOrder({ commit }: Store, order: SentOrder, { leavesOutCountry }: PaymentReturnVariant): void {
  const paidAt = appClock.getDate().toISOString();
  commit('SET_PENDING_ORDER', { paidAt, ...order, ...(leavesOutCountry && { shopCountryCode: undefined }) });
  // The point of sale gives this order a number of its own.
  commit('SET_FOREIGN_ORDER_NUMBER', null);
  commit('INCREMENT_PURCHASE_COUNTER');
  // What is in the basket from now on is another order, which passes the checkout from its first step.
  commit('CHECKOUT_RESET');
}
