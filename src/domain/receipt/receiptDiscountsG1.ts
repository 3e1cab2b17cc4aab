import { typeCheck } from '@/domain/errors/typeCheck';
import { sumOf, toOere } from '@/domain/money/amounts';
import type { OpenRecord, ProductDiscount } from '@/domain/records/catalog';
import { bulkPriceOf, hasManySelections, pairCounter, vouchersAllow } from '@/domain/pricing/generation1/discounts';

/** What is read of a receipt line; entries of other kinds pass through. */
export interface DiscountableReceiptLine {
  type?: string;
  /** Tells which receipt lines come from one order line. */
  orderIndex?: number;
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

/** What the discount of an order line does to those of its receipt lines that have none of their own. */
interface Rest {
  /** Kroner still to be taken off each unit. */
  amount: number;
  /** The part of the price that is left. */
  share: number;
}

/** The receipt lines with their discounts, one for one, so that they add up to the discounted total. */
export const discountReceiptLines = <Line extends DiscountableReceiptLine>(
  lines: readonly Line[],
  vouchers?: readonly string[] | null,
  halveTwoForOne = false,
): Line[] => {
  const pairsCompletedBy = pairCounter();
  const rests = new Map<unknown, Rest>();

  const applyRest = (line: Line): Line => {
    const rest = rests.get(orderLineOf(line));
    if (line.type !== 'Product' || !rest || (rest.share === 1 && rest.amount === 0)) return line;
    const price = (line.price ?? 0) * rest.share;
    const taken = Math.min(price, rest.amount);
    rest.amount -= taken;
    return { ...line, ...repriced(line, price - taken, rest.share) };
  };

  return lines.map((line) => {
    const { discount } = line;
    // A choice inside a menu has no discount, and is no half of a pair.
    const pairs = discount && hasManySelections(line) ? pairsCompletedBy(line) : 0;
    if (!discount || !countsOnReceipt(line, discount, vouchers)) return applyRest(line);
    rests.set(orderLineOf(line), { amount: amountOfMenu(line, discount, lines), share: shareLeft(line, discount) });
    return { ...line, ...discounted(line, discount, pairs, halveTwoForOne) };
  });
};

const orderLineOf = ({ orderIndex, absoluteRootProductId }: DiscountableReceiptLine): unknown =>
  orderIndex ?? absoluteRootProductId;

/** A menu's fixed amount is taken off its products in turn; one above the menu's price takes nothing off. */
const amountOfMenu = (
  section: DiscountableReceiptLine,
  { discountType, discountValue }: ProductDiscount,
  lines: readonly DiscountableReceiptLine[],
): number => {
  if (section.type !== 'Section' || discountType !== 'simpleDiscountFixedAmount') return 0;
  const products = lines.filter(({ type }) => type === 'Product');
  const ofMenu = products.filter((line) => orderLineOf(line) === orderLineOf(section));
  return discountValue <= sumOf(ofMenu, ({ price = 0 }) => price) ? discountValue : 0;
};

/** Some discounts hold for all that was chosen with the product. */
const shareLeft = (
  line: DiscountableReceiptLine,
  { discountType, discountValue, options }: ProductDiscount,
): number => {
  if (discountType === 'twoForOne') return hasManySelections(line) ? 1 : 0.5;
  const isOfAll =
    discountType === 'percentDiscount' && typeCheck.number(discountValue) && !options?.['discountBasePriceOnly'];
  return isOfAll ? (100 - Math.min(100, discountValue)) / 100 : 1;
};

const countsOnReceipt = (
  { addedByGame }: DiscountableReceiptLine,
  discount: ProductDiscount,
  vouchers?: readonly string[] | null,
): boolean => {
  const { options } = discount;
  if (!options || !vouchersAllow(discount, vouchers)) return false;
  return options['giftDiscount'] == null || (options['giftDiscount'] === true && Boolean(addedByGame));
};

type Prices = Pick<DiscountableReceiptLine, 'price' | 'totalPrice' | 'oldPrice' | 'oldTotalPrice'>;

const discounted = (
  line: DiscountableReceiptLine,
  discount: ProductDiscount,
  pairs: number,
  halveTwoForOne: boolean,
): Prices => {
  const { discountType, discountValue, options = {} } = discount;
  if (line.type !== 'Product') return {};
  const { price = 0, quantity = 1, totalPrice = price * quantity } = line;
  const isMany = hasManySelections(line);
  switch (discountType) {
    case 'simpleDiscountFixedAmount': {
      const reduced = typeCheck.number(discountValue) ? (100 * price - 100 * discountValue) / 100 : price;
      return withOldPrices(line, reduced >= 0 ? reduced : price);
    }
    case 'percentDiscount':
      if (!typeCheck.number(discountValue)) return {};
      return withOldPrices(line, (price * (100 - Math.min(100, discountValue))) / 100, shareLeft(line, discount));
    case 'bulkDiscount': {
      const bulkPrice = isMany ? undefined : bulkPriceOf(options, line.quantity);
      return bulkPrice === undefined ? {} : withOldPrices(line, bulkPrice);
    }
    case 'twoForOne': {
      if (!isMany) return { price: totalPrice / 2 / quantity, totalPrice: totalPrice / 2 };
      const paid = halveTwoForOne ? 0.5 : 1 - pairs / (quantity || 1);
      return paid === 1 ? {} : { price: price * paid, totalPrice: totalPrice * paid };
    }
    default:
      return {};
  }
};

/** The surcharges of the options stay in the total, or the part of them that the discount leaves. */
const repriced = (line: DiscountableReceiptLine, unitPrice: number, surchargeLeft = 1): Prices => {
  const { price = 0, quantity = 1, totalPrice = price * quantity } = line;
  const surcharge = toOere(totalPrice - price * quantity) / 100;
  return { price: unitPrice, totalPrice: unitPrice * quantity + surcharge * surchargeLeft };
};

const withOldPrices = (line: DiscountableReceiptLine, unitPrice: number, surchargeLeft = 1): Prices => ({
  ...repriced(line, unitPrice, surchargeLeft),
  oldPrice: line.price,
  oldTotalPrice: line.totalPrice,
});
