import type { ProductCatalog } from '@/domain/catalog/productCatalog';
import { typeCheck } from '@/domain/errors/typeCheck';
import type { MappingOptions } from '@/domain/pricing/generation5/orderLineMapper';
import { countUnits } from '@/domain/orderLines/orderLineTree';
import {
  getTotalPrice,
  getTotalProductSelectionsQuantity,
  getTotalQuantity,
  type AnyOrderLine,
  type TotalOptions,
} from '@/domain/pricing/totals';
import type { AssortmentRule, Department } from '@/domain/records/catalog';
import type { OrderTag } from '@/domain/records/order';
import type { PickupDatePattern, PickupDateTimeRule } from '@/domain/records/rules';
import type { ProductSelectionData } from '@/domain/records/selection';
import { getFilteredRules, parseWildcardDates } from '@/domain/time/datePatterns';
import {
  departmentsOf,
  isInTheDepartmentDeep,
  isProductInOrder,
  productsAndQuantities,
  rootProducts,
  type ProductQuantity,
} from '@/domain/selections/orderProducts';
import { allowedWeekDays } from '@/domain/pickup/pickupDays';
import { pickupOperations, type PickupOperations } from '@/domain/pickup/pickupOperations';
import { ProductSelection } from './productSelection';

type PriceMapping = MappingOptions & { includeDisabledProducts?: boolean; isAdmin?: boolean };

/** The order manager of the pages; the server's `OrderMgr` also tests whole orders and makes receipts. */
export interface OrderMgrObject extends PickupOperations {
  getTotalQuantity: typeof getTotalQuantity;
  getTotalQuantityForOneOrderLine(line: AnyOrderLine): number;
  /** Kroner, of selections or (`inputIsLines`) of order lines; with `perLine` a list of totals. */
  getTotalPrice(
    input: ProductSelectionData[] | AnyOrderLine[],
    inputIsLines?: boolean,
    heatboxes?: boolean,
    mappingOptions?: PriceMapping,
    withDiscount?: boolean,
    perLine?: false,
    orderTags?: OrderTag[] | null,
    totalOptions?: TotalOptions,
  ): number;
  getTotalPrice(
    input: ProductSelectionData[] | AnyOrderLine[],
    inputIsLines: boolean,
    heatboxes: boolean,
    mappingOptions: PriceMapping,
    withDiscount: boolean,
    perLine: true,
    orderTags?: OrderTag[] | null,
    totalOptions?: TotalOptions,
  ): number[];
  getTotalPriceCents(
    input: ProductSelectionData[] | AnyOrderLine[],
    inputIsLines?: boolean,
    heatboxes?: boolean,
    orderTags?: OrderTag[] | null,
    totalOptions?: TotalOptions,
  ): number;
  getTotalProductSelectionsQuantity: typeof getTotalProductSelectionsQuantity;
  hasHeatableProduct(selections: ProductSelectionData[]): boolean;

  /** Weekdays (1 Monday to 7 Sunday) that none of the rules closes. */
  allowedWeekDays(input: { pickupDateTimeRules: PickupDateTimeRule[] }): number[];
  parseWildcardDates(dateFilter: PickupDatePattern, tenantId?: number | string): string[];
  getUnavailableDates(input: { pickupDateTimeRules: PickupDateTimeRule[]; tenantId?: number | string }): string[];

  getDepartments(): Department[];
  getOrderProductIdsAndQuantity(selections?: ProductSelectionData[] | null): ProductQuantity[];
  getOrderDepartmentIds(selections?: ProductSelectionData[] | null): number[];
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
    productSelections: ProductSelectionData[];
    shopId: string;
    tenantId: number;
  }): AssortmentRule | true;
  getProductIds(input: { productSelections: ProductSelectionData[]; includeDisabled?: boolean }): string[];
  getDepartmentIds(input: { productSelections: ProductSelectionData[]; includeDisabled?: boolean }): number[];
  getFilteredRules: typeof getFilteredRules;
  getProductCatalog(): ProductCatalog | null | undefined;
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
  const catalog = productCatalog!;
  const zone = productCatalog?.pickupTimeZone;
  const productById = (productId: string) => catalog.getProduct(productId, true);

  const manager: OrderMgrObject = {
    getTotalQuantity,
    getTotalQuantityForOneOrderLine: countUnits,
    getTotalPrice: ((
      input,
      inputIsLines = false,
      heatboxes = false,
      mappingOptions = {},
      withDiscount = true,
      perLine = false,
      orderTags = [],
      totalOptions = {},
    ) => {
      const lines = inputIsLines
        ? (input as AnyOrderLine[])
        : ProductSelection.mapToOrderLinesGen(generation)(
            catalog,
            input as ProductSelectionData[],
            heatboxes,
            // Vouchers count, whichever options name them.
            { vouchers: totalOptions.vouchers, ...mappingOptions },
            orderTags,
          );
      return getTotalPrice(lines, heatboxes, withDiscount, perLine, { ...totalOptions, productCatalog });
    }) as OrderMgrObject['getTotalPrice'],
    getTotalPriceCents: (input, inputIsLines, heatboxes, orderTags, totalOptions) =>
      Math.round(100 * manager.getTotalPrice(input, inputIsLines, heatboxes, {}, true, false, orderTags, totalOptions)),
    getTotalProductSelectionsQuantity,
    hasHeatableProduct: (selections) => ProductSelection.hasHeatableProduct(catalog, selections),

    ...pickupOperations(catalog, timeboxAltImpl),

    allowedWeekDays: ({ pickupDateTimeRules }) => allowedWeekDays(pickupDateTimeRules),
    parseWildcardDates: (dateFilter) => parseWildcardDates(dateFilter, zone),
    getUnavailableDates: ({ pickupDateTimeRules }) => [
      ...new Set(pickupDateTimeRules.flatMap(({ dateFilter }) => parseWildcardDates(dateFilter!, zone))),
    ],

    getDepartments: () => catalog.getDepartments(),
    getOrderProductIdsAndQuantity: (selections) => productsAndQuantities(selections ?? []),
    getOrderDepartmentIds: (selections) => {
      const products = productsAndQuantities(selections ?? []).map(({ productId }) => productById(productId));
      return departmentsOf(products).filter((id) => typeof id === 'number');
    },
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
      const isBroken = (rule: AssortmentRule) =>
        rule.shopId === shopId && rule.tenantId === tenantId && chosen.has(rule.productId);
      return assortmentRules.find(isBroken) ?? true;
    },
    getProductIds: ({ productSelections, includeDisabled }) =>
      rootProducts(catalog, productSelections, includeDisabled).map(({ id }) => id),
    getDepartmentIds: ({ productSelections, includeDisabled }) =>
      departmentsOf(rootProducts(catalog, productSelections, includeDisabled)),
    getFilteredRules,
    getProductCatalog: () => productCatalog,
  };
  return manager;
};
