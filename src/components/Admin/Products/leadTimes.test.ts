/*
 * Takes a stored product through toDraft and getPayload, and checks which lead time options are
 * sent after a change, if there is one.
 */
import { expect, it, vi } from 'vitest';
import type { ProductOptions, ProductRecord } from '@/domain/records/catalog';
import { getPayload, toDraft } from './productRecord';

vi.hoisted(() => Object.assign(window, { TENANT_ID: 3 }));

const none = { leadTime: null, leadTimeThreshold: null };
const oneDay = { leadTime: 1, leadTimeThreshold: '14:00' };

// Null and missing are kept apart: a product without these options must not gain them by being
// saved. Switching off sends null for both and leadTimeSet as false.
it.each<[what: string, options: ProductOptions, changed: object, sent: ProductOptions]>([
  ['no lead time as it was', none, {}, none],
  ['nothing of a lead time that a product never had', {}, {}, {}],
  ['a lead time as it was', oneDay, {}, oneDay],
  ['one that was switched off', oneDay, { hasLeadTime: false }, { ...none, leadTimeSet: false }],
])('sends %s', (_what, options, changed, sent) => {
  const stored = toDraft({ id: '1', name: 'Kage', canBeInRootOfProductSelection: true, options } as ProductRecord);
  expect(getPayload({ ...stored, ...changed }, { stored }).options).toEqual(sent);
});
