import { i18n } from '@/services/i18n';
import type { ClosedWords } from '../shared/pickup/useClosedReason';

/** Why nothing can be ordered, in the language of the page. */
export function closedWords(): ClosedWords {
  const text = (key: string) => i18n.t(`shopComponents.gtDemo.productCatalog.${key}`);
  const opens = (time: string) => i18n.t('shopComponents.gtDemo.productCatalog.opens', { time });
  return { closed: text('closed'), opens, over: text('over'), empty: text('empty'), change: text('change') };
}
