import type { StoreGetters } from '@/store/core';

/** Some dishes are made as they are. One that is no longer sold says nothing about it. */
export function allowsNotes(
  { productCatalog }: Pick<StoreGetters, 'productCatalog'>,
  lines: readonly { productId: string }[],
): boolean {
  const ids = new Set(lines.map(({ productId }) => productId));
  return !productCatalog?.products.some(({ id, options }) => ids.has(id) && options?.['commentsEnabled'] === false);
}
