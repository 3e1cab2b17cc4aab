import { computed } from 'vue';
import type { ComputedRef } from 'vue';
import { useStore } from '@/store/core';
import { MEMBERSHIP_PLAN_DETAILS } from '../../shared/membership/planDetails';
import type { PlanDetails } from '../../shared/membership/planDetails';

/** The plan that the customer is about to take out. */
export function useChosenPlan(): ComputedRef<PlanDetails | undefined> {
  const { getters } = useStore();
  return computed(() => MEMBERSHIP_PLAN_DETAILS[getters.subscription.type ?? '']);
}
