import { HttpError } from '@/services/http';
import type { NamesIn, TextKey } from '@/services/i18n';

const texts = new Map<string, NamesIn<'utilityComponents.voucherInput'>>([
  ['voucher-redemption-rules-model-missing', 'missingRedemptionRule'],
  ['expired-voucher', 'expired'],
  ['exceeded-max-usages', 'maxUsages'],
  ['voucher-being-used', 'beingUsed'],
  ['missing-price-rule', 'missingPriceRule'],
  ['voucher-model-missing', 'missingModel'],
  ['invalid-shop', 'invalidShop'],
]);

/** The translation key that tells why a voucher was not redeemed. */
export function voucherRefusalKey(failure: unknown): TextKey {
  const reason = failure instanceof HttpError ? (failure.response?.data as { message?: string } | null)?.message : '';
  return `utilityComponents.voucherInput.${texts.get(reason ?? '') ?? 'error'}`;
}

/** The voucher that the server has refused: it knows it, though it can't be redeemed now. */
export const refusedVoucher = (failure: unknown): string | undefined =>
  failure instanceof HttpError
    ? (failure.response?.data as { data?: { voucherId?: string } } | null)?.data?.voucherId
    : undefined;

/** Somebody is paying with it. Unless they do, it is good again in a few minutes. */
export const isVoucherBeingUsed = (failure: unknown): boolean =>
  voucherRefusalKey(failure) === 'utilityComponents.voucherInput.beingUsed';
