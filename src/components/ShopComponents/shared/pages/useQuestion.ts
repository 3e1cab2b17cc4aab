import { shallowRef } from 'vue';
import type { ShallowRef } from 'vue';
import type { ModalButtons } from '@/components/UtilityComponents/ModalComponent.vue';
import type { ButtonName } from '@/components/UtilityComponents/modalLabels';

interface Words {
  header?: string;
  text?: string;
}

interface Question extends Words {
  /** What the buttons say. `cancel` is null where there is nothing to decide: then there is one button. */
  ok?: ButtonName;
  cancel?: ButtonName | null;
}

interface Choice<Answer extends string> extends Words {
  /** What each answer's button says. The last one stands out: it should lose nothing. */
  answers: Record<Answer, string>;
}

export interface OpenQuestion extends Question {
  dialogOpened: true;
  onConfirm?: () => void;
  onClose: () => void;
  customButtons?: ModalButtons;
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
  /** The answer whose button was pressed. None when the dialog was closed in any other way. */
  choose: <Answer extends string>(choice: Choice<Answer>) => Promise<Answer | undefined>;
} {
  const question = shallowRef<OpenQuestion>();
  type Press<Answer> = (answer: Answer) => () => void;
  const open = <Answer>(describe: (press: Press<Answer>) => Omit<OpenQuestion, 'dialogOpened'>): Promise<Answer> =>
    new Promise((resolve) => {
      // Whoever asked before must not wait for ever.
      question.value?.onClose();
      const press: Press<Answer> = (answer) => () => {
        question.value = undefined;
        resolve(answer);
      };
      question.value = { ...describe(press), dialogOpened: true };
    });

  return {
    question,
    // The dialog closes itself after "ok", too: the first answer counts.
    ask: (asked) => open<boolean>((press) => ({ ...asked, onConfirm: press(true), onClose: press(false) })),
    choose: <Answer extends string>({ answers, ...words }: Choice<Answer>) =>
      open<Answer | undefined>((press) => ({
        ...words,
        onClose: press(undefined),
        customButtons: Object.fromEntries(
          Object.entries<string>(answers).map(([answer, label]) => [label, press(answer as Answer)]),
        ),
      })),
  };
}
