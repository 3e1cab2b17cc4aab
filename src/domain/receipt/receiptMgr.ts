/*
 * Gathers the receipt functions in one object that keeps no state of its own. Order lines go in,
 * the generation detected for the whole list picks the mapper, and receipt lines come out for
 * printing or discounting. The totals take the order lines themselves, so they need no mapping
 * first.
 */
import { toOere } from '@/domain/money/amounts';
import { Generations } from '@/domain/orderLines/generations';
import type { ReceiptLine } from '@/domain/orderLines/orderLine';
import { countUnits, orderLineTree } from '@/domain/orderLines/orderLineTree';
import type { PlainOrderLine } from '@/domain/records/orderLine';
import { getTotalPrice, getTotalProductSelectionsQuantity, getTotalQuantity } from '@/domain/pricing/totals';
import type { AnyOrderLine, TotalOptions } from '@/domain/pricing/totals';
import * as pickupTexts from './pickupTexts';
import { printReceipt } from './printReceipt';
import { discountReceiptLines, type ReceiptDiscountOptions } from './receiptDiscountsG1';
import { mapToReceiptLineViews, type ReceiptLineView } from './receiptLineViews';
import { mapToReceiptLinesG1 } from './receiptLinesG1';
import { mapToReceiptLinesG5 } from './receiptLinesG5';

export type { AnyOrderLine, TotalOptions };

/** What a receipt shows: of generation 1 the line records, of generation 5 their web views. */
export type AnyReceiptLine = ReceiptLine | ReceiptLineView;

/**
 * Taken from the module itself, so a new export there joins the manager's interface without a
 * change here.
 */
type PickupTexts = typeof pickupTexts;

export interface ReceiptMgrObject extends PickupTexts {
  mapOrderLinesToOrderSummaryLines(lines: AnyOrderLine[]): AnyReceiptLine[];
  printReceipt(receiptLines: AnyReceiptLine[]): string;
  mapToReceiptLines(lines: AnyOrderLine[]): AnyReceiptLine[];
  mapToReceiptLinesG1(lines: AnyOrderLine[]): ReceiptLine[];
  /** Fails: the third generation is phased out. */
  mapToReceiptLinesG3(): never;
  getTotalQuantity: typeof getTotalQuantity;
  getTotalQuantityForOneOrderLine(line: AnyOrderLine): number;
  getTotalPrice: typeof getTotalPrice;
  /**
   * `withDiscount` can't be passed, as the method sets it itself.
   */
  getTotalPriceWithoutDiscount(lines: AnyOrderLine[], options?: Pick<TotalOptions, 'withReturnables'>): number;
  getTotalPriceWithDiscount: typeof getTotalPrice;
  getTotalPriceCents(lines: AnyOrderLine[], options?: TotalOptions): number;
  calculateDiscountsForReceiptLines<L extends { type?: string }>(
    receiptLines: L[],
    options?: ReceiptDiscountOptions,
  ): L[];
  getTotalProductSelectionsQuantity: typeof getTotalProductSelectionsQuantity;
}

/**
 * Returns `never`, so it fits into the choice in `mapToReceiptLines` without widening its type.
 */
const mapToReceiptLinesG3 = (): never => {
  throw new Error('Should never get here as G3 is phased out now.');
};

const mapToReceiptLines = (lines: AnyOrderLine[]): AnyReceiptLine[] => {
  const generation = Generations.detectObjectGeneration(lines);
  if (generation === Generations.Generation5) {
    // Works from the inside out: the renaming must come before the mapping, and the views are
    // built from the mapped lines. The check of the generation doesn't narrow the type, hence the
    // cast.
    return mapToReceiptLineViews(mapToReceiptLinesG5(orderLineTree.renameNpsToMeta(lines as PlainOrderLine[])));
  }
  // Generation 4 ends in the error; whatever is neither 4 nor 5 is mapped as generation 1.
  return generation === Generations.Generation4 ? mapToReceiptLinesG3() : mapToReceiptLinesG1(lines);
};

/** Turns order lines into receipts, counts and totals them. The lines themselves tell their generation. */
export const ReceiptMgr = (): ReceiptMgrObject => ({
  ...pickupTexts,
  printReceipt,
  mapToReceiptLines,

  getTotalQuantity,
  getTotalPrice,
  calculateDiscountsForReceiptLines: discountReceiptLines,

  // For callers outside.
  getTotalQuantityForOneOrderLine: countUnits,
  getTotalProductSelectionsQuantity,
  getTotalPriceWithDiscount: getTotalPrice,
  // Converts the finished sum once, not line by line.
  getTotalPriceCents: (lines, options) => toOere(getTotalPrice(lines, options)),
  mapToReceiptLinesG1,
  mapToReceiptLinesG3,
  // Drops the section lines after mapping, so both generations pass the same filter.
  mapOrderLinesToOrderSummaryLines: (lines) => mapToReceiptLines(lines).filter(({ type }) => type !== 'Section'),
  // `withDiscount` stands after the spread so that it wins over the caller's options; absent
  // options spread to nothing.
  getTotalPriceWithoutDiscount: (lines, options) => getTotalPrice(lines, { ...options, withDiscount: false }),
});
