import { onScopeDispose } from 'vue';
import { useRouter } from 'vue-router';
import { i18n } from '@/services/i18n';
import { useConfirm } from '../messages/useConfirm';

export interface LeaveGuard {
  /** Whether what was typed may be lost: asks while there is something to lose. */
  mayLeave: () => Promise<boolean>;
}

/**
 * Keeps staff from losing what they have typed: asks before another page, another record or a closed tab. Whatever closes
 * a form in place, such as Esc in a dialog, asks `mayLeave` first.
 */
export function useLeaveGuard(isChanged: () => boolean, question?: () => string): LeaveGuard {
  const { t } = i18n;
  const confirm = useConfirm();
  const router = useRouter();
  /** The answer holds for the whole way, also where it leads on to another address. */
  let isAllowed = false;
  let asked = 0;

  const mayLeave = async (): Promise<boolean> =>
    !isChanged() ||
    confirm({
      header: t('admin.kit.leaveHeader'),
      text: question?.() ?? t('admin.kit.leaveText'),
      yes: t('admin.kit.leaveButton'),
      no: t('admin.kit.stayButton'),
      isFinal: true,
    });

  const askBrowser = (event: BeforeUnloadEvent) => void (isChanged() && event.preventDefault());
  const stops = [
    router.beforeEach(async () => {
      const turn = (asked += 1);
      isAllowed ||= await mayLeave();
      // Who steps back again is asked anew. The router drops the earlier step by itself; a no would undo it.
      return isAllowed || turn !== asked;
    }),
    router.afterEach(() => void (isAllowed = false)),
    router.onError(() => void (isAllowed = false)),
    () => window.removeEventListener('beforeunload', askBrowser),
  ];
  window.addEventListener('beforeunload', askBrowser);
  onScopeDispose(() => stops.forEach((stop) => stop()));
  return { mayLeave };
}
