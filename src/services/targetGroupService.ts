import type { TargetGroup } from '@/domain/records/rules';
import { body } from './request';
import { tenantRecords } from './tenantRecords';

const { get, insert, ...records } = tenantRecords<TargetGroup>('/target-groups');

export const targetGroupService = Object.freeze({
  ...records,
  /** For callers outside. */
  getOne: get,
  create: (group: Partial<TargetGroup>): Promise<TargetGroup> => body(insert(group)),
});
