import { computed, inject, reactive, toRef } from 'vue';
import type { ComputedRef, InjectionKey, Ref } from 'vue';
import type { Order } from '@/domain/records/order';
import type { HttpResponse } from '@/services/http';
import { orderService } from '@/services/orderService';
import type { OrderPage } from '@/services/orderService';
import { useStore } from '@/store/core';
import { byPickup } from '../orderLists';
import { useNewest } from '../kit/list/useNewest';

/** What the page knows of the orders. The band over the overviews says nothing before that. */
export interface Reading {
  state: 'loading' | 'loaded' | 'failed';
  /** How many wait is known. */
  knowsWaiting: boolean;
}
export const newReading = (): Reading => reactive({ state: 'loading', knowsWaiting: false });
export const readingKey: InjectionKey<Reading> = Symbol('reading');

export interface Board {
  /** The store's own records, so that whatever changes an order shows everywhere: of the chosen department. */
  orders: ComputedRef<Order[]>;
  state: Ref<Reading['state']>;
  /** Asks for the orders and for all that wait. Nothing comes back when that fails, or when a newer load has begun. */
  load: (request: () => Promise<HttpResponse<OrderPage | Order[]>>) => Promise<OrderPage | undefined>;
}

/** The orders of an overview, which tells those that belong on it. */
export function useBoard(belongs: (order: Order) => boolean): Board {
  const store = useStore();
  const { commit, getters } = store;
  const begin = useNewest();
  const reading = inject(readingKey, newReading, true);
  const state = toRef(reading, 'state');
  let hasLoaded = false;

  const isInDepartment = (order: Order): boolean =>
    getters.orderMgrObject?.isInTheDepartment(order, getters.selectDepartmentId) ?? true;

  async function readPendingOrders(isNewest: () => boolean): Promise<void> {
    const answer = await orderService.findAllPendingOrders().catch(() => undefined);
    if (!answer || !isNewest()) return;
    commit('ADMIN_ORDER_TOTAL_PENDING_ORDERS', answer.data.data);
    reading.knowsWaiting = true;
  }

  return {
    orders: computed(() => getters.loadedOrders.filter((order) => belongs(order) && isInDepartment(order))),
    state,
    async load(request) {
      const isNewest = begin();
      state.value = 'loading';
      void readPendingOrders(isNewest);
      try {
        const { data } = await request();
        if (!isNewest()) return undefined;
        const page = Array.isArray(data) ? { data } : data;
        // Sorted once: an answered order stays where it is, under the hand that answered it.
        commit('ADMIN_ORDER_SET_ORDERS', page.data.filter(belongs).sort(byPickup));
        state.value = 'loaded';
        hasLoaded = true;
        return page;
      } catch {
        if (!isNewest()) return undefined;
        // What this overview has shown may stay; what another one left behind, or another day, may not.
        commit('ADMIN_ORDER_SET_ORDERS', hasLoaded ? getters.loadedOrders.filter(belongs) : []);
        state.value = 'failed';
        return undefined;
      }
    },
  };
}
