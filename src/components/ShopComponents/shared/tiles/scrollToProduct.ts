import type { Category } from '@/domain/catalog/productCatalog';
import { listedProductIds } from '@/domain/tiles/tileItems';

/** Written when the customer came for a product, before there was a menu: ids, joined by commas. */
const key = 'scrollToProductIds';

export const wantedProductIds = (): string[] => (localStorage.getItem(key) ?? '').split(',').filter(Boolean);

export const forgetWantedProducts = (): void => localStorage.removeItem(key);

/** The first category that lists the first wanted product which any of them lists. */
export const findWantedCategory = (categories: readonly Category[]): Category | undefined =>
  wantedProductIds()
    .map((id) => categories.find((category) => listedProductIds(category).includes(id)))
    .find(Boolean);

/** Shows the first wanted product that the menu has. Until then they stay remembered. */
export async function scrollToProduct(list: HTMLElement, place?: ScrollIntoViewOptions): Promise<void> {
  const tileOf = (id: string) => list.querySelector(`[data-product="${CSS.escape(id)}"]`);
  const [tile] = wantedProductIds().flatMap((id) => tileOf(id) ?? []);
  if (!tile) return;
  // The router scrolls each new page to its top first.
  await new Promise(requestAnimationFrame);
  tile.scrollIntoView(place);
  forgetWantedProducts();
}
