import type { ProductCatalog, ProductNode } from '@/domain/catalog/productCatalog';
import { priceOfProduct, type ProductPrice } from '@/domain/catalog/productPrice';
import { registeredGeneration } from '@/domain/pricing/registry';
import type { PricedOrderLine } from '@/domain/pricing/generation5/pricing';
import type { ProductSelectionData } from '@/domain/records/selection';

export type TilePrice = ProductPrice;

/**
 * What the tiles of a category show, by product id, under the tenant's price rules. Takes one selection of a single
 * unit for each product that has choices or no price of its own, and maps them all at once.
 */
export const computeTilePrices = (
  products: readonly ProductNode[],
  selections: ProductSelectionData[],
  catalog: ProductCatalog,
): Record<string, TilePrice> => {
  const lines = registeredGeneration(5).mapToOrderLines(catalog, selections, {}, [], true, ['familyDiscount']);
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
