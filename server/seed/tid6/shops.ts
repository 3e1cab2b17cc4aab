/*
 * Builds Brixo's shops as stored records for a given day. One helper fills in what they share and
 * derives ids, names and numbers from its arguments; the list then lays each shop's differences
 * over that.
 */
import type { StoredShop } from '../collections';
import { uid } from '../dish';
import { closedOn, openingHours } from '../week';

/**
 * Longitude comes first, as in [10.2107, 56.1559] for Aarhus C. Both are plain numbers, so the
 * compiler won't notice a swapped pair.
 */
type Place = [longitude: number, latitude: number];

/**
 * `more` is spread last, so it replaces any default. The number feeds several fields: 4 gives
 * shopNumber "1004", which the name of the pickup rule "closeDownShop-1004" repeats.
 */
const shop = (
  number: number,
  town: string,
  [street, zip, city]: [string, string, string],
  shopCoordinates: Place,
  more: Partial<StoredShop> = {},
): StoredShop => ({
  id: uid(number),
  extId: uid(number),
  tenantId: 6,
  shopName: `Brixo ${town}`,
  shopNameAlias: `Brixo ${town}`,
  shopNumber: String(1000 + number),
  shopTelephoneNumber: `7000600${number}`,
  shopAddress: { street, zip, city, country: 'DK' },
  shopCoordinates,
  shopIsActive: true,
  shopTimeZone: 'Europe/Copenhagen',
  offersHeatableFood: false,
  deliveryMethods: ['EAT_IN', 'TAKE_OUT'],
  openingHoursByWeekDay: openingHours('10:00-22:00'),
  shopWorkingHours: null,
  shopOptions: {},
  managerEmails: [],
  kestrupWebApiStoreId: `brixo-${1000 + number}`,
  updatedAtFromApi: null,
  ...more,
});

/**
 * `today` matters only to Horsens, which states its closed Mondays twice: as "" in the weekly
 * hours, and as single dates for the Mondays among the 100 days that start with `today`.
 */
export const shops = (today: string): StoredShop[] => [
  shop(1, 'Aarhus C', ['Skolegade 14', '8000', 'Aarhus C'], [10.2107, 56.1559]),
  shop(2, 'Trøjborg', ['Tordenskjoldsgade 31', '8200', 'Aarhus N'], [10.2133, 56.1718]),
  shop(3, 'Viby', ['Skanderborgvej 190', '8260', 'Viby J'], [10.1643, 56.1303]),
  // Closed down for the time being: see the pickup rules.
  shop(4, 'Skanderborg', ['Adelgade 66', '8660', 'Skanderborg'], [9.9274, 56.0364]),
  shop(5, 'Frederikshavn', ['Danmarksgade 8', '9900', 'Frederikshavn'], [10.5363, 57.4407], {
    openingHoursByWeekDay: openingHours('11:00-21:00'),
  }),
  shop(6, 'Odense C', ['Vestergade 48', '5000', 'Odense C'], [10.3849, 55.3959], { deliveryMethods: ['TAKE_OUT'] }),
  shop(7, 'Horsens', ['Søndergade 21', '8700', 'Horsens'], [9.8487, 55.8612], {
    openingHoursByWeekDay: openingHours('10:00-22:00', { 1: '' }),
    shopWorkingHours: closedOn(1, today),
  }),
  shop(8, 'Vesterbro', ['Istedgade 60', '1650', 'København V'], [12.5534, 55.6699]),
  shop(9, 'Ebeltoft', ['Adelgade 19', '8400', 'Ebeltoft'], [10.6778, 56.1944], { shopIsActive: false }),
];
