/** What the products of a group cost, as texts. */
import type { GroupNode, ProductNode } from '@/domain/catalog/productCatalog';

type Format = (amount: number) => string;

/** Additions are priced in whole kroner. */
export const wholeKroner = (price: unknown): number => parseInt(String(price), 10) || 0;

const plus = (amount: number, format: Format): string => (amount > 0 ? `+${format(amount)}` : '');

/** "+6,-", or nothing for what is free. */
export const additionPrice = ({ price }: ProductNode, format: Format): string => plus(wholeKroner(price), format);

/** The price of one unit, also when it is free. Some groups name the unit. */
export const unitPrice = (product: ProductNode, { options }: GroupNode, format: Format): string =>
  [format(wholeKroner(product.getPriceInGroup())), options.customPriceLabel].filter(Boolean).join(' ');

/** What a product costs more than the one that the group gives without being asked. */
export const surcharge = (
  product: ProductNode,
  { products, options }: GroupNode,
  format: Format,
  priceOf: (product: ProductNode) => number = priceInGroup,
): string => {
  const included = products.find(({ id }) => id === options.defaultSelected);
  return plus(priceOf(product) - (included ? priceInGroup(included) : 0), format);
};

export const priceInGroup = (product: ProductNode): number => Number(product.getPriceInGroup()) || 0;
