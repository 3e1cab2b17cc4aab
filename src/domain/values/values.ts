/** Small functions on plain values. */
import { v4 } from 'uuid';
import { isOn, type Flag } from './flag';

/** Copies through JSON, so only plain data survives: absent fields go, dates become texts. */
export const deepClone = <T>(value: T): T => (value ? (JSON.parse(JSON.stringify(value)) as T) : value);
export const copyObject = <T>(value: T): T => JSON.parse(JSON.stringify(value)) as T;

/** For large data that came as JSON and still is nothing else: ten times as fast. */
export function copyRecords<T>(data: T): T {
  if (typeof data !== 'object' || data === null) return data;
  if (Array.isArray(data)) return data.map(copyRecords) as T;
  const copy = { ...data };
  for (const field in copy) copy[field] = copyRecords(copy[field]);
  return copy;
}

export const generateTraceId = (prefix = 'ERR', length = 12): string =>
  `${prefix}-${v4().replaceAll('-', '').slice(0, length).toUpperCase()}`;

const danishLetters: Record<string, string> = { Æ: 'AE', Ø: 'OE', Å: 'AA', æ: 'ae', ø: 'oe', å: 'aa' };

/** "Rød Pølse" -> "roed-poelse"; what is not a text comes back unchanged. */
export const slugify = <T>(text: T): T =>
  typeof text === 'string'
    ? (text
        .trim()
        .replace(/[ÆØÅæøå]/g, (letter) => danishLetters[letter]!)
        .replace(/\s+/g, '-')
        .toLowerCase() as T)
    : text;

export const msToMinutes = (ms: number): number => Math.floor(ms / 60_000);
export const msToHours = (ms: number): number => Math.floor(ms / 3_600_000);

/** The person's id in the subject of an identity token. */
export function getPersonIdFromSub(sub: string, provider: string): string {
  if (provider === 'Gigya' || provider === 'QuorvelIdp') return sub;
  if (provider !== 'Auth0') throw new Error('provider not supported');
  const [prefix, id] = sub.split('|');
  if (prefix !== 'auth0' || !id) throw new Error('Sub is not in correct format!');
  return id;
}

/** For callers outside. */
export function isValidJSON(text: string): boolean {
  try {
    JSON.parse(text);
    return true;
  } catch {
    return false;
  }
}

/** The value's JSON text; undefined when it can't be written, such as a record that contains itself. */
export function secureStringify(value: unknown): string | undefined {
  try {
    return JSON.stringify(value);
  } catch {
    return undefined;
  }
}

export const isObjectOrArray = (value: unknown): value is object => /^[{[]/.test(secureStringify(value) ?? '');

/** For callers outside: "{ name: Cola, price: 20 }" */
export const simpleDump = (record: object): string =>
  `{ ${Object.entries(record)
    .map(([name, value]) => `${name}: ${String(value)}`)
    .join(', ')} }`;

/** A fixed id for test data: 201 -> "00000000-0000-0000-0000-000000000201" */
export const uid = (number: number): string => {
  const digits = String(number);
  return '00000000-0000-0000-0000-000000000000'.slice(0, -digits.length) + digits;
};

/** For callers outside: one element after the other; the first failure ends the walk. */
export async function forEachAsync<T>(
  list: readonly T[],
  visit: (element: T, index: number, list: readonly T[]) => unknown,
): Promise<void> {
  for (const [index, element] of list.entries()) await visit(element, index, list);
}

/** For callers outside: the first that isn't undefined. */
export const getFirstElementOfArray = <T>(list: readonly (T | undefined)[]): T | undefined =>
  list.find((element) => element !== undefined);

export const delay = <T = undefined>(ms: number, value?: T, fails: Flag<'fails'> = false): Promise<T> =>
  new Promise((resolve, reject) => setTimeout(() => (isOn(fails, 'fails') ? reject(value) : resolve(value as T)), ms));

/** For callers outside: copies the named fields that hold something; the others keep the target's value. */
export function mapObject<T extends object>(source: Partial<T>, target: T, names: readonly (keyof T)[]): T {
  for (const name of names) if (source[name]) target[name] = source[name] as T[typeof name];
  return target;
}
