/** What the back office asks of the server; loaded with its first use. */
import type { Order, OrderSendResult } from '@/domain/records/order';
import { typeCheck } from '@/domain/errors/typeCheck';
import type { HttpResponse } from '@/services/http';
import { httpClient } from '@/services/httpClient';
import { unlessGone } from '@/services/isGone';
import { isUncertain } from '@/services/isUncertain';
import { orderCorrespondenceService } from '@/services/orderCorrespondenceService';
import { orderService } from '@/services/orderService';
import { ordersGenerateService } from '@/services/ordersGenerateService';
import { asAdmin, path } from '@/services/request';
import type { AdminDetails } from '@/domain/records/person';
import type { AdminState } from '../../contracts/admin';
import type { ActionContext, ActionPayload } from '../../core';
import { inTurn } from '../../sendQueue';

type Context = ActionContext<AdminState>;

/**
 * The common end of both sign-ins. If the request fails, it rejects before anything is committed,
 * so an earlier token stays.
 */
async function signIn({ commit, dispatch }: Context, credentials: object, headers = {}): Promise<void> {
  const { data } = await httpClient.post<{ accessToken: string }>('/authentication', credentials, { headers });
  // Must come before the details are read: `asAdmin()` gets no token passed to it, and that
  // request has to carry the new one.
  commit('ADMIN_SET_JWT_TOKEN', data.accessToken);
  // The details of whoever signed in before may still be there.
  await dispatch('cacheAdminDetails', { force: true });
}

/**
 * The tenant comes first in `shopNumber`: tenant 5 and shop 42 give '5_42'.
 */
export const adminLogin = (
  context: Context,
  { shopId, tenantId, password }: ActionPayload<'adminLogin'>,
): Promise<void> => signIn(context, { shopNumber: `${tenantId}_${shopId}`, password, strategy: 'local' });

/**
 * The access token travels in the header only, while the body names the tenant and the shop.
 */
export const adminADLogin = (
  context: Context,
  { accessToken, tenantId, shopNumber }: ActionPayload<'adminADLogin'>,
): Promise<void> =>
  signIn(context, { strategy: 'passportOAuthAzure', tenantId, shopNumber }, { Authorization: `Bearer ${accessToken}` });

/**
 * A failed request doesn't reject. Callers learn of a refusal from the token, which is then null.
 */
export async function readAdminDetails({ commit }: Context): Promise<void> {
  try {
    const { data } = await httpClient.get<AdminDetails>('/shop-admin/logged', { headers: asAdmin() });
    commit('ADMIN_SET_ADMIN_DETAILS', data);
  } catch (failure) {
    // A page that is left breaks off its requests: that must not sign out the next one.
    if (!isUncertain(failure)) commit('ADMIN_SET_JWT_TOKEN', null);
  }
}

/** The order's own token authorises the change. */
const changeStatus = (id: string, change: object): Promise<HttpResponse<Order>> =>
  httpClient.put(path`/change-order-status/${id}`, change);

export async function confirmOrder(
  { commit }: Context,
  { id, changeStatusToken }: ActionPayload<'confirmOrder'>,
): Promise<HttpResponse<Order>> {
  const answer = await changeStatus(id, { token: changeStatusToken, status: 'confirmed' });
  // Committed after the server has agreed; a failed request skips this and reaches the caller with
  // the lists unchanged.
  commit('ADMIN_ORDER_CONFIRM', id);
  return answer;
}

export async function rejectOrder(
  { commit }: Context,
  { id, changeStatusToken, rejectData }: ActionPayload<'rejectOrder'>,
): Promise<HttpResponse<Order>> {
  const answer = await changeStatus(id, { token: changeStatusToken, status: 'rejected', rejectData });
  // Waits for the answer as a confirmation does, so a failed rejection leaves the order pending.
  commit('ADMIN_ORDER_REJECT', id);
  return answer;
}

export async function deleteOrder(
  { commit }: Context,
  { id, deleteData }: ActionPayload<'deleteOrder'>,
): Promise<unknown> {
  // A failure that `unlessGone` throws again ends the action here, with the order still in the
  // lists.
  await orderService.deleteOrder(id).catch(unlessGone);
  commit('ADMIN_ORDER_REMOVE', id);
  // The order is gone from every screen: why can only be told now.
  const tellWhy = () => orderService.changeOrder(id, deleteData);
  // A failed try is repeated once, at once. If that fails too, the action rejects although the
  // order is already deleted.
  const answer = await tellWhy().catch(tellWhy);
  // Bound to the same removal as ADMIN_ORDER_REMOVE, so it takes the order out again if an upsert
  // brought it back during the wait.
  commit('ADMIN_ORDER_UPDATE', id);
  return answer;
}

export async function sendOrderMessageToCustomer(
  { commit }: Context,
  { orderId, message }: ActionPayload<'sendOrderMessageToCustomer'>,
): Promise<HttpResponse<unknown>> {
  const answer = await orderCorrespondenceService.createNewMessageManager({ orderId, message: message.trim() });
  // The flag is lowered once the message has been accepted, so a failed one leaves the order
  // marked.
  commit('ADMIN_UPDATE_NEW_ORDER_FLAG', { orderId, flag: false });
  return answer;
}

export async function setOrderMessageAsRead(
  { commit }: Context,
  { orderId }: ActionPayload<'setOrderMessageAsRead'>,
): Promise<HttpResponse<unknown>> {
  const answer = await orderCorrespondenceService.setOrderMessageAsRead({ orderId });
  commit('ADMIN_UPDATE_NEW_ORDER_FLAG', { orderId, flag: false });
  return answer;
}

/**
 * The first function hands `inTurn` the form that is being sent. Two presses on one form lead to a
 * single request.
 */
export const orderFormSubmitOrder = inTurn(
  ({ state }: Context) => state.persistedData.orderForm,
  async ({ commit, state }): Promise<OrderSendResult> => {
    // Form and key are read together, and a failure changes neither, so the next try repeats the
    // same key.
    const { orderForm, orderFormKey } = state.persistedData;
    // Pickup date and time start as null in an empty form and must be filled in by now; the `!` is
    // for the compiler and checks nothing.
    const { data } = await orderService.sendOrder({
      pickupDate: orderForm.pickupData.pickupDate!,
      pickupTime: orderForm.pickupData.pickupTime!,
      productSelections: orderForm.productSelections,
      customerDetails: orderForm.customerDetails,
      orderOptions: { mustBeHeated: orderForm.mustBeHeated },
      specialNotes: orderForm.specialNotes,
      userConsent: false,
      redeemedVouchers: orderForm.vouchersRedeemed,
      isAdmin: true,
      idempotencyKey: orderFormKey,
      // The customer waits on the telephone, and to send it again is safe.
      timeout: 20_000,
    });
    // Throws when the answer has no order number, before the reset below could discard the form.
    typeCheck.string.orFail(data.orderNumber, 'orderNumber');
    commit('ADMIN_ORDER_FORM_RESET_ORDER_DATA');
    return data;
  },
);

export const sendBulkOrders = inTurn(
  ({ state }: Context) => state.persistedData.orderFormBulk,
  async ({ commit, dispatch, state }): Promise<void> => {
    try {
      // Each entry becomes as many records as its amount says: '2', 1 and 0 give three. An
      // unusable amount throws here, before the flag is raised or anything is sent.
      const data = state.persistedData.orderFormBulk.flatMap(({ amount, orderData }) =>
        Array.from({ length: wholeAmount(amount) }, () => ({
          ...orderData,
          shopId: orderData.shopData.id,
          isPrepaid: true,
        })),
      );
      // Raised before the request, so that it still stands if the answer gets lost and the orders
      // may exist.
      commit('ADMIN_ORDER_BULK_FORM_MAY_BE_MADE', true);
      await ordersGenerateService.generateOrders({ data });
      commit('ADMIN_ORDER_BULK_FORM_RESET_ORDER_DATA');
    } catch (failure) {
      // Only the screen can ask whether they are to be sent again.
      if (isUncertain(failure)) throw failure;
      // After a definite refusal the entries stay for correction, and the action resolves: the
      // message is what tells the user.
      commit('ADMIN_ORDER_BULK_FORM_MAY_BE_MADE', false);
      void dispatch('ADD_GLOBAL_ERROR', { friendlyMessage: "Minimum product amount isn't reached!" });
    }
  },
);

/**
 * Accepts text as well as numbers and drops fractions: '2' gives 2 and 2.9 gives 2.
 */
function wholeAmount(amount: number | string): number {
  const whole = Math.trunc(Number(amount));
  // Written as a negation to catch NaN too: 'x' becomes NaN, for which `whole < 0` would be false.
  if (!(whole >= 0)) throw new RangeError(`Not an amount of orders: ${amount}`);
  return whole;
}
