import { isVoucherPatternSatisfied } from '@/domain/catalog/discountTerms';
import { sumOf, toOere } from '@/domain/money/amounts';
import {
  discountedTotal,
  hasManySelections,
  pairCounter,
  type DiscountableLine,
  type DiscountContext,
} from '@/domain/pricing/generation1/discounts';
import type { OpenRecord, ProductDiscount } from '@/domain/records/catalog';

/** What is read of a receipt line; entries of other kinds pass through. */
export interface DiscountableReceiptLine {
  type?: string;
  /** Tells which receipt lines come from one order line. */
  orderIndex?: number;
  productId?: string;
  rootProductId?: string;
  absoluteRootProductId?: string;
  options?: OpenRecord;
  discount?: ProductDiscount;
  addedByGame?: boolean;
  quantity?: number;
  price?: number;
  totalPrice?: number;
  /** What a discount changed. */
  oldPrice?: number;
  oldTotalPrice?: number;
}

export interface ReceiptDiscountOptions extends DiscountContext {
  /** Of a pair of units, each shows half its price; else one of them is free. */
  halveTwoForOne?: boolean;
}

/** The receipt lines with their discounts, one for one, so that they add up to the discounted total. */
export const discountReceiptLines = <Line extends DiscountableReceiptLine>(
  lines: readonly Line[],
  { halveTwoForOne = false, ...context }: ReceiptDiscountOptions = {},
): Line[] => {
  const pairsCompletedBy = pairCounter();
  const changed = new Map<Line, Line>();
  for (const together of ofOneOrderLine(lines)) {
    const [first] = together;
    const { discount } = first;
    if (!discount) continue;
    const orderLine = asOrderLine(together);
    const pairs = hasManySelections(orderLine) ? pairsCompletedBy(orderLine) : 0;
    if (!countsOnReceipt(first, discount, context)) continue;
    const before = sumOf(together, totalOf);
    const shownPairs = halveTwoForOne ? (orderLine.quantity ?? 1) / 2 : pairs;
    const after = discountedTotal(orderLine, discount, before, shownPairs, context);
    if (after === before) continue;
    const isOfAll = lessensAll(discount);
    const totals = (isOfAll ? shareOut : takeInTurn)(together.map(totalOf), after);
    together.forEach((line, index) => {
      if (line.type === 'Product') changed.set(line, repriced(line, totals[index]!, isOfAll));
    });
    if (first.type === 'Product' && discount.discountType !== 'twoForOne') {
      changed.set(first, { ...changed.get(first)!, oldPrice: first.price, oldTotalPrice: first.totalPrice });
    }
  }
  return lines.map((line) => changed.get(line) ?? line);
};

type Together<Line> = [Line, ...Line[]];

const ofOneOrderLine = <Line extends DiscountableReceiptLine>(lines: readonly Line[]): Together<Line>[] => {
  const found = new Map<unknown, Together<Line>>();
  for (const line of lines) {
    const key = line.orderIndex ?? line.absoluteRootProductId ?? line;
    const others = found.get(key);
    if (others) others.push(line);
    else found.set(key, [line]);
  }
  return [...found.values()];
};

const totalOf = ({ type, totalPrice, price = 0, quantity = 1 }: DiscountableReceiptLine): number =>
  type === 'Product' ? (totalPrice ?? price * quantity) : 0;

/** The order line, as far as its receipt tells it. Headings don't count units: the products below them do. */
const asOrderLine = (together: Together<DiscountableReceiptLine>): DiscountableLine => {
  const [first] = together;
  const { absoluteRootProductId, rootProductId, price, options } = first;
  const counted = options?.['useProductsInGroup'] ? first : together.find(({ type }) => type === 'Product');
  return {
    type: together.length > 1 ? 'Aggregation' : 'Product',
    rootProductId: absoluteRootProductId ?? rootProductId,
    price,
    quantity: counted?.quantity,
    options,
    subLines: together,
  };
};

/** Whether all that was chosen gets cheaper alike; else an amount is taken off the dish, and off its extras if need be. */
const lessensAll = ({ discountType, options }: ProductDiscount): boolean => {
  switch (discountType) {
    case 'twoForOne':
      return true;
    case 'percentDiscount':
      return !options?.['discountBasePriceOnly'];
    case 'simpleDiscountFixedAmount':
    case 'bulkDiscount':
    case 'globalDiscountWithMax':
    case 'familyDiscount':
      return false;
    default:
      discountType satisfies never;
      return false;
  }
};

const countsOnReceipt = (
  { addedByGame }: DiscountableReceiptLine,
  discount: ProductDiscount,
  context: DiscountContext,
): boolean => {
  const { options } = discount;
  if (!options || !isVoucherPatternSatisfied(discount, context)) return false;
  return options['giftDiscount'] == null || (options['giftDiscount'] === true && Boolean(addedByGame));
};

/** Every amount shrinks alike. What is rounded off one is added to the next, so that their sum is exact. */
const shareOut = (amounts: readonly number[], after: number): number[] => {
  const before = sumOf(amounts, (amount) => amount);
  let sum = 0;
  let shared = 0;
  return amounts.map((amount) => {
    sum += amount;
    const total = toOere((sum * after) / before) - shared;
    shared += total;
    return total / 100;
  });
};

/** The first amounts pay for the discount, none with more than it has. */
const takeInTurn = (amounts: readonly number[], after: number): number[] => {
  let left = toOere(sumOf(amounts, (amount) => amount)) - toOere(after);
  return amounts.map((amount) => {
    const taken = Math.min(toOere(amount), left);
    left -= taken;
    return (toOere(amount) - taken) / 100;
  });
};

/** The surcharges of options stay in the total; a discount of all that was chosen makes them smaller, too. */
const repriced = <Line extends DiscountableReceiptLine>(line: Line, totalPrice: number, isOfAll: boolean): Line => {
  const { price = 0, quantity = 1 } = line;
  const before = totalOf(line);
  const surcharge = toOere(before - price * quantity) / 100;
  const surchargeLeft = isOfAll && before ? (surcharge * totalPrice) / before : Math.min(surcharge, totalPrice);
  return { ...line, price: quantity ? (totalPrice - surchargeLeft) / quantity : price, totalPrice };
};
