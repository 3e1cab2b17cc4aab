import { appconfig } from '@/config/appconfig';
import { forgetValues } from '../persistence';
import { isStaffDevice, persistedRecordKey } from '../storageReset';

/**
 * A kiosk may start in the middle of an order: whoever comes then finds nothing of it. It keeps its shop and the texts, and
 * speaks its own language again.
 */
export function forgetLastGuest(): void {
  const { pathname, search } = location;
  // Who comes back from paying is still there.
  if (/^\/(admin|payment)(\/|$)/.test(pathname) || search.includes('status=cancel') || isStaffDevice()) return;
  forgetValues(persistedRecordKey, localStorage, (name) => !/^(shop|localization)\./.test(name));
  const language = `${persistedRecordKey}.localization.persistedData.lastLocaleUsed`;
  if (localStorage.getItem(language)) localStorage.setItem(language, JSON.stringify(appconfig.tenantConfig.locale));
  sessionStorage.clear();
}
