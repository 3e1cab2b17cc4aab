import { appconfig } from '@/config/appconfig';
import { phone } from '@/platform/phone';
import { serverDataService } from '@/services/serverDataService';
import { getStore } from '@/store';

/**
 * Whether the installed phone app is older than the server allows. Asked afresh each time, so that a raised minimum
 * takes effect at once. False in a browser, which asks nothing.
 */
export async function checkObsoleteVersion(): Promise<boolean> {
  if (!phone.present) return false;
  const serverData = await serverDataService.getServerData();
  const minimum = serverData.tenantSettings?.minimumMobileVersion?.[phone.platformId as 'ios' | 'android'];
  const isObsolete = Boolean(minimum) && compareVersions(minimum!, phone.version) > 0;
  // What the page then says was written together with the new minimum.
  if (isObsolete) (await getStore()).commit('SET_SERVER_DATA', serverData);
  return isObsolete;
}

/** Asks the user of an outdated app to update, and waits for the answer. */
export async function promptAppUpdate(): Promise<void> {
  if (!(await checkObsoleteVersion())) return;
  const pressed = await phone.confirm({
    message: 'Venligst opdatér din app for at fortsætte!',
    title: 'Advarsel',
    buttons: ['Opdatér'],
  });
  const { appStoreUrl, playStoreUrl } = appconfig.mobile.mobileEnvConfig();
  const store = { ios: appStoreUrl, android: playStoreUrl }[phone.platformId];
  if (pressed === 1 && store) phone.openExternal(store);
}

/** Part by part, as numbers: "2.10" is newer than "2.9". Positive when the first is newer. */
export function compareVersions(one: string, other: string): number {
  const [left, right] = [one, other].map((version) => version.split('.').map((part) => parseInt(part, 10) || 0));
  for (let index = 0; index < Math.max(left!.length, right!.length); index++) {
    const difference = (left![index] ?? 0) - (right![index] ?? 0);
    if (difference) return difference;
  }
  return 0;
}
