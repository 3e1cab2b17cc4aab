import { ref } from 'vue';
import type { Ref } from 'vue';
import { useRouter } from 'vue-router';
import type { TextKey } from '@/services/i18n';
import { useStore } from '@/store/core';
import { completeSignIn } from '../account/completeSignIn';
import { useSending } from '../payment/useSending';
import { failureText } from './changeMembership';

export interface Attempts {
  isBusy: Readonly<Ref<boolean>>;
  /** What the customer reads of the last attempt's failure. */
  problem: Ref<string>;
  /**
   * Does the work unless something is being done already, with a sign-in that is still good: the page may have been
   * open since yesterday. A failure shows the text of that key, and goes on.
   */
  attempt: (failureKey: TextKey, work: () => Promise<unknown>) => Promise<void>;
}

/** For pages with several buttons, each of which fails in its own words. */
export function useAttempts(): Attempts {
  const store = useStore();
  const router = useRouter();
  const { isSending: isBusy, hasFailed, failure, send } = useSending();
  const problem = ref('');

  async function renewSignIn(): Promise<void> {
    const wasSignedIn = store.getters.applicationUserLoggedIn;
    await completeSignIn(store, router);
    if (wasSignedIn && !store.getters.applicationUserLoggedIn) throw new Error('The sign-in has run out.');
  }

  async function attempt(failureKey: TextKey, work: () => Promise<unknown>): Promise<void> {
    if (isBusy.value) return;
    problem.value = '';
    try {
      await send(async () => {
        await renewSignIn();
        await work();
      });
    } finally {
      if (hasFailed.value) problem.value = failureText(failure.value, failureKey);
    }
  }
  return { isBusy, problem, attempt };
}
