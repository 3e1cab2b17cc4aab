import { computed } from 'vue';
import type { ComputedRef, Ref } from 'vue';
import type { ModalButtons } from '@/components/UtilityComponents/ModalComponent.vue';
import { useLeaveQuestion } from '../../shared/pages/useLeaveQuestion';
import type { LeaveQuestion } from '../../shared/pages/useLeaveQuestion';

/** Asks before the page is left with a change of the basket that can't be kept as it is. */
export function useKeptChange(
  isUnkept: Readonly<Ref<boolean>>,
): Pick<LeaveQuestion, 'question'> & { answers: ComputedRef<ModalButtons> } {
  const { question, leave, stay } = useLeaveQuestion(
    () => isUnkept.value,
    () => ({
      header: 'Din ændring er ikke gemt',
      text: 'Valgene passer ikke sammen endnu. Går du nu, står retten i kurven, som den gjorde før.',
    }),
  );
  return { question, answers: computed(() => ({ 'Ret valgene': stay, 'Gå alligevel': leave })) };
}
