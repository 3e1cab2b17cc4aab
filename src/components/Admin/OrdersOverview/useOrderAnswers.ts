/** How staff answer orders. What has to be asked first is asked by `OrderDialogs`, one dialog at a time. */
import { nextTick, shallowReactive, shallowRef } from 'vue';
import { holdTaps } from '@/components/UtilityComponents/holdTaps';
import type { Order } from '@/domain/records/order';
import { currentRoute } from '@/platform/navigation';
import { useStore } from '@/store/core';
import type { Store } from '@/store/core';
import { confirmationsOf, departmentIdsOf, readConfirmations } from './orderDepartments';
import { useAnswering } from './useAnswering';

export interface OrderDialog {
  kind: 'departments' | 'warning' | 'reject' | 'delete';
  order: Order;
  /** Where its texts stand among the translations. */
  area: 'ordersDayOverview' | 'singleOrderDay' | 'singleOrderWeek';
}

/** What `OrderDialogs` shows now. */
export const openDialog = shallowRef<OrderDialog>();
/** The orders whose confirmation is on its way, by external id. */
const confirming = shallowReactive(new Set<string>());

export interface OrderAnswers {
  /** Asks for the other departments' yes where there are any. */
  confirm: (order: Order) => void;
  /** Without a question. */
  confirmAtOnce: (order: Order) => Promise<void>;
  isConfirming: (order: Order) => boolean;
  /** Asks for a reason, and before that whether to overrule the departments that have said yes. */
  reject: (order: Order) => Promise<void>;
  remove: (order: Order) => void;
}

/** Each department answers for its part of the order. */
export const needsDepartments = ({ getters }: Store, order: Order): boolean =>
  getters.featureToggles['orderDepartmentConfirmations'] === true &&
  departmentIdsOf(order, getters.orderMgrObject).length > 1;

export function useOrderAnswers(area: OrderDialog['area']): OrderAnswers {
  const store = useStore();
  const { answer } = useAnswering();
  const open = (kind: OrderDialog['kind'], order: Order) => void (openDialog.value = { kind, order, area });

  async function confirmAtOnce(order: Order): Promise<void> {
    const { extId, changeStatusToken = '' } = order;
    if (confirming.has(extId)) return;
    holdTaps();
    confirming.add(extId);
    await answer(order, () => store.dispatch('confirmOrder', { id: extId, changeStatusToken }));
    confirming.delete(extId);
    await keepFocus(extId);
  }

  return {
    confirm: (order) => (needsDepartments(store, order) ? open('departments', order) : void confirmAtOnce(order)),
    confirmAtOnce,
    isConfirming: ({ extId }) => confirming.has(extId),
    async reject(order) {
      if (!needsDepartments(store, order)) return open('reject', order);
      const { fullPath } = currentRoute();
      // Another department may have said yes a minute ago, at another screen.
      await readConfirmations(order).catch(() => undefined);
      // Whoever has gone on meanwhile would refuse the order that is on the screen now.
      if (openDialog.value || currentRoute().fullPath !== fullPath) return;
      open(confirmationsOf(order).length ? 'warning' : 'reject', order);
    },
    remove: (order) => open('delete', order),
  };
}

/** The pressed button goes with the answer. Who works with the keyboard goes on from the order's card. */
export async function keepFocus(extId: string): Promise<void> {
  await nextTick();
  if (document.activeElement && document.activeElement !== document.body) return;
  const links = [...document.querySelectorAll<HTMLElement>('[data-walk]')];
  links.find((link) => link.getAttribute('href')?.endsWith(`/${extId}`))?.focus({ preventScroll: true });
}
