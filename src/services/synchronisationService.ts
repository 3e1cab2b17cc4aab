/*
 * Reads, creates and updates synchronisations over HTTP, with admin headers. Each call runs the
 * response through `body` and then `orFailed`, so a rejected request arrives as -1, and callers
 * must compare the result instead of catching an error.
 */
import { appconfig } from '@/config/appconfig';
import type { ReviewedItem, Synchronisation } from '@/domain/records/synchronisation';
import { httpClient } from './httpClient';
import { asAdmin, body, path } from './request';

/** Every call gives -1 when it failed, whatever the reason. */
const orFailed = <T>(answer: Promise<T>): Promise<T | -1> => answer.catch(() => -1);

/**
 * Taken once, when the module loads: a tenant id that changes in appconfig later would not reach
 * these calls.
 */
const { tenantId } = appconfig;

export const synchronisationService = Object.freeze({
  getAllSynchronizations: (): Promise<Synchronisation[] | -1> =>
    orFailed(body(httpClient.get('/synchronisation', { params: { tenantId }, headers: asAdmin(), expects: 'list' }))),

  /** For callers outside. */
  getSynchronization: (id: Synchronisation['id']): Promise<Synchronisation | -1> =>
    orFailed(body(httpClient.get(path`/synchronisation/${id}`, { headers: asAdmin() }))),

  createSynchronization: (type: Synchronisation['type'], onlinePosShopId: number): Promise<unknown> =>
    orFailed(
      body(httpClient.post('/synchronisation', { tenantId, type, meta: { onlinePosShopId } }, { headers: asAdmin() })),
    ),

  // The id goes into the address, everything else into the body.
  updateSynchronization: (
    id: Synchronisation['id'],
    type: Synchronisation['type'],
    updatedData: ReviewedItem[],
  ): Promise<unknown> =>
    orFailed(
      body(httpClient.put(path`/synchronisation/${id}`, { tenantId, type, updatedData }, { headers: asAdmin() })),
    ),
});
