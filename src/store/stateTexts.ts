/** The state as texts, one for each value that is saved by itself, and back again. */
import { isReactive, markRaw, toRaw } from 'vue';
import { isObject, isRecord } from '@/domain/values/tree';
import type { Tree } from '@/domain/values/tree';

export interface StateTextsOptions {
  /**
   * Such as "userData.isPersisted", one value. ".*" at the end makes one of each field of that record, or of each line of
   * the basket. Inner paths come after outer ones.
   */
  paths: readonly string[];
  /** Values that live in memory only, such as "cart.persistedData.orderEditMode". */
  neverSaved?: readonly string[];
  /** Whether a saved value of this field can be used; for a list, each of its entries. What cannot is left out. */
  fits?: Readonly<Record<string, (value: unknown) => boolean>>;
}

/** JSON by the value's name, such as "cart.persistedData.discount". */
export type Texts = Map<string, string>;

export interface StateTexts {
  textsOf: (state: object, modules: readonly string[]) => Texts;
  /** Puts the named values into the state. Without a text, they are as in `initial`. */
  restore: (names: readonly string[], texts: Texts, state: object, initial: object) => void;
}

export function stateTexts({ paths, neverSaved = [], fits = {} }: StateTextsOptions): StateTexts {
  const groups = paths.filter((path) => path.endsWith('.*')).map((path) => path.slice(0, -2));
  const groupOf = (name: string): string | undefined => groups.findLast((one) => name.startsWith(`${one}.`));
  const outermost = paths.map((path) => path.replace('.*', '')).filter((name) => !groupOf(name));

  function textsOf(state: object, modules: readonly string[]): Texts {
    const texts: Texts = new Map();
    const add = (name: string, value: unknown): void => {
      if (neverSaved.includes(name)) return;
      const isList = Array.isArray(value);
      let own = value;
      if (groups.includes(name) && isObject(value)) {
        const names = isList ? value.map(nameOf) : Object.keys(value);
        Object.values(value).forEach((inner, index) => add(`${name}.${names[index]}`, inner));
        // What is left is the order of a list.
        own = isList ? names : undefined;
      }
      const text = JSON.stringify(own);
      if (text !== undefined) texts.set(name, text);
    };
    for (const name of outermost.filter((one) => modules.includes(moduleOf(one)))) add(name, read(state, name));
    return texts;
  }

  /** The lines of the basket, in their order. */
  function linesOf(list: string, texts: Texts): unknown[] {
    const order = parsed(texts.get(list));
    const lines = [...texts.keys()].filter((name) => name.startsWith(`${list}.`));
    // Two tabs may have added one each at once: the order is the later one's, and lacks the other's line.
    const ordered = new Set([...(Array.isArray(order) ? order : []).map((line) => `${list}.${line}`), ...lines]);
    return [...ordered].filter((name) => texts.has(name)).map((name) => parsed(texts.get(name)));
  }

  function restore(names: readonly string[], texts: Texts, state: object, initial: object): void {
    // A line comes back with its whole list.
    const unitOf = (name: string): string => {
      const group = groupOf(name);
      return group && Array.isArray(read(initial, group)) ? group : name;
    };
    for (const name of new Set(names.map(unitOf))) {
      const record = groupOf(name) ?? name.slice(0, name.lastIndexOf('.'));
      const field = name.slice(record.length + 1);
      const saved = groups.includes(name) ? linesOf(name, texts) : parsed(texts.get(name));
      const value = usable(read(initial, name), saved, fits[field]);
      const target = read(state, record) as Tree;
      if (value === undefined) delete target[field];
      else target[field] = value;
    }
  }
  return { textsOf, restore };
}

export const moduleOf = (name: string): string => name.split('.', 1)[0]!;
const nameOf = (line: unknown, index: number): unknown => (isRecord(line) && line['productSelectionId']) || index;
const read = (from: unknown, path: string): unknown =>
  path.split('.').reduce<unknown>((node, name) => (node as Tree | undefined)?.[name], from);

/** What cannot be read counts as nothing. */
export function parsed(text: string | null | undefined): unknown {
  try {
    return text ? JSON.parse(text) : undefined;
  } catch {
    return undefined;
  }
}

/**
 * An earlier version may have saved a record that lacks fields of today, or something else altogether: then it is as it
 * is initially.
 * What starts as nothing or as a raw record is replaced whole by its mutations; it comes back raw, else every later
 * mutation would walk through all of it.
 */
function usable(initial: unknown, saved: unknown, fits: (value: unknown) => boolean = () => true): unknown {
  const value = Array.isArray(saved) ? saved.filter(fits) : fits(saved) ? saved : undefined;
  // What starts as false may be none of something.
  const isOfItsKind =
    initial == null ||
    initial === false ||
    (typeof initial === typeof value && Array.isArray(initial) === Array.isArray(value));
  if (value === undefined || !isOfItsKind) return initial;
  if (!isObject(value)) return value;
  if (!isReactive(initial)) return markRaw(value);
  return isRecord(value) ? { ...toRaw(initial as Tree), ...value } : value;
}
