import type { StoreGetters } from '@/store/core';
import { linesToPay } from '../wizard/openDish';

/** Whether the order costs less with this voucher than without it. */
export function takesOff(getters: StoreGetters, voucherId: string): boolean {
  const { cartOrderTags: orderTags, orderMgrObject, vouchersRedeemed = [] } = getters;
  const total = (vouchers: string[]) =>
    orderMgrObject?.getTotalPrice(linesToPay(getters), { orderTags, vouchers }) ?? 0;
  return total(vouchersRedeemed) < total(vouchersRedeemed.filter((id) => id !== voucherId));
}
