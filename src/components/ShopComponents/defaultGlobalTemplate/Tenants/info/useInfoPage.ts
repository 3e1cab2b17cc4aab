import { nextTick, onMounted, watch } from 'vue';
import { currentRoute } from '@/platform/navigation';
import { pushGTMInternal } from '@/services/utils/tracking';
import { useStore } from '@/store/core';

export interface InfoPageRules {
  /** Whether the catalog page around it keeps its footer. Left alone unless given. */
  footer?: 'shown' | 'hidden';
  /** The page shows the shops, and asks for them itself. */
  hasShops?: boolean;
  /** The tag manager learns of no visit. */
  isSilent?: boolean;
}

/** What the pages of information do beside showing their texts. */
export function useInfoPage({ footer, hasShops, isSilent }: InfoPageRules): void {
  const { dispatch } = useStore();
  const showFooter = (isShown: boolean) => void dispatch('CHANGE_FOOTER_VISIBILITY', isShown);

  onMounted(() => {
    // The menu shows the footer whenever the page changes: this comes after it.
    if (footer) void nextTick(() => showFooter(footer === 'shown'));
    // Who reads about pickup looks for a shop next. A failure is shown as every failed request is.
    if (footer && !hasShops) dispatch('FETCH_AND_CACHE_SHOPS').catch(() => undefined);
    if (!isSilent) pushGTMInternal('createPageView', 'Info page', currentRoute().path, 'info_page');
  });
  watch(currentRoute, ({ query: { section } }) => {
    if (footer === 'hidden') showFooter(true);
    if (typeof section === 'string' && section) setTimeout(() => showSection(section));
  });
}

const showSection = (name: string): void => document.getElementsByName(name)[0]?.scrollIntoView();
