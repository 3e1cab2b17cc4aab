import { errorFactory } from '@/domain/errors/appError';
import type { PlainOrderLine } from '@/domain/records/orderLine';

/** Any line with lines below it. */
export interface LineNode<Line> {
  subLines?: Line[];
}

/** The units of a line and all below it; configurations count nothing. */
export const countUnits = (line: { type?: string; quantity?: number; subLines?: readonly object[] }): number =>
  line.type === 'Config'
    ? 0
    : (line.subLines ?? []).reduce<number>((sum, subLine) => sum + countUnits(subLine), line.quantity ?? 0);

/** Each line before those below it. */
export const allLines = <Line extends LineNode<Line>>(lines: readonly Line[]): Line[] =>
  lines.flatMap((line) => [line, ...allLines(line.subLines ?? [])]);

const foldChildrenFirst = <Line extends LineNode<Line>, Result, Parent>(
  lines: readonly Line[],
  step: (result: Result, line: Line, parent: Line | Parent) => Result,
  initial: Result,
  parent: Line | Parent,
): Result =>
  lines.reduce<Result>(
    (result, line) => step(foldChildrenFirst(line.subLines ?? [], step, result, line), line, parent),
    initial,
  );

/** What the children of a line cost, for one unit of it. */
const priceOfChildren = (parent: PlainOrderLine): number =>
  parent.subLines.reduce((sum, line) => {
    const below = priceOfChildren(line);
    if (parent.type === 'CombinatorLine') return sum;
    if (line.type !== 'Product') return sum + below;
    // The accumulated total already leaves out the free units.
    if (parent.options?.['freeQuantity']) return parent.totalPriceAccum ?? 0;
    return sum + (below + (line.price ?? 0)) * (line.quantity ?? 1);
  }, 0);

const totalOfTopLine = (line: PlainOrderLine): number => {
  if (line.type === 'Discount') return line.totalPrice ?? 0;
  if (line.type === 'CombinatorLine') return line.totalPriceAccum ?? 0;
  const below = priceOfChildren(line);
  return line.type === 'Product' ? (below + (line.price ?? 0)) * (line.quantity ?? 1) : below;
};

/** Walks over line trees of any generation. */
export const orderLineTree = Object.freeze({
  /** Stored lines of older orders call their meta lines "Nps". */
  renameNpsToMeta: <Line extends { type?: string }>(lines: readonly Line[]): Line[] =>
    lines.map((line) => (line.type === 'Nps' ? { ...line, type: 'Meta' } : line)),

  /** The total of generation 4 and 5, in kroner. */
  getTotalPriceG5: (lines: readonly PlainOrderLine[]): number =>
    lines.reduce((sum, line) => sum + totalOfTopLine(line), 0),

  /** For callers outside: from the last top-level line to the first; children come before their parent. */
  foldOrderLinesReverse: <Line extends LineNode<Line>, Result>(
    lines: readonly Line[],
    step: (result: Result, line: Line, parent: Line | null) => Result,
    initial: Result,
    parent: Line | null = null,
  ): Result =>
    lines.reduceRight<Result>(
      (result, line) => step(foldChildrenFirst(line.subLines ?? [], step, result, line), line, parent),
      initial,
    ),

  /** For callers outside: from the last line of the tree to the first. Lines that a step adds are not visited. */
  reduceOrderLines: <Line extends LineNode<Line>, Result>(
    lines: readonly Line[],
    step: (result: Result, line: Line) => Result,
    initial: Result,
  ): Result => allLines(lines).reduceRight<Result>((result, line) => step(result, line), initial),
});

const PrunePredicateEnum = Object.freeze({
  INCLUDE: 1,
  INCLUDE_AND_PRUNE_CHILDREN: 2,
  EXCLUDE_AND_FLATTEN_CHILDREN: 3,
  EXCLUDE_AND_PRUNE_CHILDREN: 4,
} as const);

/** Builds a smaller tree; the given one stays as it is. */
export const orderLinePruner = Object.freeze({
  PrunePredicateEnum,
  prune<Line extends LineNode<Line> & { name?: string }>(
    lines: readonly Line[],
    decide: (line: Line) => number,
  ): Line[] {
    return lines.flatMap((line) => {
      const decision = decide(line);
      const subLines = () => orderLinePruner.prune(line.subLines ?? [], decide);
      if (decision === PrunePredicateEnum.INCLUDE) return [{ ...line, subLines: subLines() }];
      if (decision === PrunePredicateEnum.EXCLUDE_AND_FLATTEN_CHILDREN) return subLines();
      throw errorFactory
        .CodingError()
        .addData({ pruneDecision: decision, orderLine: `${line.name} ${(line as { id?: unknown }).id}` });
    });
  },
});
