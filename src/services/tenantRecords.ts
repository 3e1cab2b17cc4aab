/** Records of marketing: each is written as a whole, and the body names the tenant. */
import { appconfig } from '@/config/appconfig';
import type { HttpResponse } from './http';
import { httpClient } from './httpClient';
import { asAdmin, body, path } from './request';

/**
 * Built anew for each request, so the tenant id is the one that appconfig holds at that moment.
 */
const tenant = () => ({ tenantId: appconfig.tenantId });

export const tenantRecords = <Row extends object>(root: string) => ({
  // The caller's params are spread last: a `tenantId` among them would win over the configured
  // one.
  getAll: (params: Record<string, unknown> = {}): Promise<Row[]> =>
    body(httpClient.get(root, { params: { ...tenant(), ...params }, headers: asAdmin() })),
  get: (id: string | number): Promise<Row> =>
    body(httpClient.get(root + path`/${id}`, { params: tenant(), headers: asAdmin() })),
  // Resolves to the whole response, unlike its siblings, so the caller has to run it through
  // `body` to get the row.
  insert: (record: Partial<Row>): Promise<HttpResponse<Row>> =>
    httpClient.post(root, { ...tenant(), ...record }, { headers: asAdmin() }),
  update: (id: string | number, record: Partial<Row>): Promise<Row> =>
    body(httpClient.put(root + path`/${id}`, { ...tenant(), ...record }, { headers: asAdmin() })),
  delete: (id: string | number): Promise<unknown> =>
    body(httpClient.delete(root + path`/${id}`, { params: tenant(), headers: asAdmin() })),
});
