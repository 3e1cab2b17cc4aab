/**
 * What the data file holds: lists of records by collection. `seed(now)` gives them to a server that starts afresh.
 *
 * - Each record names its `tenantId`. An id is unique within its tenant and collection.
 * - Records have the form in which the API serves them; the types are the client's own.
 * - At each start, seeded records that nobody has changed since are written anew from `seed(now)`: dates may be
 *   relative to `now` and stay so. Orders keep what they are; those of days not seeded before are added.
 */
import type { TenantId } from '@/config/tenants/tenantIds';
import type { CatalogRecord, Department, ProductRecord } from '@/domain/records/catalog';
import type { CustomerDetails, OrderOptions, OrderStatus } from '@/domain/records/order';
import type { PersonData, SubscriptionCustomerDetails } from '@/domain/records/person';
import type {
  MarketingCard,
  PickupDateTimeRule,
  PriceRule,
  PunchCardRule,
  TargetGroup,
  Voucher,
} from '@/domain/records/rules';
import type { ProductSelectionData } from '@/domain/records/selection';
import type { TenantSettings } from '@/domain/records/serverData';
import type { Shop } from '@/domain/records/shop';

/** The parts of a seed; a collection without seeds may be left out. */
export interface SeedData {
  tenants: TenantRecord[];
  shops: StoredShop[];
  /** Groups and configurations stand inside their product, as `/product-catalog` serves them. */
  products: OfTenant<ProductRecord>[];
  /** Served as `categories` of the catalog, in this order. */
  categories: OfTenant<CatalogRecord>[];
  departments?: OfTenant<Department>[];
  priceRules?: PriceRule[];
  pickupRules?: PickupDateTimeRule[];
  /** Served by `/vouchers`; `id` equals `voucherId`. */
  vouchers?: (Voucher & { id: string })[];
  punchCardRules?: PunchCardRule[];
  /** Grid `rows` hold the ids of marketing cards. */
  targetGroups?: TargetGroup[];
  marketingCards?: MarketingCard[];
  capacityRules?: CapacityRule[];
  orders?: SeedOrder[];
  plans?: Plan[];
  persons?: (PersonData & { id: string; tenantId: number; email: string })[];
  /** `id` is the member's e-mail address. */
  memberships?: (SubscriptionCustomerDetails & { id: string; tenantId: number })[];
  /** What customers have on their punch cards. */
  punches?: Punch[];
  /** Tenant 100's employee benefit. */
  benefits?: Benefit[];
}

export type OfTenant<T> = T & { tenantId: number };

/** One for each tenant: what `/monitoring` and `/feature-toggles` tell. Addresses and keys are the server's own. */
export interface TenantRecord {
  /** The tenant id as text. */
  id: string;
  tenantId: number;
  tenantSettings: TenantSettings;
  /** Name to value and description. */
  featureToggles: Record<string, { value: unknown; description: string }>;
}

/** A shop with what only the back office may see. All shops share the demo password. */
export type StoredShop = Shop & { extId: string };

/**
 * An order as it was sent. The server adds ids, number, tokens, time stamps, and the lines and prices of the
 * domain, unless they are given.
 */
export interface SeedOrder {
  tenantId: TenantId;
  shopId: string;
  status: OrderStatus;
  /** "yyyy-MM-dd" and "HH:mm", Danish time. */
  pickupDate: string;
  pickupTime: string;
  customerDetails: CustomerDetails;
  productSelections: ProductSelectionData[];
  specialNotes?: string;
  userConsent?: boolean;
  orderOptions?: OrderOptions;
  isPrepaid?: boolean;
  /** Ids. */
  redeemedVouchers?: string[];
  /** ISO; without it, a few hours before the pickup. */
  createdAt?: string;
  /** The talk about the order. A last message of the customer counts as unread. */
  messages?: { sentBy: 'customer' | 'manager'; message: string; createdAt?: string }[];
  /** Departments that have confirmed it. */
  confirmedBy?: number[];
  /** Why the staff turned it away, or removed it, and when. */
  rejectData?: unknown;
  deletedAt?: string;
  deleteData?: unknown;
}

/** One for something that a customer bought. */
export interface Punch {
  id: string;
  tenantId: number;
  /** The person's id. */
  customer: string;
  punchCardRuleId: number;
}

export interface Plan {
  id: number;
  tenantId: number;
  /** "VorlenPLUS Basic" or "VorlenPLUS Premium" */
  fullName: string;
  price: number;
}

/** At most so many orders: for each of its days, or for all of them together. */
export interface CapacityRule {
  id: number;
  tenantId: number;
  shopId: string;
  name?: string | null;
  /** "yyyy-MM-dd"; "*-*-*" is every day. */
  dateFilter: string[] | null;
  /** 1 (Monday) to 7 (Sunday) */
  weekDayFilter: number[] | null;
  capacityLimit: number | null;
  capacityType: 'perDay' | 'totalRange' | null;
  departmentFilter?: number[] | null;
  productFilter?: string[] | null;
}

/** What an employee's one-time code (query `gpOtp`) is good for. */
export interface Benefit {
  /** The code. */
  id: string;
  tenantId: number;
  customerRelationId: string;
  /** A membership level: "Employee", "Basic", "Premium" or "Exclusive". */
  level: string;
  freeMeal: boolean;
  /** The employee's address: its sign-in page then points to the benefit. */
  email?: string;
}
