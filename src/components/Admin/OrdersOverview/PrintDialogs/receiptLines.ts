/** An order's receipt, as far as its papers read it. */
import type { ReceiptDescriptionItem, ReceiptLineFields } from '@/domain/orderLines/receiptLine';
import type { Order, OrderedReceiptLine } from '@/domain/records/order';

export type PrintedLine = OrderedReceiptLine &
  Pick<ReceiptLineFields, 'amount' | 'description' | 'unitType' | 'ean' | 'plu'>;

export const linesOf = ({ receiptLines = [] }: Order): PrintedLine[] => receiptLines as PrintedLine[];

/** What was chosen or left out of the line's product. */
export const detailsOf = ({ description }: PrintedLine): ReceiptDescriptionItem[] => description || [];
