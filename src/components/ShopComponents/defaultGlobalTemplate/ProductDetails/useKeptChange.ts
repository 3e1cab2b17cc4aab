import { computed, onScopeDispose } from 'vue';
import type { ComputedRef, Ref } from 'vue';
import { useRouter } from 'vue-router';
import type { ModalButtons } from '@/components/UtilityComponents/ModalComponent.vue';
import { useQuestion } from '../../shared/pages/useQuestion';
import type { OpenQuestion } from '../../shared/pages/useQuestion';

/** Asks before the page is left with a change of the basket that can't be kept as it is. */
export function useKeptChange(isUnkept: Readonly<Ref<boolean>>): {
  question: Readonly<Ref<OpenQuestion | undefined>>;
  answers: ComputedRef<ModalButtons>;
} {
  const { question, ask } = useQuestion();
  const stop = useRouter().beforeEach(
    () =>
      !isUnkept.value ||
      ask({
        header: 'Din ændring er ikke gemt',
        text: 'Valgene passer ikke sammen endnu. Går du nu, står retten i kurven, som den gjorde før.',
      }),
  );
  onScopeDispose(stop);
  const answers = computed(() => ({
    'Ret valgene': () => question.value?.onClose(),
    'Gå alligevel': () => (question.value?.onConfirm(), question.value?.onClose()),
  }));
  return { question, answers };
}
