/** The pricing passes over a tree of generation-4 order lines, in the order in which the mapper runs them. */
import type { PlainOrderLine } from '@/domain/records/orderLine';
import { discountCalculatorG1 } from '@/domain/pricing/discountCalculators';
import type { PricedOrderLine } from '@/domain/pricing/generation5/pricing';

/** A priced copy of the tree. */
export const applyDiscountsForOrderLines = (lines: readonly PlainOrderLine[]): PricedOrderLine[] =>
  lines.map((line) => ({
    ...line,
    ...discountCalculatorG1.compute(line),
    subLines: applyDiscountsForOrderLines(line.subLines),
  }));

/** Works out what each line costs with the lines below it, and what that was before the discounts. */
export const accumulatePrices = (lines: readonly PricedOrderLine[]): void => {
  lines.forEach(accumulate);
  for (const line of lines) {
    const { options, discount, quantity = 1, totalPriceBeforeAccum: before = 0 } = line;
    if (!options || options['noMainProduct'] || discount) continue;
    line.totalPriceAccum = (line.totalPriceAccum ?? 0) + before * (quantity - 1);
    line.totalPriceBeforeAccum = before * quantity;
  }
};

const accumulate = (line: PricedOrderLine): void => {
  line.subLines.forEach(accumulate);
  let own = line.totalPrice ?? 0;
  let before = line.totalPriceBefore ?? 0;
  for (const { totalPriceAccum = 0, totalPriceBeforeAccum } of line.subLines) {
    own += totalPriceAccum;
    before += totalPriceBeforeAccum ?? totalPriceAccum;
  }
  if (own > 0) line.totalPriceAccum = own;
  if (before !== (line.subLines.length > 0 ? own : 0)) line.totalPriceBeforeAccum = before;
};

/** Groups that give units for free give the most expensive ones; they and the line's own price make up its total. */
export const fixPricesForProductsWithFreeAdditions = (lines: readonly PricedOrderLine[]): void => {
  for (const line of lines) {
    const groups = line.subLines.filter(({ options }) => options?.['freeQuantity']);
    if (groups.length === 0) continue;
    const { price = 0, quantity = 1 } = line;
    line.totalPriceAccum = price * quantity;
    line.totalPriceBeforeAccum = price * quantity;
    for (const group of groups) {
      const { totalCostForAdditions: cost, sortedPricesWithQuantitiesForAdditions: additions } =
        findTotalCostForAddition(group.subLines);
      const paid = cost - costOfFreeUnits(additions, Number(group.options?.['freeQuantity']));
      group.totalPriceAccum = paid;
      group.totalPriceBeforeAccum = cost;
      line.totalPriceAccum += paid * quantity;
      line.totalPriceBeforeAccum += cost * quantity;
    }
  }
};

interface Addition {
  price: number;
  quantity: number;
}

const costOfFreeUnits = (additions: readonly Addition[], freeUnits: number): number => {
  let left = freeUnits;
  return additions.reduce((cost, { price, quantity }) => {
    const free = Math.min(left, quantity);
    left -= free;
    return cost + free * price;
  }, 0);
};

export const findTotalCostForAddition = (
  lines: readonly PlainOrderLine[],
): { totalCostForAdditions: number; sortedPricesWithQuantitiesForAdditions: Addition[] } => {
  const additions = lines
    .filter((line) => line.price && line.quantity)
    .map(({ price, quantity }) => ({ price, quantity }) as Addition);
  return {
    totalCostForAdditions: additions.reduce((cost, { price, quantity }) => cost + price * quantity, 0),
    sortedPricesWithQuantitiesForAdditions: additions.sort((one, other) => other.price - one.price),
  };
};
