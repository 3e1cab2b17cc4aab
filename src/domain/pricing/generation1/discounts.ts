/** What product discounts do to the totals and receipts of generation 1. Amounts are kroner. */
import type { ProductCatalog } from '@/domain/catalog/productCatalog';
import { bulkTerms, isVoucherPatternSatisfied } from '@/domain/catalog/discountTerms';
import { getBaseAndDiscountPrice } from '@/domain/catalog/productPrice';
import { typeCheck } from '@/domain/errors/typeCheck';
import { lessAmount, lessPercent } from '@/domain/money/amounts';
import type { OpenRecord, ProductDiscount, ProductOptions } from '@/domain/records/catalog';
import type { AnyOrderLine } from '@/domain/pricing/totals';

export interface DiscountContext {
  /** The ids of the vouchers that the customer has redeemed. */
  vouchers?: readonly string[] | null;
  productCatalog?: ProductCatalog | null;
}

interface PricedLine {
  type?: string;
  productId?: string;
  rootProductId?: string;
  quantity?: number;
  price?: number;
}

/** What is read of a line to work out its discount; receipts tell as much. */
export interface DiscountableLine extends PricedLine {
  options?: OpenRecord;
  subLines: readonly PricedLine[];
}

/** The product is bought as several basket lines, as a rule one for each unit; two-for-one pairs their units. */
export const hasManySelections = (line: { options?: OpenRecord }): boolean =>
  Boolean(line.options?.['canHaveMultipleProductSelections']);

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
      ? discountedTotal(line, discount, total, pairs, context)
      : total;
  });
};

/** A game's prize is one only if its product says so and the game put it into the basket. */
const countsForTotal = (line: AnyOrderLine, discount: ProductDiscount, context: DiscountContext): boolean => {
  const { options } = discount;
  if (!options || !isVoucherPatternSatisfied(discount, context)) return false;
  if (options['giftDiscount'] == null) return true;
  if (options['giftDiscount'] !== true || !line.addedByGame) return false;
  return Boolean((line.options as ProductOptions | undefined)?.isPrize?.fromGame);
};

/** What a line that costs `total` costs with its discount, given the pairs that it completes. */
export const discountedTotal = (
  line: DiscountableLine,
  { discountType, discountValue, options = {}, basePrice: agreed, isOfParts }: ProductDiscount,
  total: number,
  pairs: number,
  context: DiscountContext,
): number => {
  const isMany = hasManySelections(line);
  const quantity = line.quantity ?? (isMany ? 1 : 0);
  const base = () => basePrice(line, agreed, context);
  switch (discountType) {
    case 'simpleDiscountFixedAmount':
      return typeCheck.number(discountValue) ? lessAmount(total, (isOfParts ? 1 : quantity) * discountValue) : total;
    case 'percentDiscount': {
      if (!typeCheck.number(discountValue)) return total;
      // The customer may have chosen something cheaper than the base price counts with.
      const from = options['discountBasePriceOnly'] && !isOfParts ? Math.min(base(), total) : total;
      return total - from + lessPercent(from, discountValue);
    }
    case 'bulkDiscount': {
      const bulkPrice = bulkPriceOf(options, quantity);
      if (isMany || bulkPrice === undefined) return total;
      // What the customer's choices add is no part of the unit price.
      return Math.min(total, bulkPrice * quantity + (base() > 0 ? Math.max(total - base(), 0) : 0));
    }
    case 'twoForOne':
      if (!isMany) return lessPercent(total, 50);
      if (!pairs) return total;
      if (typeCheck.number(discountValue)) return lessAmount(total, pairs * discountValue);
      return lessAmount(total, (pairs / quantity) * (line.type === 'Product' ? total : base()));
    case 'globalDiscountWithMax':
    case 'familyDiscount':
      return total;
    default:
      discountType satisfies never;
      return total;
  }
};

const bulkPriceOf = (options: OpenRecord, quantity: number | undefined): number | undefined => {
  const { minimum, unitPrice } = bulkTerms(options);
  return !Number.isNaN(unitPrice) && (quantity ?? 0) >= minimum ? unitPrice : undefined;
};

/** The price without what the customer's choices add. */
const basePrice = (line: DiscountableLine, agreed: number | undefined, { productCatalog }: DiscountContext): number => {
  const { type, productId, rootProductId, price = 0, quantity } = line;
  if (type === 'Product') return price * (quantity || 1);
  if (type !== 'Aggregation') return 0;
  if (agreed !== undefined) return agreed * (quantity || 1);
  const id = (productId ?? rootProductId)!;
  // An order may hold a dish that was deleted since.
  if (productCatalog?.mapperWithDisabled.productMap[id]) {
    const product = productCatalog.getProduct(id, { includeDisabled: true });
    return getBaseAndDiscountPrice(product, productCatalog).basePrice * (quantity || 1);
  }
  const main = line.subLines.find(
    (subLine) => subLine.type === 'Product' && subLine.rootProductId === subLine.productId,
  );
  return (main?.price ?? 0) * (main?.quantity || 1);
};
