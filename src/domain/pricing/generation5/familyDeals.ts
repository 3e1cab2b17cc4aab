/** Family discounts: units of matching products become deals at a fixed price. */
import { sumOf } from '@/domain/money/amounts';
import type { ProductDiscount } from '@/domain/records/catalog';
import { accumulatePricesG5, markFreeQuantities, type PricedOrderLine } from './pricing';

/** A tree of its own, so that units of one basket line share nothing that a pass writes to. */
const copyTree = (line: PricedOrderLine): PricedOrderLine => ({ ...line, subLines: line.subLines.map(copyTree) });

/**
 * Cuts the matching units into deals, discount after discount. What is left of a basket line is joined only after the
 * last one: a discount counts units, not lines.
 */
export const applyFamilyDiscounts = (
  lines: readonly PricedOrderLine[],
  discounts: readonly Pick<ProductDiscount, 'productPattern' | 'options'>[],
): [combined: PricedOrderLine[], remaining: PricedOrderLine[]] => {
  const basketLines = new Map(lines.flatMap((line) => splitToUnits(line).map((unit) => [unit, line] as const)));
  let units = [...basketLines.keys()];
  const deals: PricedOrderLine[] = [];
  for (const { productPattern, options } of discounts) {
    const size = parseInt(String(options?.['applyQuantity']), 10);
    const price = parseFloat(String(options?.['newCombinedPrice']));
    if (!(size > 0) || Number.isNaN(price)) continue;
    const products = new Set(productPattern);
    const takesPart = (unit: PricedOrderLine) => unit.type === 'Product' && products.has(unit.productId ?? '');
    const matching = units.filter(takesPart);
    const inDeals = matching.length - (matching.length % size);
    for (let first = 0; first < inDeals; first += size) deals.push(dealOf(matching.slice(first, first + size), price));
    units = [...matching.slice(inDeals), ...units.filter((unit) => !takesPart(unit))];
  }
  return [deals, joinUnits(units, basketLines)];
};

const splitToUnits = (line: PricedOrderLine): PricedOrderLine[] =>
  line.type === 'Product' && line.quantity
    ? Array.from({ length: line.quantity }, () => ({ ...copyTree(line), quantity: 1, totalPrice: line.price ?? 0 }))
    : [line];

const joinUnits = (
  units: readonly PricedOrderLine[],
  basketLines: ReadonlyMap<PricedOrderLine, PricedOrderLine>,
): PricedOrderLine[] => {
  const joined = new Map<PricedOrderLine | undefined, PricedOrderLine>();
  for (const unit of units) {
    const basketLine = basketLines.get(unit);
    const before = joined.get(basketLine);
    joined.set(basketLine, before ? { ...before, quantity: (before.quantity ?? 0) + 1 } : unit);
  }
  return [...joined.values()];
};

const dealOf = (units: PricedOrderLine[], price: number): PricedOrderLine => {
  accumulatePricesG5(units);
  return {
    type: 'CombinatorLine',
    name: units.map(({ name }) => name).join(' & '),
    quantity: 1,
    totalPrice: price,
    totalPriceAccum: price + sumOf(units, surchargeOf),
    originalTotalPriceAccum: sumOf(units, ({ totalPriceAccum = 0 }) => totalPriceAccum),
    productIds: units.map(({ productId = '' }) => productId),
    options: {},
    subLines: units,
    generation: units[0]?.generation,
  };
};

/** What the choices of a unit cost above the deal's price. Free units of a group are free here too. */
const surchargeOf = (unit: PricedOrderLine): number => {
  const copy = copyTree(unit);
  markFreeQuantities([copy]);
  accumulatePricesG5([copy]);
  return surchargeBelow(copy);
};

/** A group that adds its total has the groups below it in that total. */
const surchargeBelow = (parent: PricedOrderLine): number =>
  sumOf(parent.subLines, (line) => {
    if (line.type !== 'Aggregation') return surchargeBelow(line);
    const included = line.options?.['includedInMenuPrice'];
    if (typeof included === 'number' && included !== 0) return (line.totalPriceAccum ?? 0) - included;
    return parent.totalPrice === 0 ? (line.totalPriceAccum ?? 0) : surchargeBelow(line);
  });
