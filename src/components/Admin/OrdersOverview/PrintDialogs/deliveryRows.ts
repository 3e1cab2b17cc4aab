/** The lines of a delivery note: what the customer gets, and what the till has to know of it. */
import type { ReceiptDescriptionItem } from '@/domain/orderLines/receiptLine';
import { formatPrice } from '@/domain/money/formatPrice';
import type { Order } from '@/domain/records/order';
import { detailsOf, linesOf } from './receiptLines';
import type { PrintedLine } from './receiptLines';

export interface DeliveryRow {
  kind: 'product' | 'detail' | 'returnable';
  /** "3." or "3.1" on orders that are paid in the shop; the till counts them so. */
  position: string;
  quantity: string;
  name: string;
  /** "89,- / stk." */
  unitPrice: string;
  total: string;
  till: TillCode;
}

/** What is typed or scanned at the till, and how often. */
export interface TillCode {
  plu?: string;
  ean?: string;
  quantity: number;
}

type Sold = Pick<PrintedLine | ReceiptDescriptionItem, 'plu' | 'ean' | 'quantity'>;

const noCode = '0'.repeat(13);

/** A typed code goes before a scanned one; another than thirteen digits can't be drawn and shows as zeros. */
export const tillCode = ({ plu, ean, quantity }: Sold, isScanned: boolean): TillCode => ({
  plu: plu || undefined,
  ean: !plu && ean && isScanned ? (ean.length === 13 ? ean : noCode) : undefined,
  quantity: quantity ?? 0,
});

export const returnablesOf = (order: Order): PrintedLine[] =>
  linesOf(order).filter(({ type }) => type === 'ReturnableItem');

export function deliveryRows(order: Order): DeliveryRow[] {
  // What is paid already needs no till.
  const isPostpaid = order.paymentStatus === 'postpaid';
  const products = linesOf(order).flatMap((line, index) =>
    line.type === 'Product' ? productRows(line, index + 1, isPostpaid) : [],
  );
  const returnables = returnablesOf(order).map((line): DeliveryRow => ({
    kind: 'returnable',
    position: '',
    quantity: '',
    name: line.name ?? '',
    unitPrice: '',
    total: formatPrice(line.totalPrice),
    till: tillCode(line, isPostpaid),
  }));
  return [...products, ...returnables];
}

function productRows(line: PrintedLine, position: number, isPostpaid: boolean): DeliveryRow[] {
  const details = detailsOf(line).filter(({ productId }) => productId);
  return [
    {
      kind: 'product',
      position: isPostpaid ? `${position}.` : '',
      quantity: isPostpaid ? `${line.quantity} x` : `${line.quantity}`,
      name: line.name ?? '',
      unitPrice: perUnit(line.price, line.unitType),
      total: formatPrice(line.totalPrice),
      till: tillCode(line, isPostpaid),
    },
    ...details.map((detail, index): DeliveryRow => ({
      kind: 'detail',
      position: isPostpaid ? `${position}.${index + 1}` : '',
      quantity: '',
      name: detail.text,
      unitPrice: perUnit(detail.pricePerSubline, detail.unitType),
      total: detail.totalSublinePrice ? formatPrice(detail.totalSublinePrice) : '',
      till: tillCode(detail, isPostpaid && Number(detail.totalSublinePrice) > 0),
    })),
  ];
}

const perUnit = (price?: number | null, unit?: string | null): string =>
  price ? [formatPrice(price), unit].filter(Boolean).join(' / ') : '';
