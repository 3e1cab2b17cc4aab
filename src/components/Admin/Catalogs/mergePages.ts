/** What two people have made of one menu page. Its elements, and most of what stands in them, have no ids. */
import type { CatalogElement } from '@/domain/records/catalog';
import { mergeRecords, nameByLikeness } from '../kit/form/sharedRecord';
import type { Merge } from '../kit/form/sharedRecord';
import { productIdOf, productIdsOn } from './catalogRecord';
import type { CatalogDraft } from './catalogRecord';

const elementsOf = ({ record }: CatalogDraft): CatalogElement[] => record.elements ?? [];

/** Blocks are known by their dishes; of headers and texts each has its place among its kind. */
function likeness(one: CatalogElement, other: CatalogElement): number {
  if (one.objType !== other.objType) return 0;
  if (!one.items && !one.props) return one['name'] === other['name'] ? 2 : 1;
  const ids = productIdsOn([other]);
  return productIdsOn([one]).filter((id) => ids.includes(id)).length;
}

/** By the dish, or by the place among the tiles of its kind. */
function nameTiles(elements: readonly CatalogElement[]): Map<unknown, string> {
  const names = new Map<unknown, string>();
  for (const { items = [] } of elements) {
    const counts: Record<string, number> = {};
    for (const item of items) {
      const name = productIdOf(item) ?? String(item.objType);
      counts[name] = (counts[name] ?? 0) + 1;
      names.set(item, `${name} ${counts[name]}`);
    }
  }
  return names;
}

export const mergePages: Merge<CatalogDraft> = (before, ours, theirs) => {
  const pages = [before, ours, theirs].map(elementsOf) as [CatalogElement[], CatalogElement[], CatalogElement[]];
  const nameOfElement = nameByLikeness(pages[0], pages.slice(1), likeness);
  const tiles = nameTiles(pages.flat());
  const { value, conflicts } = mergeRecords(before, ours, theirs, {
    keyOf: (entry, path) => (path === 'record.elements' ? nameOfElement(entry) : tiles.get(entry)),
    isWhole(path) {
      const [, place = ''] = /^record\.elements\.(\d+)$/.exec(path) ?? [];
      const element = pages[0][Number(place)];
      return place !== '' && !element?.items && !element?.props;
    },
  });
  // A dish that one of them has taken off the page is off it, wherever the other has moved it.
  const taken = productIdsOn(pages[0]).filter((id) => pages.some((elements) => !productIdsOn(elements).includes(id)));
  return { value: taken.length ? without(value, taken) : value, conflicts };
};

/** A block that loses its last dish that way goes with it. */
const without = (page: CatalogDraft, ids: readonly string[]): CatalogDraft => ({
  ...page,
  record: {
    ...page.record,
    elements: elementsOf(page).flatMap((element) => {
      const items = element.items?.filter((item) => !ids.includes(productIdOf(item) ?? ''));
      if (element.items?.length && !items?.length) return [];
      const products = element.props?.products?.filter((id) => !ids.includes(id));
      return { ...element, ...(items && { items }), ...(products && { props: { ...element.props, products } }) };
    }),
  },
});
