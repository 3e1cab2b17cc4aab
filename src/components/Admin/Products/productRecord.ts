/** A product as its form edits it, and what a save or a copy sends. */
import type { OpenRecord, ProductOptions, ProductOverride, ProductRecord } from '@/domain/records/catalog';
import type { Merged } from '@/domain/values/mergeChanges';
import { copyObject } from '@/domain/values/values';
import { readWhole } from '../kit/form/numbers';
import { mergeRecords, nameByLikeness } from '../kit/form/sharedRecord';
import { cartRulesIn } from './cartRules';
import { isFeatureActive } from './features';

const ownFields = [
  'ean',
  'plu',
  'price',
  'priceInGroup',
  'name',
  'shortName',
  'isActive',
  'departmentId',
  'descriptionShort',
  'descriptionTitle',
  'description',
  'metaDescription',
  'metaKeywords',
  'details',
  'unit',
  'heatable',
  'minQuantity',
  'options',
  'UIHint',
  'canBeInRootOfProductSelection',
  'isListedOnAdmin',
  'verifiedForSale',
  'overrides',
  'seoArticle',
] as const;
const otherFields = ['id', 'articleNumber', 'displayName', 'defaultPrice', 'foreignNames', 'foreignIds'] as const;

/** Pictures, groups, configurations and shop rules are saved by themselves: no draft holds them. */
export type ProductDraft = Pick<ProductRecord, (typeof ownFields)[number] | (typeof otherFields)[number]> & {
  options: ProductOptions;
  /** The switch in the form. Its option is stored once somebody presses it: a lead time counts without. */
  hasLeadTime: boolean;
};

const pick = (record: object, names: readonly string[]): OpenRecord =>
  Object.fromEntries(names.map((name) => [name, (record as OpenRecord)[name]]));

const isWhole = (value: unknown): boolean => /^\d+$/.test(String(value ?? ''));
export const noLeadTime = () => ({ shopId: '', leadTime: 0, leadTimeThreshold: '' });

export function toDraft(product: ProductRecord): ProductDraft {
  const { priceStructure, price = null } = product;
  return copyObject({
    ...pick(product, [...ownFields, ...otherFields]),
    priceInGroup: priceStructure && 'priceInGroup' in priceStructure ? priceStructure.priceInGroup : price,
    defaultPrice: priceStructure?.defaultPrice ?? product.defaultPrice,
    options: toDraftOptions(product),
    hasLeadTime: isWhole(product.options?.leadTime),
  }) as unknown as ProductDraft;
}

function toDraftOptions({ options }: ProductRecord): ProductOptions {
  const { leadTime, leadTimeThreshold, leadTimesShopSpecific, extraInfoBoxes } = options ?? {};
  return {
    ...options,
    ...(isFeatureActive('orderAndPickup') && {
      ...(isWhole(leadTime) && { leadTimeThreshold: leadTimeThreshold ?? '' }),
      ...(Array.isArray(leadTimesShopSpecific) && {
        leadTimesShopSpecific: leadTimesShopSpecific.map((one) => ({
          ...one,
          leadTime: readWhole(String(one.leadTime ?? '')) as number,
        })),
      }),
    }),
    ...(typeof extraInfoBoxes === 'string' && { extraInfoBoxes: [extraInfoBoxes] }),
  };
}

/** What an override is for, and where it holds. */
const placeOf = ({ type, shopIds }: ProductOverride): string => [type, shopIds].join();
const likeness = (one: ProductOverride, other: ProductOverride): number =>
  one.type === other.type
    ? (one.shopIds ?? []).filter((id) => other.shopIds?.includes(id)).length + Number(placeOf(one) === placeOf(other))
    : 0;

/** Two may give one override to further shops: it stays one, or a shop would have two prices. */
export function mergeProducts(before: ProductDraft, ours: ProductDraft, theirs: ProductDraft): Merged<ProductDraft> {
  const [had, ...changed] = [before, ours, theirs].map(({ overrides }) => overrides ?? []);
  const nameOf = nameByLikeness(had!, changed, likeness, placeOf);
  return mergeRecords(before, ours, theirs, {
    keyOf: (entry, path) => (path === 'overrides' ? nameOf(entry) : undefined),
  });
}

function toOptions({ hasLeadTime, options }: ProductDraft, stored?: ProductDraft): ProductOptions {
  const { leadTime, leadTimeSet, extraInfoBoxes } = options;
  const isSwitched = stored && hasLeadTime !== stored.hasLeadTime;
  return {
    ...options,
    // Brands that don't set lead times keep what there is.
    ...(isFeatureActive('orderAndPickup') && {
      ...((isSwitched || leadTimeSet !== undefined) && { leadTimeSet: hasLeadTime }),
      ...(!hasLeadTime && leadTime !== undefined && { leadTime: null, leadTimeThreshold: null }),
    }),
    ...(Array.isArray(extraInfoBoxes) && { extraInfoBoxes: extraInfoBoxes.filter(Boolean) }),
  };
}

interface Purpose {
  /** The payload creates a product of its own. */
  copyOf?: ProductRecord;
  /** As it is stored: what it has at the till can be taken away, not only changed. */
  stored?: ProductDraft;
}

export function getPayload(draft: ProductDraft, { copyOf, stored }: Purpose = {}): Partial<ProductRecord> {
  const { id, articleNumber, displayName, defaultPrice, foreignNames, foreignIds } = draft;
  const has = (read: (product: Partial<ProductDraft>) => unknown) => !!copyOf || !!read(draft) || !!read(stored ?? {});
  return {
    ...pick(draft, ownFields),
    // Where staff can't see the price in groups, one that was the same as the price stays so.
    ...(!isFeatureActive('priceInGroup') &&
      stored &&
      stored.priceInGroup === stored.price && { priceInGroup: draft.price }),
    // Emptied, it is what the product costs alone: some brands' shops would take it for 0.
    ...(draft.priceInGroup == null && stored?.priceInGroup != null && { priceInGroup: draft.price }),
    options: toOptions(draft, stored),
    ...(copyOf ? { name: `${draft.name} copy`, imageLinks: copyOf.imageLinks ?? [] } : { id, articleNumber }),
    ...(isFeatureActive('foreignKeyData') && {
      ...(has((product) => product.foreignNames?.onlinePosName) && { foreignNames: { ...foreignNames } }),
      ...(has((product) => cartRulesIn(product.foreignIds).length) && { foreignIds: { ...foreignIds } }),
    }),
    ...(isFeatureActive('displayName') && { displayName }),
    ...(isFeatureActive('defaultPrice') && defaultPrice && { defaultPrice }),
  };
}
