import { typeCheck } from '@/domain/errors/typeCheck';
import { paymentService } from '@/services/paymentService';
import type { PaidOrder } from '@/services/paymentService';
import type { CartState, PaymentSaveRequest, SavedPayment } from '../../contracts/cart';
import type { SentOrder } from '../../contracts/sentOrders';
import type { ActionContext } from '../../core';

type Context = ActionContext<CartState>;

export const savePayment = async (
  context: Context,
  { paymentData: { method = 'get', ...values } }: PaymentSaveRequest,
): Promise<SavedPayment> => closePaidOrder(context, await paymentService.savePayment(values, method));

export const closeOrderOfPayment = async (context: Context, { txnId }: { txnId: string }): Promise<SavedPayment> =>
  closePaidOrder(context, await paymentService.getOrderNumberByPayment(txnId));

/** The address can be typed by anybody, so it closes only what the server has called settled. */
export const closeSettledOrder = async (
  context: Context,
  { orderNumber }: { orderNumber: string },
): Promise<SentOrder | undefined> =>
  closeOrder(context, (order) => Boolean(order.settled) && order.orderNumber === orderNumber);

/** The server's number decides, whatever the basket holds by now. */
function closePaidOrder(context: Context, paid: PaidOrder): SavedPayment {
  typeCheck.string.orFail(paid?.orderNumber || undefined, 'orderNumber');
  return { ...paid, order: closeOrder(context, ({ orderNumber }) => orderNumber === paid.orderNumber) };
}

function closeOrder({ commit, getters }: Context, isMeant: (order: SentOrder) => boolean): SentOrder | undefined {
  const order = getters.openOrders.find(isMeant);
  if (order) commit('CHECKOUT_ORDER_SENT', { order, orderIsPrepaid: true });
  return order;
}
