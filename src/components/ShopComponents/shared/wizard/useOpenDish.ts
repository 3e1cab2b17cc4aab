import { computed, onScopeDispose } from 'vue';
import type { ComputedRef } from 'vue';
import { i18n } from '@/services/i18n';
import type { NamesIn } from '@/services/i18n';
import { useStore } from '@/store/core';
import { useLeaveQuestion } from '../pages/useLeaveQuestion';
import { useQuestion } from '../pages/useQuestion';
import type { OpenQuestion } from '../pages/useQuestion';
import { announceOpenDish } from './openDish';
import type { ConfigurationWizard } from './useConfigurationWizard';

/**
 * No choice is lost without a word: whoever pays takes the open dish along, and whoever goes elsewhere is asked. Nor is a
 * dish sold that was only looked at. Answers the question that is open.
 */
export function useOpenDish(
  { complete, giveUp, isEdited, isOpen, isUnkept, item, unit }: ConfigurationWizard,
  isAnswered: () => (() => boolean) | undefined,
): ComputedRef<OpenQuestion | undefined> {
  const { getters } = useStore();
  const text = (name: NamesIn<'common.openDish'>, params?: { dish: string }) =>
    i18n.t(`common.openDish.${name}`, params);

  const leaving = useLeaveQuestion(
    ({ params }) =>
      isUnkept.value &&
      params['productSelectionId'] !== unit.value.selection.productSelectionId &&
      // Nobody can stay once the order is paid in another tab.
      Boolean(getters.globalSelectedShop && !getters.hasPendingOrder),
    () => ({
      header: text('notKept'),
      text: text(isEdited.value ? 'staysAsItWas' : 'isLeftOut'),
      leave: text('leave'),
      stay: text('goOn'),
    }),
  );

  const { question: paying, choose } = useQuestion();
  async function bringAlong(): Promise<boolean> {
    if (!isOpen.value) return true;
    if (!isEdited.value && !isUnkept.value) {
      const answer = await choose({
        header: text('isWanted', { dish: item.value.product.name }),
        text: text('notYetInBasket'),
        answers: { payWithout: text('payWithout'), takeAlong: text('takeAlong') },
      });
      if (answer !== 'takeAlong') return answer === 'payWithout';
    }
    return complete(isAnswered());
  }
  const taken = () => (isUnkept.value && !unit.value.lacks.length ? unit.value.selection : undefined);
  onScopeDispose(announceOpenDish({ taken, complete: bringAlong, giveUp }));
  // Staff may take the dish off the menu meanwhile: the button that asked must not wait for ever.
  onScopeDispose(() => paying.value?.onClose());

  return computed(() => leaving.value ?? paying.value);
}
