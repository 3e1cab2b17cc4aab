import { appconfig } from '@/config/appconfig';
import { softHyphens } from '@/domain/values/softHyphens';

/** A name as kiosks and desktops may break it over two lines. Phones know their words, and part them better. */
export const partedName = (name: string): string =>
  ['kiosk', 'desktopBrowser'].includes(appconfig.channelAlias()) ? softHyphens(name) : name;
