import { capacityRuleService } from '@/services/capacityRuleService';
import { pickupDateTimeRuleService } from '@/services/pickupDateTimeRuleService';
import type { Restriction } from './restriction';

/** As it is stored now. */
export const readRestriction = async ({ type, id }: Restriction): Promise<Restriction> =>
  type === 'Capacity'
    ? { ...(await capacityRuleService.get(id)).data, type }
    : { ...(await pickupDateTimeRuleService.get(id)).data, type };
