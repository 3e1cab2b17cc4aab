import { dayOf } from '../days';
import { Refusal } from '../refusal';
import type { Storage } from '../storage';

/** Refuses a voucher that cannot be redeemed now, with the code that the shop's pages know. */
export function checkVoucher(storage: Storage, tenantId: number, voucherId: string, shopId?: string): void {
  const refuse = (reason: string): never => {
    throw new Refusal(400, 'VoucherRefused', reason, { data: { voucherId } });
  };
  const voucher = storage.records('vouchers', tenantId).get(voucherId);
  if (!voucher?.isActive) return refuse('voucher-model-missing');
  // It is good until the end of its last day.
  if (voucher.expiryDate.slice(0, 10) < dayOf(new Date())) return refuse('expired-voucher');
  if (voucher.maxNumberOfUsages !== null && usages(storage, tenantId, voucherId) >= voucher.maxNumberOfUsages) {
    return refuse('exceeded-max-usages');
  }
  const rules = storage
    .records('priceRules', tenantId)
    .all()
    .filter(({ voucherPattern }) => voucherPattern?.includes(voucherId));
  if (!rules.length) return refuse('missing-price-rule');
  const everywhere = ['*', '*-*-*'];
  if (
    shopId &&
    !rules.some(({ shopPattern }) => !shopPattern || shopPattern.some((one) => [shopId, ...everywhere].includes(one)))
  ) {
    return refuse('invalid-shop');
  }
}

/** Only orders that were paid, or will be at pickup, use a voucher up, and only if it has made them cheaper. */
const usages = (storage: Storage, tenantId: number, voucherId: string): number =>
  storage
    .records('orders', tenantId)
    .all()
    .filter(({ pendingAt, deletedAt, status, redeemedVouchers, usedVouchers = redeemedVouchers }) => {
      return pendingAt && !deletedAt && status !== 'rejected' && usedVouchers?.includes(voucherId);
    }).length;
