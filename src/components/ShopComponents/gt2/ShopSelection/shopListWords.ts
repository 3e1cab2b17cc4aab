/** How the shop list of each brand puts it. */
import type { BrandRules } from '@/config/tenants/brandRules';
import type { ShopSelectionWords } from '../../shared/shops/ShopSelection.vue';

type ShopListWords = Omit<ShopSelectionWords, 'title' | 'search'>;

const oneLine = (text: string): string => text.trim().replace(/\s+/g, ' ');

const brixo: ShopListWords = {
  loading: 'Loading shops...',
  nothing: ['NO RESTAURANT FOUND', 'It seems we can’t find any restaurant based on your search.'],
  address: ({ shopStreet, shopCityAndZip }) => [`${shopStreet},`, oneLine(shopCityAndZip)],
  hours({ openingTime, closingTime }) {
    return openingTime && closingTime ? [`Åben ${openingTime} - ${closingTime}`] : ['CLOSED'];
  },
};

const vorlen: ShopListWords = {
  loading: 'Henter restauranter...',
  nothing: ['Ingen søgeresultater fundet'],
  address: ({ shopStreet, shopCityAndZip }) => [shopStreet, oneLine(shopCityAndZip)],
  hours({ closure, openingTime, closingTime, phase }) {
    if (closure) return ['Midlertidigt lukket'];
    if (!openingTime) return ['Lukket i dag'];
    if (phase === 'before') return ['Åbner kl.', openingTime];
    if (phase === 'after') return ['Lukkede kl.', closingTime ?? ''];
    return ['Åben idag', `${openingTime} - ${closingTime ?? ''}`];
  },
};

export const shopListWords = ({ explainsClosing }: BrandRules['shopList']): ShopListWords =>
  explainsClosing ? vorlen : brixo;
