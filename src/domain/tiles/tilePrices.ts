import type { ProductCatalog, ProductNode } from '@/domain/catalog/productCatalog';
import { listPriceOfChoice, priceOfProduct, type ProductPrice } from '@/domain/catalog/productPrice';
import { registeredGeneration } from '@/domain/pricing/registry';
import type { PricedOrderLine } from '@/domain/pricing/generation5/pricing';
import type { ProductSelectionData } from '@/domain/records/selection';

export type TilePrice = ProductPrice;

/** Whether a tile's price takes more than the product's record: it has none of its own, or its default choices cost. */
export const needsSelection = ({ groups = [], price }: ProductNode): boolean =>
  !price ||
  groups.some((group) => {
    const { defaultSelected } = group.options ?? {};
    const byDefault = group.products.find(({ id }) => id === defaultSelected);
    return Boolean(defaultSelected && (!byDefault || listPriceOfChoice(byDefault, group, 5)));
  });

/**
 * What the tiles of a category show, by product id, under the tenant's price rules. Takes one selection of a single
 * unit for each product that `needsSelection`.
 */
export const computeTilePrices = (
  products: readonly ProductNode[],
  selections: ProductSelectionData[],
  catalog: ProductCatalog,
): Record<string, TilePrice> => {
  const lines = selections.length
    ? registeredGeneration(5).mapToOrderLines(catalog, selections, {}, [], { skipPointOfSaleLines: true }, [
        'familyDiscount',
      ])
    : [];
  const lineOf = new Map<string | undefined, PricedOrderLine>();
  for (const line of lines) if (!lineOf.has(line.productId)) lineOf.set(line.productId, line);

  const priceOf = ({ id, price, discount }: ProductNode): TilePrice => {
    const line = lineOf.get(id);
    const { totalPrice = 0, totalPriceAccum = 0 } = line ?? {};
    if (!price) return { basePrice: line?.totalPriceBeforeAccum ?? totalPriceAccum, discountPrice: totalPriceAccum };
    const ofChoices = Math.max(0, totalPriceAccum - totalPrice);
    const { basePrice, discountPrice } = priceOfProduct(price, discount);
    return { basePrice: basePrice + ofChoices, discountPrice: discountPrice + ofChoices };
  };
  return Object.fromEntries(products.map((product) => [product.id, priceOf(product)]));
};
