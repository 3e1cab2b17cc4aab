/** Which of the tenant's price rules touch an order as a whole. */
import type { ProductCatalog } from '@/domain/catalog/productCatalog';
import { matchesDatePattern } from '@/domain/time/datePatterns';
import type { OrderTag } from '@/domain/records/order';
import type { PriceRule } from '@/domain/records/rules';
import { getOrderTagValue } from '@/domain/telemetry/orderTag';
import { createTimeBoxImpl, type TimeBoxAlternative } from '@/domain/time/timeBox';

/** The settings of a rule that count here. */
export interface RuleSettings {
  label?: string;
  priority?: number;
  /** Kroner of the order that the discount is taken of, at most. */
  discountMax?: number;
  /** A factor: 0.1 takes a tenth. */
  discountPct?: number;
  /** The discount is taken of deposits too. */
  pant_included?: boolean;
}

export const settingsOf = (rule: PriceRule): RuleSettings => rule.options ?? {};

export const isFreeMealRule = (rule: PriceRule): boolean => Boolean(settingsOf(rule).label?.startsWith('FreeMeal:'));

export const hasFreeMeal = (orderTags?: OrderTag[] | null): boolean =>
  getOrderTagValue('FirstMeal', orderTags) === 'true';

export const isMembershipRule = (rule: PriceRule, orderTags?: OrderTag[] | null): boolean => {
  const membership = getOrderTagValue('Membership', orderTags);
  return Boolean(membership && settingsOf(rule).label?.includes(membership));
};

/** A shop id counts also as a piece of an entry. */
const concernsShop = ({ shopPattern }: PriceRule, shopId?: string | null): boolean =>
  shopId == null || !shopPattern || shopPattern.some((entry) => entry.includes(shopId) || entry.includes('*'));

/** The rules of the catalog's shop and day that hold for every product, in the catalog's order. */
export const globalRulesInForce = (
  { priceRules, selectedShopId, currentDate = '' }: ProductCatalog,
  timeboxAltImpl?: Partial<TimeBoxAlternative>,
): PriceRule[] => {
  const { box } = createTimeBoxImpl({ tenantId: priceRules[0]?.tenantId }, timeboxAltImpl);
  const today = box.realNow().weekday().exec();
  const isForToday = ({ orderingDatePattern, weekDay }: PriceRule): boolean =>
    Array.isArray(orderingDatePattern)
      ? orderingDatePattern.some((pattern) => matchesDatePattern(pattern)(currentDate))
      : Boolean(weekDay?.includes(today));

  return priceRules.filter(
    (rule) => rule.productSpecific === false && concernsShop(rule, selectedShopId) && isForToday(rule),
  );
};

/** The highest priority first. A rule without one stays where it stands. */
export const byPriority = (one: { priority?: number }, other: { priority?: number }): number =>
  (other.priority ?? NaN) - (one.priority ?? NaN) || 0;
