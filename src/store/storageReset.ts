import { appconfig } from '@/config/appconfig';
import type { TenantSettings } from '@/domain/records/serverData';
import { forgetValues } from './persistence';

/** Where one host serves several brands, each keeps its own basket and sign-in. */
export const persistedRecordKey = `shopState${appconfig.tenantId}`;
const lastResetKey = 'lastLocalStorageRemoval';

/**
 * Whether the page can save its state. The server may ask every device to forget what it saved before a moment;
 * a device that was never reset starts with a reset.
 */
export function prepareStorage(settings?: TenantSettings): boolean {
  try {
    localStorage.setItem('testingLocalStorage', '1');
    const lastReset = Number.parseInt(localStorage.getItem(lastResetKey) ?? '', 10);
    const resetAfter = settings?.removeLocalStorageDataAfterTimestamp;
    if (Number.isNaN(lastReset) || (typeof resetAfter === 'number' && lastReset < resetAfter)) {
      localStorage.setItem(lastResetKey, String(Date.now()));
      localStorage.removeItem(persistedRecordKey);
      forgetValues(persistedRecordKey, localStorage);
      console.log('Local storage reset completed');
    }
    return true;
  } catch {
    return false;
  }
}

/** Whether staff have signed in on this device. */
export const isStaffDevice = (): boolean =>
  Boolean(localStorage.getItem(`${persistedRecordKey}.admin.persistedData.jwtToken`)?.startsWith('"'));
