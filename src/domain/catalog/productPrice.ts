import { typeCheck } from '@/domain/errors/typeCheck';
import { lessAmount, lessPercent, sumOf } from '@/domain/money/amounts';
import { Generations } from '@/domain/orderLines/generations';
import type { ProductDiscount } from '@/domain/records/catalog';
import { isForEverybody } from './discountTerms';
import type { GroupNode, ProductCatalog, ProductNode } from './productCatalog';
import { belongsTo, conditionOf } from './questions';
import { defaultChoiceOf, defaultOptionOf, isQuestion } from './soldOut';

export interface ProductPrice {
  basePrice: number;
  discountPrice: number;
}

type Group = Pick<GroupNode, 'options'>;

/**
 * The price of a choice's order line before discounts. The group's own node of the product tells it, since a group may
 * ask another price. Stored menus rely on what the generations do where that is missing or 0.
 */
export const listPriceOfChoice = (
  { price, priceStructure }: Pick<ProductNode, 'price' | 'priceStructure'>,
  { options }: Group,
  generation: number,
): number => {
  const priceInGroup = priceStructure?.priceInGroup;
  if (generation !== Generations.Generation1) return priceInGroup || price || 0;
  return isAlwaysFree(options) ? 0 : (priceInGroup ?? 0);
};

/** Every choice is free: the choices are a part of the product. */
export const isAlwaysFree = ({ freeQuantity, maxQuantity }: Group['options'] = {}): boolean =>
  Boolean(freeQuantity && freeQuantity === maxQuantity);

const lessDiscount = (price: number, discount?: ProductDiscount): number => {
  if (!discount || !typeCheck.number(discount.discountValue)) return price;
  switch (discount.discountType) {
    case 'percentDiscount':
      return lessPercent(price, discount.discountValue);
    case 'simpleDiscountFixedAmount':
      return lessAmount(price, discount.discountValue);
    case 'twoForOne':
    case 'bulkDiscount':
    case 'globalDiscountWithMax':
    case 'familyDiscount':
      return price;
    default:
      discount.discountType satisfies never;
      return price;
  }
};

/** What a product costs as a choice in a group: what its order line charges. */
export const priceOfChoice = (product: ProductNode, group: Group, generation: number): number => {
  const price = listPriceOfChoice(product, group, generation);
  const { discount } = product;
  // The first generation takes discounts of the dish as a whole.
  const counts = generation !== Generations.Generation1 && discount && isForEverybody(discount);
  return counts ? lessDiscount(price, discount) : price;
};

interface PricedGroup extends Pick<GroupNode, 'options' | 'products'> {
  /** What the group gives without being asked, where that may not be to be had now and not among its products. */
  included?: ProductNode;
}

export function includedIn(group: PricedGroup): ProductNode | undefined {
  if (group.included) return group.included;
  const usual = defaultChoiceOf(group);
  return usual ? group.products.find(({ id }) => id === usual) : undefined;
}

/** What a choice costs more than the one that the group gives without being asked. */
export const surchargeOfChoice = (product: ProductNode, group: PricedGroup, generation: number): number => {
  const included = includedIn(group);
  const price = priceOfChoice(product, group, generation);
  return Math.max(0, price - (included ? priceOfChoice(included, group, generation) : 0));
};

/** What is in the product when nothing was changed, in the chosen size. */
const priceOfDefaultChoices = (
  product: Pick<ProductNode, 'configurations' | 'groups'>,
  catalog: ProductCatalog,
  selectedOptionIndex = -1,
): number =>
  sumOf(product.groups ?? [], (group) => {
    const { defaultSelected, freeQuantity } = group.options ?? {};
    if (!defaultSelected || freeQuantity) return 0;
    const condition = conditionOf(group);
    if (condition) {
      const parent = product.configurations?.find(({ id }) => id === condition.configurationId);
      const usual = parent && defaultOptionOf(product, parent);
      const chosen = selectedOptionIndex === -1 ? usual : selectedOptionIndex;
      if (!belongsTo(group, condition.configurationId, chosen)) return 0;
    }
    // Of a dish that is sold out one may still read what it costs.
    const choice = includedIn(group) ?? catalog.getProduct(defaultSelected, { includeDisabled: true });
    // Of the dish that a menu is built around, only the bread is chosen without being asked.
    const breads = group.appearance === 'single' ? choice.groups?.filter(isQuestion) : [];
    return priceOfChoice(choice, group, Generations.Generation1) + priceOfDefaultChoices({ groups: breads }, catalog);
  });

/** What tiles and the configuration dialog show where no order-wide price rules exist. */
export const getProductPrice = (
  product: ProductNode,
  catalog: ProductCatalog,
  selectedOptionIndex = -1,
): ProductPrice => {
  const ofChoices = priceOfDefaultChoices(product, catalog, selectedOptionIndex);
  const basePrice = product.options?.noMainProduct && ofChoices ? ofChoices : (product.price ?? 0) + ofChoices;
  return { basePrice, discountPrice: lessDiscount(basePrice, product.discount) };
};

/** The price that discounts of the base price are taken of, and what fixed amounts leave of it. */
export const getBaseAndDiscountPrice = (
  product: ProductNode,
  catalog: ProductCatalog,
  selectedOptionIndex = -1,
): ProductPrice =>
  priceOfProduct(product.price || priceOfDefaultChoices(product, catalog, selectedOptionIndex), product.discount);

/** The price of a product that has one of its own. */
export const priceOfProduct = (basePrice: number, discount?: ProductDiscount): ProductPrice => {
  const isAmount = discount?.discountType === 'simpleDiscountFixedAmount';
  return { basePrice, discountPrice: isAmount ? lessDiscount(basePrice, discount) : basePrice };
};
