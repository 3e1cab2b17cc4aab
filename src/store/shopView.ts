/**
 * The chosen shop is stored as the server sends it. What screens, the basket and the pending order read of it,
 * texts instead of records, is made here.
 */
import type { Shop } from '@/domain/records/shop';
import { addressInLines } from '@/domain/values/shopAddress';
import type { StoreGetters } from './core';

export interface SelectedShop extends Omit<Shop, 'shopAddress'> {
  /** The whole address as one text: street, a comma, post code and city, each on a line of its own. */
  shopAddress: string;
  shopStreet: string;
  /** Post code and city, each on a line of its own. */
  shopCityAndZip: string;
  shopCountryCode?: string;
  /** Kilometres from the device, filled in by the shop lists. */
  distance?: number | null;
}

/** The shop of a basket; without an `id` none is chosen. */
export type BasketShop = Partial<SelectedShop> & { submitted?: boolean };

export function shopView(shop: Shop): SelectedShop {
  const { street, zip, city, country } = shop.shopAddress;
  return {
    ...shop,
    shopAddress: addressInLines(shop.shopAddress),
    shopStreet: street,
    shopCityAndZip: `\n\t\t\t\t${zip}\n\t\t\t\t${city}\n\t\t\t`,
    shopCountryCode: country,
  };
}

/** The shop of the visit, else the basket's. */
export const chosenShop = ({ globalSelectedShop, getShopData }: StoreGetters): BasketShop =>
  globalSelectedShop ? shopView(globalSelectedShop) : getShopData;
