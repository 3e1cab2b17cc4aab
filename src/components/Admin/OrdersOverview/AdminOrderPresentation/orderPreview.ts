/** The receipt of an order that staff are still putting together. */
import { sumOf, toOere } from '@/domain/money/amounts';
import type { OrderedReceiptLine } from '@/domain/records/order';
import { amountBeforeDiscount, linesOf } from '../receiptLines';
import type { ReadLine } from '../receiptLines';

export interface OrderPreview {
  lines: ReadLine[];
  total: number;
  /** What comes off the lines' amounts, below zero; 0 where nothing does. */
  discount: number;
}

/** What one costs before a discount. */
export const unitPriceOf = ({ oldPrice, price }: ReadLine): number | undefined => Number(oldPrice) || price;

/** `price` is what the order manager asks for the order. Without it only the dishes count, not what was chosen with them. */
export function previewOf(receiptLines: readonly OrderedReceiptLine[], price?: number): OrderPreview {
  const lines = linesOf({ receiptLines: [...receiptLines] });
  const [total, before] =
    price === undefined
      ? [
          sumOf(lines, (line) => (line.quantity ?? 0) * (line.price ?? 0)),
          sumOf(lines, (line) => (line.quantity ?? 0) * (unitPriceOf(line) ?? 0)),
        ]
      : [price, sumOf(lines, (line) => amountBeforeDiscount(line) ?? 0)];
  const discount = toOere(total - before) / 100;
  return { lines, total, discount: discount === total ? 0 : Math.min(0, discount) };
}
