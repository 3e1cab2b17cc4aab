/** Short messages at the lower edge of the back office, one at a time. */
import { shallowRef } from 'vue';

interface OpenNotice {
  /** Another one may say the same. */
  id: symbol;
  text: string;
  /** A colour of the theme. */
  color?: string;
  close: () => void;
}

/** What the frame of the back office shows now. */
export const openNotice = shallowRef<OpenNotice>();

export interface Notice {
  /** Resolves when the message has gone: once it could be read, by its button, or because another one took its place. */
  show: (text: string, color?: string) => Promise<void>;
  /** Takes away what this user of the notice has shown last, if it still stands. */
  hide: () => void;
}

export function useNotice(): Notice {
  let mine: OpenNotice | undefined;
  return {
    show: (text, color) => {
      openNotice.value?.close();
      return new Promise((resolve) => {
        const notice: OpenNotice = {
          id: Symbol(text),
          text,
          color,
          close: () => {
            if (openNotice.value === notice) openNotice.value = undefined;
            resolve();
          },
        };
        openNotice.value = mine = notice;
      });
    },
    hide: () => mine?.close(),
  };
}
