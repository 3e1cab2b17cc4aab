/*
 * Turns the product selections of a basket into generation-5 order lines that carry their own
 * totals. The order-wide price rules are picked first, because the foremost of them decides
 * whether family deals are applied at all. Lines left over by the deals are the base of the
 * order-wide discount. The later passes write into the priced copies in place, so their order
 * matters: free units come off before that discount is worked out, and totals are accumulated once
 * the meta and discount lines have joined.
 */
import { v4 } from 'uuid';
import { tenantDataFactory } from '@/config/tenants';
import { isVoucherPatternSatisfied } from '@/domain/catalog/discountTerms';
import type { ProductCatalog } from '@/domain/catalog/productCatalog';
import { allLines } from '@/domain/orderLines/orderLineTree';
import type { AgreedLines } from '@/domain/order/agreedLines';
import type { OpenRecord, ProductDiscount } from '@/domain/records/catalog';
import type { OrderTag } from '@/domain/records/order';
import type { AnyOrderLine } from '@/domain/pricing/totals';
import type { PlainOrderLine } from '@/domain/records/orderLine';
import type { PriceRule } from '@/domain/records/rules';
import type { ProductSelectionData } from '@/domain/records/selection';
import { apmDecorator, ApmType } from '@/domain/telemetry/apm';
import { getOrderTagValue } from '@/domain/telemetry/orderTag';
import type { TimeBoxAlternative } from '@/domain/time/timeBox';
import { isOn, type Flag } from '@/domain/values/flag';
import { applyFamilyDiscounts } from './familyDeals';
import { accumulatePricesG5, applyDiscountsAndVouchers, markFreeQuantities, setAggregatedQuantities } from './pricing';
import { linesOfSelections } from './lines';
import { bestDiscount, discountBase, discountLine, freeMealAmount } from './membershipDiscount';
import {
  byPriority,
  globalRulesInForce,
  hasFreeMeal,
  isFreeMealRule,
  isMembershipRule,
  settingsOf,
} from './priceRules';

/** `agreed` stands in for what the menu doesn't know any more; without it the making fails there. */
export type MakeLines = (selection: ProductSelectionData, agreed?: AgreedLines) => AnyOrderLine[];

/**
 * The whole object is also handed on as the redeemed vouchers when discounts are checked and
 * priced.
 */
export interface MappingOptions {
  timeboxAltImpl?: Partial<TimeBoxAlternative>;
  /** The table typed on a kiosk. */
  tableNumber?: number | string;
  /** The ids of the vouchers that the customer has redeemed. */
  vouchers?: string[] | null;
  /** Of an order that is being changed: what stays of it keeps its lines. */
  keep?: (selection: ProductSelectionData, make: MakeLines) => AnyOrderLine[];
}

const mapSelections = (
  catalog: ProductCatalog,
  selections: ProductSelectionData[],
  options: MappingOptions = {},
  orderTags: OrderTag[] | null = [],
  skipPointOfSaleLines: Flag<'skipPointOfSaleLines'> = false,
  excludedDiscountTypes: string[] = [],
): PlainOrderLine[] => {
  const rules = candidateRules(catalog, options, orderTags);
  const make = (selection: ProductSelectionData) => {
    const made = linesOfSelections(catalog, [selection], 5);
    if (!isOn(skipPointOfSaleLines, 'skipPointOfSaleLines')) addPointOfSaleLines(allLines(made));
    return made;
  };
  // Lines that `keep` returns without calling `make` are taken as they are and gain no
  // point-of-sale lines here.
  const lines = selections.flatMap((selection) =>
    options.keep ? (options.keep(selection, make) as PlainOrderLine[]) : make(selection),
  );

  const deals = excludedDiscountTypes.includes('familyDiscount') ? [] : familyDiscounts(lines, options);
  // When the rule wins, every line stays in `remaining` and counts towards the order-wide
  // discount; otherwise lines combined into a deal are left out of its base.
  const [combined, remaining] =
    deals.length === 0 || globalRuleWins(rules, deals) ? [[], lines] : applyFamilyDiscounts(lines, deals);
  const priced = applyDiscountsAndVouchers(remaining, options, orderTags);
  const result = [...applyDiscountsAndVouchers(combined, options, orderTags), ...priced];
  markFreeQuantities(result);

  // `priced` shares its line objects with `result`, so the free units marked above are already off
  // the totals seen here. Free meal rules enter only through their amount.
  const discount = bestDiscount(
    rules.filter((rule) => !isFreeMealRule(rule)),
    discountBase(priced, excludedNames(catalog, rules)),
    freeMealAmount(rules, orderTags),
  );
  const output = [...result, ...metaLines(options, orderTags), ...discountLine(discount, 5)];
  accumulatePricesG5(output);
  setAggregatedQuantities(output);
  for (const line of allLines(output)) line.virtualId = v4();
  return output;
};

/** The order lines of tenants whose price rules and memberships act on the whole order. */
export const mapToOrderLinesG5 = /* @__PURE__ */ apmDecorator(mapSelections, {
  apmLabel: 'OrderLineMappingsG5',
  apmType: ApmType.PURE_FUNCTION,
});

/**
 * Without tags no rule is looked up. Filtering yields a new array, so the sort leaves the
 * catalog's own order alone.
 */
const candidateRules = (catalog: ProductCatalog, options: MappingOptions, orderTags: OrderTag[] | null): PriceRule[] =>
  // They all ask for a tag.
  (orderTags?.length ? globalRulesInForce(catalog, options.timeboxAltImpl) : [])
    .filter((rule) => (isFreeMealRule(rule) ? hasFreeMeal(orderTags) : isMembershipRule(rule, orderTags)))
    .filter((rule) => isVoucherPatternSatisfied(rule, options))
    .sort((one, other) => byPriority(settingsOf(one), settingsOf(other)));

/** What the point of sale adds to a product, such as a deposit, becomes a line below it. */
const addPointOfSaleLines = (lines: readonly PlainOrderLine[]): void => {
  for (const line of lines) {
    const extra = line.type === 'Product' && inclusivePriceRule(line.options);
    if (!extra) continue;
    const { name, inclPrice } = extra;
    // The quantity is per unit of the product above: outside a deal, `accumulatePricesG5`
    // multiplies by the parent's quantity, so 3 units with an extra of 2 kroner add 6. It also
    // replaces the 0 in `totalPriceAccum`.
    line.subLines.push({
      type: 'Product',
      name,
      quantity: 1,
      price: inclPrice,
      totalPrice: inclPrice,
      totalPriceAccum: 0,
      unitType: '',
      subLines: [],
      generation: '',
    });
  }
};

interface PointOfSaleRule {
  name?: string;
  inclPrice?: number;
}

/**
 * Takes the first entry whose price is neither missing nor 0: of prices 0, 5 and 3 it returns the
 * entry with 5.
 */
export const inclusivePriceRule = (options: OpenRecord | undefined): PointOfSaleRule | undefined => {
  const foreignIds = options?.['foreignIds'] as { onlinePosRules?: { cart?: PointOfSaleRule[] } } | null | undefined;
  return foreignIds?.onlinePosRules?.cart?.find?.(({ inclPrice }) => inclPrice);
};

/** One for each label, the highest priority first. */
const familyDiscounts = (lines: readonly PlainOrderLine[], options: MappingOptions): ProductDiscount[] => {
  const byLabel = new Map<unknown, ProductDiscount>();
  for (const { type, discount } of lines) {
    if (type !== 'Product' || discount?.discountType !== 'familyDiscount') continue;
    // A later line with the same label replaces the discount but keeps the label's place in the
    // map, which settles ties in the sort below.
    if (isVoucherPatternSatisfied(discount, options)) byLabel.set(discount.options?.['label'], discount);
  }
  return [...byLabel.values()].sort((one, other) => byPriority(one.options ?? {}, other.options ?? {}));
};

/**
 * Compares only the heads of the two sorted lists. A tie goes to the rule: 5 against 5 drops the
 * deals, 4 against 5 keeps them. A rule without a priority loses, as NaN fails the comparison,
 * while a deal without one counts as 0.
 */
const globalRuleWins = ([rule]: readonly PriceRule[], [deal]: readonly ProductDiscount[]): boolean =>
  rule !== undefined && (settingsOf(rule).priority ?? NaN) >= Number(deal?.options?.['priority'] ?? 0);

/** Deposits give no discount, unless a rule says so. */
const excludedNames = ({ products }: ProductCatalog, rules: readonly PriceRule[]): string[] => {
  const tenantId = products[0]?.tenantId;
  const names = (tenantId && tenantDataFactory(tenantId).getTenantData()?.excludedDiscountProductTypes) || [];
  // One candidate rule with `pant_included` lifts the exclusion for the whole base, whichever
  // discount is chosen afterwards.
  return names.filter((name) => name !== 'Pant' || !rules.some((rule) => settingsOf(rule).pant_included));
};

/**
 * Both lines are made for every order, with -1 when no table is given. Having neither price nor
 * quantity, they leave the totals unchanged.
 */
const metaLines = ({ tableNumber = -1 }: MappingOptions, orderTags: OrderTag[] | null): PlainOrderLine[] => {
  const metaLine = (name: string, value: OpenRecord): PlainOrderLine => ({
    type: 'Meta',
    name,
    tags: [],
    values: [value],
    subLines: [],
    generation: 5,
  });
  return [
    metaLine('NPS', { type: 'Nps', npsHash: getOrderTagValue('Nps', orderTags) }),
    metaLine('TABLE_SERVING', { type: 'TableServing', tableNumber }),
  ];
};
