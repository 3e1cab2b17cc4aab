/** Texts that the sheets write in the same way. */
import type { Order, OrderMessage } from '@/domain/records/order';
import { TimeBox } from '@/domain/time/timeBox';
import { showCustomersData } from '@/domain/values/tables';
import { showNumber } from '../../kit/form/numbers';

export type PrintArea = 'orderPreparationPrint' | 'orderPreparationDayPrint';

export const upperFirst = (text: string): string => text.charAt(0).toUpperCase() + text.slice(1);

/** "12:30:00" -> "12:30" */
export const hourOf = ({ pickupTime }: Pick<Order, 'pickupTime'>): string => pickupTime.split(':', 2).join(':');

/** "9/3 kl. 07:05", by the device's clock. */
export const formatDateTime = (moment: string): string => TimeBox.fromISO(moment).format("d/M 'kl.' HH:mm").exec();

export const known = (text?: string): string => showCustomersData(text ?? '');

export interface PrintedNote {
  sender: string;
  time: string;
  text: string;
}

/** What customer and shop have written to each other, and last what came with the order itself. */
export function notesOf(order: Order, tenantName: string): PrintedNote[] {
  const { createdAt, customerDetails, orderCorrespondence = [], specialNotes } = order;
  const withOrder: OrderMessage[] = specialNotes ? [{ sentBy: 'customer', createdAt, message: specialNotes }] : [];
  return [...orderCorrespondence, ...withOrder].map((note) => ({
    sender: note.sentBy === 'customer' ? known(customerDetails.name) : tenantName,
    time: formatDateTime(note.createdAt),
    text: note.message,
  }));
}

/** An amount for that many portions, to hundredths and without trailing zeros. */
export function formatAmount(value: number | string, portions = 0): string {
  // Rounded twice, or 0.335 would lose its half to the binary fraction.
  const hundredths = Number((Number(value) * (portions || 1) * 100).toPrecision(12));
  return showNumber(Math.round(hundredths) / 100);
}
