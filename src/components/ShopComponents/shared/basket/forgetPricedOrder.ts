import type { Store } from '@/store/core';

/**
 * The order that a partner's benefit was priced with keeps the benefit: what the customer sends without it is another one.
 * An order that went to the payment stays: it may be paid for, and who sends that one again learns it.
 */
export function forgetPricedOrder({ commit, getters }: Store): void {
  if (!getters.openOrders.some(({ extId }) => extId === getters.cartOrderId)) commit('SET_CART_ORDER_ID', null);
}
