import type { Store } from '@/store/core';

/** Closes a text that lies over the screen, as the first press on "back" does. False when there was none. */
export function closeOverlay({ commit, getters }: Store): boolean {
  if (getters.termsAgreementShown) commit('TOGGLE_SHOW_TERMS_AND_CONDITIONS');
  else if (getters.infoPageShown) commit('TOGGLE_SHOW_INFO_PAGE');
  else return false;
  return true;
}
