import { isRecord } from './tree';
import type { Tree } from './tree';

/**
 * Several people work on one record at once: what one of them has changed in it is laid over what it is by now. Records
 * are merged field by field, lists whose entries have a name of their own entry by entry.
 */
export interface MergeRules {
  /** What tells an entry of the list at this path from the others, if anything does. By default its id. */
  keyOf?: (entry: unknown, path: string) => unknown;
  /** Whether what stands at this path belongs together: it is replaced whole. */
  isWhole?: (path: string) => boolean;
  isSame?: (one: unknown, other: unknown) => boolean;
}

export interface Merged<Value> {
  /** Where both have changed the same thing it has ours, also an entry that the other one has removed. */
  value: Value;
  /** Where in `value` both have changed something, each to something else: "options.leadTime", "groups.2.name". */
  conflicts: string[];
}

/** Whether both would be stored alike: a field that is undefined is none. */
function isEqual(one: unknown, other: unknown): boolean {
  if (Object.is(one, other)) return true;
  if (Array.isArray(one) && Array.isArray(other))
    return one.length === other.length && one.every((entry, index) => isEqual(entry, other[index]));
  if (!isRecord(one) || !isRecord(other)) return false;
  return [...new Set([...Object.keys(one), ...Object.keys(other)])].every((key) => isEqual(one[key], other[key]));
}

const idOf = (entry: unknown): unknown => (isRecord(entry) ? entry['id'] : undefined);

/** `theirs` with all that has changed from `before` to `ours`. */
export function mergeChanges<Value>(before: Value, ours: Value, theirs: Value, rules: MergeRules = {}): Merged<Value> {
  const { keyOf = idOf, isWhole = () => false, isSame = isEqual } = rules;
  const conflicts: string[] = [];

  function merge(had: unknown, mine: unknown, other: unknown, path: string): unknown {
    if (isSame(had, mine)) return other;
    if (isSame(had, other) || isSame(mine, other)) return mine;
    if (!isWhole(path)) {
      if (isRecord(mine) && isRecord(other)) return mergeRecords(isRecord(had) ? had : {}, mine, other, path);
      const lists = [had ?? [], mine, other].map((list) => keyed(list, path));
      if (lists.every((list) => list !== undefined)) return mergeLists(...(lists as [Keyed, Keyed, Keyed]), path);
    }
    conflicts.push(path);
    return mine;
  }

  function mergeRecords(had: Tree, mine: Tree, other: Tree, path: string): Tree {
    const fields = new Set([...Object.keys(other), ...Object.keys(mine)]);
    const merged = [...fields].map((field) => [
      field,
      merge(had[field], mine[field], other[field], path ? `${path}.${field}` : field),
    ]);
    return Object.fromEntries(merged.filter(([, value]) => value !== undefined)) as Tree;
  }

  type Keyed = Map<unknown, unknown>;
  /** The list's entries by their names; none if it is no list or they can't be told apart. */
  function keyed(list: unknown, path: string): Keyed | undefined {
    if (!Array.isArray(list)) return undefined;
    const entries: Keyed = new Map(list.map((entry) => [keyOf(entry, path), entry]));
    return entries.size === list.length && !entries.has(undefined) ? entries : undefined;
  }

  function mergeLists(had: Keyed, mine: Keyed, other: Keyed, path: string): unknown[] {
    const result: Keyed = new Map();
    const known = conflicts.length;
    const found: [key: unknown, inside: string][] = [];
    for (const key of new Set([...mine.keys(), ...other.keys()])) {
      const place = `${path}.${String(key)}`;
      if (mine.has(key) && other.has(key)) {
        result.set(key, merge(had.get(key), mine.get(key), other.get(key), place));
      } else if (!had.has(key)) {
        result.set(key, mine.has(key) ? mine.get(key) : other.get(key));
      } else if (!isSame(had.get(key), mine.has(key) ? mine.get(key) : other.get(key))) {
        conflicts.push(place);
        if (mine.has(key)) result.set(key, mine.get(key));
      }
      for (const conflict of conflicts.splice(known)) found.push([key, conflict.slice(place.length)]);
    }
    // Neither has emptied it, and an empty list often stands for everything.
    if (!result.size && mine.size && other.size) {
      conflicts.push(path);
      return [...mine.values()];
    }
    const keys = inOrder(had, mine, other, [...result.keys()], path);
    for (const [key, inside] of found) {
      conflicts.push(result.has(key) ? `${path}.${keys.indexOf(key)}${inside}` : path);
    }
    return keys.map((key) => result.get(key));
  }

  /** Who has moved something decides on the order; what only the other one has stands behind its neighbour there. */
  function inOrder(had: Keyed, mine: Keyed, other: Keyed, keys: unknown[], path: string): unknown[] {
    const common = keys.filter((key) => had.has(key) && mine.has(key) && other.has(key));
    const orderIn = (list: Keyed) => [...list.keys()].filter((key) => common.includes(key));
    const [first, second, third] = [had, mine, other].map(orderIn);
    const isMoved = !isEqual(first, second);
    if (isMoved && !isEqual(first, third) && !isEqual(second, third)) conflicts.push(path);
    const [leading, following] = (isMoved ? [mine, other] : [other, mine]).map((list) =>
      [...list.keys()].filter((key) => keys.includes(key)),
    ) as [unknown[], unknown[]];
    following.forEach((key, index) => {
      if (!leading.includes(key)) leading.splice(leading.indexOf(following[index - 1]) + 1, 0, key);
    });
    return leading;
  }

  return { value: merge(before, ours, theirs, '') as Value, conflicts };
}
