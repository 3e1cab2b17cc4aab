import { nextTick, onScopeDispose, ref } from 'vue';
import type { Ref } from 'vue';
import { i18n } from '@/services/i18n';
import { useStore } from '@/store/core';
import { useAttempt } from './kit/messages/useAttempt';
import { useNotice } from './kit/messages/useNotice';

export interface FreshCatalog {
  /** Gives what `find` finds in the catalog as colleagues have left it by now. */
  read: <Part>(find: () => Part) => Promise<Part>;
  /** Begins to edit a part of the catalog as it is now, or says that it is gone. */
  open: <Part>(find: () => Part | undefined, begin: (part: Part) => unknown) => Promise<void>;
  /** The catalog is being read. */
  isOpening: Ref<boolean>;
}

/** Several people work on the products and the pages of one menu. */
export function useFreshCatalog(): FreshCatalog {
  const { dispatch } = useStore();
  const attempt = useAttempt();
  const notice = useNotice();
  const isOpening = ref(false);
  let isLeft = false;
  onScopeDispose(() => (isLeft = true));

  async function read<Part>(find: () => Part): Promise<Part> {
    await dispatch('refreshProductCatalog');
    // The page has taken what is new.
    await nextTick();
    return find();
  }
  return {
    read,
    isOpening,
    async open(find, begin) {
      isOpening.value = true;
      await attempt(async () => {
        const part = await read(find);
        if (isLeft) return;
        if (part === undefined) void notice.show(i18n.t('admin.kit.deletedByColleague'), 'pending');
        else begin(part);
      });
      isOpening.value = false;
    },
  };
}
