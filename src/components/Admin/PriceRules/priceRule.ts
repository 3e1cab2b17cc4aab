/** A price rule as its form edits it, and back. */
import type { DiscountType, PriceRule } from '@/domain/records/rules';
import { toDates } from '../kit/form/dates';
import { orNull } from '../kit/form/fields';

export interface PriceRuleDraft {
  /** One text for each field that is shown. */
  orderingDatePattern: string[];
  weekDay: number[];
  shopPattern: string[];
  productPattern: string[];
  voucherPattern: string[];
  discountType: DiscountType;
  discountValue: PriceRule['discountValue'];
  isForAnyProduct: boolean;
  customerPattern: NonNullable<PriceRule['customerPattern']>;
  options: PriceRule['options'];
}

export const toDraft = (rule?: PriceRule): PriceRuleDraft => ({
  orderingDatePattern: rule?.orderingDatePattern?.length ? rule.orderingDatePattern : [''],
  weekDay: rule?.weekDay ?? [],
  shopPattern: rule?.shopPattern ?? [],
  productPattern: rule?.productPattern ?? [],
  voucherPattern: rule?.voucherPattern ?? [],
  discountType: rule?.discountType ?? 'simpleDiscountFixedAmount',
  discountValue: rule?.discountValue ?? null,
  isForAnyProduct: rule?.productSpecific === false,
  customerPattern: { excludedTags: [], ...rule?.customerPattern },
  options: rule ? rule.options : {},
});

export const toRule = ({ isForAnyProduct, ...draft }: PriceRuleDraft): Omit<PriceRule, 'id' | 'tenantId'> => ({
  ...draft,
  orderingDatePattern: toDates(draft.orderingDatePattern),
  weekDay: orNull(draft.weekDay),
  shopPattern: orNull(draft.shopPattern),
  productPattern: orNull(draft.productPattern),
  productSpecific: !isForAnyProduct,
});
