/** Which departments an order concerns, and which of them have said yes. */
import { shallowReactive } from 'vue';
import type { OrderMgrObject } from '@/domain/order/orderMgr';
import type { Department } from '@/domain/records/catalog';
import type { Order } from '@/domain/records/order';
import { orderDepartmentConfirmationsService } from './orderDepartmentConfirmationsService';
import type { OrderDepartmentConfirmation } from './orderDepartmentConfirmationsService';

export interface DepartmentState {
  /** "" where the catalog lacks the department. */
  name: string;
  confirmed: boolean;
}

export const getUnconfirmedDepartments = (
  departmentIds: readonly number[],
  departments: readonly Pick<Department, 'id' | 'name'>[],
  confirmations: readonly Pick<OrderDepartmentConfirmation, 'departmentId'>[],
): DepartmentState[] =>
  departmentIds.map((id) => ({
    name: departments.find((department) => department.id === id)?.name ?? '',
    confirmed: confirmations.some(({ departmentId }) => departmentId === id),
  }));

/** A product may have left the catalog since it was ordered: it has no department then, and the order keeps the others. */
export function departmentIdsOf(order: Order, orderMgr: OrderMgrObject | undefined): number[] {
  const ids = orderMgr?.getOrderProductIdsAndQuantity(order.productSelections).flatMap(({ productId }) => {
    try {
      return orderMgr.getOrderDepartmentIds([{ productSelectionId: '', productId }]);
    } catch {
      return [];
    }
  });
  return [...new Set(ids)];
}

/** By order id, as last read. Card, panel and dialogs show the same answers. */
const known = shallowReactive(new Map<number, OrderDepartmentConfirmation[]>());

export const confirmationsOf = ({ id }: Order): OrderDepartmentConfirmation[] => known.get(id) ?? [];

export async function readConfirmations({ id }: Order): Promise<OrderDepartmentConfirmation[]> {
  const { data } = await orderDepartmentConfirmationsService.findAllForOrderId(id);
  const confirmations = Array.isArray(data) ? data : [];
  known.set(id, confirmations);
  return confirmations;
}
