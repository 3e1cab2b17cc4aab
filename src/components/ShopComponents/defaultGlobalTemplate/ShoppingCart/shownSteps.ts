import { computed } from 'vue';
import type { ComputedRef } from 'vue';
import type { ShownStep } from '@/store/contracts/cart';
import { useStore } from '@/store/core';

export interface ShownSteps {
  /** Their names. The first has number 1, as in the store. */
  names: ShownStep[];
  current: number;
}

/** What the step indicators tell: nothing in the basket, and nothing to staff who change one thing. */
export function useShownSteps(): ComputedRef<ShownSteps | undefined> {
  const { getters } = useStore();
  const names = getters.checkoutSteps.flatMap((step) => (step.showInStepper ? step.name : []));
  return computed(() => {
    const { getCurrentStep: current, orderEditMode } = getters;
    return current > 0 && !orderEditMode ? { names, current } : undefined;
  });
}
