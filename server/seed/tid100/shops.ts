/*
 * Builds the restaurants of tenant 100 as stored records from short rows of facts. One builder
 * takes each row, fills in what the restaurants share, and turns the list of delivery methods into
 * the titled options that guests read. The row's number goes through uid to become the id, and the
 * price and pickup rules of this tenant point at shops 7 and 8 in the same way, so renumbering a
 * row means changing those rules too.
 */
import type { DeliveryMethodKey, OpeningHoursByWeekDay, ShopDeliveryMethodOption } from '@/domain/records/shop';
import type { StoredShop } from '../collections';
import { uid } from '../dish';
import { openingHours } from '../week';

/**
 * The Record type asks for an entry per delivery method, so a new key does not compile until it
 * has its texts.
 */
const titles: Record<DeliveryMethodKey, [title: string, description: string]> = {
  EAT_IN: ['Spis i restaurant', 'Vi kalder dit nummer op.'],
  PARKING_LOT: ['Afhent på P-plads', 'Hold på en af vores pladser, så kommer vi ud.'],
  TAKE_OUT: ['Afhent i restaurant', 'Gå forbi køen og hent din pose ved disken.'],
};

const served = (methods: DeliveryMethodKey[]): ShopDeliveryMethodOption[] =>
  methods.map((ref) => {
    const [title, description] = titles[ref];
    return { ref, ASAP: true, title, ASAPmessage: 'Hurtigst muligt', description };
  });

interface Facts {
  hours?: OpeningHoursByWeekDay;
  /**
   * A list given here replaces the default of EAT_IN and TAKE_OUT, so PARKING_LOT has to be named
   * together with the others.
   */
  methods?: DeliveryMethodKey[];
  /** Guests who eat in may have the food brought to their table. */
  tableServing?: boolean;
  /**
   * Being set is what closes the shop, not having text: an empty string would close it with a
   * blank message.
   */
  closed?: string;
}

/**
 * The telephone number takes the last four digits of the shop number, so '11397' gives '70111397'.
 * Coordinates are longitude first.
 */
const shop = (
  number: number,
  shopNumber: string,
  alias: string,
  [street, zip, city]: [string, string, string],
  shopCoordinates: [longitude: number, latitude: number],
  { hours, methods = ['EAT_IN', 'TAKE_OUT'], tableServing = false, closed }: Facts = {},
): StoredShop => ({
  id: uid(number),
  extId: uid(number),
  tenantId: 100,
  shopName: `Vorlen ${alias}`,
  shopNameAlias: alias,
  shopNumber,
  shopTelephoneNumber: `7011${shopNumber.slice(-4)}`,
  shopAddress: { street, zip, city, country: 'DK' },
  shopCoordinates,
  shopIsActive: true,
  shopTimeZone: 'Europe/Copenhagen',
  offersHeatableFood: false,
  deliveryMethods: methods,
  // Kiosks find their restaurant by this number.
  foreignShopId: { onlinePosShopId: shopNumber, accountingShopId: '', npsShopId: '' },
  shopOptions: {
    tableServing,
    deliveryMethods: served(methods),
    temporarilyClosedOptions: { closed: closed !== undefined, message: closed ?? '' },
    subscriptionProvider: 'VorlenPLUS',
  },
  openingHoursByWeekDay: hours ?? openingHours('10:00-22:00'),
  shopWorkingHours: null,
  managerEmails: [],
  updatedAtFromApi: null,
});

/**
 * Shop 7 passes no facts and shows the plain defaults, open 10:00-22:00.
 */
export const shops: StoredShop[] = [
  shop(1, '11397', 'Vesterbro', ['Istedgade 102', '1650', 'København V'], [12.5493, 55.6688], {
    methods: ['EAT_IN', 'PARKING_LOT', 'TAKE_OUT'],
    tableServing: true,
  }),
  shop(2, '11398', 'Nørreport', ['Frederiksborggade 11', '1360', 'København K'], [12.5716, 55.6839], {
    methods: ['TAKE_OUT'],
    hours: openingHours('10:00-23:00'),
  }),
  shop(3, '11401', 'Østerbro', ['Nordre Frihavnsgade 24', '2100', 'København Ø'], [12.5794, 55.7045], {
    hours: openingHours('10:00-22:00', { 1: '' }),
  }),
  shop(4, '11402', 'Ishøj', ['Ishøj Store Torv 3', '2635', 'Ishøj'], [12.3514, 55.6133], {
    closed: 'Vi bygger nyt køkken og åbner igen til næste måned. På gensyn!',
  }),
  shop(5, '11407', 'Banegården', ['Østre Stationsvej 27', '5000', 'Odense C'], [10.3861, 55.4018], {
    // For those who arrive late.
    hours: openingHours('06:00-23:59'),
  }),
  shop(6, '11410', 'Kolding Storcenter', ['Skovvangen 42', '6000', 'Kolding'], [9.4721, 55.5127], {
    hours: openingHours('10:00-20:00', { 6: '10:00-18:00', 7: '10:00-18:00' }),
    methods: ['EAT_IN', 'PARKING_LOT', 'TAKE_OUT'],
  }),
  shop(7, '11415', 'Aarhus Ø', ['Mindet 6', '8000', 'Aarhus C'], [10.2151, 56.1524]),
  shop(8, '11420', 'Ringkøbing', ['Torvegade 3', '6950', 'Ringkøbing'], [8.2437, 56.0901], {
    hours: openingHours('11:00-20:00'),
  }),
];
