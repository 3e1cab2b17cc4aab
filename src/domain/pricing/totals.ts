/** What order lines of any generation cost and count. */
import type { ProductCatalog } from '@/domain/catalog/productCatalog';
import { Generations } from '@/domain/orderLines/generations';
import type { OrderLine } from '@/domain/orderLines/orderLine';
import { countUnits, orderLineTree } from '@/domain/orderLines/orderLineTree';
import type { PlainOrderLine } from '@/domain/records/orderLine';
import type { ProductSelectionData } from '@/domain/records/selection';
import { registeredGeneration } from '@/domain/pricing/registry';

/** An order line of any generation; the first line of a list tells the generation of all. */
export type AnyOrderLine = OrderLine | PlainOrderLine;

export interface TotalOptions {
  /** Counts the deposit for heat boxes, too. */
  withReturnables?: boolean;
  /** True unless given. */
  withDiscount?: boolean;
  /** The ids of the vouchers that the customer has redeemed. */
  vouchers?: string[] | null;
  /** Some discounts of the first generation look their product up. */
  productCatalog?: ProductCatalog | null;
}

/** Without the noise of binary fractions, so that equal baskets have equal totals. */
const sum = (amounts: readonly number[]): number =>
  Math.round(1e6 * amounts.reduce((total, amount) => total + amount, 0)) / 1e6;

export const getTotalQuantity = (lines?: AnyOrderLine[] | null): number => sum((lines ?? []).map(countUnits));

export const getTotalProductSelectionsQuantity = (selections: ProductSelectionData[]): number =>
  sum(
    selections.map(({ quantity = 0, groups = [] }) => {
      const choices = groups.flatMap(({ selectedProducts }) => selectedProducts ?? []);
      return quantity + sum(choices.map((choice) => (typeof choice === 'string' ? 0 : (choice.quantity ?? 0))));
    }),
  );

/** The total of each top-level line. */
function totalsOf(lines: readonly AnyOrderLine[], options: TotalOptions): number[] {
  if (!lines.length) return [];
  const generation = Generations.detectObjectGeneration(lines);
  if (generation < Generations.Generation3) return registeredGeneration(1).totalsOf(lines, options);
  const plain = lines as readonly PlainOrderLine[];
  if (options.withDiscount === false) {
    return plain.map((line) => Number(line['totalPriceBeforeAccum'] || line.totalPriceAccum || 0));
  }
  return generation === Generations.Generation3
    ? plain.flatMap(({ totalPriceAccum }) => totalPriceAccum || [])
    : plain.map((line) => orderLineTree.getTotalPriceG5([line]));
}

/** Kroner; with `perLine` one total for each top-level line. */
export function getTotalPrice(lines: AnyOrderLine[], options?: TotalOptions & { perLine?: false }): number;
export function getTotalPrice(lines: AnyOrderLine[], options: TotalOptions & { perLine: true }): number[];
export function getTotalPrice(
  lines: AnyOrderLine[],
  { perLine, ...options }: TotalOptions & { perLine?: boolean } = {},
): number | number[] {
  const totals = totalsOf(lines, options);
  return perLine ? totals : sum(totals);
}
