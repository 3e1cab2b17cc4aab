import { computed, onScopeDispose } from 'vue';
import type { ComputedRef } from 'vue';
import { i18n } from '@/services/i18n';
import type { NamesIn } from '@/services/i18n';
import { useStore } from '@/store/core';
import { useLeaveQuestion } from '../pages/useLeaveQuestion';
import { useQuestion } from '../pages/useQuestion';
import type { OpenQuestion } from '../pages/useQuestion';
import { announceOpenDish, priceWith } from './openDish';
import type { OpenDish } from './openDish';
import type { Wizard } from './useConfigurationWizard';

/**
 * No choice is lost without a word: whoever pays takes the open dish along, and whoever goes elsewhere is asked. Nor is a
 * dish sold that was only looked at. Answers the question that is open.
 */
export function useOpenDish(
  { complete, declare, isOpen, item, state, unit }: Wizard,
  isAnswered: () => (() => boolean) | undefined,
): ComputedRef<OpenQuestion | undefined> {
  const { getters } = useStore();
  const text = (name: NamesIn<'common.openDish'>, params?: Record<'dish' | 'price', string>) =>
    i18n.t(`common.openDish.${name}`, params);

  const leaving = useLeaveQuestion(
    ({ params }) =>
      ['wanted', 'changed'].includes(state.value) &&
      params['productSelectionId'] !== unit.value.selection.productSelectionId &&
      // Nobody can stay once the order is paid in another tab.
      Boolean(getters.globalSelectedShop && !getters.hasPendingOrder),
    () => ({
      header: text('notKept'),
      text: text(state.value === 'changed' ? 'staysAsItWas' : 'isLeftOut'),
      leave: text('leave'),
      stay: text('goOn'),
    }),
  );

  const { question: paying, choose } = useQuestion();
  const bringAlong: OpenDish['complete'] = async (formatPrice) => {
    if (!isOpen.value) return true;
    if (state.value === 'looked at') {
      const { change } = priceWith(getters, unit.value.selection);
      const words = { dish: item.value.product.name, price: formatPrice(change) };
      const answer = await choose({
        header: text('isWanted', words),
        text: text('notYetInBasket', words),
        answers: { payWithout: text('payWithout'), takeAlong: text('takeAlong') },
      });
      if (answer !== 'takeAlong') return answer === 'payWithout';
      declare('wanted');
    }
    return complete(isAnswered());
  };
  /** In the order it will be as it is open: something may have been sold out since it was ordered. */
  const taken = () =>
    ['looked at', 'settled'].includes(state.value) || unit.value.lacks.length ? undefined : unit.value.selection;
  onScopeDispose(announceOpenDish({ taken, complete: bringAlong, giveUp: () => declare('settled') }));
  // Staff may take the dish off the menu meanwhile: the button that asked must not wait for ever.
  onScopeDispose(() => paying.value?.onClose());

  return computed(() => leaving.value ?? paying.value);
}
