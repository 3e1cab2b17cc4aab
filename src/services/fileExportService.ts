import { download } from './download';
import type { Download } from './download';
import { httpClient } from './httpClient';
import { asAdmin, body, path } from './request';

/** A file that the server has written for staff to take. */
export interface ExportFile {
  FileName: string;
  SizeVerbose: string;
  /** ISO */
  LastModified: string;
}

interface ExportQuery extends Record<string, unknown> {
  tenantIds?: number[];
  /** The server brings its files up to date first. */
  refreshLogs?: 1;
}

export const fileExportService = Object.freeze({
  listFiles: (params: ExportQuery = {}): Promise<ExportFile[]> =>
    body(httpClient.get('/file-export', { params, headers: asAdmin(), expects: 'list' })),

  downloadFile: (name: string): Promise<Download> => download(path`/file-export/${name}`, { headers: asAdmin() }),

  deleteFile: async (name: string): Promise<true> => {
    await httpClient.delete(path`/file-export/${name}`, { headers: asAdmin() });
    return true;
  },

  createFile: async (params: ExportQuery): Promise<true> => {
    await httpClient.post('/file-export/', {}, { params, headers: asAdmin() });
    return true;
  },
});
