/** A shop before anybody has changed its settings. */
import { v4 } from 'uuid';
import { appconfig } from '@/config/appconfig';
import type { Shop, ShopOptionSettings } from '@/domain/records/shop';
import { weekdays } from '../TimePicker/hours';
import { toShop } from './shopForm';
import type { ShopFormRecord } from './shopForm';

/** With the numbers that other systems know the shop by. */
export interface NewShop extends ShopFormRecord {
  /**
   * Entered beside the record; toNewShop stores it as foreignShopId.onlinePosShopId.
   */
  onlinePosId: string;
  accountingShopId: string;
  npsShopId: string;
}

/** The brand's shops begin with its settings, and are known to its other systems. */
export const hasBrandDefaults = (): boolean => appconfig.tenantConfig.isFeatureDisabled('shopInfo', 'addShopForm');

/** Its id is its own from the start: a shop whose answer was lost is known by it. */
export const emptyShop = (): ShopFormRecord => ({
  id: v4(),
  shopName: '',
  shopNumber: '',
  shopTelephoneNumber: '',
  shopAddress: { smileyAddress: '', street: '', city: '', zip: '', country: '' },
  deliveryMethods: null,
  kestrupWebApiStoreId: null,
  extId: v4(),
  foreignShopId: null,
  shopId: '',
  managerEmails: null,
  offersHeatableFood: false,
  openingHoursByWeekDay: null,
  shopCoordinates: { longitude: null, latitude: null },
  shopIsActive: true,
  shopNameAlias: '',
  shopOptions: {},
  shopPaymentOptions: {},
  shopWorkingHours: null,
  tenantId: appconfig.tenantId,
  updatedAtFromApi: null,
});

/**
 * Taking the three numbers out of the record keeps them from being sent as fields of the shop
 * itself. They reach the result only inside foreignShopId, and only where the brand has defaults.
 */
export function toNewShop({ onlinePosId, accountingShopId, npsShopId, ...record }: NewShop): Shop {
  const shop = toShop(record);
  // Here the shop goes out as it was filled in, without the three numbers.
  if (!hasBrandDefaults()) return shop;
  // The keys after the spread win, so whatever the record held for them is replaced, while name,
  // address, coordinates and the rest stay. The alias becomes a copy of the shop name. Opening
  // hours are a list with one object per weekday, each with that day as its single key and 09:00
  // to 22:00 as its value.
  return {
    ...shop,
    shopNameAlias: shop.shopName,
    foreignShopId: { npsShopId, onlinePosShopId: onlinePosId, accountingShopId },
    shopOptions: brandOptions(),
    openingHoursByWeekDay: weekdays.map((day) => ({ [day]: { opens: '09:00', closes: '22:00' } })),
    deliveryMethods: ['TAKE_OUT', 'PARKING_LOT'],
  };
}

/**
 * Built anew at each call, so that no two shops share these nested objects. The entries here carry
 * the texts of each delivery method; the shop's own deliveryMethods list is set separately in
 * toNewShop, so a change to one doesn't reach the other.
 */
const brandOptions = (): ShopOptionSettings => ({
  tableServing: false,
  deliveryMethods: [
    {
      ref: 'EAT_IN',
      ASAP: true,
      title: 'Spis i restaurant',
      ASAPmessage: 'Jeg er i restauranten',
      description: '',
    },
    {
      ref: 'PARKING_LOT',
      ASAP: true,
      title: 'Afhent på P-plads',
      ASAPmessage: 'Jeg er på p-pladsen',
      description:
        'Ved ankomst, parkér på P-pladsen ved restauranten. Når din mad er klar, vil du blive ringet op af personalet som spørger hvor du holder og hvilken bil du er ankommet i. Brug blinklyset og gør det nemt for os at finde dig.',
    },
    {
      ref: 'TAKE_OUT',
      ASAP: true,
      title: 'Afhent i restaurant',
      ASAPmessage: 'Jeg er i restauranten',
      description: 'Henvend dig ved udleveringen når du ankommer i restauranten.',
    },
  ],
  subscriptionProvider: 'upodiWithNets',
  temporarilyClosedOptions: {
    closed: false,
    message: 'Restauranten er desværre midlertidigt lukket pga. tekniske udfordringer',
  },
});
