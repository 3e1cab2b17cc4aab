import { useStore } from '@/store/core';

/** The texts that show in a profile page's place. */
export function useProfileTexts(): { showTerms: () => void; showInfoPage: () => void } {
  const { commit } = useStore();
  const show = (mutation: 'TOGGLE_SHOW_TERMS_AND_CONDITIONS' | 'TOGGLE_SHOW_INFO_PAGE') => () => {
    commit(mutation);
    window.scrollTo(0, 0);
  };
  return { showTerms: show('TOGGLE_SHOW_TERMS_AND_CONDITIONS'), showInfoPage: show('TOGGLE_SHOW_INFO_PAGE') };
}
