/*
 * Gives target groups their record calls, with `create` answering with the body of what `insert`
 * brings back.
 */
import type { TargetGroup } from '@/domain/records/rules';
import { body } from './request';
import { marketingRecords } from './ruleRecords';

/**
 * Both are taken out so that the spread below doesn't offer them.
 */
const { get, insert, ...records } = marketingRecords<TargetGroup>('/target-groups');

export const targetGroupService = Object.freeze({
  ...records,
  /** For callers outside. */
  getOne: get,
  create: (group: Partial<TargetGroup>): Promise<TargetGroup> => body(insert(group)),
});
