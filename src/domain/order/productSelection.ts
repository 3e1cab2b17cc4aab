/*
 * Gathers the functions that create, change, validate and map a selection under one class, so that
 * callers need a single import. The static fields point straight at functions defined elsewhere
 * and add no behaviour. An instance holds one selection and its generation, and passes both to the
 * shared mapping function when order lines are wanted. The deep transform at the end works on
 * plain selections and needs the catalog to tell a menu from a single dish.
 */
import { hasSingleGroupProduct } from '@/domain/catalog/groupTexts';
import { ProductCatalog } from '@/domain/catalog/productCatalog';
import { typeCheck } from '@/domain/errors/typeCheck';
import { Generations } from '@/domain/orderLines/generations';
import type { OrderLine } from '@/domain/orderLines/orderLine';
import { registeredGeneration } from '@/domain/pricing/registry';
import type { AnyOrderLine } from '@/domain/receipt/receiptMgr';
import type { OrderTag } from '@/domain/records/order';
import type { Choice, ProductSelectionData } from '@/domain/records/selection';
import {
  changeQuantity,
  ChangeQuantity,
  extractQuantityFromProductSelection,
  getFreeQuantityFulfilled,
  getGroupSum,
  getMaxQuantityFulfilled,
} from '@/domain/selections/choices';
import { createFromProduct } from '@/domain/selections/createSelection';
import {
  getGroupMaximumQuantityInfo,
  getGroupMinimumQuantityInfo,
  validate,
  validateConfig,
  validateGroup,
} from '@/domain/selections/validation';
import {
  hasHeatableProduct,
  mapSelection,
  mapToOrderLines,
  mapToOrderLinesGen,
  mapToOrderLinesGx,
} from './orderLineMapping';

export type { CreateSelectionOptions, ExpiryTable } from '@/domain/selections/createSelection';

/** What a customer chose of a product, and all that can be asked of it. */
export class ProductSelection {
  /**
   * These are references, not wrappers, so arguments, results and changes to the given selection
   * are exactly those of the imported function.
   */
  static readonly createFromProduct = createFromProduct;
  static readonly getFreeQuantityFulfilled = getFreeQuantityFulfilled;
  static readonly getMaxQuantityFulfilled = getMaxQuantityFulfilled;
  static readonly getGroupMinimumQuantityInfo = getGroupMinimumQuantityInfo;
  /** True when the group is valid. */
  static readonly validateGroup = validateGroup;
  /** True when the configuration is valid. */
  static readonly validateConfig = validateConfig;
  /** True when the selection is INVALID. */
  static readonly validate = validate;
  /**
   * Differs from the next field by its first letter alone, yet each points to its own import, so
   * the two names are not interchangeable.
   */
  static readonly ChangeQuantity = ChangeQuantity;
  static readonly changeQuantity = changeQuantity;
  static readonly hasHeatableProduct = hasHeatableProduct;
  static readonly mapToOrderLines = mapToOrderLines;
  static readonly mapToOrderLinesGx = mapToOrderLinesGx;

  // For callers outside: ours take these from their own files.
  static readonly extractQuantityFromProductSelection = extractQuantityFromProductSelection;
  static readonly getGroupSum = getGroupSum;
  static readonly getGroupMaximumQuantityInfo = getGroupMaximumQuantityInfo;
  static readonly mapToOrderLinesGen = mapToOrderLinesGen;

  constructor(
    readonly selectionRoot: ProductSelectionData,
    readonly generation: number = Generations.Generation1,
  ) {}

  /** For callers outside: the first order line of one selection, in generation 1. */
  static mapToOrderLine(catalog: ProductCatalog, selection: ProductSelectionData, inGroup = false): OrderLine {
    typeCheck.instanceOf(ProductCatalog).orFail(catalog, 'productCatalog');
    typeCheck.object.orFail(selection, 'selection');
    // The `!` assumes at least one line from the mapper; an empty result would reach the caller as
    // undefined.
    return registeredGeneration(1).mapToOrderLines(catalog, selection, { inGroup })[0]!;
  }

  mapToOrderLines(
    catalog: ProductCatalog,
    includeDisabled = false,
    inGroup = false,
    orderTags: OrderTag[] | null = [],
  ): AnyOrderLine[] {
    const { generation } = this;
    // The generation set in the constructor travels along here and decides which mapper is used.
    return mapSelection(catalog, this.selectionRoot, { generation, includeDisabled, inGroup, orderTags });
  }

  /**
   * Ignores the instance's own generation and asks for the mapper of generation 1 outright.
   */
  mapToOrderLinesG1(catalog: ProductCatalog, includeDisabled = false, inGroup = false): OrderLine[] {
    return registeredGeneration(1).mapToOrderLines(catalog, this.selectionRoot, { includeDisabled, inGroup });
  }
}

/**
 * For callers outside: copies of the selections with every list of chosen products transformed. Of a menu, the lists of
 * its main product are meant.
 */
export const mapSelectedProductsDeep = <Selection extends Pick<ProductSelectionData, 'productId' | 'groups'>>(
  catalog: ProductCatalog,
  selections: Selection[] = [],
  transform: (selectedProducts: Choice[]) => Choice[],
): Selection[] =>
  selections.map((selection) => {
    // Returned as it is, so callers can't count on a new object for each selection.
    if (!selection.groups) return selection;
    const isMenu = hasSingleGroupProduct(catalog, selection.productId);
    // For a menu each chosen product is treated as a selection of its own and goes through the
    // function again, as a list of one. A choice given as a plain id has no groups to descend into
    // and stays. For other products the transform gets the list itself.
    const change = (choices: Choice[]): Choice[] =>
      isMenu
        ? choices.map((choice) =>
            typeof choice === 'string' ? choice : mapSelectedProductsDeep(catalog, [choice], transform)[0]!,
          )
        : transform(choices);
    // Groups and selection are copied, but the transform receives the original list, so it should
    // return a new one rather than edit its argument.
    const groups = selection.groups.map((group) => ({ ...group, selectedProducts: change(group.selectedProducts) }));
    return { ...selection, groups };
  });
