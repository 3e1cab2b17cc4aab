/** What a product is called, costs or shows in some shops only. */
import type { OpenRecord, ProductOverride } from '@/domain/records/catalog';
import { copyObject } from '@/domain/values/values';

const defaultValues: Record<string, OpenRecord> = {
  foreignValuesOverride: { foreignIds: { onlinePosRules: { cart: [] } }, foreignNames: { onlinePosName: '' } },
  imageOverride: { link: '' },
  nameOverride: { name: '' },
  priceOverride: { price: null, priceStructure: { defaultPrice: null, priceInGroup: null } },
  isActiveOverride: { isActive: false },
  descriptionOverride: { description: '' },
  groupsOverride: { groups: [] },
};
/** These two are kept where they are, and no longer made. */
const oldTypes = ['descriptionOverride', 'groupsOverride'];
export const typesOffered = (stored?: ProductOverride): string[] =>
  Object.keys(defaultValues).filter((type) => !oldTypes.includes(type) || type === stored?.type);

/** The stored override's own values come back with its type. */
export function valuesOf(type: string | null, stored?: ProductOverride): OpenRecord | null {
  if (!type || !Object.hasOwn(defaultValues, type)) return null;
  return copyObject({ ...defaultValues[type], ...(stored?.type === type && stored.valuesToOverride) });
}

export const toOverrideDraft = (stored?: ProductOverride): ProductOverride => ({
  shopIds: [],
  tags: [],
  priority: 0,
  ...stored,
  type: stored?.type ?? null,
  valuesToOverride: valuesOf(stored?.type ?? null, stored),
});
