/** The files that staff take home: a brand's orders as a table for their spreadsheets. */
import { DateTime } from 'luxon';
import { homeZone } from '../days';
import type { Storage } from '../storage';

export interface ExportedFile {
  /** Its name. */
  id: string;
  createdAt: string;
  text: string;
}

const columns = ['Ordre', 'Butik', 'Status', 'Bestilt', 'Afhentes', 'Kl.', 'Beløb'];
/** As the shops' clocks show it. */
const momentOf = (iso: string): string => DateTime.fromISO(iso, { zone: homeZone }).toFormat('yyyy-MM-dd HH:mm');
const kroner = (oere: number): string => (oere / 100).toFixed(2).replace('.', ',');
const cell = (text: string): string => (/[;"\n]/.test(text) ? `"${text.replaceAll('"', '""')}"` : text);

function tableOf(storage: Storage, tenantId: number): string {
  const shops = storage.records('shops', tenantId);
  const rows = storage
    .records('orders', tenantId)
    .all()
    .filter(({ pendingAt, deletedAt }) => pendingAt && !deletedAt)
    .map(({ orderNumber, shopId, status, createdAt, pickupDate, pickupTime, totalAmountCents }) => [
      ...[orderNumber, shops.get(shopId)?.shopNumber ?? '', status],
      ...[momentOf(createdAt), pickupDate, pickupTime, kroner(totalAmountCents)],
    ]);
  return [columns, ...rows].map((row) => `${row.map(cell).join(';')}\r\n`).join('');
}

/** Writes the day's file, in place of an earlier one of that day, or one with the time in its name. */
export function writeExport(storage: Storage, tenantId: number, kind: 'ofDay' | 'ofMoment'): void {
  const now = DateTime.now().setZone(homeZone);
  const id = `ordrer-${now.toFormat(kind === 'ofDay' ? 'yyyy-MM-dd' : 'yyyy-MM-dd-HHmmss')}.csv`;
  storage
    .records('exports', tenantId)
    .put({ id, createdAt: new Date().toISOString(), text: tableOf(storage, tenantId) });
}
