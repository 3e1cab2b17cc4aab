/** What an edited record changes of the stored one, value by value. */

export interface Difference {
  /** From the record to the value: "options > minQuantity". */
  path: string;
  oldValue: unknown;
  newValue: unknown;
}

const isObject = (value: unknown): value is Record<string, unknown> | null => typeof value === 'object';

/** A member without a value is not the same as none. */
function isDeepEqual(one: unknown, other: unknown): boolean {
  if (Object.is(one, other)) return true;
  if (!isObject(one) || !isObject(other) || !one || !other || Array.isArray(one) !== Array.isArray(other)) return false;
  const keys = Object.keys(one);
  return (
    keys.length === Object.keys(other).length &&
    keys.every((key) => Object.hasOwn(other, key) && isDeepEqual(one[key], other[key]))
  );
}

/** Lists count as the same when they hold the same entries, in whatever order. */
function isChanged(value: unknown, old: unknown): boolean {
  if (Array.isArray(value)) {
    const before: unknown[] = Array.isArray(old) ? old : [];
    return value.some((entry) => !before.includes(entry)) || before.some((entry) => !value.includes(entry));
  }
  return isObject(value) ? !isDeepEqual(value, old) : value !== old;
}

/**
 * Values that the edited record lacks are no difference: it tells only what it would write. Lists of plain values are
 * compared as a whole, lists of records entry by entry.
 */
export function findDifferences(value: unknown, old: unknown, keys: readonly string[] = []): Difference[] {
  const isPlainList = Array.isArray(value) && !isObject(value[0]);
  if (isPlainList || !value) return [{ path: keys.join(' > '), oldValue: old, newValue: value }];

  const edited = value as Record<string, unknown>;
  const stored = old as Record<string, unknown> | null | undefined;
  const hasLostEntries = Array.isArray(value) && Array.isArray(old) && value.length < old.length;
  return Object.keys(hasLostEntries ? stored! : edited).flatMap((key) => {
    const [after, before] = [edited[key], stored && Object.hasOwn(stored, key) ? stored[key] : undefined];
    if (stored != null && !isChanged(after, before)) return [];
    if (isObject(after) && stored) return findDifferences(after, before, [...keys, key]);
    if (!stored && after === stored) return [];
    return [{ path: [...keys, key].join(' > '), oldValue: stored ? before : stored, newValue: after }];
  });
}
