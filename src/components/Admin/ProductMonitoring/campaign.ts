/** A season's products, when they are counted, and in which columns. */
import type { TenantId } from '@/config/tenants/tenantIds';
import type { TimeBox } from '@/domain/time/timeBox';

/** Bounds, none of them included: when the orders were sent, and their day of pickup. */
export interface MonitoringInterval {
  lower: string;
  upper: string;
  pickupLower: string;
  pickupUpper: string;
}

/** By shop number, and "TOTAL" for the whole brand: how many of a product are meant to be sold. */
export type Goals = Record<string, Record<string, number>>;

export interface CampaignColumn {
  /** `product` is its name. */
  title: (product: string) => string;
  /** The position of the interval that it counts. */
  interval: number;
  /** Shows the count as a share of the goal, in per cent. */
  isShare?: true;
}

export interface Campaign {
  title: string;
  /** Product ids by tenant, then by the first letter of the environment's name. */
  watched: Partial<Record<TenantId, Record<string, string[]>>>;
  intervals: (now: TimeBox) => MonitoringInterval[];
  columns: (now: TimeBox, hasGoals: boolean) => CampaignColumn[];
  /** By tenant. */
  goals?: Partial<Record<TenantId, Goals>>;
}
