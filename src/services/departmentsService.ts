/*
 * Reads the departments of the configured tenant, all or one by id. `tenantId` is taken from
 * `appconfig` at each call, not once at import.
 */
import { appconfig } from '@/config/appconfig';
import type { Department } from '@/domain/records/catalog';
import type { HttpResponse } from './http';
import { httpClient } from './httpClient';
import { path } from './request';

export const departmentsService = Object.freeze({
  findAll: (): Promise<HttpResponse<Department[]>> =>
    httpClient.get('/departments', { params: { tenantId: appconfig.tenantId } }),
  findOne: (id: number): Promise<HttpResponse<Department>> =>
    httpClient.get(path`/departments/${id}`, { params: { tenantId: appconfig.tenantId } }),
});
