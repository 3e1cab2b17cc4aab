import type { DiscountType } from '@/domain/records/rules';

/** What a price rule takes off by its value. Other kinds of discount can do without one. */
export const unitOfDiscount: Record<DiscountType, 'kroner' | 'percent' | undefined> = {
  simpleDiscountFixedAmount: 'kroner',
  percentDiscount: 'percent',
  twoForOne: undefined,
  bulkDiscount: undefined,
  globalDiscountWithMax: undefined,
  familyDiscount: undefined,
};
