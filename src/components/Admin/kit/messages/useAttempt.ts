import { i18n } from '@/services/i18n';
import { isExplained } from '@/store/errorTexts';
import { useNotice } from './useNotice';

/** `onFailure` learns why it failed, and may give a better text than the general one. */
export type Attempt = (
  work: () => Promise<unknown>,
  onFailure?: (failure: unknown) => string | void,
) => Promise<boolean>;

/** Does what staff have pressed, and tells them when it failed. Resolves to whether it went well. */
export function useAttempt(): Attempt {
  const notice = useNotice();
  return async (work, onFailure) => {
    notice.hide();
    try {
      await work();
      return true;
    } catch (failure) {
      // Few failures are told in a dialog of the application; staff need not read twice of those.
      const text = onFailure?.(failure) || (isExplained(failure) ? undefined : i18n.t('admin.kit.notDone'));
      if (text) void notice.show(text, 'error');
      return false;
    }
  };
}
