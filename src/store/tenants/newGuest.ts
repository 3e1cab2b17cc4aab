import { appconfig } from '@/config/appconfig';
import { forgetValues } from '../persistence';
import { isStaffDevice, persistedRecordKey } from '../storageReset';
import { isPayingAtTerminal } from './terminalPayment';

/**
 * A kiosk may start in the middle of an order: whoever comes then finds nothing of it. It keeps its shop and the texts, and
 * speaks its own language again. An order that is being paid stays known, apart from the basket: whoever has paid for it
 * gets its number.
 */
export function forgetLastGuest(): void {
  const { pathname, search } = location;
  // Who is paying, or comes back from it, is still there.
  if (isPayingAtTerminal()) return;
  if (/^\/(admin|payment)(\/|$)/.test(pathname) || search.includes('status=cancel') || isStaffDevice()) return;
  forgetValues(
    persistedRecordKey,
    localStorage,
    (name) => !/^(shop|localization|sentOrders\.persistedData\.open)\./.test(name),
  );
  const language = `${persistedRecordKey}.localization.persistedData.lastLocaleUsed`;
  if (localStorage.getItem(language)) localStorage.setItem(language, JSON.stringify(appconfig.tenantConfig.locale));
  sessionStorage.clear();
}
