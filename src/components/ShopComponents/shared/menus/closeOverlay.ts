import type { Store, StoreGetters } from '@/store/core';

/** A text lies over the screen. */
export const isOverlayShown = ({ infoPageShown, termsAgreementShown }: StoreGetters): boolean =>
  Boolean(termsAgreementShown || infoPageShown);

/** Closes it, as the first press on "back" does. False when there was none. */
export function closeOverlay({ commit, getters }: Store): boolean {
  if (getters.termsAgreementShown) commit('TOGGLE_SHOW_TERMS_AND_CONDITIONS');
  else if (getters.infoPageShown) commit('TOGGLE_SHOW_INFO_PAGE');
  else return false;
  return true;
}
