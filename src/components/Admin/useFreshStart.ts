import { nextTick, onScopeDispose, ref } from 'vue';
import type { Ref } from 'vue';
import { useStore } from '@/store/core';
import { useAttempt } from './kit/messages/useAttempt';

export interface FreshStart {
  /** The catalog is being read. */
  isOpening: Ref<boolean>;
  edit: () => Promise<void>;
}

/**
 * Lists are stored whole: whoever edits a record of the catalog must begin with it as it is now. `begin` unlocks the form,
 * unless staff have gone on to another record meanwhile.
 */
export function useFreshStart(selectedId: () => unknown, begin: () => unknown): FreshStart {
  const { dispatch } = useStore();
  const attempt = useAttempt();
  const isOpening = ref(false);
  let isLeft = false;
  onScopeDispose(() => (isLeft = true));

  async function edit(): Promise<void> {
    const id = selectedId();
    isOpening.value = true;
    const isRead = await attempt(() => dispatch('refreshProductCatalog'));
    // The form has taken what is new.
    await nextTick();
    isOpening.value = false;
    if (isRead && !isLeft && selectedId() === id) begin();
  }
  return { isOpening, edit };
}
