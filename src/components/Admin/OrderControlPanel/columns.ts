/** The table's columns, and what of an order stands in them. */
import { formatPriceZero } from '@/domain/money/formatPrice';
import type { ControlPanelOrder } from '@/domain/records/controlPanel';
import { Formats, TimeBox } from '@/domain/time/timeBox';
import type { NamesIn } from '@/services/i18n';
import type { DenseColumn } from '../kit/list/DenseTable.vue';
import { registrationsOf } from './orderActions';

/**
 * The four names added to the order's own fields are those whose columns below carry `isMade`.
 */
type Value = keyof ControlPanelOrder | 'paymentDialogs' | 'norvaneCalls' | 'norvaneApiResponses' | 'actions';
/**
 * A column names its text by `header` instead of holding a `title`, so the list can be a constant
 * that doesn't depend on the language.
 */
interface ControlPanelColumn extends Omit<DenseColumn, 'title'> {
  key: Value;
  /** The name of its text. */
  header: NamesIn<'admin.orderControlPanel.orderControlPanel.allHeaders'>;
  /** Not the order's own field: the search within the table doesn't look here. */
  isMade?: boolean;
}

/** How many registrations the till has answered. */
export const getNorvaneOrdersXMLCount = (order: ControlPanelOrder): number =>
  registrationsOf(order).filter(({ apiResponse }) => apiResponse !== null).length;

/** What it answered, each in brackets. */
export const getNorvaneOrdersApiResponses = (order: ControlPanelOrder): string[] =>
  registrationsOf(order)
    .map(({ apiResponse }) => apiResponse)
    .filter(Boolean)
    .map((response) => `[${typeof response === 'object' ? JSON.stringify(response) : String(response)}]`);

/**
 * Of the made columns only `norvaneCalls` can do without `sortable: false`: its `value` function
 * gives a plain number for each order.
 */
export const allHeaders: readonly ControlPanelColumn[] = [
  { key: 'orderNumber', header: 'orderNumber', align: 'end', width: 130 },
  { key: 'tenantId', header: 'tenantId', align: 'end' },
  { key: 'shopName', header: 'shopName' },
  { key: 'status', header: 'orderStatus' },
  { key: 'totalPrice', header: 'totalPrice', align: 'end', width: 80 },
  { key: 'paymentStatus', header: 'prepaidPostpaid' },
  { key: 'pickupDate', header: 'pickupDate' },
  { key: 'pickupTime', header: 'pickupTime' },
  { key: 'createdAt', header: 'createdAt' },
  { key: 'updatedAt', header: 'updatedAt' },
  { key: 'pendingAt', header: 'pendingAt' },
  { key: 'confirmedAt', header: 'confirmedAt' },
  { key: 'paymentDialogs', header: 'paymentCaptures', sortable: false, isMade: true },
  { key: 'norvaneCalls', header: 'norvaneCalls', align: 'end', isMade: true, value: getNorvaneOrdersXMLCount },
  { key: 'norvaneApiResponses', header: 'norvaneApi', sortable: false, isMade: true },
  { key: 'paymentDetailedStatus', header: 'paymentStatus' },
  { key: 'paymentExternalId', header: 'paymentExtId' },
  { key: 'initiatedAt', header: 'initiatedAt' },
  { key: 'capturedAt', header: 'capturedAt' },
  { key: 'failedAt', header: 'failedAt' },
  { key: 'refundedAt', header: 'refundedAt' },
  { key: 'cancelledAt', header: 'cancelledAt' },
  { key: 'actions', header: 'actions', sortable: false, isMade: true },
];

/**
 * Found by the ending of the key, so a new column whose key ends in `At` counts as a date at once.
 * `pickupDate` and `pickupTime` don't, and stay out. The filter doesn't narrow the type, hence the
 * cast.
 */
export const dateColumns = allHeaders.map(({ key }) => key).filter((key) => key.endsWith('At')) as `${string}At`[];

/** In the time of whoever reads it. */
export const formatDate = (iso?: string | null): string =>
  iso ? TimeBox.fromISO(iso).format(Formats.YYYY_MM_DD__HH_mm_ss).exec() : '';

/** Keeps the orders that show the text in one of the columns. */
export function searchWithin(
  orders: readonly ControlPanelOrder[],
  columns: readonly ControlPanelColumn[],
  search: string,
): readonly ControlPanelOrder[] {
  // A search of nothing but spaces keeps every order, and hands back the same array rather than a
  // copy.
  if (!search.trim()) return orders;
  const sought = search.toLowerCase();
  // The cast holds only because the made columns are gone by now: what is left names a field of
  // the order. A column that isn't passed in isn't searched either.
  const keys = columns.filter(({ isMade }) => !isMade).map(({ key }) => key as keyof ControlPanelOrder);
  // A price is found both as the bare number and as it is formatted. A missing value becomes an
  // empty text, so that searching for "null" doesn't bring up orders that lack one.
  const textOf = (order: ControlPanelOrder, key: keyof ControlPanelOrder): string =>
    key === 'totalPrice'
      ? `${order.totalPrice} ${formatPriceZero(order.totalPrice)}`
      : String(order[key] ?? '').toLowerCase();
  // The whole search has to lie within one field: "HAV" finds the shop Havnen, but "A1 Havnen"
  // doesn't find its order A1, because number and shop are compared separately.
  return orders.filter((order) => keys.some((key) => textOf(order, key).includes(sought)));
}
