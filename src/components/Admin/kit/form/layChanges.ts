import type { FormRecord } from './fields';
import { isSame } from './fields';

const isRecord = (value: unknown): value is FormRecord =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

/**
 * The record as it is `now`, with what staff have changed in it since they read it: a colleague's changes stay. Lists are
 * replaced whole.
 */
export function layChanges<Value>(now: Value, before: Value, after: Value): Value {
  if (isSame(before, after)) return now;
  if (!isRecord(before) || !isRecord(after)) return after;
  const fields: FormRecord = isRecord(now) ? now : {};
  const changed = Object.keys(after).map((key) => [key, layChanges(fields[key], before[key], after[key])]);
  const kept = Object.entries(fields).filter(([key]) => key in after || !(key in before));
  return { ...Object.fromEntries(kept), ...Object.fromEntries(changed) } as Value;
}

export interface SharedRecord<Value> {
  /** Stores what has changed from `before` to `after`, and gives back the whole. */
  store: (before: Value, after: Value) => Promise<Value>;
  /** The last save has failed: nobody knows what of it was stored, and the next one writes it again. */
  readonly isUncertain: boolean;
}

/** A record that several people work on: it is read anew before each save. */
export function createSharedRecord<Value>({
  read,
  write,
}: {
  read: () => Promise<Value>;
  write: (value: Value) => Promise<unknown>;
}): SharedRecord<Value> {
  let failed: Value[] = [];
  return {
    get isUncertain() {
      return failed.length > 0;
    },
    async store(before, after) {
      const now = await read();
      const record = [before, ...failed].reduce((laid, state) => layChanges(laid, state, after), now);
      failed.push(after);
      await write(record);
      failed = [];
      return record;
    },
  };
}
