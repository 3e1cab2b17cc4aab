/**
 * The chosen shop is stored as the server sends it. What screens, the basket and the pending order read of it,
 * texts instead of records, is made here.
 */
import type { Shop } from '@/domain/records/shop';
import type { StoreGetters } from './core';

export interface SelectedShop {
  id: string;
  shopNumber?: string;
  shopName: string;
  /** The whole address as one text: street, a comma, post code and city, each on a line of its own. */
  shopAddress: string;
  shopStreet: string;
  /** Post code and city, each on a line of its own. */
  shopCityAndZip: string;
  shopCountryCode?: string;
  shopPhone?: string;
  shopCoordinates?: Shop['shopCoordinates'];
  shopNameAlias?: string | null;
  shopOptions?: Shop['shopOptions'];
  shopTimeZone?: string;
  shopWorkingHours?: Shop['shopWorkingHours'];
  openingHoursByWeekDay?: Shop['openingHoursByWeekDay'];
  deliveryMethods?: Shop['deliveryMethods'];
  offersHeatableFood?: boolean;
  foreignShopId?: Shop['foreignShopId'];
  kestrupWebApiStoreId?: string | null;
  /** Kilometres from the device, filled in by the shop lists. */
  distance?: number | null;
}

/** The shop of a basket; without an `id` none is chosen. */
export type BasketShop = Partial<SelectedShop> & { submitted?: boolean };

export function shopView(shop: Shop): SelectedShop {
  const { street, zip, city, country } = shop.shopAddress;
  return {
    id: shop.id,
    shopNumber: shop.shopNumber,
    shopName: shop.shopName,
    shopAddress: `${newLine}${street},${newLine}${zip}${newLine}${city}`,
    shopStreet: street,
    shopCityAndZip: `${newLine}${zip}${newLine}${city}\n\t\t\t`,
    shopCountryCode: country,
    shopPhone: shop.shopPhone,
    shopCoordinates: shop.shopCoordinates,
    shopNameAlias: shop.shopNameAlias,
    shopOptions: shop.shopOptions,
    shopTimeZone: shop.shopTimeZone,
    shopWorkingHours: shop.shopWorkingHours,
    openingHoursByWeekDay: shop.openingHoursByWeekDay,
    deliveryMethods: shop.deliveryMethods,
    offersHeatableFood: shop.offersHeatableFood,
    foreignShopId: shop.foreignShopId,
    kestrupWebApiStoreId: shop.kestrupWebApiStoreId,
  };
}

/** The shop of the visit, else the basket's. */
export const chosenShop = ({ globalSelectedShop, getShopData }: StoreGetters): BasketShop =>
  globalSelectedShop ? shopView(globalSelectedShop) : getShopData;

// Screens split the address at its white space; printed as it is, it breaks into lines.
const newLine = '\n\t\t\t\t';
