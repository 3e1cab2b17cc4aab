import { ref } from 'vue';
import type { Ref } from 'vue';
import { goTo, replaceWith } from '@/platform/navigation';
import { useStore } from '@/store/core';
import { useIsLeft } from '../pages/useIsLeft';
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

interface PlanPaths {
  /** Templates that ask for the consents only at the sign-up lead on to the card page at once. */
  joinPath?: string;
  /** Links from outside may name a plan that is sold no more. Otherwise the customer reads that it can't be chosen. */
  unknownPath?: string;
}

/** From a plan to the next step towards it: the log-in, the shop for members, and for all others `joinPath`. */
export function usePlanChoice({ joinPath = '/accept-subscription-terms', unknownPath }: PlanPaths = {}): PlanChoice {
  const { commit, dispatch, getters } = useStore();
  const chosen = ref('');
  const isUnderAge = ref(false);
  const { problem, attempt } = useAttempts();
  const isLeft = useIsLeft();

  const forget = () => commit('SET_SUBSCRIPTION_DATA', { id: null, type: null });

  async function goOn(fullName: string): Promise<void> {
    const plan = await findPlan(fullName);
    if (isLeft()) return;
    if (!plan && unknownPath) return replaceWith(unknownPath);
    if (!plan) throw new Error(`The server has no plan "${fullName}".`);
    commit('SET_SUBSCRIPTION_DATA', { id: plan.id, type: plan.fullName });
    // Whoever logs in now comes back to the membership.
    commit('SET_SUBSCRIPTION_FLOW', true);
    if (!getters.applicationUserLoggedIn) return goTo('/check-email?flow=subscription');

    await dispatch('GATHER_USER_DATA');
    if (isLeft()) return;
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
