import { effectScope, onScopeDispose } from 'vue';
import type { EffectScope } from 'vue';

/** A composable that all who use it at the same time share: it begins with the first of them, and ends with the last. */
export function shareWhileUsed<Result>(use: () => Result): () => Result {
  let current: { scope: EffectScope; result: Result } | undefined;
  let users = 0;
  return () => {
    users++;
    onScopeDispose(() => {
      if (--users) return;
      current?.scope.stop();
      current = undefined;
    });
    if (!current) {
      const scope = effectScope(true);
      current = { scope, result: scope.run(use)! };
    }
    return current.result;
  };
}
