/** Whoever has paid may have lost the page that leads back from it: of such a payment only the server knows. */
import { appconfig } from '@/config/appconfig';
import { appClock } from '@/domain/time/appClock';
import { Formats } from '@/domain/time/timeBox';
import { isOn, replaceWith } from '@/platform/navigation';
import { isGone } from '@/services/isGone';
import { orderService } from '@/services/orderService';
import type { SentOrder } from '@/store/contracts/sentOrders';
import type { Store, StoreGetters } from '@/store/core';
import { tellOfRefusal } from './tellOfPayment';

/**
 * Back from the payment already, or at a page that a letter or the back office has opened. Staff who change an order have
 * one of somebody else before them.
 */
const isElsewhere = ({ orderEditMode }: StoreGetters): boolean =>
  orderEditMode || isOn('payment', 'Payment', 'orderMessages', 'invoices', 'catalogPagePreview');

/** At a kiosk, the next guest may stand there by now: their basket knows nothing of the order. */
const isTheirs = ({ cartOrderId }: StoreGetters, { extId }: SentOrder): boolean =>
  appconfig.channelAlias() !== 'kiosk' || extId === cartOrderId;

/** The order ends as if its customer had come back from the payment page. `search` is one that is under way. */
export async function endPaidOrder(store: Store, search?: Promise<SentOrder | undefined>): Promise<void> {
  const { getters } = store;
  if (isElsewhere(getters)) return;
  const theirs = getters.openOrders.filter((order) => isTheirs(getters, order));
  const order = await (search ?? settlePaidOrders(store, theirs));
  if (!order || isElsewhere(getters) || !isTheirs(getters, order)) return;
  await replaceWith(`/payment/zero?orderNumber=${encodeURIComponent(order.orderNumber)}`);
}

/** Takes over what the server calls paid. Answers the order that somebody is still to be thanked for. */
export async function settlePaidOrders(store: Store, sent = store.getters.openOrders): Promise<SentOrder | undefined> {
  const { commit, dispatch, getters } = store;
  const isExpected = isAwaited(getters);
  for (const { extId } of sent.filter((one) => isExpected(one) || one.extId === getters.cartOrderId)) {
    const answer = await read(extId);
    // Another tab may have closed it meanwhile, or the payment page has led back.
    const order = getters.openOrders.find((one) => one.extId === extId);
    if (!order) return undefined;
    // Where a page follows the order, it tells of a refusal. Elsewhere nobody is thanked for what isn't made.
    const isRefused = answer?.status === 'rejected' && getters.hasPendingOrder === undefined;
    if (isRefused && answer.paidAt && isTheirs(getters, order)) tellOfRefusal(store, order);
    if (!answer || isRefused) commit('FORGET_SENT_ORDER', { extId });
    else if (answer.paidAt) {
      const { paidAt, pickupDate, pickupTime } = answer;
      const paid: SentOrder = { ...order, paidAt, pickupDate, pickupTime, settled: 'paid' };
      commit('KEEP_SENT_ORDER', paid);
      if (isExpected(order)) return paid;
      // Nobody is thanked for food of last week, nor pays for it again.
      await dispatch('CLOSE_SETTLED_ORDER', paid);
    }
  }
  return undefined;
}

type Answer = Partial<Awaited<ReturnType<typeof orderService.findOneUnauthorized>>['data']>;

/** Nothing when there is no such order any more. */
const read = async (extId: string): Promise<Answer | undefined> =>
  orderService.findOneUnauthorized(extId).then(
    ({ data }) => data,
    // The client reports it, and whoever comes back next asks again.
    (failure: unknown) => (isGone(failure) ? undefined : {}),
  );

const day = 24 * 3_600_000;

/** The food of last week has been eaten, or not. */
function isAwaited({ ShopTimeBoxHelper }: StoreGetters): (order: SentOrder) => boolean {
  const today = ShopTimeBoxHelper.nowInTimeZone().format(Formats.YYYY_MM_DD).exec();
  return ({ pickupDate, sentAt }) =>
    (pickupDate ?? '') >= today || appClock.realNowTimestamp() - Date.parse(sentAt) < day;
}
