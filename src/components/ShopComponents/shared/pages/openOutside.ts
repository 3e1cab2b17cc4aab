import { appconfig } from '@/config/appconfig';
import { phone } from '@/platform/phone';

/**
 * Opens what editors have linked, which may be a site without encryption. A kiosk has no way back from another site, so
 * there it does nothing.
 */
export function openOutside(address: string): void {
  if (appconfig.channelAlias() !== 'kiosk') phone.openExternal(address, ['http:']);
}
