import { computed, ref, shallowRef, watch } from 'vue';
import type { ComputedRef, Ref } from 'vue';
import type { Order, OrderMessage } from '@/domain/records/order';
import { invoiceService } from '@/services/invoiceService';
import type { Invoice } from '@/services/invoiceService';
import { isGone } from '@/services/isGone';
import { orderCorrespondenceService } from '@/services/orderCorrespondenceService';
import { orderService } from '@/services/orderService';
import { useStore } from '@/store/core';
import { byPickup, newestFirst } from '../orderLists';
import { useNewest } from '../kit/list/useNewest';

export type OrderWithInvoices = Order & { invoices?: Pick<Invoice, 'id' | 'extId'>[] };

/** Customer and shop write to each other about orders in these states. */
export const allowedStatuses: readonly Order['status'][] = ['confirmed', 'pending'];

export interface OpenOrder {
  /** The order of the address, and never another one. Once deleted it stays as it was. */
  singleOrder: ComputedRef<OrderWithInvoices | undefined>;
  selectedOrderIsDeleted: ComputedRef<boolean>;
  /** Newest first; absent while they are not known. */
  orderCorrespondence: Readonly<Ref<OrderMessage[] | undefined>>;
  loadingSingleOrder: Readonly<Ref<boolean>>;
  loadSingleOrder: () => Promise<void>;
  readMessages: () => Promise<void>;
  /** Forgets the order that was seen last: what a new list lacks has not been deleted. */
  close: () => void;
}

export function useOpenOrder(orderId: () => string | undefined): OpenOrder {
  const store = useStore();
  const begin = useNewest();
  const beginMessages = useNewest();
  const loadingSingleOrder = ref(false);
  const orderCorrespondence = shallowRef<OrderMessage[]>();
  const invoices = shallowRef<Invoice[]>();
  const lastSeen = shallowRef<Order>();

  const findLoaded = (id?: string) => store.getters.loadedOrders.find(({ extId }) => extId === id);
  const loaded = computed(() => findLoaded(orderId()));
  watch(loaded, (order) => order && (lastSeen.value = order), { immediate: true, flush: 'sync' });
  const singleOrder = computed(() => {
    const order = loaded.value ?? lastSeen.value;
    return order && order.extId === orderId() ? { ...order, invoices: invoices.value } : undefined;
  });

  async function readMessages(): Promise<void> {
    const isNewest = beginMessages();
    const id = orderId();
    if (!id) return; // the order was left while it loaded
    const answer = await orderCorrespondenceService.findAllByOrder(id).catch(() => undefined);
    if (isNewest()) orderCorrespondence.value = answer && newestFirst(answer.data);
  }

  async function readInvoices({ id, tenantId }: Order, isNewest: () => boolean): Promise<void> {
    const answer = await invoiceService.findAll({ queryData: { orderId: id, tenantId } }).catch(() => undefined);
    if (isNewest()) invoices.value = answer?.data ?? [];
  }

  async function keep(order: Order): Promise<void> {
    const isNew = !findLoaded(order.extId);
    await store.dispatch('upsertOrder', { order });
    // It has come in since the list was loaded, and stands at its end.
    if (isNew) store.commit('ADMIN_ORDER_SET_ORDERS', [...store.getters.loadedOrders].sort(byPickup));
  }

  async function loadSingleOrder(): Promise<void> {
    const isNewest = begin();
    const id = orderId()!;
    loadingSingleOrder.value = true;
    orderCorrespondence.value = invoices.value = undefined;
    try {
      const { data: order } = await orderService.findOne(id);
      if (!isNewest()) return;
      await Promise.all([
        readInvoices(order, isNewest),
        allowedStatuses.includes(order.status) ? readMessages() : (orderCorrespondence.value = []),
      ]);
      if (isNewest()) await keep(order);
    } catch (failure) {
      // Somebody else has deleted it.
      if (isGone(failure) && isNewest()) store.commit('ADMIN_ORDER_REMOVE', id);
    } finally {
      if (isNewest()) loadingSingleOrder.value = false;
    }
  }

  return {
    singleOrder,
    selectedOrderIsDeleted: computed(() => !!singleOrder.value && !loaded.value),
    orderCorrespondence,
    loadingSingleOrder,
    loadSingleOrder,
    readMessages,
    close() {
      begin(); // an order that is still on its way is not wanted any more
      loadingSingleOrder.value = false;
      lastSeen.value = undefined;
    },
  };
}
