import { danishOr } from './i18n';
import { session } from './session';
import { untilOnline, untilReachable } from './siteConnection';

/** As the hosting page words it. What the browser itself fails to import stays lost until the page is loaded anew. */
export const isLostOnTheWay = (failure: unknown): boolean => /got lost on the way/.test(String(failure));

/**
 * Loads a part of the site that the page can't go on without: once the connection is back, it comes by itself. Until then
 * the customer reads why nothing happens.
 */
export async function untilThere<Part>(load: () => Promise<Part>): Promise<Part> {
  for (;;) {
    try {
      return await load();
    } catch (failure) {
      if (!isLostOnTheWay(failure)) throw failure;
      await waitForConnection();
    }
  }
}

/** The message has nothing to say once there is a connection again: it goes by itself, also where nobody is. */
export async function waitForConnection(): Promise<void> {
  const { store } = session;
  const friendlyMessage = danishOr(
    'Siden kunne ikke hentes. Tjek din forbindelse, og prøv igen.',
    'The page could not be loaded. Check your connection and try again.',
  );
  store?.commit('ADD_GLOBAL_ERROR', { friendlyMessage });
  await untilOnline();
  await untilReachable();
  if (store?.getters.globalErrorMessage === friendlyMessage) await store.dispatch('CLEAR_GLOBAL_ERRORS');
}
