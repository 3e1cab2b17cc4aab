/** What product discounts do to the totals and receipts of generation 1. Amounts are kroner. */
import type { ProductCatalog } from '@/domain/catalog/productCatalog';
import { getBaseAndDiscountPrice } from '@/domain/catalog/productPrice';
import { typeCheck } from '@/domain/errors/typeCheck';
import type { OpenRecord, ProductDiscount } from '@/domain/records/catalog';
import type { AnyOrderLine } from '@/domain/pricing/totals';

export interface DiscountContext {
  /** The ids of the vouchers that the customer has redeemed. */
  vouchers?: readonly string[] | null;
  productCatalog?: ProductCatalog | null;
}

const wholeNumber = (value: unknown): number => parseInt(String(value), 10);

/** The product is bought as several basket lines, as a rule one for each unit; two-for-one pairs their units. */
export const hasManySelections = (line: { options?: OpenRecord }): boolean =>
  Boolean(line.options?.['canHaveMultipleProductSelections']);

export const vouchersAllow = ({ voucherPattern }: ProductDiscount, vouchers: DiscountContext['vouchers']): boolean =>
  !voucherPattern?.length || voucherPattern.some((id) => vouchers?.includes(id));

/** Counts the units of each product over the lines, and says how many pairs a line completes. */
export const pairCounter = (): ((line: { rootProductId?: string; quantity?: number }) => number) => {
  const counts = new Map<string | undefined, number>();
  return ({ rootProductId, quantity = 1 }) => {
    const before = counts.get(rootProductId) ?? 0;
    counts.set(rootProductId, before + quantity);
    return Math.floor((before + quantity) / 2) - Math.floor(before / 2);
  };
};

// Totals

/** The totals of top-level lines, given what each costs without discount. */
export const discountTotals = (
  lines: readonly AnyOrderLine[],
  undiscounted: (line: AnyOrderLine) => number,
  context: DiscountContext,
): number[] => {
  const pairsCompletedBy = pairCounter();
  return lines.map((line) => {
    const total = undiscounted(line);
    const pairs = hasManySelections(line) ? pairsCompletedBy(line) : 0;
    const { discount } = line;
    return discount && countsForTotal(line, discount, context)
      ? discountTotal(line, discount, total, pairs, context)
      : total;
  });
};

/** A game's prize is one only if the catalog says so and the game put it into the basket. */
const countsForTotal = (line: AnyOrderLine, discount: ProductDiscount, context: DiscountContext): boolean => {
  const { options } = discount;
  if (!options || !vouchersAllow(discount, context.vouchers)) return false;
  if (options['giftDiscount'] == null) return true;
  if (options['giftDiscount'] !== true || !line.addedByGame || !line.rootProductId) return false;
  return Boolean(context.productCatalog?.getProduct(line.rootProductId, true).options?.isPrize?.fromGame);
};

const discountTotal = (
  line: AnyOrderLine,
  { discountType, discountValue, options = {} }: ProductDiscount,
  total: number,
  pairs: number,
  context: DiscountContext,
): number => {
  const isMany = hasManySelections(line);
  const quantity = line.quantity ?? (isMany ? 1 : 0);
  const less = (amount: number): number => {
    const reduced = (100 * total - 100 * amount) / 100;
    return reduced >= 0 ? reduced : total;
  };
  switch (discountType) {
    case 'simpleDiscountFixedAmount':
      return typeCheck.number(discountValue) ? less(quantity * discountValue) : total;
    case 'percentDiscount': {
      if (!typeCheck.number(discountValue)) return total;
      const from = options['discountBasePriceOnly'] ? basePrice(line, context) : total;
      return (100 * total - from * Math.min(100, discountValue)) / 100;
    }
    case 'bulkDiscount': {
      const bulkPrice = bulkPriceOf(options, quantity);
      if (isMany || bulkPrice === undefined) return total;
      // What the customer's choices add is no part of the unit price.
      const base = basePrice(line, context);
      return bulkPrice * quantity + (base > 0 ? Math.max(total - base, 0) : 0);
    }
    case 'twoForOne':
      if (!isMany) return total / 2;
      if (!pairs) return total;
      if (typeCheck.number(discountValue)) return less(pairs * discountValue);
      return less((pairs / quantity) * (line.type === 'Product' ? total : basePrice(line, context)));
    default:
      return total;
  }
};

export const bulkPriceOf = (options: OpenRecord, quantity: number | undefined): number | undefined => {
  const [minimum, unitPrice] = [wholeNumber(options['minQuantityToApply']), wholeNumber(options['newUnitPrice'])];
  return !Number.isNaN(unitPrice) && (quantity ?? 0) >= minimum ? unitPrice : undefined;
};

/** The price without what the customer's choices add. */
const basePrice = (line: AnyOrderLine, { productCatalog }: DiscountContext): number => {
  const { type, productId, rootProductId, price = 0, quantity } = line;
  if (type === 'Product') return price * (quantity || 1);
  if (type !== 'Aggregation') return 0;
  if (productCatalog) {
    const product = productCatalog.getProduct((productId ?? rootProductId)!, true);
    return getBaseAndDiscountPrice(product, productCatalog).basePrice * (quantity || 1);
  }
  const main = (line.subLines as AnyOrderLine[]).find(
    (subLine) => subLine.type === 'Product' && subLine.rootProductId === subLine.productId,
  );
  return (main?.price ?? 0) * (main?.quantity || 1);
};
