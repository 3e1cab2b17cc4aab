/** A stop over several months is several rules, and a request may fail between them. */
import type { PickupDateTimeRule } from '@/domain/records/rules';
import { pickupDateTimeRuleService as service } from '@/services/pickupDateTimeRuleService';
import { isSame } from '../kit/form/fields';
import { insertOnce } from './insertOnce';
import type { StopRule } from './restrictionDraft';

export interface StoredStop {
  id: PickupDateTimeRule['id'];
  tenantId: number;
  /** Absent for a rule that was there before. */
  sent?: StopRule;
}

type Insert = (rule: StopRule) => Promise<Omit<StoredStop, 'sent'>>;

/**
 * Makes the stored stops into these rules, one request after the other, and notes in `stored` what the server has: after
 * a failure the next call sends only the rest. `inserts` keeps the tries for each rule between the calls.
 */
export async function storeStops(
  stored: StoredStop[],
  rules: readonly StopRule[],
  inserts: Insert[] = [],
): Promise<void> {
  for (const [index, rule] of rules.entries()) {
    const known = stored[index];
    if (known?.sent && isSame(known.sent, rule)) continue;
    if (known) await service.update(known.id, { ...rule, id: known.id, tenantId: known.tenantId });
    const { id, tenantId } = known ?? (await (inserts[index] ??= insertOnce(service))(rule));
    stored[index] = { id, tenantId, sent: rule };
  }
  while (stored.length > rules.length) {
    await service.delete(stored.at(-1)!.id);
    stored.pop();
    inserts.length = stored.length;
  }
}
