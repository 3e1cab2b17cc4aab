/** From a chosen plan over the provider's card page to a running membership. */
import { onMounted, ref } from 'vue';
import type { Ref } from 'vue';
import { useRoute, useRouter } from 'vue-router';
import { replaceWith } from '@/platform/navigation';
import { subscriptionService } from '@/services/subscriptionService';
import { ownAddress } from '@/services/utils/address';
import { useStore } from '@/store/core';
import { completeSignIn } from '../account/completeSignIn';
import { useIsLeft } from '../pages/useIsLeft';
import { isMember, isOldEnough, openHostedPaymentPage } from './subscriptionHelpers';

/** What one template does in its own way. */
export interface MembershipRoad {
  /** Where plans are chosen, and members find theirs. The card page leads there, too, when the customer gives up. */
  plansPath: string;
  /** Where members go on who were about to join again; to the plans unless given. */
  membersPath?: string;
  /** Asks for what the customer must agree to; some templates ask at the sign-up alone. */
  consentsPath?: string;
  /** Of the card page's window in the phone app. */
  hasToolbar?: boolean;
}

export interface CardStep {
  isUnderAge: Ref<boolean>;
  /** No card was registered, and the customer is still here. */
  hasStopped: Ref<boolean>;
  openCardPage: () => Promise<void>;
}

/** Begins when the page opens: finishes the sign-in, and leads on to the card page or to what is missing before it. */
export function useCardStep({
  plansPath,
  membersPath = plansPath,
  consentsPath,
  hasToolbar,
}: MembershipRoad): CardStep {
  const store = useStore();
  const { dispatch, getters } = store;
  const router = useRouter();
  const isUnderAge = ref(false);
  const hasStopped = ref(false);
  const isLeft = useIsLeft();

  /** The page before this one, if there is something left to do there. This one leaves the history: back is back. */
  function missing(): string | undefined {
    if (!getters.applicationUserLoggedIn) return '/check-email?flow=subscription';
    if (isMember(getters)) return membersPath;
    if (!getters.subscription.id) return plansPath;
    return getters.subscriptionTermsSubmitted ? undefined : consentsPath;
  }

  async function openCardPage(): Promise<void> {
    hasStopped.value = false;
    try {
      await completeSignIn(store, router);
      if (isLeft()) return;
      await dispatch('GATHER_USER_DATA');
      if (isLeft()) return;
      if (getters.applicationUserLoggedIn && !isOldEnough(getters.personData)) {
        isUnderAge.value = true;
        return;
      }
      const before = missing();
      if (before) return await replaceWith(before);

      const [accept, cancel, checkout] = ['/subscription-finished', plansPath, '/checkout'].map(
        (page) => ownAddress() + page,
      ) as [string, string, string];
      const { applicationUserIdpToken, personData } = getters;
      const { countryCode } = personData ?? {};
      const page = await subscriptionService.initializeSubscription(
        applicationUserIdpToken,
        countryCode,
        accept,
        cancel,
        checkout,
      );
      if (isLeft()) return;
      await openHostedPaymentPage(page, { returnsTo: ['/subscription-finished', plansPath], hasToolbar });
    } finally {
      hasStopped.value = !isUnderAge.value;
    }
  }
  onMounted(openCardPage);

  return { isUnderAge, hasStopped, openCardPage };
}

export interface Activation {
  state: Ref<'busy' | 'done' | 'failed'>;
  activate: () => Promise<void>;
}

/** Begins when the page opens, to which the provider leads with the new card. */
export function useActivation({ plansPath }: MembershipRoad): Activation {
  const store = useStore();
  const { dispatch, getters } = store;
  const router = useRouter();
  const { query } = useRoute();
  const state = ref<'busy' | 'done' | 'failed'>('busy');

  async function activate(): Promise<void> {
    state.value = 'busy';
    await completeSignIn(store, router);
    if (!getters.applicationUserLoggedIn) return replaceWith(plansPath);
    let isActivated = false;
    try {
      await subscriptionService.activateSubscriptionPlan(getters.applicationUserIdpToken, {
        planId: getters.subscription.id,
        startDate: new Date().toISOString(),
        authorization: query['authorization'],
        paymentId: query['paymentid'],
      });
      isActivated = true;
    } finally {
      // The answer may have been lost on its way, or the membership have begun before.
      await dispatch('GATHER_USER_DATA').catch(() => undefined);
      state.value = isActivated || isMember(getters) ? 'done' : 'failed';
    }
  }
  onMounted(activate);

  return { state, activate };
}
