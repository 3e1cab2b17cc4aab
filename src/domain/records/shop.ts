export interface Shop {
  id: string;
  extId?: string;
  shopId?: string;
  tenantId: number;
  shopName: string;
  shopNumber: string;
  /** The name that customers see. */
  shopNameAlias?: string | null;
  shopTelephoneNumber?: string;
  shopPhone?: string;
  shopAddress: ShopAddress;
  /** Longitude first. */
  shopCoordinates?: [longitude: number, latitude: number] | null;
  shopIsActive: boolean;
  offersHeatableFood?: boolean;
  /** Keys of `DeliveryMethod` in order of priority. */
  deliveryMethods?: DeliveryMethodKey[] | null;
  foreignShopId?: { onlinePosShopId?: string; accountingShopId?: string; npsShopId?: string } | null;
  shopOptions?: ShopOptionSettings | null;
  openingHoursByWeekDay?: OpeningHoursByWeekDay | null;
  shopWorkingHours?: ShopWorkingHours[] | null;
  shopTimeZone?: string;
  managerEmails?: unknown[] | null;
  /** The shop's id in the retail group's store API, which tells distances. */
  kestrupWebApiStoreId?: string | null;
  updatedAtFromApi?: string | null;
}

export interface ShopAddress {
  street: string;
  zip: string;
  city: string;
  country: string;
  smileyAddress?: string;
}

export type DeliveryMethodKey = 'EAT_IN' | 'PARKING_LOT' | 'TAKE_OUT';

export interface ShopOptionSettings {
  tableServing?: boolean;
  deliveryMethods?: ShopDeliveryMethodOption[];
  subscriptionProvider?: string;
  temporarilyClosedOptions?: { closed: boolean; message: string };
  paymentOptions?: {
    shopPaymentOptionBypass?: boolean;
    prepaidOrdersEnabled?: boolean;
    postpaidOrdersEnabled?: boolean;
  };
  [option: string]: unknown;
}

export interface ShopDeliveryMethodOption {
  ref: DeliveryMethodKey;
  ASAP: boolean;
  title: string;
  ASAPmessage: string;
  description: string;
}

/** Seven entries, Monday to Sunday, each with its English weekday name as the one key; "" = closed. */
export type OpeningHoursByWeekDay = Record<string, { opens: string; closes: string }>[];

export interface ShopWorkingHours {
  date: string;
  type: string;
  open: string | null;
  close: string | null;
  closed?: boolean;
}
