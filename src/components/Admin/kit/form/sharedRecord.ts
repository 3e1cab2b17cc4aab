/** Records that several people work on: each save lays one's own changes over what is stored by then. */
import { mergeChanges } from '@/domain/values/mergeChanges';
import type { Merged, MergeRules } from '@/domain/values/mergeChanges';
import { unlessGone } from '@/services/isGone';
import { isUncertain } from '@/services/isUncertain';
import { isSame } from './fields';
import type { FormRecord } from './fields';

export type Merge<Value> = (before: Value, ours: Value, theirs: Value) => Merged<Value>;

/** Ids, dates and tags name themselves. */
const nameOf = (entry: unknown): unknown =>
  typeof entry === 'object' && entry ? ((entry as FormRecord)['id'] ?? (entry as FormRecord)['shopId']) : entry;

/** Field by field, and lists entry by entry; `keyOf` names what has neither an id nor a shop. */
export const mergeRecords = <Value>(
  before: Value,
  ours: Value,
  theirs: Value,
  { keyOf, ...rules }: MergeRules = {},
): Merged<Value> =>
  mergeChanges(before, ours, theirs, {
    isSame,
    ...rules,
    keyOf: (entry, path) => keyOf?.(entry, path) ?? nameOf(entry),
  });

/**
 * Names for entries that have none, to be asked as `keyOf`: an entry is the one of `before` that it is most like, and takes
 * its place there as its name. Others are new.
 */
export function nameByLikeness<Entry extends object>(
  before: readonly Entry[],
  changed: readonly (readonly Entry[])[],
  /** 0: can't be the same. */
  likeness: (one: Entry, other: Entry) => number,
  /** Two may have added the same. */
  nameNew = (entry: Entry, index: number): string => `${index} ${JSON.stringify(entry)}`,
): (entry: unknown) => unknown {
  const names = new Map<unknown, string>(before.map((entry, index) => [entry, String(index)]));
  const sameAs = (entry: Entry, free: Entry[]) => free.find((own) => isSame(own, entry));
  const mostLike = (entry: Entry, free: Entry[]) =>
    free
      .filter((own) => likeness(own, entry) > 0)
      .sort((one, other) => likeness(other, entry) - likeness(one, entry))[0];
  for (const list of changed) {
    const free = new Set(before.filter((own) => !list.includes(own)));
    for (const findOwn of [sameAs, mostLike]) {
      for (const entry of list.filter((one) => !names.has(one))) {
        const own = findOwn(entry, [...free]);
        if (own && free.delete(own)) names.set(entry, names.get(own)!);
      }
    }
    const added = list.filter((one) => !names.has(one));
    added.forEach((entry, index) => names.set(entry, `new ${nameNew(entry, index)}`));
  }
  return (entry) => names.get(entry);
}

/** Nothing was stored: a colleague has changed the same since it was read. */
export class BothChanged<Value = unknown> extends Error {
  constructor(
    /** What is stored now. */
    readonly stored: Value,
    /** What to show: one's own changes over it. */
    readonly value: Value,
    /** The paths of what both have changed. */
    readonly conflicts: readonly string[],
  ) {
    super(`Two people have changed ${conflicts.join(', ')}`);
  }
}
/** Nothing was stored: a colleague has deleted the record. */
export class RecordGone extends Error {}

export interface SharedRecord<Value> {
  /** Stores what has changed from `before` to `after`, and gives back the whole. */
  store: (before: Value, after: Value) => Promise<Value>;
  /** The answer to the last save never came: nobody knows whether it was stored. */
  readonly isUncertain: boolean;
}

export function createSharedRecord<Value>({
  read,
  write,
  merge = mergeRecords,
}: {
  /** The record as it is stored now; none once it is deleted. */
  read: () => Promise<Value | undefined>;
  write: (value: Value) => Promise<unknown>;
  merge?: Merge<Value>;
}): SharedRecord<Value> {
  let tried: Value | undefined;
  return {
    get isUncertain() {
      return tried !== undefined;
    },
    async store(before, after) {
      const now = await read().catch(unlessGone);
      if (now === undefined) throw new RecordGone('The record is deleted');
      // What an earlier try has stored is no colleague's.
      const hasArrived = tried !== undefined && isSame(merge(before, tried, now as Value).value, now);
      const { value, conflicts } = merge(hasArrived ? tried! : before, after, now as Value);
      tried = undefined;
      if (conflicts.length) throw new BothChanged(now, value, conflicts);
      try {
        await write(value);
      } catch (failure) {
        if (isUncertain(failure)) tried = after;
        throw failure;
      }
      return value;
    },
  };
}
