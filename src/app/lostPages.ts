/** Parts of the application come on demand. Some can't: the connection is gone, or a deployment has replaced the files. */
import type { App } from 'vue';
import { START_LOCATION } from 'vue-router';
import type { Router } from 'vue-router';
import { danishOr } from '@/services/i18n';
import type { Store } from '@/store/core';
import { reportFailure } from './failures';

/** As Chromium, Firefox, Safari and the build's own loader word it. */
const lost = /dynamically imported module|module script failed|preload CSS/;
export const isLost = (error: unknown): boolean => lost.test(String(error));

export const tellOfLostPart = (store: Store): Promise<unknown> =>
  store.dispatch('ADD_GLOBAL_ERROR', {
    friendlyMessage: danishOr(
      'Siden kunne ikke hentes. Tjek din forbindelse, og prøv igen.',
      'The page could not be loaded. Check your connection and try again.',
    ),
  });

export function followFailedNavigations(app: App, router: Router, store: Store): void {
  router.onError(async (error: unknown, to, from) => {
    // The page is left empty, so the reporter offers help.
    if (from === START_LOCATION) app.unmount();
    void reportFailure(error);
    if (from === START_LOCATION || !isLost(error)) return;
    const isSiteThere = await fetch('/', { method: 'HEAD' }).then(
      ({ ok }) => ok,
      () => false,
    );
    // A fresh page knows the new files.
    if (isSiteThere) window.location.assign(router.resolve(to).href);
    else await tellOfLostPart(store);
  });
}
