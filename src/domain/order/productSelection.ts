import { hasSingleGroupProduct } from '@/domain/catalog/groupTexts';
import { ProductCatalog } from '@/domain/catalog/productCatalog';
import { typeCheck } from '@/domain/errors/typeCheck';
import { Generations } from '@/domain/orderLines/generations';
import { heatBoxDefinition } from '@/domain/orderLines/heatBox';
import type { OrderLine } from '@/domain/orderLines/orderLine';
import type { MappingOptions } from '@/domain/pricing/generation5/orderLineMapper';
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

export type { CreateSelectionOptions, ExpiryTable } from '@/domain/selections/createSelection';

export interface MapToOrderLinesOptions extends MappingOptions {
  includeDisabledProducts?: boolean;
  /** The back office charges the heat boxes whatever the food. */
  isAdmin?: boolean;
}

export type OrderLineMapping = (
  catalog: ProductCatalog,
  selections: ProductSelectionData[],
  /** Adds the deposit for heat boxes; generation 1 only. */
  heatBoxes?: boolean,
  options?: MapToOrderLinesOptions,
  orderTags?: OrderTag[] | null,
  /** Generation 5: without the inclusive prices of the point of sale. */
  skipPointOfSaleLines?: boolean,
  /** Generation 5: discount types to leave out. */
  excludedDiscountTypes?: string[],
) => AnyOrderLine[];

const failForGeneration3 = (): never => {
  throw new Error('Should never get here as G3 is phased out now.');
};

/** What a customer chose of a product, and all that can be asked of it. */
export class ProductSelection {
  static readonly createFromProduct = createFromProduct;
  static readonly extractQuantityFromProductSelection = extractQuantityFromProductSelection;
  static readonly getGroupSum = getGroupSum;
  static readonly getFreeQuantityFulfilled = getFreeQuantityFulfilled;
  static readonly getMaxQuantityFulfilled = getMaxQuantityFulfilled;
  static readonly getGroupMinimumQuantityInfo = getGroupMinimumQuantityInfo;
  static readonly getGroupMaximumQuantityInfo = getGroupMaximumQuantityInfo;
  /** True when the group is valid. */
  static readonly validateGroup = validateGroup;
  /** True when the configuration is valid. */
  static readonly validateConfig = validateConfig;
  /** True when the selection is INVALID. */
  static readonly validate = validate;
  static readonly ChangeQuantity = ChangeQuantity;
  static readonly changeQuantity = changeQuantity;

  constructor(
    readonly selectionRoot: ProductSelectionData,
    readonly generation: number = Generations.Generation1,
  ) {}

  static hasHeatableProduct(
    catalog: ProductCatalog,
    selections: ProductSelectionData[],
    includeDisabled = false,
  ): boolean {
    return selections.some((selection) => catalog.getProduct(selection, includeDisabled).heatable);
  }

  /** Maps each selection on its own, so no discount joins several of them. */
  static mapToOrderLines(
    catalog: ProductCatalog,
    selections: ProductSelectionData[],
    heatBoxes = false,
    options: MapToOrderLinesOptions = {},
    generation: number = Generations.Generation1,
    orderTags: OrderTag[] | null = [],
  ): AnyOrderLine[] {
    typeCheck.boolean.orFail(heatBoxes, 'heatboxes');
    typeCheck.object.orFail(options, 'options');
    typeCheck.number.orFail(generation, 'generation');
    typeCheck.instanceOf(ProductCatalog).orFail(catalog, 'productCatalog');
    typeCheck.array.of.object.orFail(selections, 'selections');
    const includeDisabled = Boolean(options.includeDisabledProducts);
    const lines = selections.flatMap((selection) =>
      new ProductSelection(selection, generation).mapToOrderLines(catalog, includeDisabled, false, orderTags),
    );
    const needsHeatBoxes =
      heatBoxes && (options.isAdmin || ProductSelection.hasHeatableProduct(catalog, selections, includeDisabled));
    return needsHeatBoxes ? [...lines, heatBoxDefinition as unknown as OrderLine] : lines;
  }

  static mapToOrderLine(catalog: ProductCatalog, selection: ProductSelectionData, inGroup = false): OrderLine {
    typeCheck.instanceOf(ProductCatalog).orFail(catalog, 'productCatalog');
    typeCheck.object.orFail(selection, 'selection');
    return new ProductSelection(selection).mapToOrderLinesG1(catalog, false, inGroup)[0]!;
  }

  /** The mapping of the tenant's generation. */
  static mapToOrderLinesGx(tenantId: number): OrderLineMapping {
    return ProductSelection.mapToOrderLinesGen(Generations.getGenerationByTenant(tenantId));
  }

  static mapToOrderLinesGen(generation: number): OrderLineMapping {
    return (catalog, selections, heatBoxes, options, orderTags = [], ...generation5Only) => {
      switch (generation) {
        case Generations.Generation5:
          return registeredGeneration(5).mapToOrderLines(catalog, selections, options, orderTags, ...generation5Only);
        case Generations.Generation4:
          return registeredGeneration(4).mapToOrderLines(catalog, selections, orderTags);
        case Generations.Generation3:
          return failForGeneration3();
        default:
          return ProductSelection.mapToOrderLines(catalog, selections, heatBoxes, options);
      }
    };
  }

  mapToOrderLines(
    catalog: ProductCatalog,
    includeDisabled = false,
    inGroup = false,
    orderTags: OrderTag[] | null = [],
  ): AnyOrderLine[] {
    switch (this.generation) {
      case Generations.Generation1:
        return this.mapToOrderLinesG1(catalog, includeDisabled, inGroup);
      case Generations.Generation3:
        return failForGeneration3();
      case Generations.Generation4:
        return registeredGeneration(4).mapToOrderLines(catalog, [this.selectionRoot], orderTags);
      case Generations.Generation5:
        return registeredGeneration(5).mapToOrderLines(catalog, [this.selectionRoot], {}, orderTags);
      default:
        throw new Error('NotImplemented');
    }
  }

  mapToOrderLinesG1(catalog: ProductCatalog, includeDisabled = false, inGroup = false): OrderLine[] {
    return registeredGeneration(1).mapToOrderLines(catalog, this.selectionRoot, { includeDisabled, inGroup });
  }
}

/**
 * Copies of the selections with every list of chosen products transformed. Of a menu, the lists of its main product are
 * meant.
 */
export const mapSelectedProductsDeep = <Selection extends Pick<ProductSelectionData, 'productId' | 'groups'>>(
  catalog: ProductCatalog,
  selections: Selection[] = [],
  transform: (selectedProducts: Choice[]) => Choice[],
): Selection[] =>
  selections.map((selection) => {
    if (!selection.groups) return selection;
    const isMenu = hasSingleGroupProduct(catalog, selection.productId);
    const change = (choices: Choice[]): Choice[] =>
      isMenu
        ? choices.map((choice) =>
            typeof choice === 'string' ? choice : mapSelectedProductsDeep(catalog, [choice], transform)[0]!,
          )
        : transform(choices);
    const groups = selection.groups.map((group) => ({ ...group, selectedProducts: change(group.selectedProducts) }));
    return { ...selection, groups };
  });
