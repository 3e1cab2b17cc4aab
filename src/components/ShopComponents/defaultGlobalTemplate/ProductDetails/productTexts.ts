/** What editors write about a dish, in the forms that its page shows. */
import type { Category, ProductNode } from '@/domain/catalog/productCatalog';
import { missingOf } from '@/domain/catalog/questions';

/** Lines of markup. */
export const detailLines = (product: Pick<ProductNode, 'details'> & { detailsArray?: unknown }): readonly string[] => {
  const { details, detailsArray } = product;
  return Array.isArray(detailsArray) ? (detailsArray as string[]) : (details?.split('\n') ?? []);
};

/** A list is a paragraph of plain text each; one text is markup. */
export const descriptionOf = ({ description }: { description?: unknown }): { paragraphs?: string[]; html?: string } =>
  Array.isArray(description) ? { paragraphs: description as string[] } : { html: String(description ?? '') };

export function extraInfoBoxes({ options }: Pick<ProductNode, 'options'>): readonly string[] {
  const boxes = options?.['extraInfoBoxes'];
  return [boxes].flat().filter((text): text is string => typeof text === 'string' && text !== '');
}

/** The fewest that are sold, of the dish itself or of what is chosen in its one group. */
export const getMinQuantity = ({ minQuantity, groups }: Pick<ProductNode, 'minQuantity' | 'groups'>): number =>
  minQuantity || (groups?.length === 1 && missingOf(groups[0]!)) || 1;

/** For search engines, from the home page to the dish. */
export function productSteps(
  { name, seoOptimizedName }: Pick<ProductNode, 'name' | 'seoOptimizedName'>,
  category: Pick<Category, 'name' | 'extId'> | undefined,
): { name: string; path: string }[] {
  return [
    ...(category ? [{ name: category.name || 'Category', path: `/category/${category.extId}` }] : []),
    { name: name || 'Product', path: `/product/${encodeURIComponent(seoOptimizedName ?? '')}` },
  ];
}
