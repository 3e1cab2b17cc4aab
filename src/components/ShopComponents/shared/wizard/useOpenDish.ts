import { computed, onScopeDispose } from 'vue';
import type { ComputedRef } from 'vue';
import type { ModalButtons } from '@/components/UtilityComponents/ModalComponent.vue';
import { i18n } from '@/services/i18n';
import type { NamesIn } from '@/services/i18n';
import { useStore } from '@/store/core';
import { useLeaveQuestion } from '../pages/useLeaveQuestion';
import type { LeaveQuestion } from '../pages/useLeaveQuestion';
import { useQuestion } from '../pages/useQuestion';
import { announceOpenDish } from './openDish';
import type { ConfigurationWizard } from './useConfigurationWizard';

/**
 * No choice is lost without a word: whoever pays takes the open dish along, and whoever goes elsewhere is asked. Nor is a
 * dish sold that was only looked at.
 */
export function useOpenDish(
  { complete, giveUp, isEdited, isOpen, isUnkept, item, unit }: ConfigurationWizard,
  isAnswered: () => (() => boolean) | undefined,
): Pick<LeaveQuestion, 'question'> & { answers: ComputedRef<ModalButtons> } {
  const { getters } = useStore();
  const text = (name: NamesIn<'common.openDish'>, params?: { dish: string }) =>
    i18n.t(`common.openDish.${name}`, params);

  const leaving = useLeaveQuestion(
    ({ params }) =>
      isUnkept.value &&
      params['productSelectionId'] !== unit.value.selection.productSelectionId &&
      // Nobody can stay once the order is paid in another tab.
      Boolean(getters.globalSelectedShop && !getters.hasPendingOrder),
    () => ({ header: text('notKept'), text: text(isEdited.value ? 'staysAsItWas' : 'isLeftOut') }),
  );

  const { question: paying, ask } = useQuestion();
  let isWanted = true;
  function answer(wanted: boolean): void {
    isWanted = wanted;
    paying.value?.onConfirm();
    paying.value?.onClose();
  }
  async function bringAlong(): Promise<boolean> {
    if (!isOpen.value) return true;
    if (!isEdited.value && !isUnkept.value) {
      const header = text('isWanted', { dish: item.value.product.name });
      if (!(await ask({ header, text: text('notYetInBasket') }))) return false;
      if (!isWanted) return true;
    }
    return complete(isAnswered());
  }
  const taken = () => (isUnkept.value && !unit.value.lacks.length ? unit.value.selection : undefined);
  onScopeDispose(announceOpenDish({ taken, complete: bringAlong, giveUp }));
  // Staff may take the dish off the menu meanwhile: the button that asked must not wait for ever.
  onScopeDispose(() => paying.value?.onClose());

  return {
    question: computed(() => leaving.question.value ?? paying.value),
    /** The last one is the button that stands out: it loses nothing. */
    answers: computed(() =>
      leaving.question.value
        ? { [text('leave')]: leaving.leave, [text('goOn')]: leaving.stay }
        : { [text('payWithout')]: () => answer(false), [text('takeAlong')]: () => answer(true) },
    ),
  };
}
