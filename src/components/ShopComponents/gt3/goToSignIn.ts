import { goTo } from '@/platform/navigation';
import type { Store } from '@/store/core';

/** Whoever signs in to order food must not land on the road to a membership that was begun another day. */
export function goToSignIn({ commit }: Store): Promise<void> {
  commit('SET_SUBSCRIPTION_FLOW', false);
  commit('SET_SUBSCRIPTION_DATA', { id: null, type: null });
  return goTo('/check-email');
}
