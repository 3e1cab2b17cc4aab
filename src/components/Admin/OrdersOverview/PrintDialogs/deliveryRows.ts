/** The lines of a delivery note: what the customer gets, and what the till has to know of it. */
import { formatPrice } from '@/domain/money/formatPrice';
import type { Order } from '@/domain/records/order';
import { isPaidInShop } from '../orderContent';
import { linesOf } from '../receiptLines';
import type { OrderedDetail, ReadLine } from '../receiptLines';

export interface DeliveryRow {
  kind: 'product' | 'detail' | 'returnable' | 'detail left-out';
  /** How far it is indented. */
  depth: number;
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

type Sold = Pick<ReadLine | OrderedDetail, 'plu' | 'ean' | 'quantity'>;

const noCode = '0'.repeat(13);

/** A typed code goes before a scanned one; another than thirteen digits can't be drawn and shows as zeros. */
export const tillCode = ({ plu, ean, quantity }: Sold, isScanned = true): TillCode => ({
  plu: plu || undefined,
  ean: !plu && ean && isScanned ? (ean.length === 13 ? ean : noCode) : undefined,
  quantity: quantity ?? 0,
});

export const returnablesOf = (order: Order): ReadLine[] =>
  linesOf(order).filter(({ type }) => type === 'ReturnableItem');

export function deliveryRows(order: Order): DeliveryRow[] {
  // What is paid already needs no till.
  const isPostpaid = isPaidInShop(order);
  let menu = '';
  const products = linesOf(order).flatMap((line, index) => {
    if (line.type === 'Section') menu = line.name ?? '';
    // The names of menus are not printed, but an option of one says nothing without it.
    const named = line.isOption && menu ? { ...line, name: `${menu} - ${line.name}` } : line;
    return line.type === 'Product' ? productRows(named, index + 1, isPostpaid) : [];
  });
  const returnables = returnablesOf(order).map((line): DeliveryRow => ({
    kind: 'returnable',
    depth: 0,
    position: '',
    quantity: '',
    name: line.name ?? '',
    unitPrice: '',
    total: formatPrice(line.totalPrice),
    till: tillCode(line, isPostpaid),
  }));
  return [...products, ...returnables];
}

/** The product's own ingredients concern the kitchen alone; they have no more than a text and an amount. */
const isChosen = ({ productId, type, isLeftOut }: OrderedDetail): boolean =>
  productId !== undefined || Boolean(type) || isLeftOut;

function productRows(line: ReadLine, position: number, isPostpaid: boolean): DeliveryRow[] {
  let sold = 0;
  return [
    {
      kind: 'product',
      depth: 0,
      position: isPostpaid ? `${position}.` : '',
      quantity: isPostpaid ? `${line.quantity} x` : `${line.quantity}`,
      name: line.name ?? '',
      unitPrice: perUnit(line.price, line.unitType),
      total: line.isFree ? '' : formatPrice(line.totalPrice),
      till: tillCode(line, isPostpaid),
    },
    ...line.details.filter(isChosen).map((detail): DeliveryRow => ({
      kind: detail.isLeftOut ? 'detail left-out' : 'detail',
      depth: detail.depth + 1,
      position: isPostpaid && detail.productId ? `${position}.${++sold}` : '',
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
