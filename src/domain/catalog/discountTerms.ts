/** Who gets a discount, and for how many units. */
import type { ProductDiscount } from '@/domain/records/catalog';

type Terms = Partial<Pick<ProductDiscount, 'voucherPattern' | 'options'>>;

/** The ids of the vouchers that the customer has redeemed. */
export interface RedeemedVouchers {
  vouchers?: readonly string[] | null;
}

export const sharesVoucher = ({ voucherPattern }: Terms, { vouchers }: RedeemedVouchers): boolean =>
  Boolean(voucherPattern?.some((id) => vouchers?.includes(id)));

/** Whether one of the vouchers that a discount or a rule asks for is redeemed, if it asks for any. */
export const isVoucherPatternSatisfied = (terms: Terms, redeemed: RedeemedVouchers): boolean =>
  !terms.voucherPattern?.length || sharesVoucher(terms, redeemed);

/** Neither a voucher nor luck in the game is needed. */
export const isForEverybody = (terms: Terms): boolean =>
  isVoucherPatternSatisfied(terms, {}) && terms.options?.['giftDiscount'] == null;

/** From how many units on each costs what. Both are whole numbers, and NaN where the rule lacks them. */
export const bulkTerms = (options: ProductDiscount['options']): { minimum: number; unitPrice: number } => ({
  minimum: parseInt(String(options?.['minQuantityToApply']), 10),
  unitPrice: parseInt(String(options?.['newUnitPrice']), 10),
});
