import { onScopeDispose } from 'vue';

/**
 * Tells late answers from wanted ones: `const isNewest = begin()` before a request, and after it `isNewest()` is false if
 * another one has begun since, or if the screen has gone.
 */
export function useNewest(): () => () => boolean {
  let newest = 0;
  onScopeDispose(() => newest++);
  return () => {
    const mine = ++newest;
    return () => mine === newest;
  };
}
