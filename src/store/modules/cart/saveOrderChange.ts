import { typeCheck } from '@/domain/errors/typeCheck';
import { formatPrice } from '@/domain/money/formatPrice';
import type { Order } from '@/domain/records/order';
import { orderService } from '@/services/orderService';
import type { CartState } from '../../contracts/cart';
import type { ActionContext } from '../../core';
import { inTurn } from '../../sendQueue';
import { explain } from './explain';
import { tryToRenewPrices } from './newPrices';
import { isOrderChanged } from './orderChange';
import { orderContent } from './sending';

type Context = ActionContext<CartState>;

/** Staff change an existing order. Completes with the route to return to. */
export const saveOrderChange = inTurn(
  ({ state }: Context) => state.persistedData.editModeData,
  async (context: Context, change: { comment: string; changedBy: string }) => {
    const { commit, getters, state } = context;
    const { editModeData: basket, orderEditType, orderEditOriginalOrder: before } = state.persistedData;
    // The order is written whole: what a colleague has changed since it was opened would be undone.
    const stored = await orderService.findOne(basket.cartOrderId!).then(
      ({ data }) => data,
      () => undefined,
    );
    const isChanged = changesOf(stored) > changesOf(before);
    // Unless it is this very change, whose answer was lost.
    if (isChanged && isOrderChanged(stored!, basket, getters.getUserData)) {
      explain(context, 'OrderIsChanged', 'Ordren er blevet ændret imens. Annullér, og åbn den igen.');
    }
    if (!isChanged) await sendChange(context, change);
    const route = orderEditType === 'stepShop' ? '/admin/orders' : `/admin/orders/${basket.cartOrderId}`;
    commit('DISABLE_ORDER_EDIT_MODE');
    commit('DISABLE_USER_EDIT_MODE');
    return route;
  },
);

async function sendChange(context: Context, { comment, changedBy }: { comment: string; changedBy: string }) {
  const { commit, getters, state } = context;
  const read = getters.changedPrice;
  // What was added costs what it costs now, which the page may not know yet.
  await tryToRenewPrices(context);
  if (read?.now !== getters.changedPrice?.now) explain(context, 'PriceHasChanged', newsOfPrice(getters.changedPrice!));

  const { editModeData: basket } = state.persistedData;
  const { name, email, tel } = getters.getUserData;
  const { data } = await orderService.sendOrder({
    ...orderContent(basket, getters),
    pickupDate: basket.pickupData.pickupDate ?? '',
    pickupTime: basket.pickupData.pickupTime ?? '',
    shopId: basket.shopData.id,
    customerDetails: { name, email, telephone: tel },
    orderChangedBy: changedBy,
    orderChangedDescription: comment,
    isEditMode: true,
    userConsent: false,
    isAdmin: true,
  });
  typeCheck.string.orFail(data.orderNumber, 'orderNumber');
  // No request asks what a change would cost: a server with other prices tells it with the changed order.
  const now = (data.totalAmountCents ?? NaN) / 100;
  if (read && !Number.isNaN(now) && now !== read.now) {
    commit('ADD_GLOBAL_ERROR', { friendlyMessage: `Ændringen er gemt. ${newsOfPrice({ ...read, now })}` });
  }
}

/** Staff have to tell the customer. */
const newsOfPrice = ({ before, now }: { before: number; now: number }): string =>
  `Ordren har fået en anden pris: før ${formatPrice(before)}, nu ${formatPrice(now)}. Sig det til kunden.`;

const changesOf = (order?: Pick<Order, 'orderHistoryData'> | null): number => order?.orderHistoryData?.length ?? 0;
