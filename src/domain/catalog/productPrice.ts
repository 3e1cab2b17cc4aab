import type { ProductDiscount } from '@/domain/records/catalog';
import type { ProductCatalog, ProductNode } from './productCatalog';

export interface ProductPrice {
  basePrice: number;
  discountPrice: number;
}

type ReadAmount = (price: number, discount: ProductDiscount) => number;

const readFixedAmount: ReadAmount = (_price, { discountType, discountValue }) =>
  discountType === 'simpleDiscountFixedAmount' ? discountValue : 0;

const readFixedAmountOrPercent: ReadAmount = (price, discount) =>
  discount.discountType === 'percentDiscount'
    ? (price * Math.min(discount.discountValue, 100)) / 100
    : readFixedAmount(price, discount);

/** As the basket does, a discount that is larger than the price, or holds no number, takes nothing off. */
const priceWithDiscount = (
  basePrice: number,
  discount?: ProductDiscount,
  readAmount = readFixedAmount,
): ProductPrice => {
  const amount = discount ? readAmount(basePrice, discount) : 0;
  return { basePrice, discountPrice: amount <= basePrice ? basePrice - amount : basePrice };
};

/** A menu without a price of its own costs what its default choices cost. */
const sumDefaultChoices = (product: ProductNode, catalog: ProductCatalog, selectedOptionIndex: number): number =>
  (product.groups ?? []).reduce((sum, { options, products }) => {
    const { defaultSelected, showIfConfigurationOptionSelected: condition } = options ?? {};
    if (!defaultSelected) return sum;
    if (condition) {
      const parent = product.configurations?.find(({ id }) => id === condition.configurationId);
      const chosen = selectedOptionIndex === -1 ? parent?.options.defaultSelected : selectedOptionIndex;
      if (chosen !== condition.optionIndex) return sum;
    }
    // The group may ask a price of its own. What it can't sell now, it doesn't hold.
    const choice = products.find(({ id }) => id === defaultSelected) ?? catalog.getProduct(defaultSelected, true);
    return sum + (choice.getPriceInGroup() ?? 0);
  }, 0);

const pricing =
  (readAmount: ReadAmount) =>
  (product: ProductNode, catalog: ProductCatalog, selectedOptionIndex = -1): ProductPrice =>
    priceWithDiscount(
      product.price || sumDefaultChoices(product, catalog, selectedOptionIndex),
      product.discount,
      readAmount,
    );

/** What the tiles and the configuration dialog show where no order-wide price rules exist. */
export const getProductPrice = /* @__PURE__ */ pricing(readFixedAmountOrPercent);

/** The price that receipts take a discount of: only fixed amounts count. */
export const getBaseAndDiscountPrice = /* @__PURE__ */ pricing(readFixedAmount);

/** The price of a product that has one of its own. */
export const priceOfProduct = (price: number, discount?: ProductDiscount): ProductPrice =>
  priceWithDiscount(price, discount);
