/** Parts of the application come on demand. Some can't: the connection is gone, or a deployment has replaced the files. */
import type { App } from 'vue';
import { START_LOCATION } from 'vue-router';
import type { Router } from 'vue-router';
import { appconfig } from '@/config/appconfig';
import { danishOr } from '@/services/i18n';
import { isSiteReachable } from '@/services/siteConnection';
import type { Store } from '@/store/core';
import { reportFailure } from './failures';

/** As Chromium, Firefox, Safari and the build's own loader word it. */
const lost = /dynamically imported module|module script failed|preload CSS/;
export const isLost = (error: unknown): boolean => lost.test(String(error));

/** Until there may be a connection again. */
const pause = () =>
  new Promise((end) => {
    setTimeout(end, 5000);
    addEventListener('online', end, { once: true });
  });

/** Once there is a connection again, the message has nothing to say: it goes by itself, also where nobody is. */
async function tell({ commit, dispatch, getters }: Store): Promise<void> {
  const friendlyMessage = danishOr(
    'Siden kunne ikke hentes. Tjek din forbindelse, og prøv igen.',
    'The page could not be loaded. Check your connection and try again.',
  );
  commit('ADD_GLOBAL_ERROR', { friendlyMessage });
  do await pause();
  while (!(await isSiteReachable()));
  if (getters.globalErrorMessage === friendlyMessage) await dispatch('CLEAR_GLOBAL_ERRORS');
}

/** A page that lacks the part right after its own start would lack it again. */
const justStarted = 10_000;
/** What staff have typed, and a kiosk's basket, would be gone. */
const canReload = () => appconfig.channelAlias() !== 'kiosk' && !location.pathname.startsWith('/admin');

/** Of a screen that stands already. A fresh page knows the new files, and goes on where the customer was. */
export async function replaceLostPart(store: Store): Promise<void> {
  if (canReload() && performance.now() > justStarted && (await isSiteReachable())) window.location.reload();
  else await tell(store);
}

/** In the phone app, addresses differ only behind their `#`: going to one would load no fresh page. */
function loadAnew(address: string): void {
  if (!appconfig.mobile.isMobileApp()) return window.location.assign(address);
  window.history.pushState(null, '', address);
  window.location.reload();
}

export function followFailedNavigations(app: App, router: Router, store: Store): void {
  router.onError(async (error: unknown, to, from) => {
    // The page is left empty, so the reporter offers help.
    if (from === START_LOCATION) app.unmount();
    void reportFailure(error);
    if (from === START_LOCATION || !isLost(error)) return;
    if (await isSiteReachable()) loadAnew(router.resolve(to).href);
    else await tell(store);
  });
}
