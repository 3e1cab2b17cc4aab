import type { ConfigurationOption, OpenRecord, ProductDiscount } from './catalog';

export type PlainOrderLineType =
  'Product' | 'Config' | 'Aggregation' | 'Discount' | 'Meta' | 'CombinatorLine' | 'Voucher' | 'Nps';

/** A line of generations 4 and 5: a plain record. */
export interface PlainOrderLine {
  type: PlainOrderLineType;
  name?: string;
  productId?: string;
  rootProductId?: string;
  productSelectionId?: string;
  /** Units per unit of the parent line. */
  quantity?: number;
  /** Units in the whole order. */
  aggregatedQuantity?: number;
  price?: number;
  totalPrice?: number;
  totalPriceAccum?: number;
  /** Paid by the main product's line: totals skip it. */
  includedInMainPrice?: boolean;
  unitType?: string;
  accounting?: unknown;
  discount?: ProductDiscount;
  options?: OpenRecord;
  /** Of the first generation: several of a list with boxes. */
  selectedOption?: ConfigurationOption | ConfigurationOption[] | undefined;
  selectedOptions?: ConfigurationOption[];
  unselectedOptions?: ConfigurationOption[];
  tags?: string[];
  values?: OpenRecord[];
  subLines: PlainOrderLine[];
  generation?: number | '';
  virtualId?: string;
  [field: string]: unknown;
}
