import { onMounted } from 'vue';
import { replaceWith } from '@/platform/navigation';
import { useStore } from '@/store/core';

/** For pages that change a membership. Who isn't signed in reads nothing of one there, and finds the plans instead. */
export function useOwnMembership(): { isSignedIn: boolean } {
  const isSignedIn = useStore().getters.applicationUserLoggedIn;
  onMounted(() => isSignedIn || replaceWith('/subscription-plans'));
  return { isSignedIn };
}
