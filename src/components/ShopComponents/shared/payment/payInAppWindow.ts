/** The provider's page in a window of the phone app. */
import { goTo } from '@/platform/navigation';
import { phone } from '@/platform/phone';
import { returnPath } from './returnAddress';
import type { AppWindow } from './startPayment';

/** Apps that a payment page may open. */
const paymentApps = ['mobilepay:', 'mobilepayonline:', 'vipps:', 'swish:', 'bankid:'];

/** Of several payments, only the newest one's window listens to links. */
let newest: object | undefined;

export interface PaymentWindow extends AppWindow {
  /** Paths of our own pages, to which the provider sends the customer back. */
  returnsTo: readonly string[];
  /** What follows there, with path and query; by default our router opens the page. */
  onReturn?: (path: string) => Promise<unknown>;
}

/** Completes when the window is closed, or when the customer has come back to our own page. */
export async function payInAppWindow(
  address: string,
  { hasToolbar = false, followsLinks = false, returnsTo, onReturn = (path) => goTo(path) }: PaymentWindow,
): Promise<void> {
  const payment = phone.openInApp(address, `location=no,toolbar=${hasToolbar ? 'yes' : 'no'},zoom=no`);
  newest = payment;

  await new Promise<void>((finish) => {
    let isReturning = false;
    /** False for any other address. */
    function comeBack(to: string): boolean {
      const path = returnPath(to, returnsTo);
      if (!path) return false;
      // Closing the window tells of an exit as well: until our page shows, the customer must not order again.
      isReturning = true;
      payment.close();
      void onReturn(path).finally(finish);
      return true;
    }

    payment.onLoadStart(comeBack);
    payment.onExit(() => isReturning || finish());
    payment.onCustomScheme((link) => phone.openExternal(link, paymentApps));
    if (!followsLinks) return;
    phone.universalLinks?.subscribe('mobilePayFinished', ({ url }) => {
      // Also after the customer has closed the window: the payment app may take longer.
      if (newest === payment && !comeBack(url)) finish();
    });
  });
}
