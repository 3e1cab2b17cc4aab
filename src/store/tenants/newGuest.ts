import { appconfig } from '@/config/appconfig';
import { untilReachable } from '@/services/siteConnection';
import { forgetValues, valueKeys } from '../persistence';
import { parsed } from '../stateTexts';
import { isStaffDevice, persistedRecordKey } from '../storageReset';
import { isPayingAtTerminal, longestPaymentMs } from './terminalPayment';

const openOrders = 'sentOrders.persistedData.open';

/**
 * A kiosk may start in the middle of an order: whoever comes then finds nothing of it. It keeps its shop and the texts, and
 * speaks its own language again. An order that is being paid stays known, apart from the basket: whoever has paid for it
 * gets its number.
 */
export function forgetLastGuest(): void {
  // The browser's "back" shows the page as it was left for the payment.
  addEventListener('pageshow', async ({ persisted }) => {
    if (!persisted || hasJustOrdered()) return;
    await untilReachable();
    location.reload();
  });
  // Who is paying, or comes back from it, is still there.
  if (isPayingAtTerminal() || (comesFromPaying() && hasJustOrdered())) return;
  if (/^\/admin(\/|$)/.test(location.pathname) || isStaffDevice()) return;
  forgetValues(
    persistedRecordKey,
    localStorage,
    (name) => !/^(shop|localization)\./.test(name) && !name.startsWith(`${openOrders}.`),
  );
  const language = `${persistedRecordKey}.localization.persistedData.lastLocaleUsed`;
  if (localStorage.getItem(language)) localStorage.setItem(language, JSON.stringify(appconfig.tenantConfig.locale));
  sessionStorage.clear();
}

const comesFromPaying = (): boolean =>
  /^\/payment(\/|$)/.test(location.pathname) || location.search.includes('status=cancel');

/** A payment page can be left open: whoever leads it back here later is somebody else. */
const hasJustOrdered = (): boolean =>
  valueKeys(`${persistedRecordKey}.${openOrders}`, localStorage)
    .map((name) => parsed(localStorage.getItem(name)) as { sentAt?: string } | undefined)
    .some((order) => Date.now() - Date.parse(order?.sentAt ?? '') < longestPaymentMs);
