import { phone } from '@/platform/phone';
import { pushGTMInternal } from '@/services/utils/tracking';

/** Opens a page outside the shop, and tells the tag manager from which of our pages and what it was called there. */
export function openLink(page: string, address: string, label = ''): void {
  pushGTMInternal(page, 'click', label, '');
  phone.openExternal(address);
}
