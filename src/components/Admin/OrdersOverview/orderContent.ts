/** What the board reads out of an order. */
import { sumOf, toOere } from '@/domain/money/amounts';
import type { OrderMgrObject } from '@/domain/order/orderMgr';
import { createOrderMgrObject } from '@/domain/order/orderMgrObject';
import type { AnyOrderLine } from '@/domain/receipt/receiptMgr';
import type { Order } from '@/domain/records/order';
import { copyObject } from '@/domain/values/values';
import { linesOf } from './receiptLines';
import type { ReadLine } from './receiptLines';

export interface SummaryLine {
  quantity: number;
  name: string;
}

/** The one mark that a card shows at its edge; being late is the louder half of waiting. */
export const stateOf = ({ pendingOverdue, status }: Order) => (pendingOverdue ? 'overdue' : status);

/** The food is handed over against payment, also where the customer has got the money for it back. */
export const isPaidInShop = ({ aggregatePaymentStatus, paymentStatus }: Order): boolean =>
  paymentStatus === 'postpaid' || aggregatePaymentStatus === 'refunded';

/** Of an order that was paid at another price. Not every server tells what was paid. */
export function settlementOf(order: Order): { paid: number; due: number } | undefined {
  const { aggregatePaymentStatus, paymentCaptures, totalAmountCents } = order;
  if (aggregatePaymentStatus !== 'paidOtherPrice' || !paymentCaptures || totalAmountCents === undefined)
    return undefined;
  const paidCents = sumOf(paymentCaptures, ({ captureAmountCents }) => Number(captureAmountCents));
  return { paid: paidCents / 100, due: (totalAmountCents - paidCents) / 100 };
}

export const orNone = (text?: string): string => text || 'N/A';

/** What somebody has ordered, as the order itself names it: its products may have left the catalog. */
export const summaryOf = (order: Order): SummaryLine[] =>
  linesOf(order)
    .filter(({ type = '', isOption }) => !['Section', 'ReturnableItem', 'Discount'].includes(type) && !isOption)
    .map(({ quantity = 1, name = '' }) => ({ quantity, name }));

export interface Totals {
  /** What the customer pays, with two decimals. */
  total: string;
  /** What comes off the amounts beside the lines. */
  discount: number;
}

/** `amountOf` is what stands beside a line. */
export function totalsOf(
  order: Order,
  orderMgr: OrderMgrObject | undefined,
  amountOf = ({ totalPrice }: ReadLine) => totalPrice,
): Totals {
  const { orderLines = [], redeemedVouchers: vouchers, totalAmountCents } = order;
  const ofLines = sumOf(linesOf(order), (line) => Number(amountOf(line) ?? 0));
  const totalsWith = (total: number): Totals => ({
    total: total.toFixed(2),
    discount: Math.max(0, toOere(ofLines - total) / 100),
  });
  // The dishes may have other prices by now.
  if (totalAmountCents !== undefined) return totalsWith(totalAmountCents / 100);
  if (!orderMgr || !orderLines.length) return totalsWith(ofLines);
  const options = { inputIsLines: true, heatboxes: true, vouchers } as const;
  const read = ({ getTotalPrice }: Pick<OrderMgrObject, 'getTotalPrice'>): Totals =>
    totalsWith(getTotalPrice(copyObject(orderLines) as AnyOrderLine[], options));
  try {
    return read(orderMgr);
  } catch {
    // Some discounts ask for a product that the catalog does not have any more: the lines know enough.
    return read(createOrderMgrObject());
  }
}
