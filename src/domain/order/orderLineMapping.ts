/** Order lines are made in another way for each generation of tenants. */
import { ProductCatalog } from '@/domain/catalog/productCatalog';
import { typeCheck } from '@/domain/errors/typeCheck';
import { Generations } from '@/domain/orderLines/generations';
import { heatBoxDefinition } from '@/domain/orderLines/heatBox';
import type { OrderLine } from '@/domain/orderLines/orderLine';
import type { MakeLines, MappingOptions } from '@/domain/pricing/generation5/orderLineMapper';
import { registeredGeneration } from '@/domain/pricing/registry';
import type { AnyOrderLine } from '@/domain/receipt/receiptMgr';
import type { OrderTag } from '@/domain/records/order';
import type { ProductSelectionData } from '@/domain/records/selection';
import { isOn, type Flag } from '@/domain/values/flag';
import type { AgreedLines } from './agreedLines';

/** Whether a dish can be warm. `isOffered` is what the menu says by now: nothing of a dish that was deleted. */
export type IsWarm = (
  selection: ProductSelectionData,
  isOffered: (selection: ProductSelectionData) => boolean | undefined,
) => boolean;

export interface MapToOrderLinesOptions extends MappingOptions {
  includeDisabledProducts?: boolean;
  /** The back office charges the heat boxes whatever the food. */
  isAdmin?: boolean;
  /** Of an order that is being changed: a deposit that was agreed stays, and what was promised without one needs none. */
  needsHeatBox?: IsWarm;
}

export type OrderLineMapping = (
  catalog: ProductCatalog,
  selections: ProductSelectionData[],
  /** Adds the deposit for heat boxes; generation 1 only. */
  heatBoxes?: Flag<'heatBoxes'>,
  options?: MapToOrderLinesOptions,
  orderTags?: OrderTag[] | null,
  /** Generation 5: without the inclusive prices of the point of sale. */
  skipPointOfSaleLines?: Flag<'skipPointOfSaleLines'>,
  /** Generation 5: discount types to leave out. */
  excludedDiscountTypes?: string[],
) => AnyOrderLine[];

const failForGeneration3 = (): never => {
  throw new Error('Should never get here as G3 is phased out now.');
};

/** An order may hold a dish that was deleted since: somebody may have asked for it warm. */
export const isOfferedWarm: IsWarm = (selection, isOffered) => isOffered(selection) ?? true;

export const isHeatable = (
  catalog: ProductCatalog,
  selection: ProductSelectionData,
  includeDisabled: Flag<'includeDisabled'> = false,
  isWarm = isOfferedWarm,
): boolean =>
  isWarm(selection, ({ productId }) =>
    isOn(includeDisabled, 'includeDisabled') && !catalog.mapperWithDisabled.productMap[productId]
      ? undefined
      : !!catalog.getProduct(productId, includeDisabled).heatable,
  );

export const hasHeatableProduct = (
  catalog: ProductCatalog,
  selections: ProductSelectionData[],
  includeDisabled: Flag<'includeDisabled'> = false,
  isWarm?: IsWarm,
): boolean => selections.some((selection) => isHeatable(catalog, selection, includeDisabled, isWarm));

interface OneSelection {
  generation: number;
  includeDisabled?: boolean;
  inGroup?: boolean;
  agreed?: AgreedLines | undefined;
  orderTags?: OrderTag[] | null;
}

export function mapSelection(
  catalog: ProductCatalog,
  selection: ProductSelectionData,
  { generation, includeDisabled = false, inGroup = false, agreed, orderTags = [] }: OneSelection,
): AnyOrderLine[] {
  switch (generation) {
    case Generations.Generation1:
      return registeredGeneration(1).mapToOrderLines(catalog, selection, { includeDisabled, inGroup, agreed });
    case Generations.Generation3:
      return failForGeneration3();
    case Generations.Generation4:
      return registeredGeneration(4).mapToOrderLines(catalog, [selection], orderTags);
    case Generations.Generation5:
      return registeredGeneration(5).mapToOrderLines(catalog, [selection], {}, orderTags);
    default:
      throw new Error('NotImplemented');
  }
}

/** Maps each selection on its own, so no discount joins several of them. */
export function mapToOrderLines(
  catalog: ProductCatalog,
  selections: ProductSelectionData[],
  heatBoxes: Flag<'heatBoxes'> = false,
  options: MapToOrderLinesOptions = {},
  generation: number = Generations.Generation1,
  orderTags: OrderTag[] | null = [],
): AnyOrderLine[] {
  const asksForHeatBoxes = isOn(heatBoxes, 'heatBoxes');
  typeCheck.boolean.orFail(asksForHeatBoxes, 'heatboxes');
  typeCheck.object.orFail(options, 'options');
  typeCheck.number.orFail(generation, 'generation');
  typeCheck.instanceOf(ProductCatalog).orFail(catalog, 'productCatalog');
  typeCheck.array.of.object.orFail(selections, 'selections');
  const includeDisabled = Boolean(options.includeDisabledProducts);
  const make: MakeLines = (selection, agreed) =>
    mapSelection(catalog, selection, { generation, includeDisabled, agreed, orderTags });
  const lines = selections.flatMap((selection) => (options.keep ? options.keep(selection, make) : make(selection)));
  const isHot = () => hasHeatableProduct(catalog, selections, includeDisabled, options.needsHeatBox);
  const needsHeatBoxes = asksForHeatBoxes && (options.isAdmin || isHot());
  return needsHeatBoxes ? [...lines, heatBoxDefinition as unknown as OrderLine] : lines;
}

export function mapToOrderLinesGen(generation: number): OrderLineMapping {
  return (catalog, selections, heatBoxes, options, orderTags = [], ...generation5Only) => {
    switch (generation) {
      case Generations.Generation5:
        return registeredGeneration(5).mapToOrderLines(catalog, selections, options, orderTags, ...generation5Only);
      case Generations.Generation4:
        return registeredGeneration(4).mapToOrderLines(catalog, selections, orderTags);
      case Generations.Generation3:
        return failForGeneration3();
      default:
        return mapToOrderLines(catalog, selections, heatBoxes, options);
    }
  };
}

/** The mapping of the tenant's generation. */
export const mapToOrderLinesGx = (tenantId: number): OrderLineMapping =>
  mapToOrderLinesGen(Generations.getGenerationByTenant(tenantId));
