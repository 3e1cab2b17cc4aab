import type { PlainOrderLine } from '@/domain/records/orderLine';
import type { ProductSelectionData } from '@/domain/records/selection';
import { registeredGeneration } from '@/domain/pricing/registry';
import type { ProductCatalog, ProductNode } from '@/domain/catalog/productCatalog';
import { priceOfProduct, type ProductPrice } from '@/domain/catalog/productPrice';

export type TilePrice = ProductPrice;

/**
 * What the tiles of a category show, by product id, under the tenant's price rules. Takes one selection of a single
 * unit for each product, and maps them all at once.
 */
export const computeTilePrices = (
  products: readonly ProductNode[],
  selections: ProductSelectionData[],
  catalog: ProductCatalog,
  _unused?: unknown,
  _unusedToo?: unknown,
  excludedDiscountTypes: string[] = ['familyDiscount'],
): Record<string, TilePrice> => {
  const lines = registeredGeneration(5).mapToOrderLines(catalog, selections, {}, [], true, excludedDiscountTypes);
  const lineOf = new Map<string | undefined, PlainOrderLine>();
  for (const line of lines) if (!lineOf.has(line.productId)) lineOf.set(line.productId, line);

  const priceOfLine = ({ id }: ProductNode): TilePrice => {
    const line = lineOf.get(id);
    const discountPrice = line?.totalPriceAccum ?? 0;
    return { basePrice: (line?.['totalPriceBeforeAccum'] as number | undefined) ?? discountPrice, discountPrice };
  };
  return Object.fromEntries(
    products.map((product) => [
      product.id,
      product.price ? priceOfProduct(product.price, product.discount) : priceOfLine(product),
    ]),
  );
};
