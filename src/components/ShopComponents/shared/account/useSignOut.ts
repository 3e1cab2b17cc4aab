import { ref } from 'vue';
import type { Ref } from 'vue';
import { useRouter } from 'vue-router';
import { currentRoute, nameOf, replaceWith } from '@/platform/navigation';
import { untilThere } from '@/services/untilThere';
import { useStore } from '@/store/core';

/** Signs the customer out at the identity provider, and leaves nothing of them on the device. */
export function useSignOut(): { isSigningOut: Readonly<Ref<boolean>>; signOut: () => Promise<void> } {
  const store = useStore();
  const router = useRouter();
  const isSigningOut = ref(false);

  async function signOut(): Promise<void> {
    const { idpService } = store.getters.serverData;
    if (!idpService) return;
    isSigningOut.value = true;
    try {
      const { logoutFromIdp } = await untilThere(() => import('@/services/identity'));
      await logoutFromIdp(null, idpService, router, store);
      // There the order would go out for nobody.
      if (nameOf(currentRoute()) === 'tableServing') await replaceWith('/checkout');
    } finally {
      isSigningOut.value = false;
    }
  }
  return { isSigningOut, signOut };
}
