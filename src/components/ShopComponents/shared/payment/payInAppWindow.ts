/** The provider's page in a window of the phone app. */
import { goTo } from '@/platform/navigation';
import { phone } from '@/platform/phone';
import { parseAddress, returnPath } from './returnAddress';
import type { PaymentStart } from './startPayment';

/** Apps that a payment page may open: who sends a link is unknown, and another kind could run code or read files. */
const paymentApps = ['mobilepay:', 'mobilepayonline:', 'vipps:', 'swish:', 'bankid:'];

/** Of several payments, only the newest one's window listens to links. */
let newest: object | undefined;

/** Completes when the window is closed, or when the customer has come back to our own payment page. */
export async function payInAppWindow(
  address: string,
  { hasToolbar = false, followsLinks = false }: NonNullable<PaymentStart['appWindow']>,
): Promise<void> {
  const payment = phone.openInApp(address, `location=no,toolbar=${hasToolbar ? 'yes' : 'no'},zoom=no`);
  newest = payment;

  await new Promise<void>((finish) => {
    let isReturning = false;
    /** False for any other address. */
    function comeBack(to: string): boolean {
      const path = returnPath(to);
      if (!path) return false;
      // Closing the window tells of an exit as well: until our page shows, the customer must not order again.
      isReturning = true;
      payment.close();
      void goTo(path).finally(finish);
      return true;
    }

    payment.onLoadStart(comeBack);
    payment.onExit(() => isReturning || finish());
    payment.onCustomScheme((link) => {
      if (paymentApps.includes(parseAddress(link)?.protocol ?? '')) phone.openExternal(link);
    });
    if (!followsLinks) return;
    phone.universalLinks?.subscribe('mobilePayFinished', ({ url }) => {
      // Also after the customer has closed the window: the payment app may take longer.
      if (newest === payment && !comeBack(url)) finish();
    });
  });
}
