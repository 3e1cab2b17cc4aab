/** Who gets a discount. */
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
