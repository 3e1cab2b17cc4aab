import { download } from './download';
import { path } from './request';

export const staticFileService = Object.freeze({
  downloadFile: (name: string, tenantId: number) => download(path`/file-static/${name}?tenantId=${tenantId}`),
});
