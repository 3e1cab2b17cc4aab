/*
 * Turns priced order lines of generation 5 into receipt records, which the web and kiosk views
 * then dress for display. It works on a deep copy, because prices are moved and deleted in place.
 * First the included part of the choices' prices moves up to menus without a price, then groups
 * are dissolved, and last each remaining line becomes a record with its sub-lines flattened into a
 * description. Accumulated totals are taken over from pricing unchanged, so moving prices must
 * keep the sum of a line the same.
 */
import { orderLinePruner } from '@/domain/orderLines/orderLineTree';
import type { ProductConfigurationOptions } from '@/domain/records/catalog';
import type { PlainOrderLine } from '@/domain/records/orderLine';
import { reportOnce } from '@/domain/telemetry/reportOnce';
import { deepClone } from '@/domain/values/values';
import type { PricedOrderLine } from '@/domain/pricing/generation5/pricing';

/** A described sub-line of a receipt record; `indent` is its depth below the record. */
export interface DescriptionItem {
  type: 'Product' | 'UnselectedOption' | 'ReturnableItem' | 'Discount' | 'Voucher';
  text: string;
  /**
   * Starts at 1 for direct sub-lines; a returnable item has 0 at whatever depth it stands.
   */
  indent: number;
  totalPrice?: number;
  quantity?: number;
  price?: number;
  isUnselectedOption?: true;
  isDiscount?: true;
  voucherId?: string;
}

/** One for each top-level order line of generation 5. */
export interface ReceiptRecord {
  objectType: 'ReceiptLine';
  generation: 5;
  type: 'Product' | 'Discount' | 'CombinatorLine';
  name: string;
  totalPrice?: number;
  totalPriceAccum?: number;
  totalPriceBefore?: number;
  price?: number;
  priceBefore?: number;
  quantity?: number;
  /** The price was moved up from the choices of a menu. */
  usesMenuPrice?: true;
  /** A voucher lowered the price. */
  showPriceBefore?: boolean;
  /**
   * Empty text for a product without a chosen size; unset on discounts and deals.
   */
  menuSize?: string;
  tags?: string[];
  description?: DescriptionItem[];
}

type MenuLine = PricedOrderLine & { usesMenuPrice?: true };

/** The receipt of an order; its lines stay as they are. */
export const mapToReceiptLinesG5 = (lines: readonly PlainOrderLine[]): ReceiptRecord[] => {
  const copies: MenuLine[] = deepClone(lines.filter(({ type }) => type !== 'Meta')) as MenuLine[];
  // Has to come before the groups are dissolved, as an included price held by a group would vanish
  // with it.
  copies.forEach(moveMenuPriceUp);
  return withoutGroups(copies).map(toRecord);
};

/** A menu without a price of its own shows what its choices include; the choices keep what they cost beyond that. */
const moveMenuPriceUp = (line: MenuLine): void => {
  // Comes first, so that takeIncluded finds no totals in these units and moves nothing up from
  // them.
  if (line.type === 'CombinatorLine') line.subLines.forEach(clearPaidByDeal);
  // Only undefined means that there is no price; a price of 0 also ends the work here.
  if (line.price !== undefined) {
    if (holdsIncluded(line)) reportOnce(`Menu ${line.productId} has a price of its own and parts that make its price.`);
    return;
  }
  const price = takeIncluded(line, 0);
  if (price === 0) return;
  line.price = price;
  line.usesMenuPrice = true;
};

/** The deal's price pays for a unit with a price of its own, extras included. */
const clearPaidByDeal = (unit: PricedOrderLine): void => {
  // A unit with a total of 0 or none is left alone, together with the totals of its extras.
  if (unit.totalPrice) clearTotals(unit);
};

/**
 * Totals are deleted rather than set to 0, which takeIncluded and the description both read as "no
 * amount".
 */
const clearTotals = (line: PricedOrderLine): void => {
  delete line.totalPrice;
  line.subLines.forEach(clearTotals);
};

const holdsIncluded = ({ options, subLines }: PricedOrderLine): boolean =>
  typeof options?.['includedInMenuPrice'] === 'number' || subLines.some(holdsIncluded);

/**
 * Walks down until a line has a total and its parent includes an amount, lowers that total and
 * returns what it took. Sub-lines of such a line are not visited. The result is the sum for the
 * menu: 40 from a burger and 15 from fries make 55.
 */
const takeIncluded = (line: PricedOrderLine, included: number): number => {
  if (included !== 0 && line.totalPrice !== undefined) {
    // With 40 included, a choice of 45 gives 40 and keeps 5. If a menu discount of 10 has brought
    // it down to 35, it gives 30 and still keeps 5. The inner limit keeps a discount above the
    // included amount from raising the choice's total, the outer one keeps that total from going
    // below 0.
    const taken = Math.min(line.totalPrice, Math.max(0, included - (line.tags2?.menuDiscount ?? 0)));
    // The accumulated total is not lowered, since the amount only moves up to the menu.
    line.totalPrice -= taken;
    return taken;
  }
  const ofChoices = line.options?.['includedInMenuPrice'];
  const each = typeof ofChoices === 'number' ? ofChoices : 0;
  // The amount holds for each direct sub-line, not for all of them together.
  return line.subLines.reduce((sum, subLine) => sum + takeIncluded(subLine, each), 0);
};

const { EXCLUDE_AND_FLATTEN_CHILDREN, INCLUDE } = orderLinePruner.PrunePredicateEnum;

/**
 * The sub-lines of a group take its place, so groups add no indent to the description.
 */
const withoutGroups = (lines: MenuLine[]): MenuLine[] =>
  orderLinePruner.prune<PricedOrderLine>(lines, ({ type }) =>
    type === 'Aggregation' ? EXCLUDE_AND_FLATTEN_CHILDREN : INCLUDE,
  );

const toRecord = (line: MenuLine): ReceiptRecord => {
  const { type, name = '', totalPrice, totalPriceAccum, price, quantity, usesMenuPrice, tags = [] } = line;
  const head = { objectType: 'ReceiptLine', generation: 5, name, totalPrice } as const;
  const menuPrice = usesMenuPrice && { usesMenuPrice };
  switch (type as string) {
    case 'Product':
      return {
        ...head,
        type: 'Product',
        totalPriceAccum,
        ...(line.totalPriceBeforeAccum && { totalPriceBefore: line.totalPriceBeforeAccum }),
        price,
        ...(line.priceBefore && { priceBefore: line.priceBefore }),
        quantity,
        ...menuPrice,
        showPriceBefore: Boolean(line.totalPriceBeforeAccum && line.discount?.voucherPattern?.length),
        description: describe(line.subLines),
        menuSize: line.subLines.find((subLine) => subLine.name === 'Menu Size')?.selectedOptions?.[0]?.name ?? '',
      };
    case 'Discount':
      // A discount has nothing below it to add, so its total is also the accumulated one.
      return { ...head, type: 'Discount', totalPriceAccum: totalPrice, tags };
    case 'CombinatorLine':
      return {
        ...head,
        type: 'CombinatorLine',
        tags: [],
        totalPriceAccum,
        quantity,
        ...menuPrice,
        description: describe(line.subLines),
      };
    case 'ReturnableItem':
      throw new Error('Not implemented');
    default:
      throw new Error(`Not implemented for: ${type}`);
  }
};

/** Each sub-line, followed by its own sub-lines one indent deeper. */
const describe = (lines: readonly PricedOrderLine[], indent = 1): DescriptionItem[] =>
  lines.flatMap((line) => [...itemsOf(line, indent), ...describe(line.subLines, indent + 1)]);

/** What the dish doesn't have by itself. */
const unusualChoices = ({ options = {}, selectedOptions = [] }: PricedOrderLine): string[] => {
  // Defaults are positions in the list of options. An array of them goes before a single one.
  const { defaultSelectedArray, defaultSelected, options: all = [] } = options as ProductConfigurationOptions;
  const usual = defaultSelectedArray ?? (typeof defaultSelected === 'number' ? [defaultSelected] : undefined);
  // Without a stated default nothing can be told to be unusual, so nothing is listed.
  if (!usual) return [];
  const names = usual.map((position) => all[position]?.name);
  // Compared by name: with Onion as default and Onion and Tomato selected, only Tomato is listed.
  return selectedOptions.flatMap(({ name }) => (names.includes(name) ? [] : name));
};

const itemsOf = (line: PricedOrderLine, indent: number): DescriptionItem[] => {
  const { type, name: text = '', totalPrice, quantity, price, unselectedOptions = [], values = [] } = line;
  switch (type as string) {
    case 'Product':
      return [
        {
          type: 'Product',
          text,
          indent,
          ...(totalPrice !== undefined && { totalPrice }),
          ...(quantity !== undefined && { quantity }),
          ...(price !== undefined && { price }),
        },
      ];
    case 'Config':
      // A menu's size has a field of its own on the record and would otherwise list the sizes not
      // chosen.
      if (text.includes('Menu')) return [];
      return [
        ...unselectedOptions.map(({ name }): DescriptionItem => ({
          type: 'UnselectedOption',
          text: name,
          indent,
          isUnselectedOption: true,
        })),
        ...unusualChoices(line).map((name): DescriptionItem => ({ type: 'Product', text: name, indent })),
      ];
    case 'ReturnableItem':
      return [{ type: 'ReturnableItem', text, indent: 0 }];
    case 'Discount':
      return [{ type: 'Discount', text, indent, isDiscount: true }];
    case 'Voucher': {
      // The voucher's details are in the first value; without one the text is empty.
      const { voucherName, voucherId } = (values[0] ?? {}) as { voucherName?: string; voucherId?: string };
      return [{ type: 'Voucher', text: voucherName ?? '', voucherId, indent }];
    }
    default:
      throw new Error('ShouldNeverHappen');
  }
};
