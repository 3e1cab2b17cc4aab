import { sumOf, toOere } from '@/domain/money/amounts';
import { OrderLine, type ReceiptLine } from '@/domain/orderLines/orderLine';
import type { AnyOrderLine } from './receiptMgr';

interface Place {
  orderIndex: number;
  absoluteRootProductId: string | undefined;
  groupStart: boolean;
  isBelowAggregation: boolean;
}

/** The receipt lines of generation-1 order lines: a parent before its sub-lines. */
export const mapToReceiptLinesG1 = (lines: readonly AnyOrderLine[]): ReceiptLine[] =>
  lines.flatMap((line, orderIndex) =>
    receiptLinesOf(
      line instanceof OrderLine ? line : new OrderLine(line as ConstructorParameters<typeof OrderLine>[0]),
      {
        orderIndex,
        absoluteRootProductId: line.rootProductId,
        groupStart: true,
        isBelowAggregation: true,
      },
    ),
  );

const receiptLinesOf = (line: OrderLine, place: Place): ReceiptLine[] => {
  if (line.type === 'Config') return [];
  const isAggregation = line.type === 'Aggregation';
  // The description of the product above tells what was chosen in this group.
  if (isAggregation && !place.isBelowAggregation) return [];

  const repeatsItsFirstLine = isAggregation && line.name === line.subLines[0]?.name;
  const own =
    repeatsItsFirstLine || (line.type === 'Product' && line.includedInMainPrice) ? null : line.getReceiptLine(place);
  const below = line.subLines.flatMap((subLine) =>
    receiptLinesOf(subLine, {
      ...place,
      groupStart: own ? false : place.groupStart,
      isBelowAggregation: isAggregation,
    }),
  );
  if (own?.type === 'Product') own.totalPrice = withoutListed(own.totalPrice, below);
  return own ? [own, ...below] : below;
};

/** What a product's sub-lines cost stands either in its own total or in a line of theirs. */
const withoutListed = (total: number | undefined, listed: readonly ReceiptLine[]): number =>
  (toOere(total) - sumOf(listed, ({ totalPrice }) => toOere(totalPrice))) / 100;
