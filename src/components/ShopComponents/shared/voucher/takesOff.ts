import type { StoreGetters } from '@/store/core';
import { takenDish, withLine } from '../wizard/openDish';

/** Whether the order costs less with this voucher than without it. */
export function takesOff(getters: StoreGetters, voucherId: string): boolean {
  const { cartOrderTags: orderTags, orderMgrObject, selections, vouchersRedeemed = [] } = getters;
  const openDish = takenDish();
  const ordered = openDish ? withLine(selections, openDish) : selections;
  const total = (vouchers: string[]) => orderMgrObject?.getTotalPrice(ordered, { orderTags, vouchers }) ?? 0;
  return total(vouchersRedeemed) < total(vouchersRedeemed.filter((id) => id !== voucherId));
}
