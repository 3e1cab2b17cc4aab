import { httpClient } from './httpClient';
import { path } from './request';

export const staticFileService = Object.freeze({
  /** The file's content and the name that the server gives it. */
  async downloadFile(name: string, tenantId: number): Promise<{ data: Blob; fileName: string }> {
    const { data, headers } = await httpClient.get<Blob>(path`/file-static/${name}?tenantId=${tenantId}`, {
      responseType: 'blob',
    });
    const fileName = /filename="([^"]+)"/.exec(headers.get('content-disposition') ?? '')?.[1];
    if (!fileName) throw new Error(`The server gave no name for the file ${name}.`);
    return { data, fileName };
  },
});
