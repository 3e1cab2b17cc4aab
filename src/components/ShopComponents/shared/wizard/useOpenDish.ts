import { computed, onScopeDispose } from 'vue';
import type { ComputedRef } from 'vue';
import type { ModalButtons } from '@/components/UtilityComponents/ModalComponent.vue';
import { i18n } from '@/services/i18n';
import { useStore } from '@/store/core';
import { useLeaveQuestion } from '../pages/useLeaveQuestion';
import type { LeaveQuestion } from '../pages/useLeaveQuestion';
import { announceOpenDish } from './openDish';
import type { ConfigurationWizard } from './useConfigurationWizard';

/** No choice is lost without a word: whoever pays takes the open dish along, and whoever goes elsewhere is asked. */
export function useOpenDish(
  { complete, giveUp, isEdited, isOpen, isUnkept, unit }: ConfigurationWizard,
  isAnswered: () => (() => boolean) | undefined,
): Pick<LeaveQuestion, 'question'> & { answers: ComputedRef<ModalButtons> } {
  const { getters } = useStore();
  onScopeDispose(announceOpenDish({ complete: async () => !isOpen.value || complete(isAnswered()), giveUp }));

  const text = (name: string) => i18n.t(`common.openDish.${name}`);
  const { question, leave, stay } = useLeaveQuestion(
    ({ params }) =>
      isUnkept.value &&
      params['productSelectionId'] !== unit.value.selection.productSelectionId &&
      // Nobody can stay once the order is paid in another tab.
      Boolean(getters.globalSelectedShop && !getters.hasPendingOrder),
    () => ({ header: text('notKept'), text: text(isEdited.value ? 'staysAsItWas' : 'isLeftOut') }),
  );
  /** The last one is the button that stands out: it loses nothing. */
  const answers = computed(() => ({ [text('leave')]: leave, [text('goOn')]: stay }));
  return { question, answers };
}
