/** What the routes of the templates ask before they open. Each runs after the guard that all routes share. */
import type { NavigationGuardWithThis, RouteLocationNormalized } from 'vue-router';
import { phone } from '@/platform/phone';
import { getStore } from '@/store';

export type Guard = NavigationGuardWithThis<undefined>;

declare module 'vue-router' {
  interface RouteMeta {
    /** Asked at every address of the route; `beforeEnter` is not when a customer goes from one of them to another. */
    guard?: (to: RouteLocationNormalized) => Promise<string | true>;
  }
}

const pendingOrder = '/pending-order';
const obsoleteVersion = '/obsolete-version';

export const hasPendingOrder = async (): Promise<boolean> => Boolean((await getStore()).getters.hasPendingOrder);

/** What only the phone app asks. When the server can't say, the customer goes on: the failed request has been reported. */
const askApp = async <Answer>(
  ask: (versions: typeof import('./appVersion')) => Promise<Answer>,
): Promise<Answer | undefined> => (phone.present ? import('./appVersion').then(ask).catch(() => undefined) : undefined);

export const isTooOld = async (): Promise<boolean> =>
  Boolean(await askApp(({ checkObsoleteVersion }) => checkObsoleteVersion()));
export const askForUpdate = (): Promise<void> => askApp(({ promptAppUpdate }) => promptAppUpdate());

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
