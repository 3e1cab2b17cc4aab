/**
 * What staff have switched off, everywhere or in one shop, and what that leaves of the dishes that offer it. Whether
 * something is to be had today is another question, which the pickup rules answer.
 */
import type { GroupEntry, ProductConfiguration, ProductGroupRecord, ProductRecord } from '@/domain/records/catalog';

type Group = Pick<ProductGroupRecord, 'appearance' | 'options' | 'products'>;
type Dish = Partial<Pick<ProductRecord, 'groups' | 'configurations'>>;

/** Also what has left the catalog: a group may still name it. */
export const isProductDisabled = ({ id, isActive, isExcluded }: GroupEntry): boolean =>
  !id || isActive === false || isExcluded === true;

/** Staff have taken it out of this one shop. */
export const isExcludedFrom = (
  shopId: string | null | undefined,
  { assortmentRules }: Pick<ProductRecord, 'assortmentRules'>,
): boolean => assortmentRules?.some((rule) => rule.shopId === shopId) ?? false;

/** Whether a group can offer it. */
export const isForSale = (product: GroupEntry): boolean => !isProductDisabled(product) && !isSoldOut(product);

/** Something of the group must be chosen, and too little of it is left. */
export function isGroupSoldOut({ appearance, options = {}, products }: Group): boolean {
  const { countPerAmount, defaultSelected, minQuantity = 0 } = options;
  // A menu is built around one dish, whatever else its group names.
  if (appearance === 'single') {
    return Boolean(defaultSelected) && !products.some((one) => one.id === defaultSelected && isForSale(one));
  }
  const isOneEnough = countPerAmount || appearance === 'amount';
  return minQuantity > 0 && products.filter(isForSale).length < (isOneEnough ? 1 : minQuantity);
}

/** Of a menu's groups, some belong to one size, such as the large drinks. */
export const isSizeSoldOut = ({ groups = [] }: Dish, configurationId: string, optionIndex: number): boolean =>
  groups.some((group) => {
    const condition = group.options?.showIfConfigurationOptionSelected;
    return (
      condition?.configurationId === configurationId && condition.optionIndex === optionIndex && isGroupSoldOut(group)
    );
  });

/** By a dish's groups, which all places that show it share for as long as the catalog is the same. */
const known = new WeakMap<object, boolean>();

/** Nobody can complete the dish, although it is sold itself: there are no buns, or no drinks for any size of the menu. */
export function isSoldOut(dish: Dish): boolean {
  const { groups, configurations = [] } = dish;
  if (!groups?.length) return false;
  if (!known.has(groups)) {
    // A dish may offer itself.
    known.set(groups, false);
    const lacksPart = groups.some(
      (group) => !group.options?.showIfConfigurationOptionSelected && isGroupSoldOut(group),
    );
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
