/**
 * Keeps chosen parts of the state in local storage, as one record under one key: read back when the store is made,
 * written after every mutation that changed one of them, and read again when another tab has written them.
 */
import { isReactive, markRaw, toRaw } from 'vue';
import type { Plugin, StoreState } from './core';

type Tree = Record<string, unknown>;

export interface PersistenceOptions {
  key: string;
  /** Such as "cart.persistedData": a module, or a part of its state. */
  paths: readonly string[];
  /** What all tabs have in common, at or below those paths. In the rest each tab goes on with its own work. */
  shared?: readonly string[];
  /** Fields that live in memory only, wherever they stand. */
  neverSaved?: readonly string[];
  /** After this mutation the page saves nothing more: it is about to leave. */
  lastMutation?: string;
  storage?: Storage;
}

export function persistence(options: PersistenceOptions): Plugin {
  const { key, paths, shared = [], neverSaved = [], lastMutation } = options;
  return (store) => {
    const place = options.storage ?? localStorage;
    const withoutSecrets = (field: string, value: unknown) => (neverSaved.includes(field) ? undefined : value);
    const entry = (path: string, value: unknown): string =>
      `${JSON.stringify(path)}:${JSON.stringify(value, withoutSecrets) ?? 'null'}`;
    const isThere = (path: string) => moduleOf(path) in store.state;

    let saved = savedRecord(place, key);
    const savedAt = (path: string): unknown => {
      const whole = paths.find((one) => `${path}.`.startsWith(`${one}.`))!;
      return read(saved[whole], path.slice(whole.length + 1));
    };

    const texts = new Map<string, string>();
    function take(parts: readonly string[]): void {
      const present = parts.filter(isThere);
      store.patchState((state) => {
        for (const path of present) {
          const [name, inner] = splitModule(path);
          write(state, path, merge(read(store.initialState(name), inner), savedAt(path), neverSaved));
        }
      });
      const modules = present.map(moduleOf);
      for (const path of paths) {
        // What belongs to a module that comes later stays in the record as it is.
        if (!isThere(path)) texts.set(path, entry(path, saved[path]));
        else if (modules.includes(moduleOf(path))) texts.set(path, entry(path, read(store.state, path)));
      }
    }
    take(paths);
    store.onModule((name) => take(paths.filter((path) => moduleOf(path) === name)));

    const follow = (): void => {
      saved = savedRecord(place, key);
      take(shared.filter((path) => JSON.stringify(savedAt(path)) !== JSON.stringify(read(store.state, path))));
    };
    addEventListener('storage', (event) => event.key === key && follow());
    // The browser's "back" may show the page as it was left, with a basket that has been paid since.
    addEventListener('pageshow', ({ persisted }) => persisted && follow());

    const stop = store.subscribe(({ type, modules }, state) => {
      if (type === lastMutation) return stop();
      let changed = false;
      for (const path of paths) {
        if (!modules.includes(moduleOf(path))) continue;
        const text = entry(path, read(state, path));
        changed ||= text !== texts.get(path);
        texts.set(path, text);
      }
      if (!changed) return;
      try {
        place.setItem(key, `{${[...texts.values()].join()}}`);
      } catch {
        // Full or forbidden: the page goes on in memory, and an old record beats half of a new one.
        stop();
      }
    });
  };
}

/** "cart.persistedData" -> "cart" and "persistedData" */
const splitModule = (path: string): [module: string, inner: string] => {
  const name = path.split('.', 1)[0]!;
  return [name, path.slice(name.length + 1)];
};
const moduleOf = (path: string): string => splitModule(path)[0];
const isObject = (value: unknown): value is object => typeof value === 'object' && value !== null;
const isRecord = (value: unknown): value is Tree => isObject(value) && !Array.isArray(value);
const read = (from: unknown, path: string): unknown =>
  path ? path.split('.').reduce<unknown>((node, part) => (node as Tree | undefined)?.[part], from) : from;

/** A record that cannot be read counts as none. */
function savedRecord(storage: Storage, key: string): Tree {
  try {
    const saved: unknown = JSON.parse(storage.getItem(key) ?? '{}');
    return isRecord(saved) ? saved : {};
  } catch {
    return {};
  }
}

function write(state: StoreState, path: string, value: unknown): void {
  const last = path.lastIndexOf('.');
  (read(state, path.slice(0, Math.max(last, 0))) as Tree)[path.slice(last + 1)] = value;
}

const unsafe = ['__proto__', 'constructor', 'prototype'];

/**
 * Saved fields lie over the initial ones, lists whole: a record of an earlier version lacks fields that are read today.
 * What starts as nothing or as a raw record is replaced whole by its mutations; it comes back raw, else every later
 * mutation would walk through all of it.
 */
function merge(initial: unknown, saved: unknown, skipped: readonly string[]): unknown {
  if (saved === undefined) return initial;
  if (!isObject(saved)) return isObject(initial) ? initial : saved;
  if (!isReactive(initial)) return isObject(initial) || initial == null ? markRaw(saved) : initial;
  if (!isRecord(initial) || !isRecord(saved)) return Array.isArray(initial) === Array.isArray(saved) ? saved : initial;
  const merged: Tree = { ...toRaw(initial) };
  for (const [field, value] of Object.entries(saved)) {
    if (unsafe.includes(field) || skipped.includes(field)) continue;
    merged[field] = field in initial ? merge(initial[field], value, skipped) : value;
  }
  return merged;
}
