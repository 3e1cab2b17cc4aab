/**
 * What becomes of staff whose sign-in has run out. They sign in anew over the page that they are working on, and the
 * requests that were refused meanwhile are sent again. Whoever has signed out, or only arrives, gets the sign-in page.
 */
import { onScopeDispose, shallowRef, watch } from 'vue';
import type { AdminDetails } from '@/domain/records/person';
import { currentRoute, isPrivateAdminRoute, replaceWith } from '@/platform/navigation';
import { HttpError } from '@/services/http';
import { httpClient } from '@/services/httpClient';
import { asAdmin } from '@/services/request';
import { session } from '@/services/session';
import { useStore } from '@/store/core';
import type { Store } from '@/store/core';

export interface SignInQuestion {
  /** Whose page stands under the dialog. */
  shop: AdminDetails;
  /** With nothing the refused requests fail, and the page stays as it is. */
  answer: (token?: string) => void;
}

/** What the frame of the back office shows now. */
export const openSignIn = shallowRef<SignInQuestion>();

export function useExpiredSignIn(): void {
  const store = useStore();
  // At once: a later watcher would send them on while the expired token still keeps the sign-in page closed.
  watch(
    () => store.getters.redirectToLogin,
    (isRefused) => {
      if (!isRefused) return;
      void store.dispatch('CLEAR_REDIRECT_TO_LOGIN');
      // Whoever works here has been asked to sign in anew already.
      if (isPrivate() && !store.getters.adminDetails) void leaveForSignIn(store);
    },
    { flush: 'sync' },
  );

  /** One question for all that is refused while it stands. */
  let asked: Promise<string | undefined> | undefined;
  session.renewAdminToken = async (refused) => {
    const { adminDetails, jwtToken } = store.getters;
    if (!isPrivate() || !adminDetails) return undefined;
    if (!asked && jwtToken && jwtToken !== refused) return jwtToken;
    asked ??= ask(adminDetails).finally(() => (asked = undefined));
    return asked;
  };
  onScopeDispose(() => {
    session.renewAdminToken = undefined;
    openSignIn.value?.answer();
  });
}

async function ask(shop: AdminDetails): Promise<string | undefined> {
  // Still signed in: the one request was refused for a reason of its own.
  if (!(await isExpired())) return undefined;
  return new Promise((resolve) => {
    openSignIn.value = {
      shop,
      answer(token) {
        openSignIn.value = undefined;
        resolve(token);
      },
    };
  });
}

const isExpired = (): Promise<boolean> =>
  httpClient.get('/shop-admin/logged', { headers: asAdmin() }).then(
    () => false,
    (failure: unknown) => failure instanceof HttpError && failure.response?.status === 401,
  );

async function leaveForSignIn(store: Store): Promise<void> {
  const { fullPath } = currentRoute();
  store.commit('ADMIN_REMOVE_JWT_TOKEN');
  store.commit('ADMIN_SET_REDIRECT_URL', fullPath);
  // In place of the refused page: one step back then leads to the page before it.
  await replaceWith('/admin/login');
}

const isPrivate = (): boolean => isPrivateAdminRoute(currentRoute());
