/**
 * What staff have switched off, everywhere or in one shop, or stopped for today, and what that leaves of the dishes that
 * offer it.
 */
import type { GroupEntry, ProductConfiguration, ProductGroupRecord, ProductRecord } from '@/domain/records/catalog';
import { belongsTo, conditionOf, missingOf } from './questions';

type Group = Pick<ProductGroupRecord, 'appearance' | 'options' | 'products'>;
type Dish = Partial<Pick<ProductRecord, 'groups' | 'configurations' | 'options'>>;

/** Also what has left the catalog: a group may still name it. */
export const isProductDisabled = ({ id, isActive, isExcluded, isStopped }: GroupEntry): boolean =>
  !id || isActive === false || isExcluded === true || isStopped === true;

/** Staff have taken it out of this one shop. */
export const isExcludedFrom = (
  shopId: string | null | undefined,
  { assortmentRules }: Pick<ProductRecord, 'assortmentRules'>,
): boolean => assortmentRules?.some((rule) => rule.shopId === shopId) ?? false;

/** Whether a group can offer it. */
export const isForSale = (product: GroupEntry): boolean => !isProductDisabled(product) && !isSoldOut(product);

/** Where customers say how many of each, a group may count the units; else it counts the different products. */
export const countsUnits = (
  { appearance, options }: Pick<ProductGroupRecord, 'appearance' | 'options'>,
  dish: Pick<Dish, 'options'>,
): boolean =>
  appearance === 'amount' &&
  Boolean(options?.countPerAmount || options?.groupQuantityPerProductQuantity || dish.options?.useProductsInGroup);

/** Something of the group must be chosen, and too little of it is left. */
export function isGroupSoldOut(group: Group, dish: Pick<Dish, 'options'> = {}): boolean {
  const { appearance, options = {}, products } = group;
  const { defaultSelected } = options;
  // A menu is built around one dish, whatever else its group names.
  if (appearance === 'single') {
    return Boolean(defaultSelected) && !products.some((one) => one.id === defaultSelected && isForSale(one));
  }
  const least = missingOf(group);
  return least > 0 && products.filter(isForSale).length < (countsUnits(group, dish) ? 1 : least);
}

/** One product of the group is asked for, such as the bread. */
export const isQuestion = ({ appearance }: Pick<Group, 'appearance'>): boolean => appearance === 'radiobuttons';

/** Of a menu's groups, some belong to one size, such as the large drinks. */
export const isSizeSoldOut = (dish: Dish, configurationId: string, optionIndex: number): boolean =>
  (dish.groups ?? []).some((group) => belongsTo(group, configurationId, optionIndex) && isGroupSoldOut(group, dish));

/** By a dish's groups, which all places that show it share for as long as the catalog is the same. */
const known = new WeakMap<object, boolean>();

/** Nobody can complete the dish, although it is sold itself: there are no buns, or no drinks for any size of the menu. */
export function isSoldOut(dish: Dish): boolean {
  const { groups, configurations = [] } = dish;
  if (!groups?.length) return false;
  if (!known.has(groups)) {
    // A dish may offer itself.
    known.set(groups, false);
    const lacksPart = groups.some((group) => !conditionOf(group) && isGroupSoldOut(group, dish));
    const lacksSize = ({ id, options }: ProductConfiguration) =>
      options?.options?.length && options.options.every((_, index) => isSizeSoldOut(dish, id, index));
    known.set(groups, lacksPart || configurations.some(lacksSize));
  }
  return known.get(groups)!;
}

/** What a group gives without being asked. What is sold out gives way to the first that isn't. */
export function defaultChoiceOf({ options, products }: Pick<Group, 'options' | 'products'>): string | undefined {
  const usual = options?.defaultSelected;
  if (!usual) return undefined;
  return (products.find((one) => one.id === usual && isForSale(one)) ?? products.find(isForSale))?.id;
}

/** In the same way, the size that a menu has without being asked. */
export function defaultOptionOf(dish: Dish, { id, options }: ProductConfiguration): number | null | undefined {
  const usual = options?.defaultSelected;
  if (usual == null || !isSizeSoldOut(dish, id, usual)) return usual;
  const sold = options.options?.findIndex((_, index) => !isSizeSoldOut(dish, id, index)) ?? -1;
  return sold < 0 ? usual : sold;
}
