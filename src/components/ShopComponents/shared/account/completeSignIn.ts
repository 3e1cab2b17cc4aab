import type { RouteLocationNormalizedLoaded, Router } from 'vue-router';
import type { Store } from '@/store/core';

/** Where the tab remembers the page from which the customer went to sign in, if they are about to pay there. */
export const signInOrigin = 'signInOrigin';

export const isSignInReturn = ({ query, fullPath }: RouteLocationNormalizedLoaded): boolean =>
  Boolean(query['code'] || (query['error'] && query['state'])) || fullPath.includes('id_token');

/** Signs in who comes back from the identity provider, and renews a sign-in that is about to end. */
export async function completeSignIn(
  store: Store,
  { currentRoute, replace }: Pick<Router, 'currentRoute' | 'replace'>,
): Promise<void> {
  const { applicationUserIdpToken, serverData, signUpData } = store.getters;
  const route = currentRoute.value;
  // Most visitors have nothing to complete: they never load the code for it.
  if (!serverData.idpService || !(isSignInReturn(route) || applicationUserIdpToken)) return;
  const { handleIdpCallback } = await import('@/services/identity');
  // The address of the return names the customer: it must not stay in the tab's history. Whoever has gone on to order
  // meanwhile isn't called back.
  const goOn: Router['replace'] = async (to) =>
    currentRoute.value.fullPath === route.fullPath ? replace(to) : undefined;
  await handleIdpCallback(route, store, serverData.idpService, signUpData, { push: goOn, replace: goOn });
}
