/** What an editor makes of a menu page before it is sent. */
import { ProductCatalog } from '@/domain/catalog/productCatalog';
import type { CatalogElement, CatalogRecord, ProductCatalogData } from '@/domain/records/catalog';

/** Without its id, which is no part of what is written. */
export type EditedRecord = Partial<CatalogRecord>;
export interface CatalogDraft {
  id: CatalogRecord['id'];
  record: EditedRecord;
}
export type GridItem = NonNullable<CatalogElement['items']>[number];

/** A tile's product; nothing for information tiles and empty cells. */
export const productIdOf = ({ objType, id_ref, id }: GridItem): string | undefined =>
  objType === 'InfoBlock' || objType === 'EmptySlot' ? undefined : (id_ref ?? id);

/** In the page's order, each once. */
export const productIdsOn = (elements: readonly CatalogElement[]): string[] => [
  ...new Set(
    elements.flatMap(({ items = [], props }) => [
      ...items.flatMap((item) => productIdOf(item) ?? []),
      ...(props?.products ?? []),
    ]),
  ),
];

export function toDraft({ id, ...record }: CatalogRecord): CatalogDraft {
  return { id, record: record as EditedRecord };
}
/** The server gives it its id and its key with the first save. */
export const isNew = ({ id }: CatalogDraft): boolean => id === '';

/** The copy is a page of its own: the server gives it its key. */
export function copyOf({ record }: CatalogDraft): Partial<CatalogRecord> {
  const copy: Partial<CatalogRecord> = { ...record, name: `${record.name ?? ''}-copy` };
  delete copy.extId;
  delete copy.id;
  return copy;
}

/** Tiles name their product and hold nothing of it. */
export const withReferences = (record: EditedRecord): EditedRecord => ({
  ...record,
  elements: record.elements?.map((element) =>
    element.objType === 'GridBlockElement'
      ? {
          ...element,
          items: (element.items ?? []).map((item) => {
            const id = productIdOf(item);
            return id ? { id_ref: id } : item;
          }),
        }
      : element,
  ),
});

/** One page that the catalog can't be built with would leave every shop without a menu. */
export function canBeServed(data: ProductCatalogData, draft: CatalogDraft): boolean {
  const { id } = draft;
  const record = isNew(draft) ? { extId: 'new', ...draft.record } : draft.record;
  if (record?.extId == null || record.extId === '') return false;
  const categories = [...data.categories.filter((one) => one.id !== id), { ...record, id } as CatalogRecord];
  try {
    return new ProductCatalog({ ...data, categories }).categoriesWithDisabled.length > 0;
  } catch {
    return false;
  }
}
