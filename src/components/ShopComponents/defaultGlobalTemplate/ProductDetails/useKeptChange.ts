import type { Ref } from 'vue';
import { useLeaveQuestion } from '../../shared/pages/useLeaveQuestion';

/** Asks before the page is left with a change of the basket that can't be kept as it is. */
export const useKeptChange = (isUnkept: Readonly<Ref<boolean>>): ReturnType<typeof useLeaveQuestion> =>
  useLeaveQuestion(
    () => {
      // What is typed counts once its field is left. The browser's "back" leaves none before the page.
      if (document.activeElement instanceof HTMLElement) document.activeElement.blur();
      return isUnkept.value;
    },
    () => ({
      header: 'Din ændring er ikke gemt',
      text: 'Valgene passer ikke sammen endnu. Går du nu, står retten i kurven, som den gjorde før.',
      leave: 'Gå alligevel',
      stay: 'Ret valgene',
    }),
  );
