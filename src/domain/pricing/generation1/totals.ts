/** Totals of generation-1 lines, added up in whole øre. */
import { toOere } from '@/domain/money/amounts';
import type { ConfigurationOption } from '@/domain/records/catalog';
import type { AnyOrderLine, TotalOptions } from '@/domain/pricing/totals';
import { discountTotals } from './discounts';

/** The total of each top-level line. */
export function totalsOfG1(lines: readonly AnyOrderLine[], options: TotalOptions): number[] {
  const undiscounted = (line: AnyOrderLine) => undiscountedTotal([line], options.withReturnables);
  return options.withDiscount === false ? lines.map(undiscounted) : discountTotals(lines, undiscounted, options);
}

/** Returnable items at the top count only when asked for. */
export const undiscountedTotal = (lines: readonly AnyOrderLine[], withReturnables = false): number =>
  sumOfLines(lines, { withReturnables }) / 100;

const sumOfLines = (lines: readonly AnyOrderLine[], { withReturnables }: { withReturnables: boolean }): number =>
  lines.reduce((sum, line) => {
    if (line.includedInMainPrice) return sum;
    const own = toOere(line.price) * (line.quantity ?? 0);
    if ((line.type as string) === 'ReturnableItem') return withReturnables ? sum + own : sum;
    return sum + own + sumOfLines(line.subLines, { withReturnables: true }) + surchargeOf(line);
  }, 0);

/** An option's surcharge counts once for its line, whatever the quantity. */
const surchargeOf = ({ type, selectedOption }: AnyOrderLine): number => {
  if (type !== 'Config' || !selectedOption) return 0;
  return [selectedOption as ConfigurationOption | ConfigurationOption[]]
    .flat()
    .reduce((sum, { priceModifier }) => sum + toOere(priceModifier?.value), 0);
};
