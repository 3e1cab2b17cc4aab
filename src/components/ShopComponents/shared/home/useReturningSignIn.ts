import { ref, watch } from 'vue';
import type { Ref } from 'vue';
import { useRoute, useRouter } from 'vue-router';
import { appconfig } from '@/config/appconfig';
import { replaceWith } from '@/platform/navigation';
import { deleteDevazuzezuKeys } from '@/services/utils/pages';
import { useStore } from '@/store/core';
import { completeSignIn, isSignInReturn, signInOrigin } from '../account/completeSignIn';
import { forgetPricedOrder } from '../basket/forgetPricedOrder';
import { orderAddress } from '../menus/orderAddress';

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
  const router = useRouter();
  const isSigningIn = ref(false);

  async function check(): Promise<void> {
    isSigningIn.value = Boolean(store.getters.serverData.idpService) && isSignInReturn(route);
    const comesBack = isSigningIn.value && appconfig.tenantConfig.externalIdp;
    try {
      await completeSignIn(store, router);
    } finally {
      isSigningIn.value = false;
    }
    const { cartProducts, globalSelectedShop } = store.getters;
    if (comesBack && route.path === '/' && cartProducts.length && globalSelectedShop) {
      void replaceWith(sessionStorage.getItem(signInOrigin) || orderAddress(store.getters));
      sessionStorage.removeItem(signInOrigin);
    }
    // A partner's benefit is for customers without an account.
    if (!store.getters.applicationUserLoggedIn && !store.getters.userLoggedIn) return;
    if (appconfig.getDevazuZezuOtp()) forgetPricedOrder(store);
    deleteDevazuzezuKeys();
  }
  watch(() => route.fullPath, check, { immediate: true });

  return { isSigningIn };
}
