/** Whoever has paid may have lost the page that leads back from it: of such a payment only the server knows. */
import { appClock } from '@/domain/time/appClock';
import { Formats } from '@/domain/time/timeBox';
import { isOn, replaceWith } from '@/platform/navigation';
import { isGone } from '@/services/isGone';
import { orderService } from '@/services/orderService';
import type { SentOrder } from '@/store/contracts/sentOrders';
import type { Store } from '@/store/core';

/** Back from the payment already, or at a page that a letter or the back office has opened. */
const isElsewhere = (): boolean => isOn('payment', 'Payment', 'orderMessages', 'invoices', 'catalogPagePreview');

/** The order ends as if its customer had come back from the payment page. */
export async function endPaidOrder(store: Store): Promise<void> {
  const { commit, getters } = store;
  // Staff have an order of somebody else before them.
  if (isElsewhere() || getters.orderEditMode) return;
  for (const { extId } of getters.openOrders.filter(isAwaited(store))) {
    const answer = await read(extId);
    // Another tab may have closed it meanwhile, or the payment page has led back.
    const order = getters.openOrders.find((one) => one.extId === extId);
    if (!order || isElsewhere()) return;
    // Where a page follows the order, it tells of a refusal. Elsewhere nobody is thanked for what isn't made.
    const isRefused = answer?.status === 'rejected' && getters.hasPendingOrder === undefined;
    if (!answer || isRefused) commit('FORGET_SENT_ORDER', { extId });
    else if (answer.paidAt) {
      const { pickupDate, pickupTime } = answer;
      commit('KEEP_SENT_ORDER', { ...order, pickupDate, pickupTime, settled: 'paid' });
      return replaceWith(`/payment/zero?orderNumber=${encodeURIComponent(order.orderNumber)}`);
    }
  }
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
function isAwaited({ getters }: Store): (order: SentOrder) => boolean {
  const today = getters.ShopTimeBoxHelper.nowInTimeZone().format(Formats.YYYY_MM_DD).exec();
  return ({ pickupDate, sentAt }) =>
    (pickupDate ?? '') >= today || appClock.realNowTimestamp() - Date.parse(sentAt) < day;
}
