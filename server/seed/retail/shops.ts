/** The supermarkets whose kitchens make the food. */
import type { OpeningHoursByWeekDay } from '@/domain/records/shop';
import type { StoredShop } from '../collections';
import { uid } from '../dish';

interface Chain {
  tenantId: number;
  name: string;
  /** Of its switchboard: a shop's own number follows. */
  telephone: string;
  hours: OpeningHoursByWeekDay;
}

/** Name is the town, or where in it the shop lies. */
type Place = [name: string, street: string, zip: string, city: string, at: [longitude: number, latitude: number]];

export const shopsOf =
  ({ tenantId, name: chain, telephone, hours }: Chain) =>
  (
    number: number,
    shopNumber: string,
    [name, street, zip, city, shopCoordinates]: Place,
    more: Partial<StoredShop> = {},
  ) =>
    ({
      id: uid(number),
      extId: uid(number),
      tenantId,
      shopName: `${chain} ${name}`,
      shopNameAlias: `${chain} ${name}`,
      shopNumber,
      shopTelephoneNumber: `${telephone}${shopNumber.padStart(4, '0')}`,
      shopAddress: { street, zip, city, country: 'DK' },
      shopCoordinates,
      shopIsActive: true,
      shopTimeZone: 'Europe/Copenhagen',
      offersHeatableFood: true,
      deliveryMethods: ['TAKE_OUT'],
      foreignShopId: { onlinePosShopId: shopNumber },
      openingHoursByWeekDay: hours,
      shopWorkingHours: null,
      shopOptions: {},
      managerEmails: [],
      updatedAtFromApi: null,
      ...more,
    }) satisfies StoredShop;
