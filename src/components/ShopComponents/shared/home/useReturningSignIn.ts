import { ref, watch } from 'vue';
import type { Ref } from 'vue';
import { useRoute, useRouter } from 'vue-router';
import { deleteDevazuzezuKeys } from '@/services/utils/pages';
import { useStore } from '@/store/core';

export interface ReturningSignIn {
  /** The customer has come back from the identity provider and is being signed in. */
  isSigningIn: Readonly<Ref<boolean>>;
}

/**
 * Completes a sign-in that returns to this page, and keeps that of a signed-in customer fresh: when the page opens, and
 * whenever its address changes.
 */
export function useReturningSignIn(): ReturningSignIn {
  const store = useStore();
  const route = useRoute();
  const { replace } = useRouter();
  const isSigningIn = ref(false);

  const isReturn = () => Boolean(route.query['code']) || route.fullPath.includes('id_token');

  async function check(): Promise<void> {
    const { serverData, personData } = store.getters;
    // Most visitors have nothing to complete: they never load the code for it.
    if (serverData.idpService && (isReturn() || store.getters.applicationUserIdpToken)) {
      isSigningIn.value = isReturn();
      try {
        const { handleIdpCallback } = await import('@/services/identity');
        // The address of the return names the customer: it must not stay in the tab's history.
        const router = { push: replace, replace };
        await handleIdpCallback(route, store, serverData.idpService, personData, router);
      } finally {
        isSigningIn.value = false;
      }
    }
    // A partner's benefit is for customers without an account.
    if (store.getters.applicationUserLoggedIn || store.getters.userLoggedIn) deleteDevazuzezuKeys();
  }
  watch(() => route.fullPath, check, { immediate: true });

  return { isSigningIn };
}
