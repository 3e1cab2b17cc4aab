/** What the routes of the templates ask before they open. Each runs after the guard that all routes share. */
import type { NavigationGuardWithThis } from 'vue-router';
import { getStore } from '@/store';
import { checkObsoleteVersion, promptAppUpdate } from './appVersion';

export type Guard = NavigationGuardWithThis<undefined>;

const pendingOrder = '/pending-order';
const obsoleteVersion = '/obsolete-version';

export const hasPendingOrder = async (): Promise<boolean> => Boolean((await getStore()).getters.hasPendingOrder);

/** When the server can't say, the customer goes on: the failed request has been reported. */
export const isTooOld = (): Promise<boolean> => checkObsoleteVersion().catch(() => false);
export const askForUpdate = (): Promise<void> => promptAppUpdate().catch(() => undefined);

export const versionGuard: Guard = async () => ((await isTooOld()) ? obsoleteVersion : true);

export const versionAndPendingGuard: Guard = async () => {
  const tooOld = await isTooOld();
  if (await hasPendingOrder()) return pendingOrder;
  return tooOld ? obsoleteVersion : true;
};

export const pendingOrderPageGuard: Guard = async () => {
  if (await isTooOld()) return obsoleteVersion;
  return (await hasPendingOrder()) || '/';
};

export const updatePromptGuard: Guard = async () => {
  await askForUpdate();
  return true;
};

export const updatePromptAndPendingGuard: Guard = async () => {
  await askForUpdate();
  return (await hasPendingOrder()) ? pendingOrder : true;
};

export const updatePromptPendingOrderPageGuard: Guard = async () => {
  await askForUpdate();
  return (await hasPendingOrder()) || '/';
};
