import { i18n } from '@/services/i18n';
import { isExplained } from '@/store/errorTexts';
import { useNotice } from './useNotice';
import type { Notice } from './useNotice';

/** `onFailure` learns why it failed, and may give a better text than the general one. */
export type Attempt = (
  work: () => Promise<unknown>,
  onFailure?: (failure: unknown) => string | void,
) => Promise<boolean>;

/** Tells staff that what they pressed was not done: with this text, or in general words. */
export function tellFailure({ show }: Notice, failure: unknown, text?: string | void): void {
  // Few failures are told in a dialog of the application; staff need not read twice of those.
  const told = text || (isExplained(failure) ? undefined : i18n.t('admin.kit.notDone'));
  if (told) void show(told, 'error');
}

/** Does what staff have pressed, and tells them when it failed. Resolves to whether it went well. */
export function useAttempt(): Attempt {
  const notice = useNotice();
  return async (work, onFailure) => {
    notice.hide();
    try {
      await work();
      return true;
    } catch (failure) {
      tellFailure(notice, failure, onFailure?.(failure));
      return false;
    }
  };
}
