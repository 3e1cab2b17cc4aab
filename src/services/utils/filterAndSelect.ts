/**
 * Sorts a list by layers: chosen entries, then matches, then the rest. Chosen entries are compared
 * by code unit ("C" before "b"), matches likewise but in lower case; without a search the others
 * follow the locale.
 */
const compare = (one: string, two: string): number => (one < two ? -1 : one > two ? 1 : 0);

/** Orders a picker's list in place: the chosen entries first, then what the search finds. */
export function filterAndSelect<Entry extends { id: string | number }>(
  chosenIds: readonly (string | number)[],
  list: Entry[],
  property: keyof Entry,
  searchText?: string | null,
): void {
  // Ids must agree in type as well: 3 does not choose "3".
  const chosen = new Set(chosenIds);
  const search = (searchText ?? '').toLowerCase();
  const text = (entry: Entry): string => String(entry[property] ?? '');
  list.sort((one, two) => {
    const first = chosen.has(one.id);
    if (first !== chosen.has(two.id)) return first ? -1 : 1;
    if (first) return compare(text(one), text(two));
    if (!search) return text(one).localeCompare(text(two));
    const [lower, other] = [text(one).toLowerCase(), text(two).toLowerCase()];
    const found = lower.includes(search);
    if (found !== other.includes(search)) return found ? -1 : 1;
    // Zero keeps entries that don't match in the order they came, as the sort is stable.
    return found ? compare(lower, other) : 0;
  });
}
