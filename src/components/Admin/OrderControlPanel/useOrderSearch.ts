/*
 * Searches for orders by period and tenant or by typed numbers, and holds the latest result for
 * display. Both ways build a query from the store's getters and meet in `search`, which drops
 * overtaken answers and applies the chosen payment filter here, not on the server. The lists are
 * shallow refs, so a change inside an order shows only once the array is replaced, as `noteRefund`
 * does.
 */
import { ref, shallowRef } from 'vue';
import type { Ref } from 'vue';
import type { ControlPanelOrder } from '@/domain/records/controlPanel';
import { Formats, TimeBox } from '@/domain/time/timeBox';
import { orderService } from '@/services/orderService';
import { useStore } from '@/store/core';
import { useNewest } from '../kit/list/useNewest';

/** Value, text, and the orders that it keeps. */
export const paymentFilters: readonly [value: string, text: string, keeps: (order: ControlPanelOrder) => boolean][] = [
  ['all', 'All', () => true],
  ['withPayment', 'Orders that are or were prepaid', ({ paymentExternalId }) => paymentExternalId !== null],
  ['prepaid', 'Prepaid', ({ paymentStatus }) => paymentStatus === 'prepaid'],
  ['postpaid', 'Postpaid', ({ paymentStatus }) => paymentStatus === 'postpaid'],
];

export interface OrderSearch {
  /** As the server sent them: there may be thousands. */
  allOrders: Readonly<Ref<readonly ControlPanelOrder[]>>;
  notFoundOrders: Readonly<Ref<readonly string[]>>;
  /**
   * False until a first answer has been taken in, which tells an empty result from no search at
   * all.
   */
  hasSearched: Readonly<Ref<boolean>>;
  /** The customer has the money back: its row says so at once. */
  noteRefund: (order: ControlPanelOrder) => void;
  byConditions: () => Promise<void>;
  byNumbers: () => Promise<void>;
}

/** Finds orders by what the store keeps of the form. */
export function useOrderSearch(): OrderSearch {
  const { getters } = useStore();
  const begin = useNewest();
  const allOrders = shallowRef<readonly ControlPanelOrder[]>([]);
  const notFoundOrders = shallowRef<readonly string[]>([]);
  const hasSearched = ref(false);

  // Each way of searching fills in only its own fields, hence the partial type and the cast at the
  // call.
  type Query = Partial<Parameters<typeof orderService.findOrderControlPanelData>[0]>;
  async function search(query: Query): Promise<void> {
    // Must be taken before the wait: if another search begins meanwhile, this answer is ignored
    // and the newer one stands.
    const isNewest = begin();
    type Answer = { orders: ControlPanelOrder[]; notFoundOrders: string[] };
    const answer = await orderService.findOrderControlPanelData<Answer>(query as Required<Query>);
    if (!isNewest()) return;
    // Read after the answer, so a filter changed during the wait counts. A value that isn't in the
    // list keeps every order.
    const [, , keeps = () => true] =
      paymentFilters.find(([value]) => value === getters.orderControlPanelPaymentFilterSelected) ?? [];
    allOrders.value = answer.orders.filter(keeps);
    // Not filtered: an order that was found but doesn't pass the payment filter is in neither
    // list.
    notFoundOrders.value = answer.notFoundOrders;
    hasSearched.value = true;
  }
  // With `days` 1 an end date on the 14th is sent as the 15th, so that orders of the 14th are
  // still included.
  const day = (text: string, days = 0): string => TimeBox.fromISO(text).add({ days }).format(Formats.YYYY_MM_DD).exec();

  return {
    allOrders,
    notFoundOrders,
    hasSearched,
    // Writes into the order itself, so it must be one of the objects in `allOrders` for its row to
    // change.
    noteRefund(order) {
      Object.assign(order, { paymentDetailedStatus: 'refunded', refundedAt: TimeBox.realNow().toISO().exec() });
      // The order was changed in place, which a shallow ref doesn't notice; a new array makes the
      // rows render again.
      allOrders.value = [...allOrders.value];
    },
    byConditions: () =>
      search({
        startDate: day(getters.orderControlPanelStartDate),
        // The server leaves the last day out.
        endDate: day(getters.orderControlPanelEndDate, 1),
        tenantId: getters.orderControlPanelTenantSelected,
      }),
    byNumbers: () => search({ searchOrders: getters.orderControlPanelSearch.trim() }),
  };
}
