import type { ProductCatalog, ProductNode } from '@/domain/catalog/productCatalog';
import { goTo } from '@/platform/navigation';

/** The menu opens the product's configuration. */
export function editOnMenu(catalog: ProductCatalog | undefined, { id }: Pick<ProductNode, 'id'>): void {
  const [category] = catalog?.getCategories() ?? [];
  if (category) void goTo(`/category/${category.extId}?editProductId=${encodeURIComponent(id)}`);
}
