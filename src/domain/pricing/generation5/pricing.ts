/** The pricing passes over a tree of generation-5 order lines. Amounts are kroner, with decimals. */
import { isVoucherPatternSatisfied, sharesVoucher, type RedeemedVouchers } from '@/domain/catalog/discountTerms';
import { sumOf, toOere } from '@/domain/money/amounts';
import type { ProductDiscount } from '@/domain/records/catalog';
import type { OrderTag } from '@/domain/records/order';
import type { PlainOrderLine } from '@/domain/records/orderLine';
import { getOrderTagValue } from '@/domain/telemetry/orderTag';
import { reportOnce } from '@/domain/telemetry/reportOnce';
import { discountCalculatorG5, type PricedLine } from '@/domain/pricing/discountCalculators';

/** An order line with what the passes read and write. */
export interface PricedOrderLine extends PlainOrderLine {
  priceBefore?: number;
  totalPriceBefore?: number;
  totalPriceBeforeAccum?: number;
  /** Marks a line that gave free units, or paid kroner of its menu's discount. */
  tags2?: { freeQuantity?: boolean; menuDiscount?: number };
  /** Of a deal: what its units would cost without it, and their products. */
  originalTotalPriceAccum?: number;
  productIds?: string[];
  subLines: PricedOrderLine[];
}

const isNumber = (value: unknown): value is number => typeof value === 'number';

// Product discounts and voucher lines

/** A priced copy of the tree. A top-level line whose discount came with a voucher names it below its sub-lines. */
export const applyDiscountsAndVouchers = (
  lines: readonly PricedOrderLine[],
  redeemed: RedeemedVouchers = {},
  orderTags?: OrderTag[] | null,
): PricedOrderLine[] =>
  lines.map((line) => {
    const priced = withDiscounts(line, redeemed);
    const { discount } = line;
    if (discount?.isOfParts) discountParts(priced, redeemed);
    const voucher = discount && sharesVoucher(discount, redeemed) && voucherLine(discount, orderTags);
    return voucher ? { ...priced, subLines: [...priced.subLines, voucher] } : priced;
  });

const withDiscounts = (line: PricedOrderLine, redeemed: RedeemedVouchers): PricedOrderLine => ({
  ...line,
  ...priceOf(line, redeemed),
  subLines: line.subLines.map((subLine) => withDiscounts(subLine, redeemed)),
});

/** Of a priced copy: what was chosen in a menu pays for its discount in turn, unless a group gives some for free. */
const discountParts = (menu: PricedOrderLine, redeemed: RedeemedVouchers): void => {
  const groups = menu.subLines.filter(({ options }) => !options?.['freeQuantity']);
  const parts = groups.flatMap(({ subLines }) => subLines);
  const price = sumOf(parts, ({ totalPrice = 0 }) => totalPrice);
  let left = toOere(price) - toOere(priceOf({ ...menu, price, quantity: 1 }, redeemed).price);
  for (const part of parts) {
    const { quantity = 1, totalPrice = 0 } = part;
    const share = Math.min(left, toOere(totalPrice));
    if (!share) continue;
    left -= share;
    part.priceBefore ??= part.price;
    part.totalPriceBefore ??= totalPrice;
    part.totalPrice = (toOere(totalPrice) - share) / 100;
    part.price = part.totalPrice / quantity;
    part.tags2 = { menuDiscount: share / 100 };
  }
};

const priceOf = (line: PricedOrderLine, redeemed: RedeemedVouchers): PricedLine => {
  const { price, quantity, discount } = line;
  const undiscounted = { price, quantity };
  if (!discount || !isVoucherPatternSatisfied(discount, redeemed)) return discountCalculatorG5.compute(undiscounted);
  try {
    return discountCalculatorG5.compute({ ...undiscounted, discount });
  } catch (error) {
    // One rule of a kind that nobody can price must not close the shop.
    reportOnce(`Price rule ${discount.discountId} has no effect: "${discount.discountType}"`, error);
    return discountCalculatorG5.compute(undiscounted);
  }
};

/** Of several redeemed vouchers, the line names the one that its discount asks for. */
const voucherLine = (
  { voucherPattern }: ProductDiscount,
  orderTags?: OrderTag[] | null,
): PricedOrderLine | undefined => {
  const vouchers = (orderTags ?? [])
    .map((tag) => getOrderTagValue('Voucher', [tag]))
    .filter(Boolean)
    .map((value) => value.split(',').map((part) => part.trim()));
  const [first] = vouchers;
  if (!first) return undefined;
  const asked = vouchers.find(([, id = '']) => voucherPattern?.includes(id));
  const [voucherCode = '', voucherId = '', ...rest] = asked ?? first;
  const voucherName = rest.join(', ');
  return {
    type: 'Voucher',
    name: 'VOUCHER',
    tags: [`Voucher.${voucherCode}.${voucherId}.${voucherName}`],
    values: [{ type: 'Voucher', voucherId, voucherName, voucherCode }],
    subLines: [],
    generation: 5,
  };
};

// Free units

/** Takes the units that a group gives for free, the cheapest first, off the totals of its lines. */
export const markFreeQuantities = (lines: readonly PricedOrderLine[]): void => lines.forEach(freeUnitsBelow);

const freeUnitsBelow = (parent: PricedOrderLine): void => {
  let left = Number(parent.options?.['freeQuantity'] ?? 0);
  if (left > 0) {
    parent.subLines.sort((one, other) => (one.price ?? 0) - (other.price ?? 0));
    for (const line of parent.subLines) {
      if (left <= 0) break;
      const { price = 0, quantity = 1, totalPrice = 0 } = line;
      const free = Math.min(quantity, left);
      line.totalPrice = totalPrice - free * price || undefined;
      line.tags2 = { ...line.tags2, freeQuantity: true };
      left -= free;
    }
  }
  markFreeQuantities(parent.subLines);
};

// Totals from the bottom up

/** Works out what each line costs with the lines below it, and what that was before the discounts. */
export const accumulatePricesG5 = (lines: readonly PricedOrderLine[]): void => lines.forEach(accumulate);

const accumulate = (line: PricedOrderLine): void => {
  // A deal has its total already.
  if (line.type === 'CombinatorLine') return;
  accumulatePricesG5(line.subLines);
  const { subLines, quantity = 1, totalPrice = 0, totalPriceBefore } = line;

  const isPriced = (line.type === 'Product' || line.type === 'Discount') && totalPrice !== 0;
  const hasPricedLines = subLines.some(({ totalPriceAccum }) => isNumber(totalPriceAccum));
  line.totalPriceAccum =
    isPriced || hasPricedLines
      ? quantity * sumOf(subLines, ({ totalPriceAccum = 0 }) => totalPriceAccum) + totalPrice
      : undefined;

  const hasChangedLines = subLines.some(({ totalPriceBeforeAccum }) => isNumber(totalPriceBeforeAccum));
  line.totalPriceBeforeAccum =
    isNumber(totalPriceBefore) || hasChangedLines
      ? quantity * sumOf(subLines, (subLine) => subLine.totalPriceBeforeAccum || subLine.totalPriceAccum || 0) +
        (totalPriceBefore ?? totalPrice)
      : undefined;
};

/** Tells each line how many units of its parent the order holds: what its own quantity is to be multiplied by. */
export const setAggregatedQuantities = (lines: readonly PricedOrderLine[], unitsOfParent?: number): void => {
  for (const line of lines) {
    if (line.quantity !== undefined) line.aggregatedQuantity = unitsOfParent ?? 1;
    const units =
      unitsOfParent === undefined && line.quantity === undefined
        ? undefined
        : (unitsOfParent ?? 1) * (line.quantity ?? 1);
    setAggregatedQuantities(line.subLines, units);
  }
};
