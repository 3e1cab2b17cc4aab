import { computed, ref } from 'vue';
import type { ComputedRef, Ref } from 'vue';
import { appconfig } from '@/config/appconfig';
import { useStore } from '@/store/core';
import { isReadingLegalText } from '../legal/readingLegalText';
import { useSending } from '../payment/useSending';
import { useEnterKey } from './useEnterKey';
import type { PickupTimes } from './usePickupTimes';

interface PickupStepVariant {
  times: PickupTimes;
  /** What the step asks for beside the time and the terms. */
  isComplete: () => boolean;
  /** Sends the order, or leads to where it is sent. */
  order: () => Promise<unknown>;
}

export interface PickupStep {
  termsAccepted: Ref<boolean>;
  readTerms: () => void;
  nextEnabled: ComputedRef<boolean>;
  sendingOrder: Readonly<Ref<boolean>>;
  /** Why the last press led nowhere; empty when there is nothing to tell. */
  problem: ComputedRef<string>;
  goToNextStep: () => Promise<void>;
}

/** The last step before the payment: when the food is fetched, the terms, and the order. */
export function usePickupStep({ times, isComplete, order }: PickupStepVariant): PickupStep {
  const { commit, getters } = useStore();
  const { isSending, hasFailed, send } = useSending();
  const termsAccepted = ref(false);
  const isTimeGone = ref(false);

  const nextEnabled = computed(
    () =>
      termsAccepted.value &&
      !times.isLoading.value &&
      !times.hasFailed.value &&
      times.isPossible.value &&
      isComplete() &&
      !isReadingLegalText(getters),
  );
  const problem = computed(() => {
    if (isTimeGone.value) return 'Tiden er ikke ledig længere. Tjek tidspunktet, og prøv igen.';
    return hasFailed.value ? 'Din ordre blev ikke sendt. Prøv igen.' : '';
  });

  const goToNextStep = () =>
    send(async () => {
      isTimeGone.value = false;
      appconfig.fbPixel('track', 'CompleteRegistration');
      if (!nextEnabled.value) return;
      if (!times.isStillPossible()) {
        isTimeGone.value = true;
        return;
      }
      await times.keep();
      await order();
    });
  useEnterKey(goToNextStep);

  function readTerms(): void {
    commit('TOGGLE_SHOW_TERMS_AND_CONDITIONS');
    window.scrollTo(0, 0);
  }
  return { termsAccepted, readTerms, nextEnabled, sendingOrder: isSending, problem, goToNextStep };
}
