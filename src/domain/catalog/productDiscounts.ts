import { errorFactory } from '@/domain/errors/appError';
import { Generations } from '@/domain/orderLines/generations';
import { reportOnce } from '@/domain/telemetry/reportOnce';
import { currentYearIn, matchesDatePattern } from '@/domain/time/datePatterns';
import type { ProductDiscount, ProductRecord } from '@/domain/records/catalog';
import type { DiscountType, PickupDatePattern, PriceRule } from '@/domain/records/rules';
import { appClock } from '@/domain/time/appClock';
import { isForEverybody } from './discountTerms';

export interface SellingPlace {
  shopId?: string | null;
  pickupTimeZone?: string;
  /** "yyyy-MM-dd", today in the shop's zone */
  currentDate?: string;
}

/** The rules that hold in a shop on a day, in their order. */
export const rulesInForce = (rules: readonly PriceRule[], { shopId, ...day }: SellingPlace): PriceRule[] => {
  if (rules.some((rule) => !rule)) throw errorFactory.CodingError('Somehow an undefined filter was passed in here');
  const isForToday = createDayTest(day);
  return rules.filter((rule) => isForShop(rule, shopId) && isForToday(rule) && isKnown(rule));
};

/** Elsewhere a dish would be sold in pairs, and both be charged. */
const isOnlyOfGeneration1: Record<DiscountType, boolean> = {
  simpleDiscountFixedAmount: false,
  twoForOne: true,
  bulkDiscount: true,
  percentDiscount: false,
  globalDiscountWithMax: false,
  familyDiscount: false,
};

export const isDiscountType = (kind: unknown): kind is DiscountType => Object.hasOwn(isOnlyOfGeneration1, String(kind));

/** Whether the brand's prices know this kind of discount. */
export const isPriced = ({ discountType, tenantId }: PriceRule): boolean =>
  isDiscountType(discountType) &&
  (!isOnlyOfGeneration1[discountType] || Generations.getGenerationByTenant(tenantId) === Generations.Generation1);

/** A rule of a kind that only a newer server knows has no effect. From here on every discount is of a known kind. */
const isKnown = (rule: PriceRule): boolean => {
  if (isPriced(rule)) return true;
  reportOnce(`Price rule ${rule.id} has no effect: "${rule.discountType}"`);
  return false;
};

const isForShop = ({ shopPattern }: PriceRule, shopId?: string | null): boolean =>
  shopId == null || !shopPattern || [shopId, '*', '*-*-*'].some((entry) => shopPattern.includes(entry));

/** Many rules share a pattern, such as "*-*-*": each is read once. */
const createDayTest = ({ pickupTimeZone, currentDate = '' }: SellingPlace): ((rule: PriceRule) => boolean) => {
  const weekday = appClock.realNow().getDay() || 7;
  const year = currentYearIn(pickupTimeZone);
  const answers = new Map<PickupDatePattern, boolean>();
  const matchesToday = (pattern: PickupDatePattern): boolean => {
    const answer = answers.get(pattern) ?? matchesDatePattern(pattern, year)(currentDate);
    answers.set(pattern, answer);
    return answer;
  };
  return ({ orderingDatePattern, weekDay }) =>
    Array.isArray(orderingDatePattern)
      ? orderingDatePattern.some(matchesToday)
      : Array.isArray(weekDay) && weekDay.includes(weekday);
};

/** The first rule that names a product, whether or not its voucher is at hand. */
export const firstRuleByProduct = (rules: readonly PriceRule[]): ReadonlyMap<string, PriceRule> => {
  const firstRules = new Map<string, PriceRule>();
  for (const rule of rules) {
    for (const productId of rule.productPattern ?? []) {
      if (!firstRules.has(productId)) firstRules.set(productId, rule);
    }
  }
  return firstRules;
};

/** A discount that everybody gets also marks the product as a deal. */
export const withDiscount = (product: ProductRecord, rule?: PriceRule): ProductRecord => {
  if (!rule) return product;
  const { id, discountValue, discountType, voucherPattern, options, productPattern } = rule;
  const discount: ProductDiscount = {
    discountId: id,
    discountValue: Number.parseFloat(String(discountValue)),
    discountType,
    voucherPattern,
    options,
    productPattern,
  };
  const isDeal = options && isForEverybody(rule);
  return { ...product, discount, ...(isDeal && { tags: [...(product.tags ?? []), 'deal'] }) };
};
