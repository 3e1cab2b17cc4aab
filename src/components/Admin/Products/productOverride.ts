/** What a product is called, costs or shows in some shops only. */
import type { OpenRecord, ProductOverride } from '@/domain/records/catalog';
import { copyObject } from '@/domain/values/values';
import { traverseObject } from '@/domain/values/tables';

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

const valuesSet = ({ valuesToOverride }: ProductOverride): Map<string, string> =>
  new Map(
    traverseObject(valuesToOverride ?? {}).flatMap(({ option, value }) =>
      value == null || value === '' ? [] : [[option, JSON.stringify(value)]],
    ),
  );

/** A shop for which another override sets the same to something else, and neither goes before the other. */
export function shopWithTwoValues(override: ProductOverride, others: readonly ProductOverride[]): string | undefined {
  const own = valuesSet(override);
  const rivals = others.filter(
    (other) =>
      other.type === override.type &&
      (other.priority ?? 0) === (override.priority ?? 0) &&
      [...valuesSet(other)].some(([option, value]) => own.has(option) && own.get(option) !== value),
  );
  return override.shopIds?.find((id) => rivals.some(({ shopIds }) => shopIds?.includes(id)));
}
