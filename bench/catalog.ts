/** A large tenant, made up the same way at every run. */
import type {
  CatalogRecord,
  ProductCatalogData,
  ProductGroupRecord,
  ProductOverride,
  ProductRecord,
} from '@/domain/records/catalog';
import type { PickupDateTimeRule, PriceRule } from '@/domain/records/rules';
import type { ProductSelectionData } from '@/domain/records/selection';

export interface BenchData {
  /** The year that the rules are made for: this one. */
  year: number;
  shopIds: string[];
  catalog: ProductCatalogData;
  priceRules: PriceRule[];
  pickupRules: PickupDateTimeRule[];
  /** 15 lines: menus with their choices, and configured products. */
  basket: ProductSelectionData[];
}

/**
 * bench/run.ts takes the global TENANT_ID from the first product, and pickup.ts asks for tenant 6
 * by a number of its own, so the two have to change together.
 */
const TENANT = 6;
const MENUS = 50;
const PRODUCTS = 800;

const list = <T>(length: number, create: (index: number) => T): T[] =>
  Array.from({ length }, (_, index) => create(index));
/** Looks like the ids of the server. */
const id = (kind: number, index: number): string =>
  `${String(kind).padStart(8, '0')}-0000-4000-8000-${String(index).padStart(12, '0')}`;
/**
 * Wraps around, so an index past the end still names a product that exists: 1499, the last tile of
 * the last category, becomes product 699.
 */
const productId = (index: number): string => id(1, index % PRODUCTS);
/** Some product that is no menu. */
const partId = (index: number): string => productId(MENUS + (index % (PRODUCTS - MENUS)));
const shopId = (index: number): string => id(2, index % 80);

/**
 * A menu's five groups take fifty parts in a row: group 2 of menu 1 starts at 50 + 20 = 70, which
 * partId makes product 120. Entry 9 is thus always a product ending in 9, and inactive; the
 * default, entry 0, is active.
 */
const createGroup = (menu: number, index: number): ProductGroupRecord => ({
  id: id(3, menu * 5 + index),
  productId: productId(menu),
  name: `Group ${index}`,
  appearance: index === 0 ? 'single' : 'checklist',
  options: { position: index, defaultSelected: partId(menu * 50 + index * 10), minQuantity: 0, maxQuantity: 10 },
  products: list(10, (entry) => ({
    id_ref: partId(menu * 50 + index * 10 + entry),
    ...(entry % 3 === 0 && { productPriceInGroup: 10 + entry }),
  })),
});

const createConfigurations = (index: number): ProductRecord['configurations'] =>
  list(2, (number) => ({
    id: id(4, index * 2 + number),
    name: `Configuration ${number}`,
    appearance: 'switches',
    options: { defaultSelected: 0, options: list(6, (option) => ({ id: option, name: `Option ${option}` })) },
  }));

/**
 * The index counts within one product, so each product with overrides has the same twenty.
 * Override 3 sets the price 53 in shops 3 and 10.
 */
const createOverride = (index: number): ProductOverride => ({
  type: index % 2 ? 'priceOverride' : 'nameOverride',
  priority: index,
  shopIds: [shopId(index), shopId(index + 7)],
  tags: [],
  valuesToOverride: index % 2 ? { price: 50 + index, priceStructure: null } : { name: `Name ${index}` },
});

/**
 * Menus are 0 to 49, configured products 50 to 209 and those with overrides 300 to 429, so none is
 * of two kinds. The 50 is written out below: it has to follow MENUS.
 */
const createProduct = (index: number): ProductRecord => {
  const isMenu = index < MENUS;
  return {
    id: productId(index),
    tenantId: TENANT,
    articleNumber: String(100_000 + index),
    name: `Product number ${index}`,
    isActive: index % 10 !== 9,
    isPartOfCompositeProduct: index % 4 === 3,
    canBeInRootOfProductSelection: true,
    departmentId: isMenu ? 2 : 3 + (index % 8),
    price: isMenu && index % 2 ? 0 : 20 + (index % 90),
    priceStructure: { priceInGroup: 10 + (index % 30), defaultPrice: null },
    unit: 'stk.',
    ean: String(5_700_000_000_000 + index),
    plu: String(index),
    minQuantity: 1,
    heatable: index % 5 === 0,
    description: 'Freshly made every morning from what the season gives, with a little something on the side.',
    descriptionShort: 'Freshly made every morning.',
    metaDescription: 'Order online and pick it up on your way home.',
    options: { position: index, accounting: { account: 1000 + (index % 20) } },
    UIHint: {},
    foreignNames: { onlinePosName: `POS ${index}` },
    foreignIds: { onlinePosRules: { cart: [{ id: index, name: `POS ${index}`, inclPrice: index % 50 ? 0 : 2 }] } },
    tags: index % 3 ? [] : ['popular'],
    ...(isMenu && { groups: list(5, (group) => createGroup(index, group)) }),
    ...(index >= 50 && index < 210 && { configurations: createConfigurations(index) }),
    ...(index >= 300 && index < 430 && { overrides: list(20, createOverride) }),
  };
};

/**
 * Category 32 starts at 800, product 0 again, so products 0 to 699 are in two categories and the
 * rest in one. Inactive ones get tiles too.
 */
const createCategory = (index: number): CatalogRecord => ({
  id: index,
  extId: index,
  name: `Category ${index}`,
  objType: 'Category',
  elements: list(5, (block) => ({
    objType: 'GridBlockElement',
    template: 'T5',
    items: list(5, (tile) => ({ id_ref: productId(index * 25 + block * 5 + tile) })),
  })),
});

/**
 * The 300 rules name eight products each, so each of the 800 is in three: product 0 in rules 0,
 * 100 and 200. One rule in four is for two shops, the others for all.
 */
const createPriceRule = (year: number, index: number): PriceRule => ({
  id: index,
  tenantId: TENANT,
  shopPattern: index % 4 ? ['*-*-*'] : [shopId(index), shopId(index + 1)],
  orderingDatePattern: index % 3 ? [`${year}-*-${1 + (index % 28)}`, `*-${1 + (index % 12)}-*`] : ['*-*-*'],
  productPattern: list(8, (entry) => productId(index * 8 + entry)),
  discountType: index % 2 ? 'percentDiscount' : 'simpleDiscountFixedAmount',
  discountValue: '10',
  voucherPattern: [],
  options: { label: `Rule ${index}` },
});

/** 40 closing dates, one rule for every day, the others for single shops, products and months. */
const createPickupRule = (year: number, index: number): PickupDateTimeRule => {
  // A closing date has neither hours nor a shop. Rule 0 has to be one, since pickup.ts and
  // store.ts copy it and widen its date to every day. From 41 on, even rules have a product too:
  // rule 42 is for July, shop 42 and product 42.
  const isClosing = index < 40;
  return {
    id: index,
    tenantId: TENANT,
    dateFilter:
      index === 40
        ? '*-*-*'
        : isClosing
          ? `${year}-${1 + (index % 12)}-${1 + (index % 28)}`
          : `*-${1 + (index % 12)}-*`,
    weekDayFilter: null,
    shopFilter: isClosing || index === 40 ? null : [shopId(index)],
    departmentFilter: null,
    productFilter: index % 2 || isClosing || index === 40 ? null : [productId(index)],
    pickupRangeFrom: isClosing ? null : '08:00:00',
    pickupRangeTo: isClosing ? null : '20:00:00',
    isActive: true,
  };
};

/**
 * Unsold products are dropped before the first three are taken, so they use up no choice. The
 * options are the catalog's own object, not a copy.
 */
const createSelection = (
  { groups, configurations, ...product }: ProductRecord,
  index: number,
  isSold: (id?: string) => boolean,
): ProductSelectionData => ({
  productSelectionId: id(5, index),
  productId: product.id,
  quantity: 1 + (index % 3),
  groups: groups?.map(({ id: groupId, options, products }) => ({
    groupId,
    options,
    selectedProducts: products
      .filter(({ id_ref }) => isSold(id_ref))
      .slice(0, 3)
      .map(({ id_ref }) => id_ref!),
  })),
  configurations: configurations?.map(({ id: configurationId }) => ({ configurationId, selectedValue: 1 })),
});

/**
 * The basket takes the active products at positions 0, 7, 14 and so on. Since one in ten is left
 * out, positions 0 to 42 are menus 0 to 46, and 49 to 98 are products 54 to 108, all configured:
 * seven lines and eight.
 */
export const createBenchData = (year = new Date().getFullYear()): BenchData => {
  const products = list(PRODUCTS, createProduct);
  const sold = products.filter(({ isActive }) => isActive);
  const soldIds = new Set<string | undefined>(sold.map((product) => product.id));
  return {
    year,
    shopIds: list(80, shopId),
    catalog: {
      products,
      categories: list(60, createCategory),
      departments: list(9, (index) => ({ id: 2 + index, name: `Department ${index}` })),
    },
    priceRules: list(300, (index) => createPriceRule(year, index)),
    pickupRules: list(200, (index) => createPickupRule(year, index)),
    basket: list(15, (index) => createSelection(sold[index * 7]!, index, (one) => soldIds.has(one))),
  };
};
