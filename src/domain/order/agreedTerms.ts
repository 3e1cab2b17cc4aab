/**
 * An order that is changed costs what was agreed, as far as it stays as it was. Its stored lines tell the terms: the
 * catalog may have other prices by now, or the dish no more.
 */
import { Generations } from '@/domain/orderLines/generations';
import { orderLineTree } from '@/domain/orderLines/orderLineTree';
import type { PricedOrderLine } from '@/domain/pricing/generation5/pricing';
import type { AnyOrderLine } from '@/domain/pricing/totals';
import type { Order } from '@/domain/records/order';
import type { PlainOrderLine } from '@/domain/records/orderLine';
import type { PriceRule } from '@/domain/records/rules';
import type { Choice, NestedSelection, ProductSelectionData } from '@/domain/records/selection';
import { deepClone } from '@/domain/values/values';
import type { MapToOrderLinesOptions } from './orderLineMapping';

export type AgreedTerms = Pick<MapToOrderLinesOptions, 'keep'>;

/** Lines of what stays as it was. What is added or changed has those that the catalog makes. */
export function agreedTerms({
  productSelections,
  orderLines = [],
}: Pick<Order, 'productSelections' | 'orderLines'>): AgreedTerms {
  const stored = deepClone(orderLines) as PlainOrderLine[];
  const isPerUnit = Generations.detectObjectGeneration(stored) === Generations.Generation5;
  const soldAs = isPerUnit ? linesById(stored) : linesByPlace(productSelections, stored);

  return {
    keep(selection, make) {
      const ordered = productSelections.find((one) => isSameFood(one, selection));
      const lines = deepClone(ordered && soldAs.get(ordered.productSelectionId));
      if (!ordered || !lines?.length) return make(selection);
      const { quantity = 1 } = selection;
      const { quantity: before = 1 } = ordered;
      if (quantity === before) return lines;
      // Some brands serve a choice that has a number of its own once with all units: they can't be sold apart.
      const together = isPerUnit ? [] : countedIn(selection);
      const allAsAgreed = () =>
        firstUnits(lines, quantity, isPerUnit ? withUnits : (line, units) => withUnitsBelow(line, units, together));
      if (quantity < before) return allAsAgreed();
      // While it is sold for the same, all units count together for an offer.
      const isAsToday = termsOf(lines.slice(-1)) === termsOf(make(ordered));
      const kept = isAsToday ? lines.slice(0, -1) : lines;
      if (kept.length && together.length) return allAsAgreed();
      return [...kept, ...make({ ...selection, quantity: quantity - unitsIn(kept) })];
    },
  };
}

/**
 * What the order costs once it is changed, in øre. Older lines don't tell what some discounts are taken of, and it is
 * looked up in the catalog of today: so of them, too, only the difference counts.
 */
export function changedTotal(
  {
    orderLines = [],
    redeemedVouchers,
    totalAmountCents,
  }: Pick<Order, 'orderLines' | 'redeemedVouchers' | 'totalAmountCents'>,
  changed: number,
  totalOf: (lines: AnyOrderLine[], vouchers: Order['redeemedVouchers']) => number,
): number {
  if (!orderLines.length) return changed;
  const before = totalOf(deepClone(orderLines) as PlainOrderLine[], redeemedVouchers);
  return (totalAmountCents ?? before) + changed - before;
}

/** The price rules as they were on the day of an order: those of a weekday go by today's otherwise. */
export const offersOn = (day: string, rules: readonly PriceRule[]): PriceRule[] =>
  rules.map((rule) => {
    const holds = rule.weekDay?.includes(new Date(day).getUTCDay() || 7);
    return Array.isArray(rule.orderingDatePattern) ? rule : { ...rule, orderingDatePattern: holds ? ['*-*-*'] : [] };
  });

// The food

/** In whatever number. */
const isSameFood = (one: ProductSelectionData, other: ProductSelectionData): boolean =>
  one.productSelectionId === other.productSelectionId && foodOf(one) === foodOf(other);

const asNested = (choice: Choice): NestedSelection => (typeof choice === 'string' ? { productId: choice } : choice);
const choicesOf = ({ groups = [] }: Pick<NestedSelection, 'groups'>): NestedSelection[] =>
  groups.flatMap(({ selectedProducts }) => selectedProducts.map(asNested));

const foodOf = ({ productId, groups = [], configurations = [] }: NestedSelection): string =>
  JSON.stringify([
    productId,
    groups.map((group) => [group.groupId, choicesOf({ groups: [group] }).map((one) => [foodOf(one), one.quantity])]),
    configurations.map(({ configurationId, selectedValue }) => [configurationId, selectedValue]),
  ]);

/** The products that were chosen in a number of their own. */
const countedIn = (selection: Pick<NestedSelection, 'groups'>): string[] =>
  choicesOf(selection).flatMap((choice) => (choice.quantity ? choice.productId : countedIn(choice)));

// The lines that it was sold by

type SoldLines = ReadonlyMap<string, PlainOrderLine[]>;

const unitsIn = (lines: readonly PlainOrderLine[]): number =>
  lines.reduce((sum, { quantity = 1 }) => sum + quantity, 0);

/** They stand in the order of the food. What was added to later has a line for each price. */
function linesByPlace(selections: readonly ProductSelectionData[], lines: readonly PlainOrderLine[]): SoldLines {
  let next = 0;
  return new Map(
    selections.map(({ productSelectionId, productId, quantity = 1 }) => {
      const first = next;
      while (lines[next]?.rootProductId === productId && unitsIn(lines.slice(first, next)) < quantity) next += 1;
      return [productSelectionId, lines.slice(first, next)];
    }),
  );
}

/** Offers have taken them apart and written their prices into them: here they are as before. */
function linesById(lines: readonly PlainOrderLine[]): SoldLines {
  const sold = new Map<string, PlainOrderLine[]>();
  const termsOfUnit = (line: PlainOrderLine) => JSON.stringify({ ...line, quantity: 1, totalPrice: 0 });
  const units = lines.flatMap((line) => (line.type === 'CombinatorLine' ? line.subLines : line));
  for (const unit of units.filter(({ type }) => type === 'Product').map(withoutOffers)) {
    const { productSelectionId = '', quantity = 1 } = unit;
    const before = sold.get(productSelectionId) ?? [];
    const last = before.at(-1);
    if (last && termsOfUnit(last) === termsOfUnit(unit))
      Object.assign(last, withUnits(last, last.quantity! + quantity));
    else sold.set(productSelectionId, [...before, unit]);
  }
  return sold;
}

const withoutOffers = (line: PricedOrderLine): PricedOrderLine => {
  const { type, quantity = 1, priceBefore, price = 0 } = line;
  const unitPrice = priceBefore ?? price;
  return {
    ...line,
    ...(type === 'Product' && { price: unitPrice || undefined, totalPrice: unitPrice * quantity }),
    ...{ priceBefore: undefined, totalPriceBefore: undefined, tags2: undefined, virtualId: undefined },
    ...{ aggregatedQuantity: undefined, totalPriceAccum: undefined, totalPriceBeforeAccum: undefined },
    subLines: line.subLines.filter((subLine) => subLine.type !== 'Voucher').map(withoutOffers),
  };
};

/** The units of a line: what belongs to one of them counts for one. */
const withUnits = (line: PlainOrderLine, quantity: number): PlainOrderLine => ({
  ...line,
  quantity,
  totalPrice: (line.price ?? 0) * quantity,
});

/** The same where each line below counts for all units. */
const withUnitsBelow = (line: PlainOrderLine, quantity: number, together: readonly string[]): PlainOrderLine =>
  together.includes(line.productId ?? line.rootProductId ?? '')
    ? line
    : {
        ...line,
        ...(line.quantity && { quantity }),
        subLines: line.subLines.map((subLine) => withUnitsBelow(subLine, quantity, together)),
      };

/** What was added last goes first. */
function firstUnits(
  lines: readonly PlainOrderLine[],
  quantity: number,
  count: (line: PlainOrderLine, units: number) => PlainOrderLine,
): PlainOrderLine[] {
  let left = quantity;
  return lines.flatMap((line, place) => {
    const units = place === lines.length - 1 ? left : Math.min(left, line.quantity ?? 1);
    left -= units;
    return units ? count(line, units) : [];
  });
}

/** What it is sold for. */
const termsOf = (lines: readonly object[]): string =>
  orderLineTree
    .reduceOrderLines<PlainOrderLine, string[]>(
      deepClone(lines) as PlainOrderLine[],
      (terms, { price, discount, selectedOption }) => [...terms, JSON.stringify([price, discount, selectedOption])],
      [],
    )
    .sort()
    .join();
