/** What was ordered, as the board and the papers read it from an order of either generation. */
import type { ReceiptDescriptionItem, ReceiptLineFields } from '@/domain/orderLines/receiptLine';
import type { ReceiptViewItem } from '@/domain/receipt/receiptLineViews';
import type { Order, OrderedReceiptLine } from '@/domain/records/order';

export type OrderedDetail = ReceiptDescriptionItem & Pick<Partial<ReceiptViewItem>, 'type'> & { isLeftOut: boolean };

type SharedField = 'amount' | 'unitType' | 'ean' | 'plu' | 'isOption';
export type ReadLine = OrderedReceiptLine &
  Pick<ReceiptLineFields, SharedField> & {
    /** Something that costs nothing by itself. */
    isFree: boolean;
    /** What was chosen with the product, or left out of it. */
    details: OrderedDetail[];
  };

/**
 * Some receipts repeat the quantity in the name, "2 x Burger", and the price of a deal, "Burger & Burger (+99,00)"; the
 * size of a menu they have beside it.
 */
const nameOf = ({ type, name = '', quantity, menuSize }: OrderedReceiptLine): string => {
  const single = name.startsWith(`${quantity} x `) ? name.slice(`${quantity} x `.length) : name;
  const bare = type === 'CombinatorLine' ? single.replace(/ \(\+[\d.,]+\)$/, '') : single;
  return menuSize ? `${bare} (${menuSize as string})` : bare;
};

const detailsOf = ({ description }: OrderedReceiptLine): OrderedDetail[] =>
  ((Array.isArray(description) ? description : []) as (OrderedDetail & { indent?: number })[])
    // The unit price stands beside the name already.
    .filter(({ type }) => type !== 'Info')
    .map((item) => ({
      ...item,
      depth: item.depth ?? Math.max(0, (item.indent ?? 1) - 1),
      isLeftOut: Boolean(item.leftOut) || item.type === 'UnselectedOption',
    }));

export const linesOf = ({ receiptLines = [] }: Pick<Order, 'receiptLines'>): ReadLine[] =>
  receiptLines.filter(Boolean).map((line) => ({
    ...line,
    // A deal has to be made like any other dish.
    type: line.type === 'CombinatorLine' ? 'Product' : line.type,
    name: nameOf(line),
    // Lines of menus have what their parts cost in this field only.
    totalPrice: (line['totalPriceAccum'] as number | undefined) ?? line.totalPrice,
    isFree: Boolean(line['includedInMainPrice'] || (line['isOption'] && !line.totalPrice)),
    details: detailsOf(line),
  }));

/** What stands beside a line: its price before its own discount. */
export const amountBeforeDiscount = (line: ReadLine): number | undefined =>
  Number(line['oldTotalPrice']) || line.totalPrice;
