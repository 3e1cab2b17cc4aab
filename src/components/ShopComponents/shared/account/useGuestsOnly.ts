import { watch } from 'vue';
import { replaceWith } from '@/platform/navigation';
import { useStore } from '@/store/core';

/** For the pages on which customers sign in or up: whoever is signed in, in this tab or by now in another, goes home. */
export function useGuestsOnly(): void {
  const { getters } = useStore();
  watch(
    () => getters.applicationUserLoggedIn,
    (isSignedIn) => isSignedIn && void replaceWith('/'),
    { immediate: true },
  );
}
