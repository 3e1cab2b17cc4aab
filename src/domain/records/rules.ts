/** Rules that the back office writes and the shop obeys. */

/** The kinds of discount that a price rule gives. The compiler names every list and switch that lacks a new one. */
export type DiscountType =
  | 'simpleDiscountFixedAmount'
  | 'twoForOne'
  | 'bulkDiscount'
  | 'percentDiscount'
  | 'globalDiscountWithMax'
  | 'familyDiscount';

export interface PriceRule {
  id: string | number;
  tenantId: number;
  /** Shop ids, "*" or "*-*-*"; null or absent = every shop. */
  shopPattern?: string[] | null;
  /** `PickupDatePattern` texts; when it is a list, it alone decides the day. */
  orderingDatePattern?: string[] | null;
  /** 1 (Monday) to 7 (Sunday). */
  weekDay?: number[] | null;
  productPattern?: string[] | null;
  productSpecific?: boolean;
  discountType: DiscountType;
  discountValue: number | string | null;
  /** Ids of the vouchers that the rule asks for. */
  voucherPattern?: string[] | null;
  customerPattern?: { excludedTags?: string[]; [field: string]: unknown } | null;
  options?: Record<string, unknown>;
  /** Written as an empty list; nothing reads it. */
  priceTags?: unknown[];
}

/** Years, months and days joined by "-", each "*" or a comma list: "2027-12-24,31", "*-*-*". */
export type PickupDatePattern = string;

export interface PickupDateTimeRule {
  id: number;
  tenantId: number;
  name?: string | null;
  dateFilter: PickupDatePattern | null;
  /** Weekday numbers 1 to 7 separated by commas. */
  weekDayFilter: string | null;
  shopFilter?: string[] | null;
  departmentFilter?: number[] | null;
  productFilter?: string[] | null;
  /** "HH:mm:ss"; both null: the rule closes its days. */
  pickupRangeFrom: string | null;
  pickupRangeTo: string | null;
  createdByName?: string | null;
  createdById?: string | null;
  options?: Record<string, unknown>;
  isActive?: boolean;
  createdAt?: string;
}

export interface Voucher {
  voucherId: string;
  tenantId: number;
  name: string;
  voucherCode: string;
  expiryDate: string;
  isActive: boolean;
  maxNumberOfUsages: number | null;
}

export interface PunchCardRule {
  id: number;
  tenantId: number;
  isActive: boolean;
  numberOfPunchesRequiredForGift: number | null;
  maxNumberOfPunches: number | null;
  productPattern: {
    includeProducts: string[];
    excludeProducts: string[];
    includeTags: string[];
    excludeTags: string[];
    includeDepartments: number[];
  };
  gifts: { giftId: string }[] | null;
  options: Record<string, unknown>;
}

export interface MarketingCard {
  id: string | number;
  tenantId: number;
  name: string;
  isActive: boolean;
  dateFilter: string[];
  options: { template: string; aspectRatio: string; [field: string]: unknown };
}

export interface TargetGroup {
  id: string | number;
  tenantId: number;
  name: string;
  isActive: boolean;
  priority: number;
  /** Boolean formulas over the customer's audience flags. */
  expressions: string[];
  options: { grid?: unknown[]; [field: string]: unknown };
  /** Set on the copy that the back office previews. */
  isPreview?: boolean;
}
