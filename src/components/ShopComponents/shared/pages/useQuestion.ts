import { shallowRef } from 'vue';
import type { ShallowRef } from 'vue';
import type { ButtonName } from '@/components/UtilityComponents/modalLabels';

interface Question {
  header?: string;
  text?: string;
  /** What the buttons say. `cancel` is null where there is nothing to decide: then there is one button. */
  ok?: ButtonName;
  cancel?: ButtonName | null;
}

export interface OpenQuestion extends Question {
  dialogOpened: true;
  onConfirm: () => void;
  onClose: () => void;
}

/**
 * Asks the customer and waits for the answer:
 * `<ConfirmationDialog v-if="question" v-bind="question" />` and `if (await ask({ header, text })) …`
 */
export function useQuestion(): {
  /** What the dialog takes while it is open. */
  question: Readonly<ShallowRef<OpenQuestion | undefined>>;
  /** False when the dialog was closed in any other way than by "ok". */
  ask: (question: Question) => Promise<boolean>;
} {
  const question = shallowRef<OpenQuestion>();
  const ask = (asked: Question): Promise<boolean> =>
    new Promise((answer) => {
      // The dialog closes itself after "ok", too: the first answer counts.
      question.value = {
        ...asked,
        dialogOpened: true,
        onConfirm: () => answer(true),
        onClose: () => {
          question.value = undefined;
          answer(false);
        },
      };
    });
  return { question, ask };
}
