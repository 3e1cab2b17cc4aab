import { appconfig } from '@/config/appconfig';
import { phone } from '@/platform/phone';

/** A kiosk has no way back from another site: there, links to one are not offered. */
export const opensOutside = (): boolean => appconfig.channelAlias() !== 'kiosk';

/** Opens what editors have linked, which may be a site without encryption. */
export function openOutside(address: string): void {
  if (opensOutside()) phone.openExternal(address, ['http:']);
}
