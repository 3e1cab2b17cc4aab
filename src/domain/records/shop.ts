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
  managerEmails?: ManagerEmail[] | null;
  shopPaymentOptions?: { merchantNumber?: string };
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

/** Switches, texts and credentials of one shop, by name; there may be more than these. */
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
  /** The shop's account at the point of sale's headquarters; false without one. */
  onlinePosHQ?: { onlinePosHQId: string; onlinePosHQToken: string } | false;
  extraInfoBoxes?: ExtraInfoBox[];
  newYearsMenuSoldOut?: boolean;
  [option: string]: unknown;
}

/** Those of the options that are named here. */
export type ShopOption = keyof {
  [Name in keyof ShopOptionSettings as string extends Name ? never : Name]: unknown;
};

export interface ManagerEmail {
  email: string;
  /** Ids; without them the address is for all departments. */
  departments?: number[];
}

/** A message under the shop, in the checkout. */
export interface ExtraInfoBox {
  message: string;
  active: boolean;
  index: number;
}

export interface ShopDeliveryMethodOption {
  ref: DeliveryMethodKey;
  ASAP: boolean;
  title: string;
  ASAPmessage: string;
  description: string;
}

/** Seven entries, Monday to Sunday, each with its English weekday name as the one key; "" or null = closed. */
export type OpeningHoursByWeekDay = Record<string, { opens: string | null; closes: string | null }>[];

export interface ShopWorkingHours {
  date: string;
  type: string;
  open: string | null;
  close: string | null;
  closed?: boolean;
}
