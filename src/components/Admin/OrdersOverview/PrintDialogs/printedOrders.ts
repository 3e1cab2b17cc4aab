/** Which orders a print page shows. */
import { nextTick, shallowRef } from 'vue';
import type { ShallowRef } from 'vue';
import type { Order } from '@/domain/records/order';
import type { OrderMgrObject } from '@/domain/order/orderMgr';
import { orderService } from '@/services/orderService';
import { byPickup, newestFirst } from '../../orderLists';

const withMessages = true;

export const readOrder = async (orderId: string, withIngredients = false): Promise<Order[]> => {
  const { data } = await orderService.findOne(orderId, withMessages, withIngredients);
  return [sorted(data)];
};

export interface Day {
  pickupDate: string;
  /** A department's id; every other value stands for all departments. */
  departmentFilter?: number;
  orderMgr?: Pick<OrderMgrObject, 'isInTheDepartment'>;
  withIngredients?: boolean;
}

/** What is to be handed over on that day. */
export async function readDay({ pickupDate, departmentFilter, orderMgr, withIngredients }: Day): Promise<Order[]> {
  const { data } = await orderService.findAllByDate(pickupDate, withMessages, withIngredients);
  const department = Number(departmentFilter);
  return data.data
    .filter(({ status }) => status === 'confirmed' || status === 'pending')
    .filter((order) => !(department > 0) || !orderMgr || orderMgr.isInTheDepartment(order, department))
    .map(sorted)
    .sort(byPickup);
}

const sorted = (order: Order): Order => ({ ...order, orderCorrespondence: newestFirst(order.orderCorrespondence) });

export interface PrintedOrders {
  /** Empty until they are loaded. */
  orders: Readonly<ShallowRef<Order[]>>;
  /** Resolves when the loaded orders stand on the page; fails with the request, which has been reported. */
  drawn: Promise<void>;
}

export function usePrintedOrders(request: Promise<Order[]>): PrintedOrders {
  const orders = shallowRef<Order[]>([]);
  const drawn = request.then((loaded) => {
    orders.value = loaded;
    return nextTick();
  });
  drawn.catch(() => undefined);
  return { orders, drawn };
}
