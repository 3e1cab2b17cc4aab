/*
 * Works out the unit and total prices of an order line with its discount. Each calculator first
 * looks at the type of the discount and then hands the line and a way to reduce its price to one
 * shared step, or leaves the price as it is. Nothing is kept between calls, and the given line
 * isn't changed.
 */
import { typeCheck } from '@/domain/errors/typeCheck';
import { lessAmount, lessPercent } from '@/domain/money/amounts';
import type { ProductDiscount } from '@/domain/records/catalog';

export const DISCOUNT_TYPE = Object.freeze({
  simpleDiscountFixedAmount: 'simpleDiscountFixedAmount',
  percentDiscount: 'percentDiscount',
  twoForOne: 'twoForOne',
  familyDiscount: 'familyDiscount',
} as const);

interface Priced {
  /** Kroner for one unit. */
  price?: number;
  quantity?: number;
}

interface LineToPrice extends Priced {
  discount?: Pick<ProductDiscount, 'discountType' | 'discountValue'> | null;
}

/** What a line becomes: merged into a copy of it. The old prices are there only when the discount changed them. */
export interface PricedLine extends Priced {
  totalPrice?: number;
  priceBefore?: number;
  totalPriceBefore?: number;
}

/**
 * Without a price there is no total either, and a missing quantity counts as one unit but isn't
 * written back.
 */
const undiscounted = ({ price, quantity }: Priced): PricedLine => ({
  ...(price !== undefined && { price, totalPrice: price * (quantity ?? 1) }),
  ...(quantity !== undefined && { quantity }),
});

const discounted = (line: LineToPrice, reduce: (price: number, value: number) => number): PricedLine => {
  const { price, quantity = 1, discount } = line;
  const value = discount?.discountValue;
  if (price === undefined || !typeCheck.number(value)) return undiscounted(line);
  const reduced = reduce(price, value);
  // A discount that changes nothing must not leave old prices behind. If 60 becomes 50 for two
  // units, the total is 100, and 120 before.
  if (reduced === price) return undiscounted(line);
  return {
    price: reduced,
    priceBefore: price,
    totalPrice: reduced * quantity,
    totalPriceBefore: price * quantity,
  };
};

const notImplemented = (): never => {
  throw new Error('NotImplementedYet');
};

/** Prices the lines of generation 4. */
export const discountCalculatorG1 = Object.freeze({
  DISCOUNT_TYPE: Object.freeze({
    simpleDiscountFixedAmount: DISCOUNT_TYPE.simpleDiscountFixedAmount,
    twoForOne: DISCOUNT_TYPE.twoForOne,
  }),
  compute: (line: LineToPrice): PricedLine => {
    const { discount } = line;
    if (!discount) return undiscounted(line);
    if (discount.discountType !== DISCOUNT_TYPE.simpleDiscountFixedAmount) return notImplemented();
    return discounted(line, lessAmount);
  },
});

/** Prices the lines of generation 5. Family discounts are no matter of one line: they join units of several. */
export const discountCalculatorG5 = Object.freeze({
  DISCOUNT_TYPE,
  compute: (line: LineToPrice): PricedLine => {
    const kind = line.discount?.discountType;
    switch (kind) {
      // Covers a missing and a null discount alike, through the optional chaining above.
      case undefined:
      case DISCOUNT_TYPE.familyDiscount:
        return undiscounted(line);
      case DISCOUNT_TYPE.simpleDiscountFixedAmount:
        return discounted(line, lessAmount);
      case DISCOUNT_TYPE.percentDiscount:
        return discounted(line, lessPercent);
      case 'twoForOne':
      case 'bulkDiscount':
      case 'globalDiscountWithMax':
        return notImplemented();
      default:
        // Fails type checking once a discount type is added without a case of its own; at run time
        // an unknown type still throws.
        kind satisfies never;
        return notImplemented();
    }
  },
});
