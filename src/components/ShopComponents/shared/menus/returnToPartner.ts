import { appconfig } from '@/config/appconfig';

/** Sends customers back to the partner's portal that they came from, once. False for those who came from none. */
export function returnToPartner(): boolean {
  const partner = appconfig.devazuzezuRedirectUrl();
  localStorage.setItem(appconfig.devazuzezuRedirectUrlStorageKey(), '');
  if (partner) location.replace(partner);
  return Boolean(partner);
}
