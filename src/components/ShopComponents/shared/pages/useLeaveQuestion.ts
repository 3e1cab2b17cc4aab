import { onScopeDispose } from 'vue';
import { useRouter } from 'vue-router';
import type { RouteLocationNormalized } from 'vue-router';
import { useQuestion } from './useQuestion';

interface LeaveWords {
  header: string;
  text: string;
  /** What the buttons say. */
  leave: string;
  stay: string;
}

/** Asks before the page is left for one where something would be lost. Answers what the dialog takes while it is open. */
export function useLeaveQuestion(
  isLost: (to: RouteLocationNormalized) => boolean,
  words: () => LeaveWords,
): ReturnType<typeof useQuestion>['question'] {
  const { question, choose } = useQuestion();
  async function mayLeave(): Promise<boolean> {
    const { header, text, leave, stay } = words();
    return (await choose({ header, text, answers: { leave, stay } })) === 'leave';
  }
  onScopeDispose(useRouter().beforeEach((to) => !isLost(to) || mayLeave()));
  return question;
}
