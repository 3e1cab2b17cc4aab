/** What the board reads out of an order. */
import type { OrderMgrObject } from '@/domain/order/orderMgr';
import type { AnyOrderLine } from '@/domain/receipt/receiptMgr';
import type { Order, OrderedReceiptLine } from '@/domain/records/order';
import { copyObject } from '@/domain/values/values';

export interface SummaryLine {
  quantity: number;
  name: string;
}

/** The one mark that a card shows at its edge; being late is the louder half of waiting. */
export const stateOf = ({ pendingOverdue, status }: Order) => (pendingOverdue ? 'overdue' : status);

export const orNone = (text?: string): string => text || 'N/A';

/** Some receipts repeat the quantity in the name: "2 x Burger". */
export const nameOf = ({ name = '', quantity }: OrderedReceiptLine): string =>
  name.startsWith(`${quantity} x `) ? name.slice(`${quantity} x `.length) : name;

const notOrdered = ['Section', 'ReturnableItem', 'Discount'];

/** What somebody has ordered, as the order itself names it: its products may have left the catalog. */
export const summaryOf = ({ receiptLines = [] }: Order): SummaryLine[] =>
  receiptLines
    .filter(({ type = '' }) => !notOrdered.includes(type))
    .map((line) => ({ quantity: line.quantity ?? 1, name: nameOf(line) }));

export interface Totals {
  /** With two decimals. */
  total: string;
  /** What the vouchers took off. */
  discount: number;
}

export function totalsOf(
  { orderLines = [], receiptLines = [], redeemedVouchers }: Order,
  orderMgr: OrderMgrObject,
): Totals {
  const totalWith = (vouchers: string[] | null | undefined): number =>
    orderMgr.getTotalPrice(copyObject(orderLines) as AnyOrderLine[], true, true, {}, true, false, [], { vouchers });
  try {
    const total = totalWith(redeemedVouchers);
    return { total: total.toFixed(2), discount: Number((totalWith([]) - total).toFixed(2)) };
  } catch {
    // Some discounts ask for a product that the catalog does not have any more.
    const total = receiptLines.reduce((sum, line) => sum + (line.totalPrice ?? 0), 0);
    return { total: total.toFixed(2), discount: 0 };
  }
}
