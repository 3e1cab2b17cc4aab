/*
 * Builds the six restaurants of tenant 1 from a few facts each. One function fills in what they
 * have in common, and a last argument, which may be left out, replaces the opening hours or the
 * delivery methods. The list is made once at load; the seed stores it and also takes the shop ids
 * from it for the categories.
 */
import type { DeliveryMethodKey, OpeningHoursByWeekDay } from '@/domain/records/shop';
import type { StoredShop } from '../collections';
import { uid } from '../dish';
import { openingHours } from '../week';

interface Facts {
  hours?: OpeningHoursByWeekDay;
  methods?: DeliveryMethodKey[];
}

/**
 * The number becomes id, external id, shop number, kiosk id and the last digit of the telephone
 * number, so it must be unique, and from 10 on the telephone number grows a digit too long.
 * Coordinates are longitude first. Each default stands alone: shop 4 names only its methods and
 * keeps 10:00-21:00.
 */
const shop = (
  number: number,
  alias: string,
  [street, zip, city]: [string, string, string],
  shopCoordinates: [longitude: number, latitude: number],
  { hours = openingHours('10:00-21:00'), methods = ['EAT_IN', 'TAKE_OUT'] }: Facts = {},
): StoredShop => ({
  id: uid(number),
  extId: uid(number),
  tenantId: 1,
  shopName: `Demo ${alias}`,
  shopNameAlias: alias,
  shopNumber: String(number),
  shopTelephoneNumber: `7010100${number}`,
  shopAddress: { street, zip, city, country: 'DK' },
  shopCoordinates,
  shopIsActive: true,
  shopTimeZone: 'Europe/Copenhagen',
  offersHeatableFood: false,
  deliveryMethods: methods,
  // Kiosks find their restaurant by this number.
  foreignShopId: { onlinePosShopId: String(number) },
  shopOptions: {},
  openingHoursByWeekDay: hours,
  shopWorkingHours: null,
  managerEmails: [],
});

export const shops: StoredShop[] = [
  shop(1, 'Harbour', ['Havnegade 12', '8000', 'Aarhus C'], [10.2139, 56.1557], { hours: openingHours('08:00-21:00') }),
  shop(2, 'Old Town', ['Vestergade 58', '8000', 'Aarhus C'], [10.2011, 56.1588], {
    hours: openingHours('10:00-22:00'),
  }),
  shop(3, 'Riverside', ['Åboulevarden 33', '8000', 'Aarhus C'], [10.2063, 56.1566], {
    hours: openingHours('16:00-22:00'),
  }),
  shop(4, 'Garden Square', ['Østergade 4', '8900', 'Randers C'], [10.0382, 56.4605], { methods: ['TAKE_OUT'] }),
  shop(5, 'Lakeside', ['Søtorvet 5', '8600', 'Silkeborg'], [9.5512, 56.1697]),
  shop(6, 'Station', ['Østre Stationsvej 27', '5000', 'Odense C'], [10.3861, 55.4018], {
    // For those who are early.
    hours: openingHours('06:00-11:00'),
  }),
];
