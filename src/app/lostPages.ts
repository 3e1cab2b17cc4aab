/**
 * Parts of the application come on demand. What the browser itself couldn't import, it never will until the page is loaded
 * anew: mostly because a deployment has replaced the file. Of a lost connection `untilThere` takes care.
 */
import type { App } from 'vue';
import { START_LOCATION } from 'vue-router';
import type { Router } from 'vue-router';
import { appconfig } from '@/config/appconfig';
import { isSiteReachable } from '@/services/siteConnection';
import { waitForConnection } from '@/services/untilThere';
import { reportFailure } from './failures';

/** As Chromium, Firefox and Safari word it. */
const lost = /dynamically imported module|module script failed/;
export const isLost = (error: unknown): boolean => lost.test(String(error));

/** A page that lacks the part right after its own start would lack it again. */
const justStarted = 10_000;
/** What staff have typed, and a kiosk's basket, would be gone. */
const canReload = () => appconfig.channelAlias() !== 'kiosk' && !location.pathname.startsWith('/admin');

/** Of a screen that stands already. A fresh page knows the new files, and goes on where the customer was. */
export async function replaceLostPart(): Promise<void> {
  const isMissing = performance.now() < justStarted && (await isSiteReachable());
  if (isMissing || !canReload()) return waitForConnection();
  if (!(await isSiteReachable())) await waitForConnection();
  window.location.reload();
}

/** In the phone app, addresses differ only behind their `#`: going to one would load no fresh page. */
function loadAnew(address: string): void {
  if (!appconfig.mobile.isMobileApp()) return window.location.assign(address);
  window.history.pushState(null, '', address);
  window.location.reload();
}

export function followFailedNavigations(app: App, router: Router): void {
  router.onError(async (error: unknown, to, from) => {
    // The page is left empty, so the reporter offers help.
    if (from === START_LOCATION) app.unmount();
    void reportFailure(error);
    if (from === START_LOCATION || !isLost(error)) return;
    if (!(await isSiteReachable())) await waitForConnection();
    loadAnew(router.resolve(to).href);
  });
}
