/** A price rule as its form edits it, and back. */
import type { DiscountType, PriceRule } from '@/domain/records/rules';
import { expandWildcardDates } from '@/domain/time/datePatterns';
import { deviceNow } from '@/domain/time/now';
import { Formats } from '@/domain/time/timeBox';
import { areDates, toDates } from '../kit/form/dates';
import { orNull } from '../kit/form/fields';

export interface PriceRuleDraft {
  /** One text for each field that is shown. */
  orderingDatePattern: string[];
  weekDay: number[];
  shopPattern: string[];
  productPattern: string[];
  voucherPattern: string[];
  discountType: DiscountType;
  discountValue: PriceRule['discountValue'];
  isForAnyProduct: boolean;
  customerPattern: NonNullable<PriceRule['customerPattern']>;
  options: PriceRule['options'];
}

/** What each kind of discount needs in the options to make a dish cheaper; `undefined`: it never does. */
const termsOfDishes = (hasOrderRules: boolean): Record<DiscountType, readonly string[] | undefined> => ({
  simpleDiscountFixedAmount: [],
  percentDiscount: [],
  twoForOne: hasOrderRules ? undefined : [],
  bulkDiscount: hasOrderRules ? undefined : ['minQuantityToApply', 'newUnitPrice'],
  familyDiscount: hasOrderRules ? ['applyQuantity', 'newCombinedPrice'] : undefined,
  // It is for whole orders.
  globalDiscountWithMax: undefined,
});

/**
 * The options that a rule lacks to make anything cheaper; nothing where its kind of discount never does. `hasOrderRules`:
 * here a rule may also be for whole orders.
 */
export function missingOptions(draft: PriceRuleDraft, hasOrderRules: boolean): readonly string[] | undefined {
  const { isForAnyProduct, productPattern, discountType } = draft;
  // Some rules are stored without any.
  const options = draft.options ?? {};
  const isFreeMeal = String(options['label']).startsWith('FreeMeal:');
  const termsOfOrders = ['label', ...(isFreeMeal ? [] : ['discountPct', 'discountMax'])];
  // Older rules may be for any product and name some all the same: for those they hold.
  const ofAny = hasOrderRules && !productPattern.length ? termsOfOrders : [];
  const terms = isForAnyProduct ? ofAny : termsOfDishes(hasOrderRules)[discountType];
  return terms?.filter((name) => options[name] === undefined || options[name] === null || options[name] === '');
}

/** The text that says what is wrong with the numbers of a discount, if they would give another one than they seem to. */
export function unfitOption({ isForAnyProduct, discountType, options }: PriceRuleDraft): 'share' | 'whole' | undefined {
  const { discountPct, minQuantityToApply, newUnitPrice } = options ?? {};
  if (isForAnyProduct) return Number(discountPct ?? 0) > 1 ? 'share' : undefined;
  const isBroken = (value: unknown) => !Number.isInteger(Number(value));
  return discountType === 'bulkDiscount' && [minQuantityToApply, newUnitPrice].some(isBroken) ? 'whole' : undefined;
}

/** "*" as year is this one and the next two. */
export const areOver = (dates: readonly string[]): boolean => {
  const today = deviceNow().format(Formats.YYYY_MM_DD).exec();
  const patterns = areDates(dates) ? toDates(dates) : null;
  return Boolean(patterns?.flatMap((pattern) => expandWildcardDates(pattern)).every((date) => date < today));
};

export const toDraft = (rule?: PriceRule): PriceRuleDraft => ({
  orderingDatePattern: rule?.orderingDatePattern?.length ? rule.orderingDatePattern : [''],
  weekDay: rule?.weekDay ?? [],
  shopPattern: rule?.shopPattern ?? [],
  productPattern: rule?.productPattern ?? [],
  voucherPattern: rule?.voucherPattern ?? [],
  discountType: rule?.discountType ?? 'simpleDiscountFixedAmount',
  discountValue: rule?.discountValue ?? null,
  isForAnyProduct: rule?.productSpecific === false,
  customerPattern: { excludedTags: [], ...rule?.customerPattern },
  options: rule ? rule.options : {},
});

export const toRule = ({ isForAnyProduct, ...draft }: PriceRuleDraft): Omit<PriceRule, 'id' | 'tenantId'> => ({
  ...draft,
  orderingDatePattern: toDates(draft.orderingDatePattern),
  weekDay: orNull(draft.weekDay),
  shopPattern: orNull(draft.shopPattern),
  productPattern: orNull(draft.productPattern),
  productSpecific: !isForAnyProduct,
  // A rule without any has its price on the dish, and not in the basket.
  options: draft.options ?? {},
});
