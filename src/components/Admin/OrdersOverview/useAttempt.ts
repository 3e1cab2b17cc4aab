import { i18n } from '@/services/i18n';
import { useNotice } from '../kit/useNotice';

/** Does what staff have pressed, and tells them when it failed. Resolves to whether it went well. */
export function useAttempt(): (work: () => Promise<unknown>) => Promise<boolean> {
  const notice = useNotice();
  return async (work) => {
    notice.hide();
    try {
      await work();
      return true;
    } catch {
      // The request has been logged, but few failures bring a text of their own.
      void notice.show(i18n.t('admin.ordersOverview.ordersMain.notDone'), 'error');
      return false;
    }
  };
}
