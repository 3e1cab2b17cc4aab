import { onScopeDispose } from 'vue';

/** Tells whether the page is gone: an answer that comes late must not move whoever has gone on. */
export function useIsLeft(): () => boolean {
  let isLeft = false;
  onScopeDispose(() => (isLeft = true));
  return () => isLeft;
}
