/** The customer comes back from paying: the payment is recorded, and the order becomes the one that is awaited. */
import { onBeforeMount } from 'vue';
import { currentRoute, replaceWith } from '@/platform/navigation';
import { useStore } from '@/store/core';
import type { Store } from '@/store/core';
import { buildPendingOrderRecord, receiptLinesOf } from './pendingOrderRecord';

export function usePaymentReturn(): void {
  const store = useStore();
  onBeforeMount(() => finishPayment(store));
}

/** Leaves this page out of the history: coming back to it must not record the payment once more. */
async function finishPayment(store: Store): Promise<void> {
  const { commit, getters } = store;
  const { params, query } = currentRoute();
  if (params['action'] === 'cancel') return replaceWith('/checkout');
  const isRecorded = getters.hasPendingOrder && !getters.selections.length;
  if (isRecorded) return replaceWith('/pending-order');

  // Once paid, the basket is empty, and with it what the receipt is made of.
  const receiptLines = receiptLinesOf(store);
  if (!(await recordPayment(store, String(params['action']), query))) return;
  // It was an earlier order's payment: the basket is already the next one's.
  if (getters.selections.length) return replaceWith('/');

  commit('SET_PENDING_ORDER', buildPendingOrderRecord(store, receiptLines));
  // The point of sale gives this order a number of its own.
  commit('SET_FOREIGN_ORDER_NUMBER', null);
  commit('INCREMENT_PURCHASE_COUNTER');
  commit('UNSET_GLOBAL_SELECTED_SHOP');
  commit('CART_INCREASE_STEP', { currentStep: 'stepPickupData' });
  return replaceWith('/pending-order');
}

type Query = ReturnType<typeof currentRoute>['query'];

/** False when the address tells of no payment. */
async function recordPayment({ commit, dispatch, getters }: Store, action: string, query: Query): Promise<boolean> {
  if (action === 'zero') {
    const { orderMgrObject } = getters;
    commit('CHECKOUT_ORDER_SENT', {
      orderNumber: String(query['orderNumber'] ?? ''),
      orderMgrObject,
      orderIsPrepaid: true,
    });
    commit('SET_CART_ORDER_ID', null);
    commit('SET_CART_ORDER_TAGS', []);
    return true;
  }
  if (action !== 'accept') return false;
  const { paymentid: paymentId, orderId, authorization, txnid } = query;
  if (paymentId) {
    const data = { order: { reference: orderId }, paymentId, authorization };
    await dispatch('CART_SAVE_PAYMENT', { paymentData: { data, method: 'post' } });
    return true;
  }
  if (!txnid) return false;
  await dispatch('CART_SAVE_PAYMENT', { paymentData: query });
  return true;
}
