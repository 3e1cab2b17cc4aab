import type { HttpResponse } from './http';
import { httpClient } from './httpClient';

/** What an unattended page must know of the server, in one answer. */
export interface VersionCheckAnswer {
  version?: { success: boolean; data?: { GIT_COMMIT_SHOP: string; DEPLOY_TIME: string } };
  /** Whoever changes it makes all kiosks load their page anew. */
  kioskRemoteRestartFlag?: { success: boolean; data?: string };
}

export const versionService = Object.freeze({
  getVersion: (tenantId: number): Promise<HttpResponse<VersionCheckAnswer>> =>
    httpClient.get('/version', {
      headers: { 'Cache-Control': 'no-cache' },
      params: { tenantID: tenantId },
      expects: 'record',
    }),
});
