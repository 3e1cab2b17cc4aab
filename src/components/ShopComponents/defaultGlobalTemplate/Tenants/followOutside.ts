/** Links that lead out of the shop, or to the mail program. */
import { appconfig } from '@/config/appconfig';
import { phone } from '@/platform/phone';
import { pushGTMExternal } from '@/services/utils/tracking';
import { openOutside } from '../../shared/pages/openOutside';

export const isKiosk = (): boolean => appconfig.channelAlias() === 'kiosk';

export function followOutside(address: string): void {
  if (address.startsWith('mailto:')) followMail(address);
  else openOutside(address);
}

/** As `followOutside`; the tag manager learns which words were followed. */
export function followReported(address: string, words: string): void {
  if (!address.startsWith('mailto:') && !isKiosk()) pushGTMExternal('externalClick', words, address);
  followOutside(address);
}

/** The mail program takes over, and the page stays. */
function followMail(address: string): void {
  if (phone.present) phone.openExternal(address);
  else window.open(address, '_self');
}
