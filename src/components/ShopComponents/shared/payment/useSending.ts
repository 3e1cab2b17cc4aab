import { readonly, ref, shallowRef } from 'vue';
import type { Ref } from 'vue';
import { isExplained } from '@/store/errorTexts';

export interface Sending {
  /** From the press until the customer may press again. */
  isSending: Readonly<Ref<boolean>>;
  /** The last try failed, and nothing has told the customer why: the screen does. */
  hasFailed: Readonly<Ref<boolean>>;
  /** What the last try ended with. */
  failure: Readonly<Ref<unknown>>;
  /** Does the work unless it is being done already. A failure goes on to the application's reporter. */
  send: (work: () => Promise<unknown>) => Promise<void>;
}

/** For buttons whose second press would cost the customer something. */
export function useSending(): Sending {
  const isSending = ref(false);
  const hasFailed = ref(false);
  const failure = shallowRef<unknown>();

  async function send(work: () => Promise<unknown>): Promise<void> {
    if (isSending.value) return;
    isSending.value = true;
    hasFailed.value = false;
    try {
      await work();
    } catch (error) {
      failure.value = error;
      hasFailed.value = !isExplained(error);
      throw error;
    } finally {
      isSending.value = false;
    }
  }
  return { isSending: readonly(isSending), hasFailed: readonly(hasFailed), failure, send };
}
