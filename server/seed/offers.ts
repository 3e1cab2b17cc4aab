/*
 * Builds price rules and vouchers that carry the tenantId given once to offersOf.
 */
import type { DiscountType, PriceRule, Voucher } from '@/domain/records/rules';
import { uid } from './dish';
import { everyDay } from './week';

/** Makes what takes something off one brand's prices. A rule without products is for whole orders. */
export const offersOf = (tenantId: number) => ({
  // Product numbers fill two fields: [101] gives its uid and productSpecific true, [] gives null
  // and false. `rule` is spread last, so its fields win over those worked out here. A weekDay in
  // it also takes away the everyday date pattern.
  priceRule: (
    id: number,
    discountType: DiscountType,
    products: number[],
    rule: Partial<PriceRule> = {},
  ): PriceRule => ({
    id,
    tenantId,
    orderingDatePattern: rule.weekDay ? null : [everyDay],
    weekDay: null,
    shopPattern: null,
    productPattern: products.length ? products.map(uid) : null,
    productSpecific: products.length > 0,
    discountType,
    discountValue: null,
    voucherPattern: [],
    customerPattern: { excludedTags: [] },
    options: {},
    ...rule,
  }),
  // The one id fills both `id` and `voucherId`.
  voucher: (
    id: string,
    voucherCode: string,
    name: string,
    expiryDate: string,
    maxNumberOfUsages: number | null = null,
  ): Voucher & { id: string } => ({
    id,
    voucherId: id,
    tenantId,
    name,
    voucherCode,
    expiryDate,
    isActive: true,
    maxNumberOfUsages,
  }),
});
