import { watch } from 'vue';
import { adminPrivateRoutes, currentRoute, nameOf, replaceWith } from '@/platform/navigation';
import { useStore } from '@/store/core';
import type { Store } from '@/store/core';

const signInPage = '/admin/login';

/** Staff whose sign-in has run out come to the sign-in page, and from there back to where they were. */
export function useExpiredSignIn(): void {
  const store = useStore();
  // At once: a later watcher would send them on while the expired token still keeps the sign-in page closed.
  watch(
    () => store.getters.redirectToLogin,
    (isRefused) => {
      if (!isRefused) return;
      void store.dispatch('CLEAR_REDIRECT_TO_LOGIN');
      void signInAnew(store);
    },
    { flush: 'sync' },
  );
}

async function signInAnew(store: Store): Promise<void> {
  const { fullPath } = currentRoute();
  if (!isPrivate()) return;
  // Asks the server who is signed in; when it refuses, the token goes.
  if (store.getters.jwtToken) await store.dispatch('cacheAdminDetails', { force: true });
  // Still signed in: the one request was refused for a reason of its own, and the page stays.
  if (store.getters.jwtToken || !isPrivate()) return;
  store.commit('ADMIN_REMOVE_JWT_TOKEN');
  store.commit('ADMIN_SET_REDIRECT_URL', fullPath);
  // In place of the refused page: one step back then leads to the page before it.
  await replaceWith(signInPage);
}

const isPrivate = (): boolean => adminPrivateRoutes.includes(nameOf(currentRoute()));
