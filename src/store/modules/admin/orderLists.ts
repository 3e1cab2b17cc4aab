/*
 * Keeps the loaded and the pending orders in step as orders arrive, are decided or go. Records and
 * arrays are replaced, not altered, since raw lists show a change only when a new one is assigned.
 */
import { markRaw } from 'vue';
import type { Order } from '@/domain/records/order';
import type { AdminState } from '../../contracts/admin';

// Hundreds of orders may be loaded: each list is raw, so a change makes a new list with a new record in it.
const without = (orders: Order[], extId: string): Order[] => markRaw(orders.filter((order) => order.extId !== extId));

export function changeLoadedOrder(state: AdminState, extId: string, fields: Partial<Order>): void {
  state.loadedOrders = markRaw(
    state.loadedOrders.map((order) => (order.extId === extId ? { ...order, ...fields } : order)),
  );
}

/**
 * A decided order stays among the loaded ones with its new status and leaves the pending ones.
 */
export function decide(state: AdminState, extId: string, status: 'confirmed' | 'rejected'): void {
  changeLoadedOrder(state, extId, { status, pendingOverdue: false });
  state.pendingOrders = without(state.pendingOrders, extId);
}

export function removeOrder(state: AdminState, extId: string): void {
  state.loadedOrders = without(state.loadedOrders, extId);
  state.pendingOrders = without(state.pendingOrders, extId);
}

export function upsertOrder(state: AdminState, order: Partial<Order> & { extId: string }): void {
  // A known order is merged: fields missing from the update keep their values, and its place in
  // the list stays.
  if (state.loadedOrders.some(({ extId }) => extId === order.extId)) {
    return changeLoadedOrder(state, order.extId, order);
  }
  state.loadedOrders = markRaw([...state.loadedOrders, order as Order]);
  if (order.status === 'pending') state.pendingOrders = markRaw([...state.pendingOrders, order as Order]);
}
