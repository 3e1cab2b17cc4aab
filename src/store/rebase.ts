/** Two tabs may change the same record at once: what one has done is done again to what the other has left. */
import { isReactive } from 'vue';
import { isRecord } from './tree';

const isSame = (one: unknown, other: unknown): boolean => JSON.stringify(one) === JSON.stringify(other);
/** Lines of a basket and other records that have a name of their own. */
const idOf = (entry: unknown): unknown => (isRecord(entry) ? (entry['productSelectionId'] ?? entry['id']) : undefined);

/**
 * `theirs` with all that has changed from `before` to `now`. `live` is the state that `now` was read from: what is raw
 * there belongs together, and is replaced whole.
 */
export function rebase(before: unknown, now: unknown, theirs: unknown, live: unknown): unknown {
  if (isSame(before, now)) return theirs;
  if (!isReactive(live) || isSame(before, theirs)) return now;
  if (isRecord(before) && isRecord(now) && isRecord(theirs)) {
    const fields = new Set([...Object.keys(theirs), ...Object.keys(before), ...Object.keys(now)]);
    return Object.fromEntries(
      [...fields].flatMap((field) => {
        const value = rebase(before[field], now[field], theirs[field], (live as typeof now)[field]);
        return value === undefined ? [] : [[field, value]];
      }),
    );
  }
  const lists = [before, now, theirs];
  return lists.every((list) => Array.isArray(list) && list.every(idOf)) ? rebaseList(...(lists as Lists)) : now;
}

type Lists = [before: unknown[], now: unknown[], theirs: unknown[]];

function rebaseList(...[before, now, theirs]: Lists): unknown[] {
  const [had, has, have] = [before, now, theirs].map((list) => new Map(list.map((entry) => [idOf(entry), entry])));
  const kept = theirs
    .filter((entry) => has!.has(idOf(entry)) || !had!.has(idOf(entry)))
    .map((entry) => (isSame(had!.get(idOf(entry)), has!.get(idOf(entry))) ? entry : (has!.get(idOf(entry)) ?? entry)));
  return [...kept, ...now.filter((entry) => !had!.has(idOf(entry)) && !have!.has(idOf(entry)))];
}
