import type { TenantConfig } from '@/config/tenants/tenantConfig';
import type { ProductRecord } from '@/domain/records/catalog';
import type { PickupDateTimeRule } from '@/domain/records/rules';
import type { ProductSelectionData } from '@/domain/records/selection';
import type { Shop } from '@/domain/records/shop';
import type { TimeBox } from '@/domain/time/timeBox';

/** What is read of a shop. */
export interface ShopHours extends Partial<
  Pick<Shop, 'openingHoursByWeekDay' | 'shopIsActive' | 'shopOptions' | 'shopTimeZone' | 'shopWorkingHours'>
> {
  id?: string | null;
}

/** When can this basket be had at this shop? */
export interface PickupQuestion {
  /** "yyyy-MM-dd" in the shop's zone; today unless given. */
  date?: string;
  shop?: ShopHours | null;
  productSelections: ProductSelectionData[];
  /** Instead of selections: a product by itself, which need not be in a catalog. */
  product?: ProductRecord;
  tenantData: TenantConfig;
  /** The active rules. */
  pickupDateTimeRules: PickupDateTimeRule[];
  /** In some brands they decide whether the shop's own hours count. */
  featureToggles?: Readonly<Record<string, unknown>>;
  /** For staff who change an order: its day may be any, whatever the kitchen has stopped since. */
  isAnyDayOpen?: boolean;
}

/** An hour and a minute, as numbers or as two-digit texts. */
export interface ClockTime {
  hour: number | string;
  minute: number | string;
}

interface Common {
  tenantData: TenantConfig;
  /** The active rules. */
  pickupDateTimeRules: PickupDateTimeRule[];
  includeDisabled?: boolean;
}

export interface PickupDateQuestion extends Common {
  boxDate: TimeBox;
  productSelections: ProductSelectionData[];
  shopId?: string | null;
}

export interface EarliestDateQuestion extends Common {
  boxFromDate: TimeBox;
  products: ProductSelectionData[];
  shopId?: string | null;
}

interface TimeOptions {
  shopData?: ShopHours | null;
  /** True refuses times that have passed. */
  includePastTimes?: boolean;
  /** Keeps the minutes that the tenant otherwise takes off the end of every range. */
  ignoreOffset?: boolean;
}

export interface PickupTimeQuestion extends Common, TimeOptions {
  boxDate: TimeBox;
  productSelections: ProductSelectionData[];
}

export interface TimeOfDayQuestion extends Common, TimeOptions {
  boxDate: TimeBox;
  /** Where the search starts; else at the tenant's opening or closing time. */
  time?: ClockTime | null;
  products: ProductSelectionData[];
}
