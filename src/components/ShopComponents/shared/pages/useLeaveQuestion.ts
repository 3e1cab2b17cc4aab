import { onScopeDispose } from 'vue';
import type { Ref } from 'vue';
import { useRouter } from 'vue-router';
import type { RouteLocationNormalized } from 'vue-router';
import { useQuestion } from './useQuestion';
import type { OpenQuestion } from './useQuestion';

export interface LeaveQuestion {
  /** What the dialog takes while it is open. */
  question: Readonly<Ref<OpenQuestion | undefined>>;
  leave: () => void;
  stay: () => void;
}

/** Asks before the page is left for one where something would be lost. */
export function useLeaveQuestion(
  isLost: (to: RouteLocationNormalized) => boolean,
  words: () => { header: string; text: string },
): LeaveQuestion {
  const { question, ask } = useQuestion();
  onScopeDispose(useRouter().beforeEach((to) => !isLost(to) || ask(words())));
  const stay = () => question.value?.onClose();
  function leave(): void {
    question.value?.onConfirm();
    stay();
  }
  return { question, leave, stay };
}
