import { onBeforeUnmount, onMounted } from 'vue';
import { useStore } from '@/store/core';

/** Of the element that holds the membership's terms on a page with others. */
export const membershipTermsId = 'subscription-terms';

/** Whoever comes to read the membership's terms finds them at the top of the window, once. */
export function useTermsFocus(): void {
  const { commit, getters } = useStore();
  let timer: ReturnType<typeof setTimeout> | undefined;
  onMounted(() => {
    // After the router has put the page's beginning there.
    if (getters.focusSubscriptionTerms)
      timer = setTimeout(() => document.getElementById(membershipTermsId)?.scrollIntoView());
  });
  onBeforeUnmount(() => {
    clearTimeout(timer);
    if (getters.focusSubscriptionTerms) commit('FOCUS_SUBSCRIPTION_TERMS', false);
  });
}
