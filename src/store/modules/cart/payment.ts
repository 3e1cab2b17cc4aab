import { paymentService } from '@/services/paymentService';
import type { PaidOrder } from '@/services/paymentService';
import type { CartState, PaymentSaveRequest } from '../../contracts/cart';
import type { ActionContext } from '../../core';
import * as types from '../../types';

type Context = ActionContext<CartState>;

export const savePayment = async (
  context: Context,
  { paymentData: { method = 'get', ...values } }: PaymentSaveRequest,
): Promise<PaidOrder> => closeOrder(context, await paymentService.savePayment(values, method));

export const findPaidOrder = async (context: Context, { txnId }: { txnId: string }): Promise<PaidOrder> =>
  closeOrder(context, await paymentService.getOrderNumberByPayment(txnId));

/** The next order is another one: it starts without this one's id and tags. */
function closeOrder({ commit, getters }: Context, paid: PaidOrder): PaidOrder {
  const { orderNumber } = paid;
  // The payment's address can be opened again once the customer is filling the next basket.
  if (getters.lastOrderNumber !== orderNumber) {
    commit(types.CHECKOUT_ORDER_SENT, { orderNumber, orderMgrObject: getters.orderMgrObject, orderIsPrepaid: true });
    commit(types.SET_CART_ORDER_ID, null);
    commit(types.SET_CART_ORDER_TAGS, []);
  }
  return paid;
}
