/** How the shop list of each brand puts it. */
import { appconfig } from '@/config/appconfig';
import { rulesByTenant } from '@/config/tenants/brandRules';
import { i18n } from '@/services/i18n';
import type { NamesIn } from '@/services/i18n';
import type { ShopSelectionWords } from '../../shared/shops/ShopSelection.vue';

type ShopListWords = Omit<ShopSelectionWords, 'title' | 'search'>;

/**
 * Line breaks count as white space too: ' 5000  Odense ' becomes '5000 Odense'.
 */
const oneLine = (text: string): string => text.trim().replace(/\s+/g, ' ');

/**
 * The tenant is part of the key, so the same short key gives each brand its own wording.
 */
const text = (key: NamesIn<`shopComponents.gt2.shopSelection.shopSelection.tid${number}`>, params = {}): string =>
  i18n.t(`shopComponents.gt2.shopSelection.shopSelection.tid${appconfig.tenantId}.${key}`, params);

function brixo(): ShopListWords {
  return {
    loading: text('loading'),
    nothing: [text('nothing'), text('nothingText')],
    address: ({ shopStreet, shopCityAndZip }) => [`${shopStreet},`, oneLine(shopCityAndZip)],
    // Both times are needed; with one of them missing the shop is shown as closed.
    hours: ({ openingTime: opens, closingTime: closes }) => [
      opens && closes ? text('open', { opens, closes }) : text('closed'),
    ],
  };
}

function vorlen(): ShopListWords {
  return {
    loading: text('loading'),
    nothing: [text('nothing')],
    address: ({ shopStreet, shopCityAndZip }) => [shopStreet, oneLine(shopCityAndZip)],
    // The order matters: a closure goes before the opening hours, and a missing opening time
    // before the phase. During the day a missing closing time leaves its place empty, as in '10:00
    // - '.
    hours({ closure, openingTime, closingTime, phase }) {
      if (closure) return [text('paused')];
      if (!openingTime) return [text('closed')];
      if (phase === 'before') return [text('opensAt'), openingTime];
      if (phase === 'after') return [text('closedAt'), closingTime ?? ''];
      return [text('open'), `${openingTime} - ${closingTime ?? ''}`];
    },
  };
}

/**
 * Looked up at each call of shopListWords, so the texts are read when they are needed and not
 * while the module loads.
 */
const wordsOf = rulesByTenant('gt2', { 6: brixo, 100: vorlen });
export const shopListWords = (): ShopListWords => wordsOf(appconfig.tenantId)();
