import { ref } from 'vue';
import type { Ref } from 'vue';
import { goTo } from '@/platform/navigation';
import { useStore } from '@/store/core';
import { findPlan } from './findPlan';
import { isMember, isOldEnough } from './subscriptionHelpers';
import { useAttempts } from './useAttempts';

export interface PlanChoice {
  /** Full name of the plan that was pressed, while the way on is being found. */
  chosen: Ref<string>;
  problem: Ref<string>;
  /** The customer must be told that they are too young. */
  isUnderAge: Ref<boolean>;
  choosePlan: (fullName: string) => Promise<void>;
}

/**
 * From a plan to the next step towards it: the log-in, the shop for members, and for all others `joinPath`. Templates
 * that ask for the consents only at the sign-up lead on to the card page at once.
 */
export function usePlanChoice(joinPath = '/accept-subscription-terms'): PlanChoice {
  const { commit, dispatch, getters } = useStore();
  const chosen = ref('');
  const isUnderAge = ref(false);
  const { problem, attempt } = useAttempts();

  const forget = () => commit('SET_SUBSCRIPTION_DATA', { id: null, type: null });

  async function goOn(fullName: string): Promise<void> {
    const { id, fullName: type } = await findPlan(fullName);
    commit('SET_SUBSCRIPTION_DATA', { id, type });
    // Whoever logs in now comes back to the membership.
    commit('SET_SUBSCRIPTION_FLOW', true);
    if (!getters.applicationUserLoggedIn) return goTo('/check-email?flow=subscription');

    await dispatch('GATHER_USER_DATA');
    if (!isOldEnough(getters.personData)) {
      forget();
      isUnderAge.value = true;
    } else if (isMember(getters)) {
      forget();
      await goTo('/shop-selection');
    } else await goTo(joinPath);
  }

  const choosePlan = (fullName: string) =>
    attempt('shopComponents.gt2.subscriptionPlansWrapper.notChosen', async () => {
      chosen.value = fullName;
      await goOn(fullName).finally(() => (chosen.value = ''));
    });

  return { chosen, problem, isUnderAge, choosePlan };
}
