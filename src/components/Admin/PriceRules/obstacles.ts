/** Why a rule makes a dish no cheaper, or otherwise than it says. */
import { bulkTerms, isVoucherPatternSatisfied } from '@/domain/catalog/discountTerms';
import type { ProductNode } from '@/domain/catalog/productCatalog';
import type { PriceRule } from '@/domain/records/rules';
import { addDays, weekdayOf } from '@/domain/time/calendar';
import { matchesDatePattern } from '@/domain/time/datePatterns';

export type Rule = Omit<PriceRule, 'id' | 'tenantId'>;

export interface Obstacle {
  reason: 'dear' | 'first' | 'firstWithCode' | 'free' | 'notCheaper' | 'pieces' | 'prize' | 'single';
  dish: ProductNode;
  /** The older rule that goes first. */
  rule?: PriceRule;
  /** On some days, or in some shops, it gets cheaper all the same. */
  isPartial: boolean;
}

export interface Surroundings {
  /** Those that the shop asks before this one. */
  earlier: readonly PriceRule[];
  /** What a dish costs without extras. */
  priceOf: (dish: ProductNode) => number;
  /** "yyyy-MM-dd" */
  today: string;
}

export const findObstacles = (rule: Rule, dishes: readonly ProductNode[], around: Surroundings): Obstacle[] => {
  const ids = dishes.map(({ id }) => id);
  const days = daysOf(rule, around.today);
  const rivals = around.earlier.flatMap((one) => {
    if (!one.productPattern?.some((id) => ids.includes(id))) return [];
    const shared = daysOf(one, around.today).filter((day) => days.includes(day));
    return shared.length && sharesShop(one, rule)
      ? { rule: one, isPartial: shared.length < days.length || !hasShopsOf(one, rule) }
      : [];
  });
  return dishes.flatMap((dish): Obstacle | [] => {
    const reason = ownReason(rule, dish, around.priceOf(dish));
    if (reason) return { reason, dish, isPartial: false };
    const ofDish = rivals.filter((one) => one.rule.productPattern?.includes(dish.id));
    const first = ofDish.find(({ isPartial }) => !isPartial) ?? ofDish[0];
    if (!first) return [];
    return { ...first, dish, reason: isVoucherPatternSatisfied(first.rule, {}) ? 'first' : 'firstWithCode' };
  });
};

/** What keeps the dish from getting cheaper whatever other rules there are. */
const ownReason = (
  { discountType, discountValue, options }: Rule,
  { groups, options: traits }: ProductNode,
  price: number,
): Obstacle['reason'] | undefined => {
  const isOfPieces = traits?.useProductsInGroup;
  if (options?.['giftDiscount'] != null && !traits?.isPrize?.fromGame) return 'prize';
  if (!price && !groups?.length) return 'free';
  switch (discountType) {
    case 'simpleDiscountFixedAmount':
      return price && Number(discountValue) > price ? 'dear' : undefined;
    case 'twoForOne':
      return isOfPieces ? 'pieces' : undefined;
    case 'bulkDiscount':
      if (isOfPieces || traits?.canHaveMultipleProductSelections) return 'single';
      return price && bulkTerms(options).unitPrice >= price ? 'notCheaper' : undefined;
    case 'percentDiscount':
    case 'globalDiscountWithMax':
    case 'familyDiscount':
      return undefined;
    default:
      // A kind that is added here compiles only with a case of its own.
      return void (discountType satisfies never);
  }
};

/** The days of the coming year on which a rule holds. */
export const daysOf = ({ orderingDatePattern, weekDay }: Rule, today: string): string[] =>
  Array.from({ length: 366 }, (_, ahead) => addDays(today, ahead)).filter((day) =>
    orderingDatePattern
      ? orderingDatePattern.some((pattern) => matchesDatePattern(pattern)(day))
      : weekDay?.includes(weekdayOf(day)),
  );

/** Nothing stands for all of them. */
const shopsOf = ({ shopPattern }: Rule): readonly string[] | undefined =>
  shopPattern?.some((entry) => entry.includes('*')) ? undefined : (shopPattern ?? undefined);

const sharesShop = (one: Rule, other: Rule): boolean => {
  const [shops, others] = [shopsOf(one), shopsOf(other)];
  return !shops || !others || shops.some((shop) => others.includes(shop));
};

const hasShopsOf = (one: Rule, other: Rule): boolean => {
  const shops = shopsOf(one);
  return !shops || Boolean(shopsOf(other)?.every((shop) => shops.includes(shop)));
};
