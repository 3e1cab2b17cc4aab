/** What has happened, for those who have to find out why: clients' failures, customers' steps, payments. */
import type { Storage } from './storage';

const kept = 1000;

export interface LogEntry {
  id: number;
  /** Each kind is kept for itself: many steps don't push out a payment. */
  kind: 'failure' | 'event' | 'payment';
  /** The one that it is about. */
  tenant: number;
  text: string;
  createdAt: string;
}

export function writeLog(storage: Storage, entry: Pick<LogEntry, 'kind' | 'tenant' | 'text'>): void {
  const logs = storage.records('logs', 0);
  logs.create(entry, 'number');
  const ofKind = logs.all().filter(({ kind }) => kind === entry.kind);
  for (const { id } of ofKind.slice(0, -kept)) logs.remove(id);
}

/** Support looks for these words and the order's number. */
export const logFailedPayment = (storage: Storage, tenant: number, orderNumber: string, why: string): void =>
  writeLog(storage, { kind: 'payment', tenant, text: `Betalingen mislykkedes for ordre ${orderNumber}: ${why}` });
