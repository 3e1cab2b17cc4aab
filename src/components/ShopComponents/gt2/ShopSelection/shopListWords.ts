/** How the shop list of each brand puts it. */
import type { BrandRules } from '@/config/tenants/brandRules';
import { i18n } from '@/services/i18n';
import type { ListedShop } from '../../shared/shops/useShopList';

interface ShopListWords {
  loading: string;
  nothing: readonly [title: string, text?: string];
  address: (shop: ListedShop) => string[];
  hours: (shop: ListedShop) => string[];
}

const oneLine = (text: string): string => text.trim().replace(/\s+/g, ' ');

const brixo: ShopListWords = {
  loading: 'Loading shops...',
  nothing: ['NO RESTAURANT FOUND', 'It seems we can’t find any restaurant based on your search.'],
  address: ({ shopStreet, shopCityAndZip }) => [`${shopStreet},`, oneLine(shopCityAndZip)],
  hours({ openingTime, closingTime }) {
    if (openingTime === null) return ['CLOSED'];
    if (openingTime && closingTime) return [`Åben ${openingTime} - ${closingTime}`];
    return [`${i18n.t('shopComponents.defaultGlobalTemplate.shopSelection.loadingWorkingHours')}...`];
  },
};

const vorlen: ShopListWords = {
  loading: 'Henter restauranter...',
  nothing: ['Ingen søgeresultater fundet'],
  address: ({ shopStreet, shopCityAndZip }) => [shopStreet, oneLine(shopCityAndZip)],
  hours(shop) {
    const { openingTime, closingTime, phase } = shop;
    if (isClosedForAWhile(shop)) return ['Midlertidigt lukket'];
    if (!openingTime) return [];
    if (phase === 'before') return ['Åbner kl.', openingTime];
    if (phase === 'after') return ['Lukkede kl.', closingTime ?? ''];
    return ['Åben idag', `${openingTime} - ${closingTime ?? ''}`];
  },
};

/** Only a shop that says why counts. */
export const isClosedForAWhile = ({ temporarilyClosed, temporarilyClosedMessage }: ListedShop): boolean =>
  Boolean(temporarilyClosed && temporarilyClosedMessage);

export const shopListWords = ({ explainsClosing }: BrandRules['shopList']): ShopListWords =>
  explainsClosing ? vorlen : brixo;
