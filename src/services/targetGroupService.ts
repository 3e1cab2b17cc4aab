import { appconfig } from '@/config/appconfig';
import type { TargetGroup } from '@/domain/records/rules';
import { httpClient } from './httpClient';
import { asAdmin, body, path } from './request';

const root = '/target-groups';
const tenant = () => ({ tenantId: appconfig.tenantId });

export const targetGroupService = Object.freeze({
  getAll: (params: Record<string, unknown> = {}): Promise<TargetGroup[]> =>
    body(httpClient.get(root, { params: { ...tenant(), ...params }, headers: asAdmin() })),
  getOne: (id: string | number): Promise<TargetGroup> =>
    body(httpClient.get(root + path`/${id}`, { params: tenant(), headers: asAdmin() })),
  create: (group: Partial<TargetGroup>): Promise<TargetGroup> =>
    body(httpClient.post(root, { ...tenant(), ...group }, { headers: asAdmin() })),
  update: (id: string | number, group: Partial<TargetGroup>): Promise<TargetGroup> =>
    body(httpClient.put(root + path`/${id}`, { ...tenant(), ...group }, { headers: asAdmin() })),
  delete: (id: string | number): Promise<unknown> =>
    body(httpClient.delete(root + path`/${id}`, { params: tenant(), headers: asAdmin() })),
});
