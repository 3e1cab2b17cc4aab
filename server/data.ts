/** The collections of the data file, and the forms of the records that only the server knows. */
import type { CatalogRecord, Department, ProductRecord } from '@/domain/records/catalog';
import type { Order, OrderMessage, OrderTag } from '@/domain/records/order';
import type { PersonData, SubscriptionCustomerDetails } from '@/domain/records/person';
import type {
  MarketingCard,
  PickupDateTimeRule,
  PriceRule,
  PunchCardRule,
  TargetGroup,
  Voucher,
} from '@/domain/records/rules';
import type { InvoiceSnapshot } from '@/domain/records/invoice';
import type { ProductSelectionData } from '@/domain/records/selection';
import type { Synchronisation } from '@/domain/records/synchronisation';
import type { Ingredient } from '@/domain/records/ingredient';
import type { ProductTexts } from './api/localizationProducts';
import type { Customer } from './caller';
import type { PictureFacts } from './pictures/readPicture';
import type { LogEntry } from './eventLog';
import type { ExportedFile } from './orders/exports';
import type { Capture, Registration } from './orders/till';
import type { Doc } from './query';
import type { StoredLink } from './recipes';
import type { Benefit, CapacityRule, Plan, Punch, StoredShop, TenantRecord } from './seed/collections';

export interface Collections {
  tenants: TenantRecord;
  shops: StoredShop;
  products: ProductRecord;
  categories: CatalogRecord;
  departments: Department;
  ingredients: Ingredient;
  productsIngredients: StoredLink;
  /** `id` is "8T5/cola": its folder and its name without the ending. */
  images: StoredImage;
  /** In languages beside the catalog's own. */
  productTexts: ProductTexts;
  priceRules: PriceRule;
  pickupRules: PickupDateTimeRule;
  vouchers: Voucher & { id: string };
  punchCardRules: PunchCardRule;
  targetGroups: TargetGroup;
  marketingCards: MarketingCard;
  capacityRules: CapacityRule;
  plans: Plan;
  persons: PersonData & { id: string };
  memberships: SubscriptionCustomerDetails & { id: string };
  /** Of all tenants, kept under tenant 0, as payments are. */
  cardPages: CardPage;
  benefits: Benefit;

  orders: StoredOrder;
  /** Of all tenants, kept under tenant 0: the payment page knows no tenant. */
  payments: Payment;
  confirmations: { id: number; orderId: number; departmentId: number; confirmedBy: string };
  /** One for each shop; `id` is the shop's. */
  passwords: { id: string; hash: string };
  punches: Punch;
  /** Gifts that customers took for their punches, until an order brings them. */
  gifts: Gift;
  /** Who once signed in: `id` is the e-mail address, `subject` what the tokens say. */
  accounts: { id: string; subject: string };
  /** Each renews a customer's sign-in once. */
  renewals: { id: string; email: string; subject: string };
  /** One for each customer: what waits for the next order. */
  tempOrders: {
    id: string;
    productSelections: unknown;
    auxiliaryProductSelection: ProductSelectionData[];
    tempOrderOptions: unknown;
  };
  newsletterMembers: { id: string; status: string; mergeFields: { FNAME?: string; PHONE?: string } };
  feedback: Doc;
  /** The customers' mail: this server sends none, it keeps what a real one would send. */
  mails: { id: string; to: string; kind: string; orderNumber: string };
  /** What an invoice says is written at its first reading. */
  invoices: { id: number; extId: string; orderId: number; snapshot?: InvoiceSnapshot };
  /** Changes of the translations; `id` is the language's code. Staff have named and switched some of the languages. */
  texts: { id: string; changes: Doc; language?: string; isDisabled?: boolean };
  /** What clients report. */
  logs: LogEntry;
  captures: Capture;
  exports: ExportedFile;
  synchronisations: Synchronisation;
  /** What the retail group's till was told of. */
  norvaneOrders: Registration;
  /** Signs all tokens. */
  keys: { id: string; secret: string };
  /** What the seed has covered, for each tenant. */
  seeded: { id: string; lastOrderDay: string };
}

/** A picture of the brand's dishes. Without data it is drawn. */
export interface StoredImage extends Partial<PictureFacts> {
  id: string;
  folder: string;
  name: string;
  bytes?: number;
  /** In base64. */
  data?: string;
  createdAt?: string;
}

/** For a full punch card: one of these products. */
export interface Gift {
  id: string;
  customer: string;
  productIds: string[];
}

export interface StoredOrder extends Order {
  /** Null while the order waits for its payment: until then the back office does not see it. */
  pendingAt: string | null;
  orderTags: OrderTag[];
  totalAmountCents: number;
  channel?: string;
  /** What the client's header `Idempotency-Key` said. */
  sendKey?: string;
  /** Only sent to learn a price. */
  inPreparation?: boolean;
  /** Who was signed in. */
  customer?: Customer;
  /** Which browser has sent it last. */
  browser?: string;
  /** The one-time code of an employee's benefit; it holds for every later content of the order. */
  benefitCode?: string;
  /** The offers on the whole order by which it was priced. They hold for it also when staff change it. */
  orderWideRules?: PriceRule[];
  /** Those of the redeemed vouchers that have taken something off. */
  usedVouchers?: string[];
  /** Which of the customer's gifts it has used up. */
  usedGifts?: Gift[];
  orderCorrespondence: OrderMessage[];
  rejectData?: unknown;
  deleteData?: unknown;
}

/** Where a member registers the card that is charged every month. */
export interface CardPage {
  id: string;
  tenantId: number;
  email: string;
  urlAccept: string;
  urlCancel: string;
  /** What the return address carries once there is a card. */
  authorization?: string;
  card?: { cardNumber: string; expiryDate: string };
  /** A membership has begun with it. */
  isUsed?: boolean;
}

/** What the payment page knows. One order may have several: only the newest can still be paid. */
export interface Payment {
  id: string;
  tenantId: number;
  orderExtId: string;
  amountCents: number;
  state: 'open' | 'paid' | 'replaced';
  /** Until then nobody else gets what its order needs. Paid later, it is an order all the same. */
  heldUntil?: string;
  urlAccept: string;
  urlCancel: string;
  /** What the return address carries once it is paid. */
  transaction?: string;
  /** It pays for nothing. */
  isTest?: boolean;
  /** What was taken of it so far; of an order's payment all, and none is named. */
  capturedCents?: number;
  /** A card was refused last. */
  failedAt?: string;
}
