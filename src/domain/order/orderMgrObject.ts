/*
 * Prices a basket and answers what is in it, for one catalog and one generation. A price takes two
 * steps: the generation's mapping turns selections into order lines, then the total is taken over
 * those lines; ready-made lines skip the first step. Questions about products and departments go
 * from the selections to the catalog, some through nested groups and some at the top level only.
 * Pickup questions are answered by `pickupOperations`, which gets the same catalog.
 */
import type { ProductCatalog } from '@/domain/catalog/productCatalog';
import { typeCheck } from '@/domain/errors/typeCheck';
import type { MappingOptions } from '@/domain/pricing/generation5/orderLineMapper';
import { toOere } from '@/domain/money/amounts';
import { countUnits } from '@/domain/orderLines/orderLineTree';
import {
  getTotalPrice,
  getTotalProductSelectionsQuantity,
  getTotalQuantity,
  type AnyOrderLine,
} from '@/domain/pricing/totals';
import type { AssortmentRule, Department } from '@/domain/records/catalog';
import type { OrderTag } from '@/domain/records/order';
import type { ProductSelectionData } from '@/domain/records/selection';
import {
  departmentsOf,
  isInTheDepartmentDeep,
  isProductInOrder,
  productsAndQuantities,
  rootProducts,
  type ProductQuantity,
} from '@/domain/selections/orderProducts';
import { pickupOperations, type PickupOperations } from '@/domain/pickup/pickupOperations';
import { hasHeatableProduct, mapToOrderLinesGen, type IsWarm, type MapToOrderLinesOptions } from './orderLineMapping';

export interface PriceOptions extends MapToOrderLinesOptions {
  /** The input is order lines; selections are mapped to lines first. */
  inputIsLines?: boolean;
  /** Adds the deposit for heat boxes, where there is something to heat. */
  heatboxes?: boolean;
  /** True unless given. */
  withDiscount?: boolean;
  /** They bring the discounts of memberships. */
  orderTags?: OrderTag[] | null;
}

type PriceInput = ProductSelectionData[] | AnyOrderLine[];

/** The order manager of the pages; the server's `OrderMgr` also tests whole orders and makes receipts. */
export interface OrderMgrObject extends PickupOperations {
  getTotalQuantity: typeof getTotalQuantity;
  /** For callers outside. */
  getTotalQuantityForOneOrderLine(line: AnyOrderLine): number;
  /** Kroner; with `perLine` one total for each top-level line. */
  getTotalPrice(input: PriceInput, options?: PriceOptions & { perLine?: false }): number;
  /**
   * The literal type of `perLine` selects the overload, so a caller that passes a plain boolean
   * variable matches neither.
   */
  getTotalPrice(input: PriceInput, options: PriceOptions & { perLine: true }): number[];
  getTotalPriceCents(input: PriceInput, options?: PriceOptions): number;
  getTotalProductSelectionsQuantity: typeof getTotalProductSelectionsQuantity;
  /** Of an order that is being changed, `isWarm` tells what was agreed. */
  hasHeatableProduct(selections: ProductSelectionData[], isWarm?: IsWarm): boolean;

  getDepartments(): Department[];
  getOrderProductIdsAndQuantity(selections?: ProductSelectionData[] | null): ProductQuantity[];
  /**
   * Counts what was chosen inside groups too, unlike `getDepartmentIds`, which looks at the
   * top-level products.
   */
  getOrderDepartmentIds(selections?: ProductSelectionData[] | null): number[];
  /**
   * Also true when there is no order or the department is unknown, so true alone doesn't prove
   * that a product of it was chosen.
   */
  isInTheDepartment(
    order: { productSelections?: ProductSelectionData[] | null } | null | undefined,
    departmentId: number | null | undefined,
  ): boolean;
  isInTheDepartmentDeep(
    selections: ProductSelectionData[] | null | undefined,
    department: Department | null | undefined,
  ): boolean;
  isProductInOrder(
    selections: ProductSelectionData[] | null | undefined,
    productId: string | null | undefined,
  ): boolean;
  /** The first rule that keeps a chosen product out of the shop, or true. */
  assortmentRuleValidation(input: {
    assortmentRules: AssortmentRule[];
    productSelections: Pick<ProductSelectionData, 'productId'>[];
    shopId: string;
    tenantId: number;
  }): AssortmentRule | true;
  getProductIds(input: { productSelections: ProductSelectionData[]; includeDisabled?: boolean }): string[];
  getProductCatalog(): ProductCatalog | null | undefined;
  /** For callers outside. */
  getDepartmentIds(input: { productSelections: ProductSelectionData[]; includeDisabled?: boolean }): number[];
}

export interface OrderMgrOptions {
  /** 1 unless given. */
  generation?: number;
  timeboxAltImpl?: MappingOptions['timeboxAltImpl'];
}

/** Answers for one catalog: what does a basket cost, where and when may it be picked up. */
export const createOrderMgrObject = (
  productCatalog?: ProductCatalog | null,
  { generation = 1, timeboxAltImpl }: OrderMgrOptions = {},
): OrderMgrObject => {
  // The assertion checks nothing at run time. A manager may be made without a catalog, but methods
  // that read it, such as `getDepartments`, then throw.
  const catalog = productCatalog!;
  // Disabled products are included because an order may hold one that was switched off after it
  // was chosen.
  const productById = (productId: string) => catalog.getProduct(productId, { includeDisabled: true });

  const manager: OrderMgrObject = {
    getTotalQuantity,
    getTotalQuantityForOneOrderLine: countUnits,
    getTotalPrice: ((input: PriceInput, options: PriceOptions & { perLine?: false } = {}) => {
      // What isn't named here stays in `mapping` and goes to the mapper. `withDiscount` gets no
      // default at this point: undefined is handed on to the total.
      const { inputIsLines, heatboxes = false, orderTags = [], withDiscount, perLine, ...mapping } = options;
      const map = mapToOrderLinesGen(generation);
      // `heatboxes` is used twice: here it asks for the deposit line, and below it makes the total
      // count returnables. Ready-made lines are not mapped, so no deposit is added to them.
      const lines = inputIsLines
        ? (input as AnyOrderLine[])
        : map(catalog, input as ProductSelectionData[], heatboxes, mapping, orderTags);
      // Read from `mapping` instead of being taken out above, because the mapper needs the
      // vouchers as well as the total.
      const { vouchers } = mapping;
      return getTotalPrice(lines, { withReturnables: heatboxes, withDiscount, perLine, vouchers, productCatalog });
    }) as OrderMgrObject['getTotalPrice'],
    // Goes through `manager`, so both amounts come from the same calculation and differ in unit
    // only.
    getTotalPriceCents: (input, options) => toOere(manager.getTotalPrice(input, options)),
    getTotalProductSelectionsQuantity,
    // With disabled products included, a dish that the catalog no longer knows counts as warm
    // unless `isWarm` decides otherwise.
    hasHeatableProduct: (selections, isWarm) =>
      hasHeatableProduct(catalog, selections, { includeDisabled: true }, isWarm),

    ...pickupOperations(catalog, timeboxAltImpl),

    getDepartments: () => catalog.getDepartments(),
    getOrderProductIdsAndQuantity: (selections) => productsAndQuantities(selections ?? []),
    getOrderDepartmentIds: (selections) => {
      const products = productsAndQuantities(selections ?? []).map(({ productId }) => productById(productId));
      // Products without a department leave a gap in the list; the filter keeps real numbers, 0
      // among them.
      return departmentsOf(products).filter((id) => typeof id === 'number');
    },
    // A null id and an id that the catalog doesn't know end alike, as no department, and the
    // answer is true.
    isInTheDepartment: (order, departmentId) => {
      const department = departmentId == null ? undefined : catalog.getDepartment(departmentId);
      return !order || !department || isInTheDepartmentDeep(order.productSelections, department);
    },
    isInTheDepartmentDeep,
    isProductInOrder,
    assortmentRuleValidation: ({ assortmentRules, productSelections, shopId, tenantId }) => {
      typeCheck.array.orFail(productSelections, 'productSelections');
      typeCheck.array.orFail(assortmentRules, 'assortmentRules');
      const chosen = new Set(productSelections.map(({ productId }) => productId));
      // A rule bars one product in one shop of one tenant, so all three must match; the same
      // product in another shop is left alone.
      const isBroken = (rule: AssortmentRule) =>
        rule.shopId === shopId && rule.tenantId === tenantId && chosen.has(rule.productId);
      // Callers have to compare with `true`: a broken rule is an object and therefore truthy too.
      return assortmentRules.find(isBroken) ?? true;
    },
    // Top-level products only: a soup with a roll in its group gives the soup's id alone.
    getProductIds: ({ productSelections, includeDisabled }) =>
      rootProducts(catalog, productSelections, includeDisabled).map(({ id }) => id),
    getDepartmentIds: ({ productSelections, includeDisabled }) =>
      departmentsOf(rootProducts(catalog, productSelections, includeDisabled)),
    getProductCatalog: () => productCatalog,
  };
  return manager;
};
