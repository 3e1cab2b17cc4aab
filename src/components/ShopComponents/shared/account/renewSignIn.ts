import { goTo } from '@/platform/navigation';
import { millisecondsLeft } from '@/services/identity/idToken';
import type { Store } from '@/store/core';

const soon = 60_000;

/**
 * Before anything is asked in the customer's name. With a sign-in that has run out, an order costs more than its basket
 * says, and brings no star. Fails when the customer must sign in anew.
 */
export async function renewSignIn({ dispatch, getters }: Store): Promise<void> {
  if ((millisecondsLeft(getters.applicationUserIdpToken) ?? Infinity) > soon) return;
  await dispatch('SET_USER_REFRESH_TOKEN', { router: { push: goTo } });
  if (!getters.applicationUserLoggedIn) throw new Error('The sign-in has run out.');
}
