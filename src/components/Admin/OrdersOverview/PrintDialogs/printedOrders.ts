/** Which orders a print page shows. */
import { nextTick, ref, shallowRef } from 'vue';
import type { Ref, ShallowRef } from 'vue';
import type { Order } from '@/domain/records/order';
import type { OrderMgrObject } from '@/domain/order/orderMgr';
import { orderService } from '@/services/orderService';
import { byPickup, newestFirst } from '../../orderLists';

const withMessages = true;

export const readOrder = async (orderId: string, { withIngredients = false } = {}): Promise<Order[]> => {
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
  orders: Readonly<ShallowRef<Order[]>>;
  state: Readonly<Ref<'loading' | 'failed' | 'loaded'>>;
  /** Once more, after a failure. */
  load: () => Promise<void>;
  /** Resolves when the loaded orders stand on the page, however many tries it takes. */
  drawn: Promise<void>;
}

export function usePrintedOrders(read: () => Promise<Order[]>): PrintedOrders {
  const orders = shallowRef<Order[]>([]);
  const state = ref<'loading' | 'failed' | 'loaded'>('loading');
  let finish: () => void;
  const drawn = new Promise<void>((resolve) => (finish = resolve));

  async function load(): Promise<void> {
    state.value = 'loading';
    try {
      orders.value = await read();
      state.value = 'loaded';
      await nextTick();
      finish();
    } catch {
      // The request has been reported.
      state.value = 'failed';
    }
  }
  void load();
  return { orders, state, load, drawn };
}
