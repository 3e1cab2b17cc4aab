import { computed, ref, watch } from 'vue';
import type { ComputedRef, Ref } from 'vue';
import { holdTaps } from '@/components/UtilityComponents/holdTaps';
import { danishOr } from '@/services/i18n';
import { useStore } from '@/store/core';
import { isPickupRefused } from '@/store/modules/cart/refusals';
import { isReadingLegalText } from '../legal/readingLegalText';
import { useSendingOrder } from '../payment/useSendingOrder';
import { useEnterKey } from './useEnterKey';
import type { PickupTimes } from './usePickupTimes';

export interface PickupStepVariant {
  times: PickupTimes;
  /** What the step asks for beside the time and the terms. */
  isComplete: () => boolean;
  /** What follows: sends the order, or leads to where it is sent. */
  order: () => Promise<unknown>;
  /** Told of every press, also of one that leads nowhere. */
  onPress?: () => void;
  /** Where the terms can be read, and the way back from there; over the step unless given. */
  readTerms?: () => unknown;
}

export interface PickupStep {
  termsAccepted: Ref<boolean>;
  readTerms: () => void;
  /** All is answered. Else the button leads to what the form lacks. */
  nextEnabled: ComputedRef<boolean>;
  sendingOrder: Readonly<Ref<boolean>>;
  /** The shop has refused the order, and the times show what it offers now. Another shop may take it. */
  isRefused: Readonly<Ref<boolean>>;
  /** Why the last press led nowhere; empty when there is nothing to tell. */
  problem: ComputedRef<string>;
  goToNextStep: () => Promise<void>;
}

/** The last step before the payment: when the food is fetched, the terms, and the order. */
export function usePickupStep({ times, isComplete, order, onPress, ...variant }: PickupStepVariant): PickupStep {
  const { commit, getters } = useStore();
  const { isSending, problem: unsent, send } = useSendingOrder();
  const termsAccepted = ref(false);
  const isRefused = ref(false);

  const nextEnabled = computed(
    () =>
      termsAccepted.value &&
      !times.isLoading.value &&
      !times.hasFailed.value &&
      Boolean(times.pickupTime.value) &&
      isComplete() &&
      !isReadingLegalText(getters),
  );
  const problem = computed(() =>
    // Where no time is left, that is told in its place.
    times.isReplaced.value
      ? danishOr(
          'Tiden er ikke ledig længere. Tjek tidspunktet, og prøv igen.',
          'That time is no longer free. Check the time and try again.',
        )
      : unsent.value,
  );

  // A telephone call may take longer than the kitchen waits. What is being paid stays as it was sent.
  watch(
    () => times.isOutdated.value && !isSending.value,
    (isOutdated) => isOutdated && times.chooseTime(),
  );
  // A tap that is on its way, such as the second of two, would order for a time that nobody has read.
  watch(times.isReplaced, (isReplaced) => isReplaced && holdTaps(), { flush: 'sync' });
  // Where it led back to the basket, the button leads to the payment once there are times again.
  watch(times.unavailableText, (text) => !text && holdTaps());

  const goToNextStep = () =>
    send(async () => {
      onPress?.();
      if (!nextEnabled.value || !times.isStillPossible()) return;
      await times.keep();
      try {
        await order();
      } catch (failure) {
        isRefused.value = isPickupRefused(failure);
        if (isRefused.value) await times.lookAgain();
        throw failure;
      }
    });
  useEnterKey(goToNextStep);

  function showTerms(): void {
    commit('TOGGLE_SHOW_TERMS_AND_CONDITIONS');
    window.scrollTo(0, 0);
  }
  const readTerms = () => void (variant.readTerms ?? showTerms)();
  return { termsAccepted, readTerms, nextEnabled, sendingOrder: isSending, isRefused, problem, goToNextStep };
}
