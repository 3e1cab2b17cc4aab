import { OrderLine, type ReceiptLine } from '@/domain/orderLines/orderLine';
import { undiscountedTotal } from '@/domain/pricing/generation1/totals';
import type { AnyOrderLine } from './receiptMgr';

interface Place {
  orderIndex: number;
  absoluteRootProductId: string | undefined;
  groupStart: boolean;
  /** Units of the menu, for what belongs to each of them. */
  units: number | undefined;
}

/** The receipt lines of generation-1 order lines: a menu before its parts. */
export const mapToReceiptLinesG1 = (lines: readonly AnyOrderLine[]): ReceiptLine[] =>
  lines.flatMap((line, orderIndex) =>
    receiptLinesOf(
      line instanceof OrderLine ? line : new OrderLine(line as ConstructorParameters<typeof OrderLine>[0]),
      { orderIndex, absoluteRootProductId: line.rootProductId, groupStart: true, units: line.quantity },
    ),
  );

/** What was chosen inside a product stands in its description. */
const receiptLinesOf = (line: OrderLine, place: Place): ReceiptLine[] => {
  if (isOption(line)) return optionLines(line, place);
  if (line.type === 'Config' || (line.type === 'Product' && line.includedInMainPrice)) return choiceLines(line, place);
  if (line.type !== 'Aggregation') return [line.getReceiptLine(place)];
  const own = line.name === line.subLines[0]?.name ? [] : [line.getReceiptLine(place)];
  const below = { ...place, groupStart: !own.length && place.groupStart, units: line.quantity ?? place.units };
  // How a menu is to be made comes before what it is made of, unless the line of its main product tells it.
  const options = hasMainProduct(line) ? [] : line.subLines.filter(isOption);
  const parts = line.subLines.filter((subLine) => !isOption(subLine));
  return [...own, ...[...options, ...parts].flatMap((subLine) => receiptLinesOf(subLine, below))];
};

const hasMainProduct = ({ rootProductId, subLines: [first] }: OrderLine): boolean =>
  first?.type === 'Product' && first.rootProductId === rootProductId && first.subLines.some(isOption);

/** Products that belong to another one are lines of the same kind as its options. */
const isChoice = ({ productId, subLines }: OrderLine): boolean => Boolean(productId) || subLines.some(isChoice);

const isOption = (line: OrderLine): boolean => line.type === 'Config' && !isChoice(line);

/** Costs nothing, but has to be made. */
const choiceLines = (line: OrderLine, place: Place): ReceiptLine[] => {
  if (!line.productId) return line.subLines.flatMap((subLine) => choiceLines(subLine, place));
  const { productId, rootProductId, name = '', quantity = place.units ?? 1, unitType, options, subLines } = line;
  const included = new OrderLine({
    ...{ type: 'Product', productId, rootProductId, quantity, unitType, options, subLines },
    name: `${name} (inkluderet)`,
  });
  return [{ ...included.getReceiptLine(place), includedInMainPrice: true }];
};

/** An option of a menu that has no main product, whose description could tell it. */
const optionLines = (line: OrderLine, place: Place): ReceiptLine[] => {
  const { name, rootProductId, subLines } = line;
  const quantity = place.units || 1;
  // It is charged once, whatever the quantity; the kitchen counts menus.
  const totalPrice = undiscountedTotal([line]);
  if (line.saysNothing() && !totalPrice) return [];
  const option = new OrderLine({ type: 'Product', name, rootProductId, quantity, subLines });
  return [{ ...option.getReceiptLine(place), price: totalPrice / quantity, totalPrice, isOption: true }];
};
