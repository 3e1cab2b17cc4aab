/*
 * Turns the customer's selections into a priced tree of generation-4 order lines, with one
 * discount line at the end when a membership rule gives something. The lines and the discount come
 * from the generation-5 helpers; the pricing passes are its own. Their order matters: the first
 * makes priced copies, the second sums those trees in place, and the third overwrites the sums of
 * products that have groups with free units.
 */
import type { ProductCatalog } from '@/domain/catalog/productCatalog';
import type { OrderTag } from '@/domain/records/order';
import type { PlainOrderLine } from '@/domain/records/orderLine';
import type { ProductSelectionData } from '@/domain/records/selection';
import { linesOfSelections } from '@/domain/pricing/generation5/lines';
import { bestDiscount, discountBase, discountLine } from '@/domain/pricing/generation5/membershipDiscount';
import { globalRulesInForce, hasFreeMeal, isMembershipRule } from '@/domain/pricing/generation5/priceRules';
import { inclusivePriceRule, type MappingOptions } from '@/domain/pricing/generation5/orderLineMapper';
import { accumulatePrices, applyDiscountsForOrderLines, fixPricesForProductsWithFreeAdditions } from './pricing';

const FREE_MEAL = 100;

/** For callers outside: the older form of the generation-5 lines, which no brand of ours has. */
export const mapToOrderLinesG4 = (
  catalog: ProductCatalog,
  selections: ProductSelectionData[],
  orderTags: OrderTag[] | null = [],
  options: MappingOptions = {},
): PlainOrderLine[] => {
  const rules = globalRulesInForce(catalog, options.timeboxAltImpl).filter((rule) => isMembershipRule(rule, orderTags));
  const lines = linesOfSelections(catalog, selections, 4);
  const inclusivePrices = addInclusivePrices(lines);
  const base = discountBase(lines);
  // The amounts from the point of sale raise the limit of the discount. With a base of 80, a free
  // meal and 1.5 added, a rule of 10 % gives (80 − 100) × 0.1 + 100 = 98, which is cut to 81.5.
  const discount = bestDiscount(rules, base, hasFreeMeal(orderTags) ? FREE_MEAL : 0, base + inclusivePrices);

  const priced = applyDiscountsForOrderLines([...lines, ...discountLine(discount, 4)]);
  accumulatePrices(priced);
  fixPricesForProductsWithFreeAdditions(priced);
  return priced;
};

/** Raises the prices by what the point of sale adds to a product, and gives the sum of that. */
const addInclusivePrices = (lines: readonly PlainOrderLine[], { isTopLevel } = { isTopLevel: true }): number =>
  lines.reduce((sum, line) => {
    const { inclPrice = 0 } = (line.type === 'Product' && inclusivePriceRule(line.options)) || {};
    if (inclPrice) line.price = (line.price ?? 0) + inclPrice;
    // A choice stored without a quantity is one unit; a top-level line without one counts as none.
    const units = line.quantity ?? (isTopLevel ? 0 : 1);
    return sum + inclPrice * units + addInclusivePrices(line.subLines, { isTopLevel: false });
  }, 0);
