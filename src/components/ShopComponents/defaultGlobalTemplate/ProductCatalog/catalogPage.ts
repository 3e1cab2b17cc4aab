/** What a page of the menu shows of its category's record. */
import type { Category } from '@/domain/catalog/productCatalog';
import type { CatalogElement } from '@/domain/records/catalog';

export type CatalogItem = NonNullable<CatalogElement['items']>[number];

/** The elements that are switched on, each with the tiles that are. */
export function shownElements({ elements, rawObject }: Category): CatalogElement[] {
  const asServed = (rawObject.elements ?? []) as CatalogElement[];
  return elements.flatMap((element, index) => {
    if (element['disabled'] === true) return [];
    if (element.objType !== 'GridBlockElement') return [element];
    // The catalog puts a product in the place of its reference, but it is the reference that is switched off.
    const references = asServed[index]?.items ?? [];
    const isOff = (item: CatalogItem, place: number) =>
      item.disabled === true || references[place]?.disabled === true || isLost(item);
    const items = (element.items ?? []).filter((item, place) => !isOff(item, place));
    return [{ ...element, items }];
  });
}

/** A reference to a product that no longer exists. */
const isLost = ({ id, objType }: CatalogItem) => !id && objType !== 'InfoBlock' && objType !== 'EmptySlot';

/** For search engines: the way from the home page to this one. */
export const breadcrumbs = ({ isHomeCategory, name, extId }: Category, origin: string): string =>
  breadcrumbList(origin, isHomeCategory === true ? [] : [{ name: name || 'Category', path: `/category/${extId}` }]);

/** The steps after the home page, as text for a script element, which no name may end. */
export function breadcrumbList(origin: string, steps: readonly { name: string; path: string }[]): string {
  return JSON.stringify({
    '@context': 'https://schema.org',
    '@type': 'BreadcrumbList',
    itemListElement: [{ name: 'Home', path: '/' }, ...steps].map(({ name, path }, index) => ({
      '@type': 'ListItem',
      position: index + 1,
      name,
      item: origin + path,
    })),
  }).replaceAll('<', '\\u003c');
}

/** Whether the category may be shown here. */
export const isOfferedHere = (
  { isSpecificForChannels: channels, isSpecificForShops: shops }: Category,
  channel: string,
  shopId: string | undefined,
): boolean =>
  (!Array.isArray(channels) || channels.includes(channel)) &&
  (!Array.isArray(shops) || (shopId !== undefined && shops.includes(shopId)));
