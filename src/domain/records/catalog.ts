/** The product catalog as the server sends it. Records as served are never changed: the catalog model copies. */
import type { DiscountType, PriceRule } from './rules';

/** What a record may carry beyond the fields that the application knows; it passes through unchanged. */
export type OpenRecord = Record<string, unknown>;

export interface ProductCatalogData {
  products: ProductRecord[];
  categories: CatalogRecord[];
  departments?: Department[];
  priceRules?: PriceRule[];
  selectedShopId?: string | null;
  pickupTimeZone?: string;
  userTimeZone?: string;
  /** "yyyy-MM-dd", today in the shop's zone */
  currentDate?: string;
}

export interface Department {
  id: number;
  name: string;
  productIds?: string[];
}

export interface ProductRecord {
  id: string;
  /** Set instead of `id` where an entry only refers to a product. */
  id_ref?: string;
  tenantId?: number;
  articleNumber?: string;
  name: string;
  shortName?: string;
  displayName?: string;
  isActive: boolean;
  isPartOfCompositeProduct?: boolean;
  canBeInRootOfProductSelection?: boolean;
  isListedOnAdmin?: boolean;
  verifiedForSale?: boolean;
  disabled?: boolean;
  departmentId?: number | null;
  price?: number;
  priceInGroup?: number | null;
  priceStructure?: PriceStructure | null;
  defaultPrice?: number | null;
  unit?: string;
  ean?: string | null;
  plu?: string | null;
  minQuantity?: number | null;
  heatable?: boolean;
  seoOptimizedName?: string;
  descriptionTitle?: string;
  description?: string;
  descriptionShort?: string;
  details?: string;
  metaKeywords?: string;
  metaDescription?: string;
  seoArticle?: string;
  options?: ProductOptions;
  UIHint?: OpenRecord;
  overrides?: ProductOverride[];
  /** File names, in order; the first is the main picture. */
  imageLinks?: string[];
  foreignNames?: { onlinePosName?: string } | null;
  foreignIds?: OpenRecord | null;
  groups?: ProductGroupRecord[];
  configurations?: ProductConfiguration[];
  assortmentRules?: AssortmentRule[];
  /** The shop that the catalog is for doesn't sell it, also not as a part of a menu. */
  isExcluded?: boolean;
  /** That shop can't make it today, or no longer. */
  isStopped?: boolean;
  tags?: string[];
  productIngredients?: ProductIngredientLink[];
  /** Written by the price rules of the day and shop. */
  discount?: ProductDiscount;
}

export interface PriceStructure {
  priceInGroup?: number | null;
  defaultPrice?: number | null;
}

export interface ProductIngredientLink {
  amount: number | string;
  ingredient: { name: string; unit: string; foodCategory?: { id: number; name: string } | null };
}

export interface AssortmentRule {
  shopId: string;
  tenantId: number;
  productId: string;
}

export interface ProductOptions {
  /** The product's kind, a key of the expiry tables: "punchCardGift", "gameGift", … */
  type?: string;
  /** Milliseconds that a selection of the product lives. */
  expiration?: number;
  useProductsInGroup?: boolean;
  mainProductFromGroupId?: string;
  noMainProduct?: boolean;
  canHaveMultipleProductSelections?: boolean;
  /** Costs the customer nothing: won in a game, or for a full punch card. */
  isPrize?: { fromGame?: boolean; fromPunchCard?: boolean } | null;
  leadTime?: number | string | null;
  leadTimeThreshold?: string | null;
  leadTimesShopSpecificEnabled?: boolean;
  leadTimesShopSpecific?: { shopId: string; leadTime: number; leadTimeThreshold?: string | null }[];
  /** Numbers of the delivery methods for which the product is offered; absent = every one. */
  deliveryMethodIndex?: number[];
  configurationSteps?: string[] | boolean;
  accounting?: unknown;
  [option: string]: unknown;
}

export interface ProductOverride {
  type: string | null;
  priority?: number;
  sortIndex?: number;
  shopIds?: string[];
  tags?: string[];
  valuesToOverride?: OpenRecord | null;
}

export interface ProductDiscount {
  discountId: string | number;
  discountValue: number;
  discountType: DiscountType;
  voucherPattern?: string[] | null;
  options?: OpenRecord;
  productPattern?: string[] | null;
  /** On an order line: what one unit costs without the choices that cost extra. */
  basePrice?: number;
  /** On an order line: the dish has no price of its own, and its parts pay. Older lines lack this: they pay in full. */
  isOfParts?: true;
}

/** An entry of a group: a reference, or a full product record, with its price and details in this group. */
export type GroupEntry = Partial<ProductRecord> & {
  productPriceInGroup?: number | string | null;
  additionalDetails?: { upsellProduct?: boolean; [flag: string]: unknown };
};

export interface ProductGroupRecord {
  id: string;
  name: string;
  productId?: string;
  /** "amount", "checklist", "radiobuttons", "switches", "textarea" or "single" */
  appearance: string;
  options: ProductGroupOptions;
  UIHint?: OpenRecord;
  unit?: string;
  ean?: string;
  plu?: string;
  products: GroupEntry[];
}

export interface ProductGroupOptions {
  /** "additions", "breads", "dips", "drinks", "fries", "main" or "" */
  groupType?: string;
  defaultSelected?: string | null;
  position?: number;
  subProductPositions?: Record<string, number>;
  showIfConfigurationOptionSelected?: { configurationId: string; optionIndex?: number };
  useInGroupOnly?: boolean;
  freeQuantity?: number;
  minQuantity?: number;
  maxQuantity?: number;
  countPerAmount?: boolean;
  groupQuantityPerProductQuantity?: boolean;
  includedInMenuPrice?: boolean;
  allowMultipleSelection?: boolean;
  customWarningMinimum?: string;
  customWarningMaximum?: string;
  [option: string]: unknown;
}

export interface ProductConfiguration {
  id: string;
  name: string;
  /** "checklist", "radiobuttons", "switches" or "textarea" */
  appearance: string;
  options: ProductConfigurationOptions;
  UIHint?: OpenRecord;
}

export interface ProductConfigurationOptions {
  options?: ConfigurationOption[];
  defaultSelected?: number | null;
  defaultSelectedArray?: number[] | null;
  minQuantity?: number;
  maxQuantity?: number;
  maxLength?: number;
  customWarning?: string;
  /** The id of the first configuration whose place it has taken: see `originOf`. */
  replaces?: string;
  [option: string]: unknown;
}

export interface ConfigurationOption {
  id?: string | number;
  txtId?: string;
  name: string;
  description?: string;
  imgurl?: string;
  priceModifier?: { value?: number };
  selected?: boolean;
  amount?: number;
  foreignIds?: OpenRecord;
  foreignNames?: { onlinePosName?: string };
  [field: string]: unknown;
}

/** A category (a page of the menu) as served. */
export interface CatalogRecord {
  id: string | number;
  extId: number | string;
  name: string;
  /** "Category", "DropDownMenuElement", "Info", … */
  objType?: string;
  globalTemplate?: string;
  menuPosition?: number | string;
  iconUrl?: string;
  inactiveIconUrl?: string;
  metaTitle?: string;
  metaDescription?: string;
  metaKeywords?: string;
  configurationSteps?: string[];
  isSpecificForShops?: string[];
  isSpecificForChannels?: string[];
  channels?: string[];
  isActive?: boolean;
  isHomeCategory?: boolean;
  aliasPath?: string;
  disabled?: boolean;
  fillWithProductsFromTags?: string[];
  elements?: CatalogElement[];
  [field: string]: unknown;
}

export interface CatalogElement {
  objType: string;
  /** Of a "GridBlockElement". */
  items?: (Partial<ProductRecord> & { objType?: string })[];
  /** Of a "ProductCatalogList": the product ids. */
  props?: { products?: string[]; [field: string]: unknown };
  [field: string]: unknown;
}
