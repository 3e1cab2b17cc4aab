/** Yes/no questions of the back office, one at a time. */
import { shallowRef } from 'vue';

export interface Question {
  text: string;
  header?: string;
  /** What the buttons say, in place of "ok" and "cancel". */
  yes?: string;
  no?: string;
  /** A yes takes something away for good: its button is red. */
  isFinal?: boolean;
}
interface OpenQuestion extends Question {
  answer: (isYes: boolean) => void;
}

/** What the frame of the back office shows now. */
export const openQuestion = shallowRef<OpenQuestion>();

/** Asks, and waits for the answer. Closing the question is a no; so is a question that takes its place. */
export type Confirm = (question: string | Question) => Promise<boolean>;

export const useConfirm = (): Confirm => confirm;

const confirm: Confirm = (question) => {
  openQuestion.value?.answer(false);
  return new Promise((resolve) => {
    const asked: OpenQuestion = {
      ...(typeof question === 'string' ? { text: question } : question),
      answer: (isYes) => {
        if (openQuestion.value === asked) openQuestion.value = undefined;
        resolve(isYes);
      },
    };
    openQuestion.value = asked;
  });
};
