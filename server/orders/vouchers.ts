import type { StoredOrder } from '../data';
import { dayOf } from '../days';
import { Refusal } from '../refusal';
import type { Storage } from '../storage';

function refuseVoucher(voucherId: string, reason: string): never {
  throw new Refusal(400, 'VoucherRefused', reason, { data: { voucherId } });
}

/** Refuses a voucher that cannot be redeemed now, with the code that the shop's pages know. */
export function checkVoucher(
  storage: Storage,
  tenantId: number,
  voucherId: string,
  { shopId, beingPaid }: { shopId?: string | undefined; beingPaid?: StoredOrder[] } = {},
): void {
  const refuse = (reason: string): never => refuseVoucher(voucherId, reason);
  const voucher = storage.records('vouchers', tenantId).get(voucherId);
  if (!voucher?.isActive) return refuse('voucher-model-missing');
  // It is good until the end of its last day.
  if (voucher.expiryDate.slice(0, 10) < dayOf(new Date())) return refuse('expired-voucher');
  refuseUsedUp(storage, tenantId, voucherId, beingPaid);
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

/** Refuses one that others have used, or are about to, as often as it may be. */
export function refuseUsedUp(
  storage: Storage,
  tenantId: number,
  voucherId: string,
  beingPaid: readonly StoredOrder[] = [],
): void {
  const limit = storage.records('vouchers', tenantId).get(voucherId)?.maxNumberOfUsages ?? null;
  if (limit === null) return;
  const left = limit - ordersOf(storage, tenantId).filter(uses(voucherId)).length;
  if (left <= 0) refuseVoucher(voucherId, 'exceeded-max-usages');
  if (left <= beingPaid.filter(uses(voucherId)).length) refuseVoucher(voucherId, 'voucher-being-used');
}

/** Only orders that were paid, or will be at pickup, use a voucher up, and only if it has made them cheaper. */
const ordersOf = (storage: Storage, tenantId: number): StoredOrder[] =>
  storage
    .records('orders', tenantId)
    .all()
    .filter(({ pendingAt, deletedAt, status }) => pendingAt && !deletedAt && status !== 'rejected');

const uses =
  (voucherId: string) =>
  ({ redeemedVouchers, usedVouchers }: StoredOrder): boolean =>
    Boolean((usedVouchers ?? redeemedVouchers)?.includes(voucherId));
