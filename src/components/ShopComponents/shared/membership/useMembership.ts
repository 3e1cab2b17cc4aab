import { computed, watch } from 'vue';
import type { ComputedRef } from 'vue';
import { useRoute, useRouter } from 'vue-router';
import { i18n } from '@/services/i18n';
import { subscriptionService } from '@/services/subscriptionService';
import { ownAddress } from '@/services/utils/address';
import { useStore } from '@/store/core';
import { completeSignIn } from '../account/completeSignIn';
import { useIsLeft } from '../pages/useIsLeft';
import { useQuestion } from '../pages/useQuestion';
import { changeMembership, failureText, UnknownOutcome } from './changeMembership';
import { findPlan } from './findPlan';
import { membershipView } from './membershipView';
import type { MembershipView } from './membershipView';
import { isMember, openHostedPaymentPage } from './subscriptionHelpers';
import { useAttempts } from './useAttempts';
import type { Attempts } from './useAttempts';

export interface Membership extends Omit<Attempts, 'attempt'>, Pick<ReturnType<typeof useQuestion>, 'question'> {
  /** None for who is no member. */
  view: ComputedRef<MembershipView | undefined>;
  /** Leaves for the page where another card is registered. */
  updateCard: () => Promise<void>;
  resumeSubscription: () => Promise<void>;
  upgradePlan: () => Promise<void>;
  downgradePlan: () => Promise<void>;
}

const texts = 'shopComponents.gt2.subscriptionPlansWrapper';

/**
 * The customer's membership and what can be changed of it at once. `cardReturnsTo` is the path of the page that shows
 * it: there the customer comes back with a new card, which is taken into use.
 */
export function useMembership(cardReturnsTo: string): Membership {
  const store = useStore();
  const { getters } = store;
  const route = useRoute();
  const router = useRouter();
  const { isBusy, problem, attempt } = useAttempts();
  const { question, ask } = useQuestion();
  const isLeft = useIsLeft();

  const view = computed(() =>
    isMember(getters) ? membershipView(getters.customerDetails!, getters.featureToggles) : undefined,
  );
  /** What was changed before stays changed, also when its news can't be read: that failure is not the change's. */
  const reload = () => store.dispatch('GATHER_USER_DATA').catch(() => undefined);
  const token = () => getters.applicationUserIdpToken;
  const shopId = () => getters.globalSelectedShop?.id;

  /** The address is cleaned also after a failure: the same card is not offered twice. */
  async function takeNewCard(): Promise<void> {
    const { authorization, paymentid: paymentId, ...query } = route.query;
    if (!authorization || !paymentId) return;
    // No attempt of its own: in the phone app, the one that opened the card page may not have ended yet.
    const card = () => JSON.stringify(getters.subscriptionDetails?.cardDetails);
    const before = card();
    try {
      await changeMembership(store, {
        change: () => subscriptionService.updateSubscriptionPlan(token(), { authorization, paymentId }),
        isChanged: () => card() !== before,
      });
    } catch (failure) {
      problem.value = failureText(failure, `${texts}.cardNotSaved`);
      throw failure;
    } finally {
      await router.replace({ path: route.path, query });
    }
  }
  async function refresh(): Promise<void> {
    await completeSignIn(store, router);
    try {
      await takeNewCard();
    } finally {
      await reload();
    }
  }
  // The phone app comes back from the card page without loading this one anew.
  watch(
    () => route.query['paymentid'],
    (paymentId, before) => (paymentId || !before ? refresh() : undefined),
    { immediate: true },
  );

  const updateCard = () =>
    attempt(`${texts}.cardPageNotOpened`, async () => {
      const [accept, checkout] = [ownAddress() + cardReturnsTo, `${ownAddress()}/checkout`];
      const page = await subscriptionService.initializeUpdateSubscription(token(), accept, accept, checkout);
      if (isLeft()) return;
      await openHostedPaymentPage(page, { returnsTo: [cardReturnsTo] });
    });

  const resumeSubscription = () =>
    attempt(`${texts}.notResumed`, async () => {
      await changeMembership(store, {
        change: () => subscriptionService.changeSubscriptionState(token(), shopId(), 'resume'),
        isChanged: () => view.value?.state === 'running',
      });
      await reload();
    });

  async function switchPlan(
    target: string,
    asked: { text: string; ok: 'upgradePlan' | 'downgradePlan' },
  ): Promise<void> {
    if (!(await ask(asked))) return;
    await attempt(`${texts}.notSwitched`, async () => {
      const toPlanId = (await findPlan(target))?.id;
      if (!toPlanId) throw new Error(`The server has no plan "${target}".`);
      const change = () =>
        changeMembership(store, {
          change: () => subscriptionService.switchSubscriptionPlan(token(), shopId(), { toPlanId, prorate: true }),
          isChanged: () => view.value?.planName === target,
        }).then(
          () => true,
          (failure: unknown) => {
            if (failure instanceof UnknownOutcome) throw failure;
            return false;
          },
        );
      while (!(await change())) {
        const text = i18n.t(`${texts}.switchingPlansFailed`);
        if (!(await ask({ text, ok: 'tryAgain' }))) return;
      }
      await reload();
    });
  }
  async function upgradePlan(): Promise<void> {
    const target = view.value?.upgradesTo;
    if (!target) return;
    const text = `${i18n.t(`${texts}.planUpgrade`)} ${target}`;
    await switchPlan(target, { text, ok: 'upgradePlan' });
  }
  async function downgradePlan(): Promise<void> {
    const target = view.value?.downgradesTo;
    if (!target) return;
    const text = `${i18n.t(`${texts}.planDowngrade`)} ${target} ${i18n.t(`${texts}.planDowngradeSuffix`)}`;
    await switchPlan(target, { text, ok: 'downgradePlan' });
  }

  return { view, isBusy, problem, question, updateCard, resumeSubscription, upgradePlan, downgradePlan };
}
