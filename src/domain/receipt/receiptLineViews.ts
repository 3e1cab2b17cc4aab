/** Dresses the receipt records of generation 5 for display. */
import { formatPriceZero } from '@/domain/money/formatPrice';
import type { DescriptionItem, ReceiptRecord } from './receiptLinesG5';

/** One line of a receipt's description, ready to be shown. */
export interface ReceiptViewItem {
  type: DescriptionItem['type'] | 'Info';
  text: string;
  /** The name without quantity and price. */
  textRaw?: string;
  indent?: number;
  quantity?: number;
  /** Kroner on the web, a text on the kiosk. */
  price?: number | string;
  includePriceToken?: boolean;
  format?: 'bold';
  voucherId?: string;
  isDiscount?: true;
}

/**
 * The price is left out of the shared part because the web keeps a number where the kiosk gets a
 * formatted text.
 */
type Dressed = Omit<ReceiptRecord, 'objectType' | 'description' | 'price'> & { description: ReceiptViewItem[] };

export type ReceiptLineView = Dressed & { objectType: 'ReceiptLineView'; price?: number };
export type ReceiptLineKioskView = Dressed & { objectType: 'ReceiptLineKioskView'; price?: number | string };

/**
 * Looked up by the first tag of a discount. A tag that is not listed here is shown itself, and a
 * discount without tags keeps its own name.
 */
const membershipNames: ReadonlyMap<string | undefined, string> = new Map([
  ['VorlenPlusForEmployees', 'Medarbejderrabat'],
  ['VorlenPlusBasic', 'VorlenPLUS rabat'],
  ['VorlenPlusExclusive', 'VorlenPLUS rabat'],
  ['VorlenPlusPremium', 'VorlenPLUS rabat'],
]);

/** A discount is named after its membership. */
const nameOf = ({ type, name, tags }: ReceiptRecord): string =>
  type === 'Discount' ? (membershipNames.get(tags?.[0]) ?? tags?.[0] ?? name) : name;

/**
 * A missing quantity counts as one, and one unit gets no prefix.
 */
const withQuantity = (text: string, quantity = 1): string => (quantity === 1 ? text : `${quantity} x ${text}`);

// On the web

interface Named {
  quantity?: number;
  totalPrice?: number;
}

/**
 * The amount is the line's whole total, not a unit price, and goes in before the quantity: 2 units
 * with a total of 5 read "2 x dip (+5,00)". A total of 0 or none adds nothing.
 */
const withSurcharge = (text: string, { quantity, totalPrice }: Named): string =>
  withQuantity(totalPrice ? `${text} (+${formatPriceZero(totalPrice)})` : text, quantity);

/** What the basket and the pending-order screens show. */
export const mapToReceiptLineViews = (records: readonly ReceiptRecord[]): ReceiptLineView[] =>
  records.map((record) => {
    const items = (record.description ?? []).map(webItem);
    // A deal carries its surcharge in its name, so it gets neither a unit price item nor the
    // reordering of vouchers.
    const isDeal = record.type === 'CombinatorLine';
    const name = nameOf(record);
    return {
      ...record,
      objectType: 'ReceiptLineView',
      name: isDeal ? withSurcharge(name, record) : withQuantity(name, record.quantity),
      description: isDeal ? items : vouchersFirst([...unitPriceItem(record), ...items]),
    };
  });

/**
 * One unit at its ordinary price needs no such item, as the price of the line says the same. A
 * price of 0 or none gives no item, even for several units.
 */
const unitPriceItem = ({ price, quantity = 1, usesMenuPrice }: ReceiptRecord): ReceiptViewItem[] =>
  price && (quantity > 1 || usesMenuPrice)
    ? [{ type: 'Info', text: `á ${formatPriceZero(price)}`, textRaw: 'á', format: 'bold' }]
    : [];

/**
 * Filtering twice keeps the order within both halves. The unit price was put in front by the
 * caller, so it ends up right after the vouchers.
 */
const vouchersFirst = (items: ReceiptViewItem[]): ReceiptViewItem[] => [
  ...items.filter(({ type }) => type === 'Voucher'),
  ...items.filter(({ type }) => type !== 'Voucher'),
];

const webItem = (item: DescriptionItem): ReceiptViewItem => {
  const { type, text, indent, quantity, price } = item;
  if (type === 'UnselectedOption') {
    const left = `- ${text} (fravalgt)`;
    return { type, text: left, textRaw: left, indent };
  }
  if (type !== 'Product') return passOn(item);
  return {
    type,
    text: withSurcharge(text, item),
    textRaw: text,
    indent,
    ...(quantity && { quantity }),
    ...(price && { price }),
  };
};

/**
 * The item is returned as it is, not copied, so the view shares it with the record. Callers deal
 * with products and unselected options first; another type that is not listed here stops the whole
 * mapping.
 */
const passOn = (item: DescriptionItem): ReceiptViewItem => {
  if (['ReturnableItem', 'Discount', 'Voucher'].includes(item.type)) return item;
  throw new Error('ShouldNeverHappen');
};

// On the kiosk

/** What the kiosk's host window gets with a payment request. */
export const mapToReceiptLineKioskViews = (records: readonly ReceiptRecord[]): ReceiptLineKioskView[] =>
  records.map((record) => {
    // A product shows the total of its units: two burgers at 30 become "60,00". The unit price
    // steps in when that total is 0 or missing, while a deal without a total shows a formatted
    // zero.
    const { type, totalPrice, price = 0, quantity } = record;
    return {
      ...record,
      objectType: 'ReceiptLineKioskView',
      ...(type === 'Product' && { price: formatPriceZero(totalPrice || price) }),
      ...(type === 'CombinatorLine' && { price: formatPriceZero(totalPrice ?? 0) }),
      name: withQuantity(nameOf(record), quantity),
      description: (record.description ?? []).map((item) => kioskItem(item, quantity)),
    };
  });

/**
 * The depth becomes leading blanks, so a dip at indent 1 reads " - dip".
 */
const indented = (text: string, indent: number): string => (indent > 0 ? `${' '.repeat(indent)}- ${text}` : text);

const kioskItem = (item: DescriptionItem, unitsOfParent = 1): ReceiptViewItem => {
  const { type, text, indent, quantity, totalPrice } = item;
  if (type === 'UnselectedOption') {
    const left = `${indented(text, indent)} (fravalgt)`;
    return { type, text: left, textRaw: left, indent };
  }
  if (type !== 'Product') return passOn(item);
  const price = kioskPrice(item, unitsOfParent);
  return {
    type,
    text: indented(withQuantity(text, quantity), indent),
    textRaw: text,
    indent,
    ...(quantity && { quantity }),
    ...(price && { price }),
    ...(totalPrice && { includePriceToken: true }),
  };
};

/** A choice that the order holds once for each unit of its product is priced for all of them. */
const kioskPrice = ({ quantity, price, totalPrice }: DescriptionItem, unitsOfParent: number): string | undefined => {
  // A dip held once by a line of 2 burgers with a total of 5 gives 5 * 2, shown as "10,00". A
  // choice without a quantity, or with at least as many units as its parent, keeps its amount as
  // it is.
  const units = quantity !== undefined && unitsOfParent > quantity ? unitsOfParent : 1;
  const amount = totalPrice || price;
  return amount ? formatPriceZero(amount * units) : undefined;
};
