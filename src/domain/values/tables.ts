/** How the back office lists values. */

/** Named items come in the order of the map, all others after them as they stand. */
export function compareByOrderMap(
  positions: Readonly<Record<string, number>>,
  products: readonly { id: string; name?: string }[],
): (a: { name?: string; id_ref?: string }, b: { name?: string; id_ref?: string }) => number {
  const position = (item: { name?: string; id_ref?: string }): number => {
    const name = item.name || products.find(({ id }) => id === item.id_ref)?.name;
    return (name !== undefined && Object.hasOwn(positions, name) ? positions[name] : undefined) ?? Infinity;
  };
  return (a, b) => {
    const [first, second] = [position(a), position(b)];
    return first === second ? 0 : first - second;
  };
}

export const showCustomersData = <T>(text: T): T | 'N/A' => (text === '' ? 'N/A' : text);

export const partialString = <T>(text: T, maximum = 10): T | string =>
  typeof text === 'string' && text.length > maximum ? `${text.slice(0, maximum)}...` : text;

export interface OptionRow {
  option: string;
  value: unknown;
}

/** Lists a nested record as table rows; the names of inner records are not kept. */
export const traverseObject = (record: object): OptionRow[] =>
  Object.entries(record).flatMap(([option, value]: [string, unknown]) => {
    if (Array.isArray(value)) return { option, value: traverseArray(value) };
    return value && typeof value === 'object' ? traverseObject(value) : { option, value };
  });

export const traverseArray = (list: readonly unknown[]): unknown[] =>
  list.flatMap((element) => {
    if (Array.isArray(element)) return traverseArray(element);
    return element && typeof element === 'object' ? traverseObject(element) : [element];
  });
