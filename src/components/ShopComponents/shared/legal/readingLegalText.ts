/** Legal texts that stand in the place of the screen from which they were opened. */
import type { Store, StoreGetters } from '@/store/core';

export const isReadingLegalText = ({ termsAgreementPolitikShown, termsAgreementShown }: StoreGetters): boolean =>
  Boolean(termsAgreementShown || termsAgreementPolitikShown);

/** False when none was open. */
export function closeLegalText({ commit, getters }: Store): boolean {
  const isOpen = isReadingLegalText(getters);
  if (getters.termsAgreementShown) commit('TOGGLE_SHOW_TERMS_AND_CONDITIONS');
  if (getters.termsAgreementPolitikShown) commit('TOGGLE_SHOW_TERMS_AND_CONDITIONS_POLITIK');
  return isOpen;
}
