import type { StoreGetters } from '@/store/core';

/** Whether the basket costs less with this voucher than without it. */
export function takesOff(getters: StoreGetters, voucherId: string): boolean {
  const { cartOrderTags: orderTags, orderMgrObject, selections, vouchersRedeemed = [] } = getters;
  const total = (vouchers: string[]) => orderMgrObject?.getTotalPrice(selections, { orderTags, vouchers }) ?? 0;
  return total(vouchersRedeemed) < total(vouchersRedeemed.filter((id) => id !== voucherId));
}
