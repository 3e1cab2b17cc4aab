/** Where a product is sold. */
import type { ProductCatalog, ProductNode } from '@/domain/catalog/productCatalog';

export interface ProductUsage {
  kiosk: boolean;
  web: boolean;
}

/** On a page of the menu, or as a part of a product that stands on one. */
export function productUsage(catalog: ProductCatalog, { id, isPartOfCompositeProduct }: ProductNode): ProductUsage {
  const templatesOf = (productId: string) =>
    catalog.getAllCategoriesOfProduct(productId).map(({ globalTemplate }) => globalTemplate);
  const wholes = isPartOfCompositeProduct
    ? catalog
        .getAllProducts({ includeDisabled: true })
        .filter(({ groups }) => groups?.some(({ products }) => products.some((one) => one.id === id)))
    : [];
  const templates = new Set([id, ...wholes.map((product) => product.id)].flatMap(templatesOf));
  return { kiosk: templates.has('gt3'), web: templates.has('gt2') };
}
