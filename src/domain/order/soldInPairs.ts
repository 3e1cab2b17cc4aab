/** Two for one is sold in pairs; who lacks its voucher pays the full price and may take any number. */
import { isVoucherPatternSatisfied, type RedeemedVouchers } from '@/domain/catalog/discountTerms';
import type { ProductNode } from '@/domain/catalog/productCatalog';
import type { ProductSelectionData } from '@/domain/records/selection';
import { sumOf } from '@/domain/money/amounts';

/** Whether one unit of the product has no other beside it. */
export const lacksPartner = (
  { id, discount }: Pick<ProductNode, 'id' | 'discount'>,
  selections: readonly ProductSelectionData[],
  redeemed: RedeemedVouchers,
): boolean => {
  if (discount?.discountType !== 'twoForOne' || !isVoucherPatternSatisfied(discount, redeemed)) return false;
  const own = selections.filter(({ productId }) => productId === id);
  return sumOf(own, ({ quantity = 0 }) => quantity) % 2 !== 0;
};
