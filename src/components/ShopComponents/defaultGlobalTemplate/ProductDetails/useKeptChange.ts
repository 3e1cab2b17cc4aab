import type { Ref } from 'vue';
import { useLeaveQuestion } from '../../shared/pages/useLeaveQuestion';

/** Asks before the page is left with a change of the basket that can't be kept as it is. */
export const useKeptChange = (isUnkept: Readonly<Ref<boolean>>): ReturnType<typeof useLeaveQuestion> =>
  useLeaveQuestion(
    () => isUnkept.value,
    () => ({
      header: 'Din ændring er ikke gemt',
      text: 'Valgene passer ikke sammen endnu. Går du nu, står retten i kurven, som den gjorde før.',
      leave: 'Gå alligevel',
      stay: 'Ret valgene',
    }),
  );
