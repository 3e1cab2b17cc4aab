/**
 * An order that is changed costs what was agreed, as far as it stays as it was. Its stored lines tell the terms: the
 * catalog may have other prices by now, or the dish no more.
 */
import type { MakeLines } from '@/domain/pricing/generation5/orderLineMapper';
import type { AnyOrderLine } from '@/domain/pricing/totals';
import type { Order } from '@/domain/records/order';
import type { PlainOrderLine } from '@/domain/records/orderLine';
import type { PriceRule } from '@/domain/records/rules';
import type { Choice, NestedSelection, ProductSelectionData } from '@/domain/records/selection';
import { deepClone } from '@/domain/values/values';
import { isOfferedWarm } from './orderLineMapping';
import type { IsWarm, MapToOrderLinesOptions } from './orderLineMapping';
import { agreedLines } from './agreedLines';
import type { AgreedLines } from './agreedLines';
import { arePerUnit, chosenOptions, inNumber, soldLines, termsOf, unitsIn, withAgreedPrices } from './soldLines';

export interface AgreedTerms extends Pick<MapToOrderLinesOptions, 'keep' | 'needsHeatBox'> {
  isWarm: IsWarm;
  /** The dish was ordered, and the order is to be warm: whatever the menu says by now, there is nothing to tell. */
  isPromised: (selection: ProductSelectionData) => boolean;
  /** A dish as the customer has ordered it; none when staff have added it. */
  dish: (productSelectionId: string) => AgreedDish | undefined;
}

export interface AgreedDish {
  ordered: ProductSelectionData;
  lines: AgreedLines;
}

type OrderAsMade = Pick<Order, 'orderLines' | 'orderOptions' | 'productSelections' | 'warmDishes'>;

/** Lines of what stays as it was. What is added or changed has the prices that the catalog has. */
export function agreedTerms(order: OrderAsMade): AgreedTerms {
  const { productSelections, orderLines = [] } = order;
  const stored = deepClone(orderLines) as PlainOrderLine[];
  const isPerUnit = arePerUnit(stored);
  const soldAs = soldLines(productSelections, stored);

  return {
    isWarm: agreedWarmth(order),
    needsHeatBox: agreedDeposit(order),
    isPromised: (selection) => !!order.orderOptions?.mustBeHeated && isIn(productSelections, selection),
    dish(id) {
      const ordered = productSelections.find((one) => one.productSelectionId === id);
      return ordered && { ordered, lines: agreedLines(ordered, soldAs.get(id) ?? []) };
    },
    keep(selection, make) {
      const ordered = productSelections.find((one) => isSameDish(one, selection));
      const sold = deepClone(ordered && soldAs.get(ordered.productSelectionId));
      const isUnchanged = ordered && foodOf(ordered) === foodOf(selection);
      if (!ordered || !sold?.length || (isPerUnit && !isUnchanged)) return make(selection);
      // Some brands serve a choice that has a number of its own once with all units: they can't be sold apart.
      const together = isPerUnit ? [] : countedIn(selection);
      const change = (line: PlainOrderLine, quantity?: number) =>
        withAgreedPrices(make({ ...selection, quantity }, agreedLines(ordered, [line])), line);
      const lines = isUnchanged
        ? sold
        : together.length
          ? change(sold[0]!, ordered.quantity)
          : sold.flatMap((line) => change(line, line.quantity));
      const { quantity = 1 } = selection;
      const { quantity: before = 1 } = ordered;
      if (quantity === before) return lines;
      if (quantity < before) return inNumber(lines, quantity, together);
      // While it is sold for the same, all units count together for an offer.
      const isAsToday = termsOf(sold.slice(-1)) === termsOf(tryTo(make, ordered));
      const kept = isAsToday ? lines.slice(0, -1) : lines;
      const added = tryTo(make, { ...selection, quantity: quantity - unitsIn(kept) });
      const isAsOrdered = chosenOptions(added) === chosenOptions(lines.slice(-1));
      const isSoldApart = added.length && isAsOrdered && !(kept.length && together.length);
      return isSoldApart ? [...kept, ...added] : inNumber(lines, quantity, together);
    },
  };
}

/** What was agreed to be warm stays so, until somebody chooses cold. What is added goes by the menu. */
export function agreedWarmth({ orderOptions, productSelections, warmDishes }: Omit<OrderAsMade, 'orderLines'>): IsWarm {
  if (!orderOptions?.mustBeHeated) return isOfferedWarm;
  return (selection, isOffered) => {
    // Older orders don't name them: some of their dishes may always have been cold.
    const named = warmDishes ?? idsOf(productSelections.filter((one) => isOfferedWarm(one, isOffered)));
    // Staff promise warm, too, what the shop sells cold: then it is all that was ordered.
    const isNamed = !named.length || named.includes(selection.productSelectionId);
    return !!isOffered(selection) || (isNamed && isIn(productSelections, selection));
  };
}

/** What was ordered warm without a deposit needs none later. */
function agreedDeposit(order: OrderAsMade): IsWarm {
  const { orderLines = [], orderOptions, productSelections } = order;
  if (!orderOptions?.mustBeHeated || !orderLines.length) return isOfferedWarm;
  const isWarm = agreedWarmth(order);
  const hasDeposit = orderLines.some(({ type }) => type === 'ReturnableItem');
  return (selection, isOffered) => isWarm(selection, isOffered) && (hasDeposit || !isIn(productSelections, selection));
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

/** Nothing where the menu has no such dish any more, or not with these choices. */
function tryTo(make: MakeLines, selection: ProductSelectionData): AnyOrderLine[] {
  try {
    return make(selection);
  } catch {
    return [];
  }
}

/** With whatever choices, in whatever number. */
export const isSameDish = (one: ProductSelectionData, other: ProductSelectionData): boolean =>
  one.productSelectionId === other.productSelectionId && one.productId === other.productId;

const isIn = (selections: readonly ProductSelectionData[], selection: ProductSelectionData): boolean =>
  selections.some((one) => isSameDish(one, selection));
const idsOf = (selections: readonly ProductSelectionData[]): string[] =>
  selections.map(({ productSelectionId }) => productSelectionId);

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
