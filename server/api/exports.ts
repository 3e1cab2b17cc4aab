/*
 * Lets staff list, make, download and delete the export files of their own tenant. When the routes
 * are set up, each tenant without an export gets one of the day, so the list has something to show
 * from the start. The text is stored in the record and its id serves as the file name, in the
 * list, in the address and in the download.
 */
import type { FastifyInstance } from 'fastify';
import { tenantIds } from '@/config/tenants/tenantIds';
import { staffOf } from '../caller';
import type { Context } from '../context';
import { writeExport } from '../orders/exports';
import { found } from '../refusal';

type One = { Params: { name: string } };

/**
 * Counts bytes, not characters, and rounds up: 1 byte shows as 1 kB and 1025 bytes as 2 kB.
 */
const sizeOf = (text: string): string => `${Math.ceil(Buffer.byteLength(text) / 1024)} kB`;

export function serveExports(api: FastifyInstance, { storage }: Context): void {
  for (const tenantId of tenantIds) {
    if (!storage.records('exports', tenantId).all().length) writeExport(storage, tenantId, 'ofDay');
  }

  api.get<{ Querystring: { refreshLogs?: string } }>('/file-export', (request) => {
    const { tenantId } = staffOf(request);
    // A refresh writes first and lists afterwards, so the answer includes the new export.
    if (request.query.refreshLogs) writeExport(storage, tenantId, 'ofDay');
    return storage
      .records('exports', tenantId)
      .all()
      .map(({ id, createdAt, text }) => ({ FileName: id, SizeVerbose: sizeOf(text), LastModified: createdAt }))
      .sort((one, other) => other.LastModified.localeCompare(one.LastModified));
  });
  api.post('/file-export', (request) => {
    writeExport(storage, staffOf(request).tenantId, 'ofMoment');
    return {};
  });
  api.get<One>('/file-export/:name', (request, reply) => {
    const { id, text } = found(storage.records('exports', staffOf(request).tenantId).get(request.params.name));
    return reply
      .type('text/csv; charset=utf-8')
      .header('content-disposition', `attachment; filename="${id}"`)
      .send(`\uFEFF${text}`); // without the mark spreadsheets read "ø" as two letters
  });
  api.delete<One>('/file-export/:name', (request) => {
    found(storage.records('exports', staffOf(request).tenantId).remove(request.params.name));
    return {};
  });
}
