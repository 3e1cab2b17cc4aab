/** A group of choices as its dialog edits it, and as it is written. */
import type { GroupNode, ProductCatalog, ProductNode } from '@/domain/catalog/productCatalog';
import { isNeeded } from '@/domain/catalog/questions';
import type { GroupEntry, ProductGroupOptions, ProductGroupRecord } from '@/domain/records/catalog';
import type { Merged } from '@/domain/values/mergeChanges';
import { copyObject } from '@/domain/values/values';
import { compareByOrderMap } from '@/domain/values/tables';
import { mergeRecords } from '../kit/form/sharedRecord';

type Details = NonNullable<GroupEntry['additionalDetails']>;

export interface GroupDraft {
  name: string;
  appearance: string;
  options: ProductGroupOptions;
  UIHint: Record<string, unknown>;
  subProductIds: string[];
  /** Those that are sold now, as customers see them. */
  order: string[];
  /** By the product's id; null where the product's own price holds. */
  subProductPrices: Record<string, number | null>;
  details: Record<string, Details>;
}

export const groupAppearanceLabels = {
  amount: 'Amount',
  checklist: 'Checklist',
  radiobuttons: 'Radio buttons',
  switches: 'Switches',
  textarea: 'Text-area',
  single: 'Single',
};
export const groupTypes = ['additions', 'breads', 'dips', 'drinks', 'fries', 'main'];

/** Older groups have a list of records with one member each. */
const readPositions = ({ subProductPositions }: ProductGroupOptions = {}): Record<string, number> =>
  Object.assign({}, ...[subProductPositions ?? {}].flat()) as Record<string, number>;

/** A product that was deleted since is only a reference. */
const isThere = ({ id }: ProductNode): boolean => !!id;
export const idsOf = (products: readonly ProductNode[]): string[] => products.filter(isThere).map(({ id }) => id);

export function toGroupDraft(group: GroupNode | undefined, catalog: ProductCatalog): GroupDraft {
  const products = group?.products.filter(isThere) ?? [];
  const own = catalog.mapperWithDisabled.productMap;
  const priceOf = ({ id, price }: ProductNode) => (own[id]?.price === price ? null : (price ?? null));
  const draft: GroupDraft = {
    name: group?.name ?? '',
    appearance: group?.appearance ?? 'amount',
    options: { groupType: '', ...group?.options },
    UIHint: group?.UIHint ?? {},
    subProductIds: products.map(({ id }) => id),
    order: products
      .filter(({ isActive }) => isActive)
      .sort(compareByOrderMap(readPositions(group?.options), []))
      .map(({ id }) => id),
    subProductPrices: Object.fromEntries(products.map((product) => [product.id, priceOf(product)])),
    details: Object.fromEntries(products.map(({ id, additionalDetails = {} }) => [id, additionalDetails])),
  };
  placeProducts(draft, catalog);
  return copyObject(draft);
}

/** After a change of the ticks or of the order: customers find the products by these positions. */
export function placeProducts(draft: GroupDraft, catalog: ProductCatalog, loaded?: GroupDraft): void {
  const products = catalog.mapper.productMap;
  const { subProductIds } = draft;
  const kept = draft.order.filter((id) => subProductIds.includes(id));
  draft.order = [...kept, ...subProductIds.filter((id) => products[id] && !kept.includes(id))];
  draft.details = Object.fromEntries(
    subProductIds.map((id) => [id, draft.details[id] ?? loaded?.details[id] ?? { upsellProduct: false }]),
  );
  draft.options.subProductPositions = Object.fromEntries(
    draft.order.map((id, index) => [products[id]?.name ?? id, index + 1]),
  );
}

/** What follows from the products and their order is made anew; two orders of the same products can't both hold. */
export function mergeGroups(
  before: GroupDraft,
  ours: GroupDraft,
  theirs: GroupDraft,
  catalog: ProductCatalog,
): Merged<GroupDraft> {
  const { value, conflicts } = mergeRecords(before, ours, theirs);
  placeProducts(value, catalog);
  return {
    value,
    conflicts: conflicts
      .filter((path) => !path.startsWith('options.subProductPositions'))
      .map((path) => path.replace(/^(order|details).*/, 'subProductIds')),
  };
}

export type WrittenGroup = Omit<ProductGroupRecord, 'id' | 'products'> & {
  subProductIds: string[];
  subProductData: Record<string, Pick<GroupEntry, 'productPriceInGroup' | 'additionalDetails'>>;
};

/** A product that left the group would still be chosen in every new dish. Where one is needed, the next takes its place. */
function usualProductOf({ appearance, options, order, subProductIds }: GroupDraft): string | null | undefined {
  const { defaultSelected } = options;
  if (subProductIds.includes(defaultSelected!)) return defaultSelected;
  const hasOne = appearance === 'single' || (defaultSelected && isNeeded({ options }));
  return hasOne ? (order.find((id) => subProductIds.includes(id)) ?? subProductIds[0]) : undefined;
}

export function toGroupRecord(draft: GroupDraft, productId: string): WrittenGroup {
  const { name, appearance, options, UIHint, subProductIds, subProductPrices, details } = draft;
  return {
    name,
    appearance,
    options: { ...options, defaultSelected: usualProductOf(draft) },
    UIHint,
    productId,
    subProductIds,
    subProductData: Object.fromEntries(
      subProductIds.map((id) => [id, { productPriceInGroup: subProductPrices[id], additionalDetails: details[id] }]),
    ),
  };
}

const mostUpselling = 2;
export const isUpselling = ({ details }: GroupDraft, id: string): boolean => details[id]?.upsellProduct === true;
export const mayUpsellMore = (draft: GroupDraft): boolean =>
  draft.subProductIds.filter((id) => isUpselling(draft, id)).length < mostUpselling;
export function flipUpselling(draft: GroupDraft, id: string): void {
  const { upsellProduct, ...others } = draft.details[id] ?? {};
  draft.details[id] = upsellProduct ? others : { ...others, upsellProduct: true };
}
