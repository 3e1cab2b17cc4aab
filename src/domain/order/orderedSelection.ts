/*
 * Turns what a customer chose into order lines by handing the selections to the mapper registered
 * for a pricing generation. Callers either hold an instance around one selection, or use the
 * static methods for a whole list. The tenant route looks up the generation first and returns a
 * function with one signature for all of them, so the caller needs no branches of its own.
 * Generation 1 is the path that also deals with heat boxes. The mappers come from the registry at
 * the moment of mapping, so they have to be registered before the first call.
 */
import { ProductCatalog } from '@/domain/catalog/productCatalog';
import { typeCheck } from '@/domain/errors/typeCheck';
import { Generations } from '@/domain/orderLines/generations';
import { heatBoxDefinition } from '@/domain/orderLines/heatBox';
import type { OrderLine } from '@/domain/orderLines/orderLine';
import type { MappingOptions } from '@/domain/pricing/generation5/orderLineMapper';
import { registeredGeneration } from '@/domain/pricing/registry';
import type { AnyOrderLine } from '@/domain/receipt/receiptMgr';
import type { OrderTag } from '@/domain/records/order';
import type { ProductSelectionData } from '@/domain/records/selection';

/**
 * Of these options, the static generation 1 path reads the two declared here; generation 5
 * receives the whole object through the returned mapping function.
 */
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

/**
 * The return type `never` lets a switch branch return this call whatever type the method promises.
 */
const failForGeneration3 = (): never => {
  throw new Error('Should never get here as G3 is phased out now.');
};

/** What a customer chose of a product, as lines of an order: all that a menu needs to show prices. */
export class OrderedSelection {
  constructor(
    readonly selectionRoot: ProductSelectionData,
    readonly generation: number = Generations.Generation1,
  ) {}

  /**
   * Stops at the first heatable product, and is false for an empty list. `includeDisabled` must
   * match the mapping that follows, as both look products up in the same catalog.
   */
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
      new OrderedSelection(selection, generation).mapToOrderLines(catalog, includeDisabled, false, orderTags),
    );
    // `isAdmin` comes first, so the back office skips the catalog lookup and gets the deposit even
    // for an empty list. However many dishes are hot, one deposit line is added, after the food.
    const needsHeatBoxes =
      heatBoxes && (options.isAdmin || OrderedSelection.hasHeatableProduct(catalog, selections, includeDisabled));
    return needsHeatBoxes ? [...lines, heatBoxDefinition as unknown as OrderLine] : lines;
  }

  static mapToOrderLine(catalog: ProductCatalog, selection: ProductSelectionData, inGroup = false): OrderLine {
    typeCheck.instanceOf(ProductCatalog).orFail(catalog, 'productCatalog');
    typeCheck.object.orFail(selection, 'selection');
    // The `!` assumes that the mapper gives at least one line; from an empty result the caller
    // would get undefined in spite of the declared type.
    return new OrderedSelection(selection).mapToOrderLinesG1(catalog, false, inGroup)[0]!;
  }

  /** The mapping of the tenant's generation. */
  static mapToOrderLinesGx(tenantId: number): OrderLineMapping {
    return OrderedSelection.mapToOrderLinesGen(Generations.getGenerationByTenant(tenantId));
  }

  static mapToOrderLinesGen(generation: number): OrderLineMapping {
    // `generation5Only` gathers the last two parameters and passes them on unchanged. The default
    // for `orderTags` replaces undefined but lets null through.
    return (catalog, selections, heatBoxes, options, orderTags = [], ...generation5Only) => {
      switch (generation) {
        case Generations.Generation5:
          return registeredGeneration(5).mapToOrderLines(catalog, selections, options, orderTags, ...generation5Only);
        case Generations.Generation4:
          return registeredGeneration(4).mapToOrderLines(catalog, selections, orderTags);
        case Generations.Generation3:
          return failForGeneration3();
        default:
          // Any other number ends here and is mapped as generation 1, whereas the instance method
          // throws for a number it doesn't know.
          return OrderedSelection.mapToOrderLines(catalog, selections, heatBoxes, options);
      }
    };
  }

  /**
   * `includeDisabled` and `inGroup` take effect in generation 1; the mappers of 4 and 5 get the
   * selection as a list of one, with the order's tags.
   */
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
