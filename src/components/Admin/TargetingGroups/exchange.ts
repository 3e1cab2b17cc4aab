import { toRaw } from 'vue';

/**
 * A list that somebody has put in order, as target groups take it: what was moved changes places with what lay where it
 * was dropped, and all between stays.
 */
export function exchange<Entry>(before: readonly Entry[], moved: readonly Entry[]): Entry[] {
  const isOther = (entry: Entry, at: number) => toRaw(entry) !== toRaw(moved[at]);
  const first = before.findIndex(isOther);
  if (first < 0) return [...before];
  const last = before.findLastIndex(isOther);
  return before.with(first, before[last]!).with(last, before[first]!);
}
